#include "game/meta/events/subscribers/SubscribersEventManager.h"

#include <algorithm>

#include "game/core/device/NetworkController.h"
#include "game/core/player/ProgressController.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

static const WindowType EventWindow{"SubscribersEventWindow"};
// The bundle of `EventWindow` is loaded once at most this many levels are missing to unlock the event.
static constexpr int32_t LevelsBeforeWindow = 4;

SubscribersEventController& SubscribersEventManager::Sc() {
    return GameState::Instance().Get<SubscribersEventController>();
}

SubscribersEventManager::SubscribersEventManager() {
    _subscriptions.When(Sc().OnEventStateChanged, this, &SubscribersEventManager::OnEventStateChanged);
    _subscriptions.When<LevelFinished>(this, &SubscribersEventManager::OnLevelFinished);
    TryPreloadWindow();
    Sc().AddBlogRewards();
}

void SubscribersEventManager::OnEventStateChanged(const SubEventStateEnum& newState) {
    switch (newState) {
        case SubEventStateEnum::Introduction:
            OnEventStarted.Fire();
            break;
        case SubEventStateEnum::EndRewarded:
        case SubEventStateEnum::EndNoReward:
            OnEventEnded.Fire();
            break;
        case SubEventStateEnum::Completed:
            OnEventCompleted.Fire();
            break;
        default:
            break;
    }
}

void SubscribersEventManager::OnLevelFinished(const LevelFinished& e) {
    TryPreloadWindow();
    if (e.Win) Sc().IncreaseProgress();
}

// ---- State

Engine::DateTime SubscribersEventManager::StartTime() const {
    const auto info = Sc().CurrentEventInfo();
    return info ? info->StartTime : Engine::DateTime();
}

int32_t SubscribersEventManager::MaxProgress() const {
    const auto info = Sc().CurrentEventInfo();
    return info ? info->GetMaxProgress() : 0;
}

// ---- Steps

int32_t SubscribersEventManager::RewardToShowIndex() const {
    const int32_t current = CurrentStep();
    if (current < 0) return 0;
    const bool isLast = current == StepsAmount() - 1;
    return isLast || EventProgress() == GetTotalWinsAtStep(current) ? current : current + 1;
}

GiftBoxType SubscribersEventManager::GetRewardTypeFromStep(int32_t step) const {
    const int32_t stepsAfter = StepsAmount() - 1 - step;
    return stepsAfter == 0 ? GiftBoxType::Big : stepsAfter == 1 ? GiftBoxType::Medium : GiftBoxType::Small;
}

int32_t SubscribersEventManager::GetTotalWinsAtStep(int32_t step) const {
    const auto info = Sc().CurrentEventInfo();
    if (step < 0 || !info || info->Steps.empty()) return 0;
    return info->Steps[std::min(static_cast<size_t>(step), info->Steps.size() - 1)].TotalWins;
}

int32_t SubscribersEventManager::GetProgressAtStep(int32_t step) const {
    if (!Sc().CurrentEventInfo() || step >= StepsAmount() - 1) return 0;
    const int32_t length = std::max(0, GetWinsBetweenSteps(step, step + 1));
    return std::clamp(EventProgress() - GetTotalWinsAtStep(step), 0, length);
}

int32_t SubscribersEventManager::GetWinsBetweenSteps(int32_t from, int32_t to) const {
    return GetTotalWinsAtStep(to) - GetTotalWinsAtStep(from);
}

// ---- Windows

bool SubscribersEventManager::TryShowEventWindow(bool fromWindow) {
    return IsEventActive() && CommonWindowsHelper::TryShowSubscribersEventWindow(
                                  fromWindow, &SubscribersEventManager::OnWindowShown);
}

void SubscribersEventManager::OnWindowShown() {
    Sc().OnEventStartWindowShown();
    Sc().OnEventWindowShown();
}

bool SubscribersEventManager::TryShowRewardWindow(GiftBoxType boxType,
                                                  const std::function<void(BoxRewardWindow&)>& action) {
    if (!Sc().ApplyReward()) return false;
    CommonWindowsHelper::TryShowBoxRewardWindow("", boxType, action);
    return true;
}

void SubscribersEventManager::TryPreloadWindow() {
    const GameState& game = GameState::Instance();
    if (!game.Get<NetworkController>().IsAvailable() || !WindowManager::Exists()) return;
    WindowManager& windows = WindowManager::Current();
    if (windows.IsWindowBundleLoaded(EventWindow)) return;
    if (Sc().OpenLevel() - game.Get<ProgressController>().FinishedLevelsCount() <= LevelsBeforeWindow)
        windows.PreloadWindowBundle(EventWindow);
}

// ---- For testers

void SubscribersEventManager::Cheat_TryAddProgress(int32_t count) {
    for (int32_t i = 0; i < count && IsEventActive(); ++i) Sc().IncreaseProgress();
}

}  // namespace Zadodir
