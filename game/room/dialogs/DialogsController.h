// Which dialogs the player has heard.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct DialogsRestaurantState {
    static void Describe(Engine::Fields<DialogsRestaurantState>&) {}
};
class DialogsControllerState final : public RestaurantDependentState<DialogsRestaurantState> {};

class DialogsController final : public StateControllerOf<DialogsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
