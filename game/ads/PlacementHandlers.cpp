/*
 * Grants the rewards of adverts and tells whether each of these adverts can be offered now. The
 * handlers hold little themselves: unlock times and the state of the task gift live in
 * `AdvertisementController`, while rewards, cooldowns and availability come from
 * `AdvertisementManager`, whose instance may be null and is checked before use. Whoever shows an
 * advert reports its result to the matching method for completion, and a reward is granted only on
 * success. `Init` starts the subscriptions or the updater that a handler depends on, and `DeInit`
 * ends them.
 */
#include "game/ads/PlacementHandlers.h"

#include "framework/events/EventManager.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/state/GameState.h"
#include "game/messages/ShopEvents.h"
#include "game/messages/UpgradeEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/room/tasks/TaskManager.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

static AdvertisementController& Adverts() {
    return GameState::Instance().Get<AdvertisementController>();
}
static const std::string& NameOf(AdPlacementType type) {
    return AdvertisementManager::GetPlacementName(type);
}

// A null window gives false, so callers can pass on the window of an event or the current window
// without a check.
static bool Is(const Ref<WindowController>& window, const char* type) {
    return window && WindowType{type}.In(window->Owner());
}
static constexpr const char* ShopWindow = "ShopWindow";

// ---- The shop's chest --------------------------------------------------------------------------------

void SponsorRewardPlacementHandler::Init() {
    Adverts().TrySetSponsorAdUnlockedTime(NameOf(AdPlacementType::SponsorChest));
    _subscriptions.When<Window_Appear>(this, &SponsorRewardPlacementHandler::OnWindowAppear);
}

void SponsorRewardPlacementHandler::DeInit() {
    _subscriptions.End();
    // Also ends a wait for the shop that `ShowShopAdRewardWindow` began and that no shop window
    // has finished yet.
    _shopReopening.End();
}

Engine::DateTime SponsorRewardPlacementHandler::UnlockedTime() const {
    return Adverts().SponsorAdUnlockedTime();
}

// Refreshes the adverts whenever the shop appears; other windows are ignored.
void SponsorRewardPlacementHandler::OnWindowAppear(const Window_Appear& e) {
    if (Is(e.WindowController, ShopWindow)) Adverts().UpdateState();
}

void SponsorRewardPlacementHandler::ShowShopAdRewardWindow(const Engine::Callback<>& onShopWindowReopened) {
    _onShopWindowReopened = onShopWindowReopened;
    CommonWindowsHelper::TryShowCommonRewardWindow(&CommonWindowsHelper::TryShowShopWindow);
    // Subscribes only after the reward window has been requested. The wait can last through
    // several changes of the top window, until `OnTopWindowChanged` sees the shop.
    _shopReopening.When<Window_TopWindowChanged>(this, &SponsorRewardPlacementHandler::OnTopWindowChanged);
}

void SponsorRewardPlacementHandler::OnTopWindowChanged(const Window_TopWindowChanged& e) {
    if (!Is(e.NewWindow, ShopWindow)) return;
    // The subscription ends before the callback runs. If the callback calls
    // `ShowShopAdRewardWindow` again, the new subscription therefore survives.
    _shopReopening.End();
    // Empties the member before the call, so the callback runs once, and a new one that it stores
    // isn't wiped afterwards.
    std::exchange(_onShopWindowReopened, {})();
}

// True if nothing but the cooldown holds the chest back. With 2 adverts left and 10 minutes of
// cooldown it is true; with 0 left it is false, whatever the cooldown. `manager` is tested before
// the calls that go through it.
bool SponsorRewardPlacementHandler::IsWaitingNextLevelChestRv() const {
    constexpr auto chest = AdPlacementType::SponsorChest;
    const Ref<AdvertisementManager> manager = AdvertisementManager::Instance();
    return Adverts().AdvertisementAvailable() && Adverts().IsRewardedVideosAvailable() && manager &&
           manager->IsPlacementAvailable(chest) && manager->GetRemainingAdCount(chest) > 0 &&
           !manager->CanShowAd(chest) && !manager->GetRemainingCooldown(chest).IsZero();
}

void SponsorRewardPlacementHandler::OnSponsorChestAdComplete(bool success) {
    const Ref<AdvertisementManager> manager = AdvertisementManager::Instance();
    if (!manager) return;
    if (success) {
        // `step` covers both calls to `ReceiveRewards` and ends with this block, before the event
        // goes out.
        UnsaveGroup step;
        RewardsController& rewards = GameState::Instance().Get<RewardsController>();
        rewards.ReceiveRewards(manager->GetPlaceReward(AdPlacementType::SponsorChest), "other");
        rewards.ReceiveRewards(false);
    }
    // Fired after a failed advert too, so a listener can't conclude from the event alone that a
    // reward was given.
    EventManager::Fire(AdChestRewardReceived{});
}

// ---- An upgrade on its way ---------------------------------------------------------------------------

