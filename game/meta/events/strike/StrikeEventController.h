// The strike event and how far the player is in it.
#pragma once

#include "engine/data/Enum.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/events/BaseEventInfo.h"

namespace Zadodir {

NAMED_ENUM(StrikeEventStateEnum, Introduction = 0, Active = 1, ProgressReset = 2, ProgressAdvance = 3,
           RewardPending = 4, EndNoReward = 5, Completed = 6, Invalid = -1)

class StrikeEventControllerState final : public BaseState {};

class StrikeEventController final : public StateControllerOf<StrikeEventControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    int32_t LastProgress = 0;  // as the player saw it last
    StrikeEventStateEnum CurrentEventState = StrikeEventStateEnum::Invalid;

    std::vector<BaseEventInfo> Events() const { return {}; }  // that the config lists
    std::shared_ptr<const BaseEventInfo> CurrentEventInfo() const { return nullptr; }  // none when none runs
    // The event lends upgrades for its own levels. None yet.
    int32_t GetUpgradeLevel(const std::string& /*upgradeName*/, int32_t /*levelIndex*/) const { return 0; }
};

}  // namespace Zadodir
