// A food is its name: how far it is cooked stands there too, as in "Eggs_Raw". Equal names are the same food.
#pragma once

#include "game/core/basics/StringModel.h"

namespace Zadodir {

enum class CookingState : int32_t;

struct FoodModel final : StringModel {
    FoodModel() = default;
    explicit FoodModel(std::string name) : StringModel(std::move(name)) {}

    CookingState State() const;
    int PreheatPoolCount() const;  // how many of its objects are made in advance

    bool operator==(const FoodModel& o) const { return Name == o.Name; }
};

}  // namespace Zadodir
