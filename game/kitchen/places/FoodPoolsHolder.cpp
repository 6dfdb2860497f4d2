#include "game/kitchen/places/FoodPoolsHolder.h"

#include "game/kitchen/food/FoodInfo.h"
#include "game/kitchen/food/ObjectFoodViews.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Log;

std::vector<FoodModel> IFoodPool::FoodModels(const std::vector<AliasFoodIngredient>& ingredients) const {
    std::vector<FoodModel> models;
    for (const AliasFoodIngredient& ingredient : ingredients) {
        models.push_back(GetFoodModel(ingredient.Name));
        if (models.back().IsEmpty())
            Log::TraceErrorFormat(GameLogTag::Foods, this, "{0} have no foodModel", ingredient.Name);
    }
    return models;
}

std::vector<FoodModel> IFoodPool::FoodModels(const AliasInfo* alias) const {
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
        if (_pools.contains(food.Name)) throw Engine::Error("Two templates are the food " + food.Name);
        PoolFoodController& pool =
            Engine::Object::Create("FoodPool_" + food.Name, &Owner())->Add<PoolFoodController>();
        pool.Initialize(prefab, food.PreheatPoolCount(), true);
        _pools[food.Name] = &pool;
    }
}

Ref<FoodController> FoodPoolsHolder::GetFood(const std::string& foodName, Ref<Engine::Object> receiver) {
    if (!_pools.contains(foodName)) {
        Engine::Object& plain = *Engine::Object::Create(foodName, &Owner());
        plain.Add<EmptyFoodView>();
        plain.Add<FoodController>().Food.Name = foodName;
        InitByObjects({plain.Get<FoodController>()}, _getUpgradeLevel);
    }
    Ref<FoodController> food = _pools.at(foodName)->GetItem(receiver);
    food->GetUpgradeLevel = _getUpgradeLevel;
    return food;
}

FoodModel FoodPoolsHolder::GetFoodModel(const std::string& name) const {
    return _pools.contains(name) ? FoodModel(name) : FoodModel();
}

}  // namespace Zadodir
