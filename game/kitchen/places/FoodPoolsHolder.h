// Holds a pool of objects for each food of the kitchen.
#pragma once

#include <map>

#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/food/FoodController.h"

namespace Zadodir {

struct AliasFoodIngredient;
struct AliasInfo;

class IFoodPool : public Engine::Component {
public:
    using Foods = std::vector<Engine::Ref<FoodController>>;

    // Takes an object from the food's pool. A food without a template has no picture.
    virtual Engine::Ref<FoodController> GetFood(const std::string& foodName,
                                                Engine::Ref<Engine::Object> receiver) = 0;
    Engine::Ref<FoodController> GetFood(const FoodModel& food, Engine::Ref<Engine::Object> receiver) {
        return GetFood(food.Name, receiver);
    }
    Engine::Ref<FoodController> GetFood(const Engine::Ref<FoodController>& food,
                                        Engine::Ref<Engine::Object> receiver) {
        return GetFood(food->Food.Name, receiver);
    }
    // `foods` can be models, names or objects of foods.
    template <class List>
    Foods GetFoods(const List& foods, Engine::Ref<Engine::Object> receiver) {
        Foods taken;
        for (const auto& food : foods) taken.push_back(GetFood(food, receiver));
        return taken;
    }

    // GetFoodModel returns an empty model for a food that the kitchen doesn't have. FoodModels keeps the
    // empty model in its list, so that the caller notices a dish that can't be made.
    virtual FoodModel GetFoodModel(const std::string& name) const = 0;
    std::vector<FoodModel> FoodModels(const std::vector<AliasFoodIngredient>& ingredients) const;
    std::vector<FoodModel> FoodModels(const AliasInfo* alias) const;
};

class PoolFoodController final : public Pool<FoodController> {};

class FoodPoolsHolder final : public IFoodPool {
public:
    using IFoodPool::GetFood;

    // Throws when two templates are for the same food.
    void InitByObjects(const std::vector<Engine::Ref<FoodController>>& foodControllers,
                       std::function<int(const std::string&)> getUpgradeLevel);

    Engine::Ref<FoodController> GetFood(const std::string& foodName,
                                        Engine::Ref<Engine::Object> receiver) override;
    FoodModel GetFoodModel(const std::string& name) const override;

private:
    std::map<std::string, Engine::Ref<PoolFoodController>> _pools;
    std::function<int(const std::string&)> _getUpgradeLevel;
};

// Base of kitchen components that show food.
class FoodPoolGetterBase : public BaseKitchenComponent {
public:
    void Init(KitchenStarter& starter) override { _foodPool = starter.FoodPoolsHolder; }

    template <class Food>
    Engine::Ref<FoodController> GetFood(const Food& food, Engine::Ref<Engine::Object> target) {
        return _foodPool->GetFood(food, target);
    }
    template <class List>
    IFoodPool::Foods GetFoods(const List& foods, Engine::Ref<Engine::Object> target) {
        return _foodPool->GetFoods(foods, target);
    }
    static void ReturnToPool(const IFoodPool::Foods& foods) {
        for (const Engine::Ref<FoodController>& food : foods)
            if (food) food->ReturnToPool();
    }

private:
    Engine::Ref<IFoodPool> _foodPool;
};

}  // namespace Zadodir
