/*
 * Looks up recipes in a plain list, from top to bottom, and applies them to foods.
 * GetNextStateModel does the search for a whole set of foods, and the other lookups build on it,
 * passing one food at a time where each is to change on its own.
 */
#include "game/kitchen/food/CombinationInfo.h"

namespace Zadodir {

using Foods = CombinationInfo::Foods;

std::string StateModel::ToString() const {
    auto first = [](const Foods& foods) { return foods.empty() ? "" : foods[0].Name; };
    return first(Before) + " => " + first(After);
}

void StateModel::Describe(Engine::Fields<StateModel>& f) {
    f.List("before", &StateModel::Before).Required();
    f.List("after", &StateModel::After).Required();
    f.Value("timer", &StateModel::TimerType);
}

std::map<TimerType, int> CombinationInfo::TimersCount() const {
    std::map<TimerType, int> counts;
    for (const StateModel& state : _states) ++counts[state.TimerType];
    return counts;
}

// The pointer leads into _states and is valid only until InitByObjects replaces the list.
const StateModel* CombinationInfo::GetNextStateModel(const Foods& foods) const {
    for (const StateModel& state : _states)
        if (state.Equals(foods)) return &state;
    return nullptr;
}

const Foods& CombinationInfo::NextCookingState(const Foods& foods) const {
    // The static empty list lets the method return a reference even if no recipe fits.
    static const Foods nothing;
    const StateModel* state = GetNextStateModel(foods);
    return state ? state->After : nothing;
}

Foods CombinationInfo::GetNextCookingStateForFood(const FoodModel& food) const {
    const Foods& next = NextCookingState({food});
    return next.empty() ? Foods{food} : next;
}

// A food can turn into several, which take its place in the order: if A becomes B and C, then A, D
// gives B, C, D.
Foods CombinationInfo::TransitAllFoodsToNextState(const Foods& foods) const {
    Foods all;
    for (const FoodModel& food : foods) {
        Foods next = GetNextCookingStateForFood(food);
        all.insert(all.end(), next.begin(), next.end());
    }
    return all;
}

// The order of the foods decides, not that of the recipes.
const StateModel* CombinationInfo::GetStateModelOfFirstSuitableFood(const Foods& foods) const {
    for (const FoodModel& food : foods)
        if (const StateModel* state = GetNextStateModel({food})) return state;
    return nullptr;
}

}  // namespace Zadodir
