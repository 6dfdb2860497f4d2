// Which tutorials the player has seen.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

struct TutorialsRestaurantState {};
class TutorialsControllerState final : public RestaurantDependentState<TutorialsRestaurantState> {};

class TutorialsController final : public StateControllerOf<TutorialsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
