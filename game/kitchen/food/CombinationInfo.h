// The recipes of a kitchen: which foods on a place turn into which others, and with which timer.
#pragma once

#include <map>
#include <vector>

#include "engine/data/Type.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

struct StateModel {
    std::vector<FoodModel> Before;
    std::vector<FoodModel> After;
    Zadodir::TimerType TimerType = Zadodir::TimerType::Regular;

    bool Equals(const std::vector<FoodModel>& foods) const { return FoodModelUtils::Equals(Before, foods); }
    std::string ToString() const;  // "Eggs_Raw => Eggs_Ready"
    static void Describe(Engine::Fields<StateModel>& f);
};

// If two recipes have the same `Before`, the first one counts.
class CombinationInfo {
public:
    using Foods = std::vector<FoodModel>;

    void InitByObjects(std::vector<StateModel> states) { _states = std::move(states); }

    std::map<TimerType, int> TimersCount() const;  // the number of recipes with each timer
    const StateModel* GetNextStateModel(const Foods& foods) const;
    const Foods& NextCookingState(const Foods& foods) const;
    bool NextStateExists(const Foods& foods) const { return !NextCookingState(foods).empty(); }

    // These functions look up each food on its own. The first two return a food without a recipe as it is.
    Foods GetNextCookingStateForFood(const FoodModel& food) const;
    Foods TransitAllFoodsToNextState(const Foods& foods) const;
    const StateModel* GetStateModelOfFirstSuitableFood(const Foods& foods) const;

private:
    std::vector<StateModel> _states;
};

}  // namespace Zadodir
