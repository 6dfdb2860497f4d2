// The strike event and how far the player is in it.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class StrikeEventControllerState final : public BaseState {};

class StrikeEventController final : public StateControllerOf<StrikeEventControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // The event lends upgrades for its own levels. None yet.
    int32_t GetUpgradeLevel(const std::string& /*upgradeName*/, int32_t /*levelIndex*/) const { return 0; }
};

}  // namespace Zadodir
