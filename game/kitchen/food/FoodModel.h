// Names of foods, machines and upgrades. A food's name can contain its cooking state, as in "Eggs_Raw". Two
// foods with the same name are equal.
#pragma once

#include <vector>

#include "game/core/basics/StringModel.h"

namespace Zadodir {

enum class CookingState : int32_t;
struct UpgradeInfo;

struct FoodModel final : StringModel {
    FoodModel() = default;
    explicit FoodModel(std::string name) : StringModel(std::move(name)) {}

    CookingState State() const;
    CookingState GetStateByName() const { return State(); }
    int PreheatPoolCount() const;  // how many objects of the food its pool makes in advance

    bool operator==(const FoodModel& o) const { return Name == o.Name; }
};

struct MachineModel final : StringModel {
    MachineModel() = default;
    explicit MachineModel(std::string name) : StringModel(std::move(name)) {}
};

struct UpgradeModel final : StringModel {
    UpgradeModel() = default;
    explicit UpgradeModel(const FoodModel& food) : StringModel(food.Name) {}
    explicit UpgradeModel(const UpgradeInfo& upgrade);
};

struct FoodModelUtils {
    static bool FoodsContains(const std::vector<FoodModel>& foods, const FoodModel& food);
    // Ready if all foods are ready, otherwise Burnt if one of them is burnt, or else Raw. Free for an empty list.
    static CookingState FoodsCookingState(const std::vector<FoodModel>& foods);
    static std::string ConvertToString(const std::vector<FoodModel>& foods);
    // Compares the sets of names: order and duplicates don't matter.
    static bool Equals(const std::vector<FoodModel>& left, const std::vector<FoodModel>& right);
};

}  // namespace Zadodir
