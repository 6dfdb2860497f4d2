#include "game/analytics/AnalyticsController.h"

#include "engine/core/Text.h"
#include "engine/time/Clock.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

static constexpr const char *PrevSessionKey = "prev_session_date",
                            *CurrentSessionKey = "current_session_date";

void AnalyticsControllerState::Describe(Engine::Fields<AnalyticsControllerState>& f) {
    f.Base<BaseState>();
    f.Value("SavedKeys", &AnalyticsControllerState::SavedKeys);
}

std::string AnalyticsController::GetStateKey(const std::string& key) const {
    const std::string* value = State->SavedKeys.Find(key);
    return value ? *value : "";
}

void AnalyticsController::SetStateKey(const std::string& key, const std::string& value) {
    if (key.empty() || (State->SavedKeys.Contains(key) && GetStateKey(key) == value)) return;
    State->SavedKeys.Set(key, value);
    Owner().Save(false);
}

std::string AnalyticsController::PrevSessionDate() const {
    return GetStateKey(PrevSessionKey);
}
std::string AnalyticsController::CurrentSessionDate() const {
    return GetStateKey(CurrentSessionKey);
}

// They reach the disk with whatever is saved next: while the others are still loading, nothing may be.
void AnalyticsController::PostLoad() {
    StateControllerOf::PostLoad();
    const std::string now = Engine::ToText(Engine::Clock::Current().UtcTicks()), last = CurrentSessionDate();
    State->SavedKeys.Set(PrevSessionKey, last.empty() ? now : last);
    State->SavedKeys.Set(CurrentSessionKey, now);
}

}  // namespace Zadodir
