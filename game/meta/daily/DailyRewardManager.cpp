#include "game/meta/daily/DailyRewardManager.h"

#include "framework/app/EngineContext.h"
#include "framework/events/EventManager.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/daily/DailyRewardWindow.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/room/RoomWindowsHelper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EngineContext;

DailyRewardManager::DailyRewardManager() {
    Controller().UpdateActivity();
    _subscriptions.When(EngineContext::Instance().OnPause, this, &DailyRewardManager::OnPauseChanged);
    // On a desktop, a window that stood behind others overnight only gets the focus back.
    _subscriptions.When(EngineContext::Instance().OnFocus, this, [](bool focused) {
        if (focused) Controller().UpdateActivity();
    });
}

DailyRewardController& DailyRewardManager::Controller() {
    return GameState::Instance().Get<DailyRewardController>();
}

void DailyRewardManager::OnPauseChanged(bool paused) {
    if (!paused) Controller().UpdateActivity();
}

// ---- Rewards -----------------------------------------------------------------------------------------

void DailyRewardManager::ClaimDailyReward() {
    int32_t day;
    const DailyRewardController::Items items = Controller().ClaimDailyReward(day);
    if (items.empty() || day < 0) return;
    AnalyticsEvent event{"daily_gift_received", {{"reason", "daily_gift"}, {"dayIndex", day}}, {}};
    for (const auto& item : items) event.Rewards.push_back(item->ItemInfo());
    Tarvik::EventManager::Fire(event);
}

bool DailyRewardManager::ClaimMonthlyReward() {
    int32_t level;
    const DailyRewardController::Infos infos = Controller().ClaimMonthlyReward(level);
    if (level < 0) return false;
    Tarvik::EventManager::Fire(
        AnalyticsEvent{"weekly_gift_received", {{"reason", "weekly_gift"}, {"reward_index", level}}, infos});
    return true;
}

int32_t DailyRewardManager::AdvanceCrownLevel() {
    Controller().SetCrownLevel(CrownLevel() + 1);
    return CrownLevel();
}

// ---- Windows -----------------------------------------------------------------------------------------

bool DailyRewardManager::ShowWindow() {
    Controller().UpdateActivity();  // another day may have begun since the room opened
    RoomWindowsHelper::TryShowDailyRewardWindow(std::exchange(_canShowAfterReward, false));
    return true;
}

void DailyRewardManager::ShowMonthlyRewardWindow() {
    const Ref<WindowController> top = WindowManager::Current().CurrentWindow();
    const Ref<DailyRewardWindow> window = top ? top->Get<DailyRewardWindow>() : nullptr;
    if (!window) return;
    window->OnHideWindow.Unsubscribe(this, &DailyRewardManager::ShowMonthlyReward);
    window->OnHideWindow.Subscribe(this, &DailyRewardManager::ShowMonthlyReward);
    window->Hide();
}

void DailyRewardManager::ShowMonthlyReward(const Ref<DailyRewardWindow>& window) {
    if (window) window->OnHideWindow.Unsubscribe(this, &DailyRewardManager::ShowMonthlyReward);
    _canShowAfterReward = true;
    const auto back = [this] { ShowWindow(); };
    CommonWindowsHelper::TryShowBoxRewardWindow("", GiftBoxType::Small, {}, {this, back});
}

}  // namespace Zadodir
