/*
 * Decides whether a food can join a dish by matching the dish against trees of layers. Each model
 * holds one tree, and it is enough if one model accepts the food. The walk starts at the bottom
 * layer and removes each food it meets from a copy of the dish; the food is accepted if the copy
 * ends up empty and one of the layers passed can carry the new food.
 */
#include "game/kitchen/food/DishBuildingInfo.h"

#include "game/kitchen/food/FoodInfo.h"

namespace Zadodir {

using Foods = std::vector<FoodModel>;

// ---- DishLayer ---------------------------------------------------------------------------------------

void DishLayer::Describe(Engine::Fields<DishLayer>& f) {
    f.Value("food", &DishLayer::Food).Required();
    f.List("ignored", &DishLayer::IgnoredFoods);
    f.List("upper", &DishLayer::UpperLayers);
}

bool DishLayer::IgnoredFoodsContainsFood(const FoodModel& foodToAdd) const {
    return FoodModelUtils::FoodsContains(IgnoredFoods, foodToAdd);
}
bool DishLayer::UpperLayersContainsFood(const FoodModel& foodToAdd) const {
    return std::any_of(UpperLayers.begin(), UpperLayers.end(),
                       [&](const DishLayer& layer) { return layer.Food == foodToAdd; });
}
bool DishLayer::RemoveFoodInDish(Foods& currentDish) const {
    // Removes all equal entries at once, and tells whether there were any.
    return std::erase(currentDish, Food) > 0;
}

// ---- DishBuildingModel -------------------------------------------------------------------------------

void DishBuildingModel::Describe(Engine::Fields<DishBuildingModel>& f) {
    f.Value("first", &DishBuildingModel::FirstDishLayer);
    f.Value("only_orders", &DishBuildingModel::NeedCompareAlias);
}

bool DishBuildingModel::AbleToAdd(const Foods& foodsInDish, const FoodModel& foodToAdd,
                                  const Aliases* aliases) const {
    // An empty dish accepts nothing here, and a food can't be added twice.
    if (foodsInDish.empty() || FoodModelUtils::FoodsContains(foodsInDish, foodToAdd)) return false;
    if (NeedCompareAlias && !CanCombineAlias(foodsInDish, foodToAdd, aliases)) return false;
    // The walk erases foods, so it needs a copy.
    Foods dish = foodsInDish;
    bool foodToAddFound = false;
    return CheckLayerAndSubLayers(foodToAdd, FirstDishLayer, dish, foodToAddFound);
}

// One single alias must contain the new food and all foods of the dish, compared by name. If bread
// with cheese and bread with egg are separate aliases, egg can't join bread with cheese. Without
// aliases the answer is false.
bool DishBuildingModel::CanCombineAlias(const Foods& dish, const FoodModel& foodModel,
                                        const Aliases* aliases) {
    auto isFor = [&](const AliasInfo& alias) {
        auto has = [&](const FoodModel& food) {
            return std::any_of(alias.Foods.begin(), alias.Foods.end(),
                               [&](const AliasFoodIngredient& part) { return part.Name == food.Name; });
        };
        return has(foodModel) && std::all_of(dish.begin(), dish.end(), has);
    };
    return aliases && std::any_of(aliases->begin(), aliases->end(), isFor);
}

// `dish` and `foodToAddFound` are shared by all layers, so that toppings from different branches can lie side by side.
bool DishBuildingModel::CheckLayerAndSubLayers(const FoodModel& foodToAdd, const DishLayer& currLevel,
                                               Foods& dish, bool& foodToAddFound) {
    // A layer that ignores the new food leaves its own food in the dish, which then can't become
    // empty unless another branch removes it.
    if (currLevel.IgnoredFoodsContainsFood(foodToAdd) || !currLevel.RemoveFoodInDish(dish)) return false;
    foodToAddFound = foodToAddFound || currLevel.UpperLayersContainsFood(foodToAdd);
    if (dish.empty()) return foodToAddFound;
    // A branch that fails keeps its removals. For bread, cheese and ham, with both toppings
    // directly on bread, the cheese branch removes cheese and fails, then the ham branch empties
    // the dish.
    return std::any_of(currLevel.UpperLayers.begin(), currLevel.UpperLayers.end(), [&](const DishLayer& up) {
        return CheckLayerAndSubLayers(foodToAdd, up, dish, foodToAddFound);
    });
}

// ---- DishBuildingInfo --------------------------------------------------------------------------------

bool DishBuildingInfo::IsAbleToAdd(const Foods& dish, const FoodModel& foodToAdd) const {
    return std::any_of(_models.begin(), _models.end(), [&](const DishBuildingModel& model) {
        return model.AbleToAdd(dish, foodToAdd, _aliases.get());
    });
}

bool DishBuildingInfo::IsAbleToAdd(const Foods& dish, const Foods& foodsToAdd) const {
    // An empty list of foods gives true, even for an empty dish.
    return std::all_of(foodsToAdd.begin(), foodsToAdd.end(),
                       [&](const FoodModel& food) { return IsAbleToAdd(dish, food); });
}

}  // namespace Zadodir