bool UpgradeSkipPlacementHandler::IsUpgradeSkipFeatureAvailable() const {
    // A running tutorial turns the feature off, even if the placement itself is available.
    const Ref<AdvertisementManager> manager = AdvertisementManager::Instance();
    return manager && Adverts().AdvertisementAvailable() &&
           manager->IsPlacementAvailable(AdPlacementType::UpgradeSkip) && !TutorialsManager::IsAnyActive();
}

void UpgradeSkipPlacementHandler::OnUpgradeSkipAdComplete(const std::string& upgradeName, bool success) {
    // Without an `UpgradeManager` the delivery stays as it is, but the event below still carries
    // `success` as it was reported.
    if (const auto upgrades = UpgradeManager::Instance(); success && upgrades) {
        UnsaveGroup step;
        upgrades->AdSpeedupOrCompleteDelivery(upgradeName);
    }
    EventManager::Fire(Upgrade_SkipAdComplete{upgradeName, success});
}

// ---- More coins for a level --------------------------------------------------------------------------

bool DoubleRewardPlacementHandler::CanUseReward() const {
    const Ref<AdvertisementManager> manager = AdvertisementManager::Instance();
    return manager && manager->CanShowAd(AdPlacementType::DoubleReward);
}

// The player gets both the coins that the caller worked out and the placement's own reward: an
// `addCurrencyAmount` of 50 adds 50 soft currency, and then the configured rewards follow. A
// failed advert changes nothing.
void DoubleRewardPlacementHandler::OnDoubleRewardAdComplete(bool success, int32_t addCurrencyAmount) {
    const Ref<AdvertisementManager> manager = AdvertisementManager::Instance();
    if (!manager || !success) return;
    UnsaveGroup step;
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, addCurrencyAmount, "ads");
    RewardsController& rewards = GameState::Instance().Get<RewardsController>();
    rewards.ReceiveRewards(manager->GetPlaceReward(AdPlacementType::DoubleReward), "other");
    rewards.ReceiveRewards(false);
}

// ---- A gift among the tasks --------------------------------------------------------------------------

TaskWindowRewardPlacementHandler::TaskWindowRewardPlacementHandler()
    : _updater({this, &TaskWindowRewardPlacementHandler::CheckTaskRewardItemState}, 1) {}

void TaskWindowRewardPlacementHandler::Init() {
    _updater.Start();
}

void TaskWindowRewardPlacementHandler::DeInit() {
    _updater.Stop();
    // Drops the listeners of everybody, so they have to subscribe again if the handler is started
    // anew.
    OnChangeTaskRewardItemState.RemoveAll();
}

bool TaskWindowRewardPlacementHandler::IsPlacementActive() const {
    const Ref<AdvertisementManager> manager = AdvertisementManager::Instance();
    return manager && manager->CanShowAd(AdPlacementType::TaskWindowReward) &&
           manager->IsPlacementAvailable(AdPlacementType::TaskWindowReward);
}

TaskRewardItemState TaskWindowRewardPlacementHandler::TaskRewardItemState() const {
    return Adverts().TaskRewardItemState();
}

// Called by `_updater`. It resets the state once the placement is inactive and moves `None` to
// `PreAttention` once it is active. `Attention` and `Shown` are left alone, so the regular check
// doesn't undo what the window has reported.
void TaskWindowRewardPlacementHandler::CheckTaskRewardItemState() {
    if (!IsPlacementActive())
        ChangeTaskRewardItemState(State::None);
    else if (TaskRewardItemState() == State::None)
        ChangeTaskRewardItemState(State::PreAttention);
}

void TaskWindowRewardPlacementHandler::ChangeTaskRewardItemState(State newState) {
    // The placement may have become inactive since the caller decided, so a request for
    // `Attention` or `Shown` then turns into `None`.
    if (!IsPlacementActive()) newState = State::None;
    // Without this, each run of the updater on an inactive placement would fire the event again.
    if (newState == TaskRewardItemState()) return;
    // Stored before the event is fired, so listeners that ask for the state get the new one.
    Adverts().SetTaskRewardItemState(newState);
    OnChangeTaskRewardItemState.Fire(this);
}

void TaskWindowRewardPlacementHandler::OnTaskWindowRewardAdComplete(bool success) {
    const Ref<AdvertisementManager> manager = AdvertisementManager::Instance();
    if (!manager || !success) return;
    GameState::Instance().Get<RewardsController>().ReceiveRewards(
        manager->GetPlaceReward(AdPlacementType::TaskWindowReward), "other");
    const auto tasks = TaskManager::Instance();
    // The current window is fetched before the reward window is requested below, because the tasks
    // window has to be found while it is still in front.
    const Ref<WindowController> window = WindowManager::Current().CurrentWindow();
    if (tasks && tasks->IsAllTasksCompleted() && Is(window, "TasksWindow")) window->Hide();
    CommonWindowsHelper::TryShowCommonRewardWindow();
    // Starts the cycle over: if the placement is still active, the next check moves the state on
    // to `PreAttention`.
    ChangeTaskRewardItemState(State::None);
}

}  // namespace Zadodir
