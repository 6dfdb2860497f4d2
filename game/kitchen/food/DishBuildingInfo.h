// Says which foods can be added to a dish: to bread, for instance, cheese, and then egg.
#pragma once

#include <memory>
#include <vector>

#include "engine/data/Type.h"
#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

struct AliasInfo;

// A food of a dish, with the foods that can lie on it.
struct DishLayer {
    FoodModel Food;
    std::vector<FoodModel> IgnoredFoods;  // can't be added to a dish with this layer
    std::vector<DishLayer> UpperLayers;

    const std::string& Name() const { return Food.Name; }
    bool IgnoredFoodsContainsFood(const FoodModel& foodToAdd) const;
    bool UpperLayersContainsFood(const FoodModel& foodToAdd) const;
    bool RemoveFoodInDish(std::vector<FoodModel>& currentDish) const;

    static void Describe(Engine::Fields<DishLayer>& f);
};

struct DishBuildingModel {
    using Foods = std::vector<FoodModel>;
    using Aliases = std::vector<AliasInfo>;

    DishLayer FirstDishLayer;
    bool NeedCompareAlias = false;  // the foods must also occur together in a dish that guests can order

    // `aliases` are the dishes that guests can order; null if the kitchen has no config.
    bool AbleToAdd(const Foods& foodsInDish, const FoodModel& foodToAdd, const Aliases* aliases) const;

    static void Describe(Engine::Fields<DishBuildingModel>& f);

private:
    static bool CanCombineAlias(const Foods& dish, const FoodModel& foodModel, const Aliases* aliases);
    static bool CheckLayerAndSubLayers(const FoodModel& foodToAdd, const DishLayer& currLevel, Foods& dish,
                                       bool& foodToAddFound);
};

// Tells a place which foods can be added to `dish`, the foods that already lie on it.
class IDishBuildingInfo {
public:
    virtual ~IDishBuildingInfo() = default;
    virtual bool IsAbleToAdd(const std::vector<FoodModel>& dish, const FoodModel& foodToAdd) const = 0;
    // True if each of `foodsToAdd` alone could be added to `dish`.
    virtual bool IsAbleToAdd(const std::vector<FoodModel>& dish,
                             const std::vector<FoodModel>& foodsToAdd) const = 0;
};

class DishBuildingInfo final : public IDishBuildingInfo {
public:
    using Aliases = DishBuildingModel::Aliases;

    void InitByObjects(std::vector<DishBuildingModel> models, std::shared_ptr<const Aliases> aliases) {
        _models = std::move(models);
        _aliases = std::move(aliases);
    }
    bool IsAbleToAdd(const std::vector<FoodModel>& dish, const FoodModel& foodToAdd) const override;
    bool IsAbleToAdd(const std::vector<FoodModel>& dish,
                     const std::vector<FoodModel>& foodsToAdd) const override;

private:
    std::vector<DishBuildingModel> _models;
    std::shared_ptr<const Aliases> _aliases;
};

}  // namespace Zadodir
