// Interfaces of places that hold food, and of places and guests that can make the player lose a level.
#pragma once

#include <vector>

#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

class FoodsItem;
enum class LevelLimitType : int32_t;

class IPlace {
public:
    virtual ~IPlace() = default;

    virtual const FoodsItem& Info() const = 0;
    virtual std::vector<FoodModel> FoodModels() const = 0;
    virtual bool IsEmpty() const = 0;
    virtual bool AbleToThrowToTrash() const = 0;
    virtual bool ContainsBurnt() const = 0;

    virtual void FreePlace(bool callEvent) = 0;
    virtual void ReceiveFoods(const std::vector<FoodModel>& foods, bool isFlyingFood) = 0;
    virtual bool CanCombine(const std::vector<FoodModel>& addFoods) const = 0;
    virtual void ThrowToTrash() = 0;
};

// A place or guest that can break a limit of the level, and undo this for a second chance.
class ILoseByLimitFixable {
public:
    virtual ~ILoseByLimitFixable() = default;
    virtual void FixLoseByLimit(LevelLimitType limitType) = 0;
};

}  // namespace Zadodir
