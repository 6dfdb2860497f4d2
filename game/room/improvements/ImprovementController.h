// What the player has chosen for each piece of a restaurant.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct ImprovementRestaurantState {
    static void Describe(Engine::Fields<ImprovementRestaurantState>&) {}
};
class ImprovementControllerState final : public RestaurantDependentState<ImprovementRestaurantState> {};

class ImprovementController final : public StateControllerOf<ImprovementControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
