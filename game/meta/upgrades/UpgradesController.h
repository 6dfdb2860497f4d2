// The kitchen upgrades that were bought, and those on their way.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct UpgradesRestaurantState {};
class UpgradesControllerState final : public RestaurantDependentState<UpgradesRestaurantState> {};

class UpgradesController final : public StateControllerOf<UpgradesControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
