#include "game/kitchen/food/FoodModel.h"

#include "game/kitchen/KitchenTypes.h"

namespace Zadodir {

// Plates, sauces and drinks say nothing of it and are ready.
CookingState FoodModel::State() const {
    for (CookingState state : {CookingState::Ready, CookingState::Burnt, CookingState::Raw})
        if (Name.find(Engine::EnumName(state)) != Name.npos) return state;
    return CookingState::Ready;
}

int FoodModel::PreheatPoolCount() const {
    return State() == CookingState::Ready ? 10 : 3;
}

}  // namespace Zadodir
