// What analytics remembers of the player.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class AnalyticsControllerState final : public BaseState {};

class AnalyticsController final : public StateControllerOf<AnalyticsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // When the last two sessions began, in ticks; empty while nobody counts them.
    std::string PrevSessionDate() const { return {}; }
    std::string CurrentSessionDate() const { return {}; }
};

}  // namespace Zadodir
