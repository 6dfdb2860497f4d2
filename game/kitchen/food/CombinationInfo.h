// The recipes of a kitchen: which foods on a place become which others, and under which timer.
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

// Of two recipes for the same foods the first one counts. What it hands out lives as long as it does and keeps its
// recipes.
class CombinationInfo {
public:
    using Foods = std::vector<FoodModel>;

    void InitByObjects(std::vector<StateModel> states) { _states = std::move(states); }

    std::map<TimerType, int> TimersCount() const;  // recipes of each kind; only kinds that occur
    const StateModel* GetNextStateModel(const Foods& foods) const;  // nullptr: nothing becomes of them
    const Foods& NextCookingState(const Foods& foods) const;        // empty for the same
    bool NextStateExists(const Foods& foods) const { return !NextCookingState(foods).empty(); }

    // Each food alone. One without a recipe stays as it is.
    Foods GetNextCookingStateForFood(const FoodModel& food) const;
    Foods TransitAllFoodsToNextState(const Foods& foods) const;
    const StateModel* GetStateModelOfFirstSuitableFood(const Foods& foods) const;

private:
    std::vector<StateModel> _states;
};

}  // namespace Zadodir
