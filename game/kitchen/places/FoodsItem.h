// Foods that lie together, on a place or as a dish in a guest's order. Copies share the food objects.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Referable.h"
#include "game/core/basics/LevelId.h"
#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

class FoodController;
struct AliasInfo;

class FoodsItem {
public:
    std::vector<Engine::Ref<FoodController>> Foods;

    bool IsEmpty() const { return Foods.empty(); }
    std::vector<FoodModel> FoodModels() const;
    void Clear() { Foods.clear(); }

    // The dish that these foods make in the level's kitchen; null when there is none.
    std::shared_ptr<const AliasInfo> GetFoodsAlias() const;
    bool IsDish() const { return GetFoodsAlias() != nullptr; }

    // Compares the kinds of food, but not their order or number.
    bool operator==(const FoodsItem& other) const { return *this == other.FoodModels(); }
    bool operator==(const std::vector<FoodModel>& foods) const;
    std::string ToString() const;

    static LevelId CurrentLevelId();
};

struct PlaceInfo {
    FoodsItem Item;

    bool IsEmpty() const { return Item.IsEmpty(); }
    bool ContainsFood(const FoodModel& food) const;
    bool AbleToCombine(const FoodModel& food) const { return !ContainsFood(food); }
    bool AbleToCombine(const std::vector<FoodModel>& foods) const;
    bool ContainsBurnt() const;
    bool ContainsRaw() const;
};

}  // namespace Zadodir
