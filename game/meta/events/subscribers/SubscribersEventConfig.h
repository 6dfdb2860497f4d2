// The config of the subscribers events, whose steps give rewards for won levels.
#pragma once

#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/events/BaseEventInfo.h"

namespace Zadodir {

struct EventStepInfo {
    int32_t TotalWins = 0;  // the wins needed since the start of the event
    std::vector<RewardItemInfo> Rewards;

    static void Describe(Engine::Fields<EventStepInfo>& f);
};

struct SubscribersEventInfo : BaseEventInfo {
    std::vector<EventStepInfo> Steps;  // must be in the order of `TotalWins`

    int32_t GetMaxProgress() const;

    void TakeMissing(const SubscribersEventInfo& model);
    static void Describe(Engine::Fields<SubscribersEventInfo>& f);
};

struct SubscribersEventConfig final : BaseEventConfig<SubscribersEventConfig, SubscribersEventInfo> {
    using EventStepInfo = Zadodir::EventStepInfo;

    static void Describe(Engine::Fields<SubscribersEventConfig>& f);
};

}  // namespace Zadodir
