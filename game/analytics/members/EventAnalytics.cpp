#include "game/analytics/members/EventAnalytics.h"

#include "game/events/LevelEvents.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"

namespace Zadodir {

void LiveEventAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<LevelFinished>(this, [this] { UpdateUserProperties(); });
}

AnalyticsEvent LiveEventAnalyticsSubController::Describe(const char* eventName, const BaseEventInfo& info) const {
    return {eventName, {{"event_id", info.Id}, {"event_type", EventType}, {"start_date", info.StartTime.ToIso()}}};
}

void LiveEventAnalyticsSubController::LogEnd(const BaseEventInfo& info, bool isWon, float closeness) const {
    AnalyticsEvent event = Describe(isWon ? "event_won" : "event_losed", info);
    if (!isWon) event.EventProperties.emplace_back("closeness", closeness);
    Log(event);
}

// ---- Subscribers

void SubscribersEventAnalyticsSubController::Init(AnalyticsController& owner) {
    LiveEventAnalyticsSubController::Init(owner);
    Listening.When(Get<SubscribersEventController>().OnEventStateChanged, this,
                   &SubscribersEventAnalyticsSubController::OnEventStatusChanged);
}

void SubscribersEventAnalyticsSubController::UpdateUserProperties() {
    SetUserProperty("event_subscribers_stage", Get<SubscribersEventController>().CurrentStep() + 1);
}

void SubscribersEventAnalyticsSubController::OnEventStatusChanged(const SubEventStateEnum& newState) {
    UpdateUserProperties();
    const SubscribersEventController& event = Get<SubscribersEventController>();
    const auto info = event.CurrentEventInfo();
    if (!info) return;
    if (newState == SubEventStateEnum::Introduction) Log(Describe("event_start", *info));
    if (newState != SubEventStateEnum::EndRewarded && newState != SubEventStateEnum::EndNoReward) return;
    const int32_t progress = event.EventProgress(), most = info->GetMaxProgress();
    LogEnd(*info, progress == most, most == 0 ? 0 : static_cast<float>(progress) / static_cast<float>(most));
}

}  // namespace Zadodir
