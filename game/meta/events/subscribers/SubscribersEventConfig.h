// The subscribers events that there are: whoever wins so many levels gets something, step by step.
#pragma once

#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/events/BaseEventInfo.h"

namespace Zadodir {

struct EventStepInfo {
    int32_t TotalWins = 0;  // of the whole event
    std::vector<RewardItemInfo> Rewards;

    static void Describe(Engine::Fields<EventStepInfo>& f);
};

struct SubscribersEventInfo : BaseEventInfo {
    std::vector<EventStepInfo> Steps;  // each asks for more than the one before

    int32_t GetMaxProgress() const;

    void TakeMissing(const SubscribersEventInfo& model);
    static void Describe(Engine::Fields<SubscribersEventInfo>& f);
};

struct SubscribersEventConfig final : BaseEventConfig<SubscribersEventConfig, SubscribersEventInfo> {
    using EventStepInfo = Zadodir::EventStepInfo;

    static void Describe(Engine::Fields<SubscribersEventConfig>& f);
};

}  // namespace Zadodir
