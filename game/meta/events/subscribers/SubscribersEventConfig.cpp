#include "game/meta/events/subscribers/SubscribersEventConfig.h"

namespace Zadodir {

void EventStepInfo::Describe(Engine::Fields<EventStepInfo>& f) {
    f.Value("total_wins", &EventStepInfo::TotalWins);
    f.List("reward", &EventStepInfo::Rewards).Parent("rewards");
}

void SubscribersEventInfo::Describe(Engine::Fields<SubscribersEventInfo>& f) {
    f.Base<BaseEventInfo>();
    f.List("step", &SubscribersEventInfo::Steps).Parent("steps");
}

void SubscribersEventInfo::TakeMissing(const SubscribersEventInfo& model) {
    if (Steps.empty()) Steps = model.Steps;
}

void SubscribersEventConfig::Describe(Engine::Fields<SubscribersEventConfig>& f) {
    f.Base<BaseEventConfig>();
}

int32_t SubscribersEventInfo::GetMaxProgress() const {
    int32_t most = 0;
    for (const EventStepInfo& step : Steps) most = std::max(most, step.TotalWins);
    return most;
}

}  // namespace Zadodir
