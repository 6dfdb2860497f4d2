// The names by which a kitchen speaks of its foods, machines and upgrades. How far a food is cooked stands in its
// name, as in "Eggs_Raw". Equal names are the same food.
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
    int PreheatPoolCount() const;  // how many of its objects are made in advance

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

// Questions about several foods together.
struct FoodModelUtils {
    static bool FoodsContains(const std::vector<FoodModel>& foods, const FoodModel& food);
    // Ready when all are, else burnt when any is; Free for none.
    static CookingState FoodsCookingState(const std::vector<FoodModel>& foods);
    static std::string ConvertToString(const std::vector<FoodModel>& foods);  // a line for each
    // The same names, in whatever order and however often.
    static bool Equals(const std::vector<FoodModel>& left, const std::vector<FoodModel>& right);
};

}  // namespace Zadodir
