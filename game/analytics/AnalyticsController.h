// What analytics remembers of the player.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class AnalyticsControllerState final : public BaseState {};

class AnalyticsController final : public StateControllerOf<AnalyticsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
