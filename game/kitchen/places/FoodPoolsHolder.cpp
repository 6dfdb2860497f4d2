#include "game/kitchen/places/FoodPoolsHolder.h"

#include "game/kitchen/food/AliasInfo.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Log;

std::vector<IFoodPool::Model> IFoodPool::FoodModels(
    const std::vector<AliasFoodIngredient>& ingredients) const {
    std::vector<Model> models;
    for (const AliasFoodIngredient& ingredient : ingredients) {
        models.push_back(GetFoodModel(ingredient.Name));
        if (StringModel::IsNullOrEmpty(models.back().get()))
            Log::TraceErrorFormat(GameLogTag::Foods, this, "{0} have no foodModel", ingredient.Name);
    }
    return models;
}

std::vector<IFoodPool::Model> IFoodPool::FoodModels(const AliasInfo* alias) const {
    if (alias && !alias->Foods.empty()) return FoodModels(alias->Foods);
    Log::TraceErrorFormat(GameLogTag::Visitor, "Alias is: {0}", alias ? alias->Name : "");
    return {};
}

void FoodPoolsHolder::InitByObjects(const std::vector<Ref<FoodController>>& foodControllers,
                                    std::function<int(const std::string&)> getUpgradeLevel) {
    _getUpgradeLevel = std::move(getUpgradeLevel);
    for (const Ref<FoodController>& prefab : foodControllers) {
        const FoodModel& food = prefab->Food;
        if (food.IsEmpty()) {
            Log::TraceError(GameLogTag::Foods, this, prefab->Owner().Name() + " have no foodModel");
            continue;
        }
        if (_foods.contains(food.Name)) throw Engine::Error("Two templates are the food " + food.Name);
        PoolFoodController& pool =
            Engine::Object::Create("FoodPool_" + food.Name, &Owner())->Add<PoolFoodController>();
        pool.Initialize(prefab, food.PreheatPoolCount(), true);
        _foods[food.Name] = {std::make_shared<FoodModel>(food), &pool};
    }
}

Ref<FoodController> FoodPoolsHolder::GetFood(const std::string& foodName, Ref<Engine::Object> receiver) {
    auto entry = _foods.find(foodName);
    if (entry == _foods.end()) throw Engine::Error("The kitchen has no food " + foodName);
    Ref<FoodController> food = entry->second.Pool->GetItem(receiver);
    food->GetUpgradeLevel = _getUpgradeLevel;
    return food;
}

IFoodPool::Model FoodPoolsHolder::GetFoodModel(const std::string& name) const {
    auto entry = _foods.find(name);
    return entry == _foods.end() ? nullptr : entry->second.Food;
}

}  // namespace Zadodir
