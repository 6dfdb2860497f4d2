/*
 * Turns groups of food objects into food models and answers questions about them. FoodModels feeds
 * the comparison, the text and the search for a dish, in which GetFoodsAlias matches the foods
 * against the aliases of the current level. PlaceInfo looks at the food objects directly, by kind
 * or by cooking state.
 */
#include "game/kitchen/places/FoodsItem.h"

#include "game/core/basics/KitchenTypes.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/food/FoodController.h"
#include "game/kitchen/food/FoodInfo.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/KitchenLevelManager.h"

namespace Zadodir {

std::vector<FoodModel> FoodsItem::FoodModels() const {
    std::vector<FoodModel> models;
    models.reserve(Foods.size());
    // Null references are skipped, so the result can be shorter than Foods, while IsEmpty still
    // counts them.
    for (const Engine::Ref<FoodController>& food : Foods)
        if (food) models.push_back(food->Food);
    return models;
}

LevelId FoodsItem::CurrentLevelId() {
    auto level = KitchenLevelManager::Instance();
    return level ? level->CurrentLevelId : LevelId::Empty;
}

std::shared_ptr<const AliasInfo> FoodsItem::GetFoodsAlias() const {
    if (IsEmpty()) return nullptr;
    auto aliases = GameState::Instance().Get<KitchenController>().GetAliasInfos(CurrentLevelId());
    if (!aliases) return nullptr;
    std::vector<FoodModel> foods = FoodModels();
    for (const AliasInfo& alias : *aliases) {
        // The comparison below ignores the number of foods, so sizes are compared first: three
        // foods can't match an alias with two ingredients.
        if (alias.Foods.size() != foods.size()) continue;
        std::vector<FoodModel> ingredients;
        for (const AliasFoodIngredient& ingredient : alias.Foods) ingredients.emplace_back(ingredient.Name);
        // The returned pointer refers to one alias but shares ownership of the whole list, which
        // therefore lives as long as the caller keeps the pointer.
        if (FoodModelUtils::Equals(foods, ingredients))
            return std::shared_ptr<const AliasInfo>(aliases, &alias);
    }
    return nullptr;
}

bool FoodsItem::operator==(const std::vector<FoodModel>& foods) const {
    return FoodModelUtils::Equals(FoodModels(), foods);
}

std::string FoodsItem::ToString() const {
    std::string text;
    for (const FoodModel& food : FoodModels()) text += food.Name + " ";
    return text;
}

// ---- PlaceInfo

bool PlaceInfo::ContainsFood(const FoodModel& food) const {
    return std::any_of(Item.Foods.begin(), Item.Foods.end(),
                       [&](const auto& each) { return each && each->Food == food; });
}

bool PlaceInfo::AbleToCombine(const std::vector<FoodModel>& foods) const {
    // One food that is already here rules out the whole group. An empty group can be combined.
    return std::none_of(foods.begin(), foods.end(),
                        [this](const FoodModel& food) { return ContainsFood(food); });
}

static bool Contains(const FoodsItem& item, CookingState state) {
    return std::any_of(item.Foods.begin(), item.Foods.end(),
                       [&](const auto& food) { return food && food->Food.State() == state; });
}
bool PlaceInfo::ContainsBurnt() const {
    return Contains(Item, CookingState::Burnt);
}
bool PlaceInfo::ContainsRaw() const {
    return Contains(Item, CookingState::Raw);
}

}  // namespace Zadodir
