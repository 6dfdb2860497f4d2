#include "game/meta/events/strike/StrikeEventManager.h"

#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/balance/AutobalanceController.h"
#include "game/kitchen/balance/BalanceConfigProvider.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/strike/StrikeEventPosters.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Engine::Promise;

static constexpr const char *RewardTitleLocale = "UI.Events.Strike.RewardTitle", *DialogSet = "event_strike",
                            *IntroDialogName = "Introduction";

StrikeEventController& StrikeEventManager::Controller() {
    return GameState::Instance().Get<StrikeEventController>();
}

StrikeEventManager::StrikeEventManager(bool isEventScene) : _isEventScene(isEventScene) {
    StrikeEventController& event = Controller();
    if (isEventScene && event.CurrentEventInfo())
        GameState::Instance().Get<AutobalanceController>().GetBalanceConfigProvider(event.GetCurrentLevel());
    _subscriptions.When(event.OnEventStateChanged, this, &StrikeEventManager::OnEventStateChanged);
    const bool isKitchen =
        isEventScene &&
        BrothwickContext::Instance().LoadingService().LastTargetScene().Type == SceneType::Kitchen;
    if (isKitchen)
        _subscriptions.When<LevelFinished>(this, &StrikeEventManager::OnLevelFinished);
    else
        event.OnLevelLeft();  // outside of a kitchen, no level runs any more
    if (isEventScene && !isKitchen) BeginEventScene();
}

void StrikeEventManager::BeginEventScene() {
    _isEventMetaScene = true;
    _subscriptions.When<Scene_LoadCompleted_Post>(this, &StrikeEventManager::OnSceneOpened);
    StrikeEventController& event = Controller();
    if (!event.GetCurrentEventState()) return;
    event.TryUpdateProgress();
    event.TryFinishEvent();
    event.CompleteIntroductionState();
}

void StrikeEventManager::OnSceneOpened() {
    // The event may have ended while the scene was loading.
    if (!CanStartEvent()) return ReturnFromEventScene();
    if (Controller().IsEventHintShown()) return;
    Engine::Tasks::Current().CallAfter(this, 0.5f, {this, &StrikeEventManager::ShowHintWindow});
}

void StrikeEventManager::OnEventStateChanged(StrikeEventStateEnum newState) {
    switch (newState) {
        case StrikeEventStateEnum::Introduction:
            return OnEventStarted.Fire();
        case StrikeEventStateEnum::Completed:
            return OnEventCompleted.Fire();
        case StrikeEventStateEnum::EndNoReward:
            OnEventEnded.Fire();
            if (_isEventMetaScene) ReturnFromEventScene();
            return;
        default:
            return;
    }
}

void StrikeEventManager::OnLevelFinished(const LevelFinished&) {
    Controller().TryUpdateProgress();
}

// ---- State -------------------------------------------------------------------------------------------

bool StrikeEventManager::IsEventActive() const {
    return Controller().IsEventActive();
}
bool StrikeEventManager::CanStartEvent() const {
    return Controller().CanStartEvent();
}
bool StrikeEventManager::IsContentReady() const {
    return Controller().IsEventContentReady();
}
int32_t StrikeEventManager::Progress() const {
    return Controller().SavedProgress();
}
int32_t StrikeEventManager::LastProgress() const {
    return Controller().LastProgress;
}
void StrikeEventManager::UpdateLastProgress() {
    Controller().UpdateLastProgress();
}
bool StrikeEventManager::CanStartLevel() const {
    return IsEventActive() && !Controller().IsMaxProgress();
}
bool StrikeEventManager::HasRewardToReceive() const {
    return Controller().CurrentEventState() == StrikeEventStateEnum::RewardPending;
}
bool StrikeEventManager::ShouldShowStartWindow() const {
    return Controller().CurrentEventState() == StrikeEventStateEnum::Introduction && IsContentReady();
}
bool StrikeEventManager::IsEventIntroductionShown() const {
    return Controller().IsEventIntroductionShown();
}
Engine::DateTime StrikeEventManager::StartTime() const {
    const auto info = Controller().CurrentEventInfo();
    return info ? info->StartTime : Engine::DateTime();
}
Tarvik::TimeDelta StrikeEventManager::RemainingTime() const {
    return Controller().GetRemainingTime();
}
std::vector<std::shared_ptr<RewardItem>> StrikeEventManager::GetEventRewards() const {
    return Controller().GetRewardsForCurrentEvent();
}

Promise<StrikeEventManager::SpriteSetup> StrikeEventManager::GetEventSpriteSetup() {
    const auto balance = Controller().GetCurrentEventBalance();
    if (!balance) return Promise<SpriteSetup>::Resolved(nullptr);
    const std::string name = "SpriteSetup_strike_" + balance->EpisodeName;
    return Controller().GetContentBundleForCurrentEvent().Then(
        [name](const StrikeEventController::Bundle& bundle) {
            return SpriteSetup(
                BundleDownloadManager::TryGetAssetFromBundle<StrikeEventSpriteSetup>(bundle, name));
        });
}

Promise<StrikeEventManager::Sprite> StrikeEventManager::GetSprite() {
    Promise<Sprite> answer;
    GetEventSpriteSetup()
        .Then([answer](const SpriteSetup& setup) { answer.Resolve(setup ? setup->Icon : nullptr); })
        .Catch([answer](const std::exception&) { answer.Resolve(nullptr); });
    return answer;
}

// ---- Windows -----------------------------------------------------------------------------------------

bool StrikeEventManager::ShouldShowIntroductionDialog() const {
    constexpr double LongAgo = 90;  // days
    return !IsEventIntroductionShown() ||
           GameState::Instance().Get<TimeController>().DaysFromLastLogin() > LongAgo;
}

bool StrikeEventManager::ShowEventStartWindow() {
    const auto dialogs = DialogManager::Instance();
    if (dialogs && ShouldShowIntroductionDialog())
        return dialogs->ShowDialog(DialogSet, IntroDialogName,
                                   [self = Engine::Ref<StrikeEventManager>(this)] {
                                       if (self) self->OpenStartWindowAfterDialog();
                                   });
    const bool isShown = CommonWindowsHelper::TryShowStrikeEventWindow();
    if (isShown) Controller().CompleteIntroductionState();
    return isShown;
}

void StrikeEventManager::OpenStartWindowAfterDialog() {
    Controller().CompleteIntroductionState();
    WindowManager::Current().EnqueueCallback([self = Engine::Ref<StrikeEventManager>(this)] {
        // The event may have ended during the dialog.
        if (self && self->CanStartEvent()) CommonWindowsHelper::TryShowStrikeEventWindow();
    });
}

void StrikeEventManager::ShowHintWindow() {
    if (CommonWindowsHelper::TryShowStrikeHintWindow()) Controller().OnEventHintShown();
}

bool StrikeEventManager::TryReceiveReward() {
    StrikeEventController& event = Controller();
    const auto state = event.GetCurrentEventState();
    if (!state) return false;
    event.ReportToPublisher("game_awards",
                            {{"activity_progress", "1_" + std::to_string(Progress())}, {"bonus_status", "0"}},
                            state->EventId);
    if (!HasRewardToReceive() || !event.ApplyReward()) return false;
    CommonWindowsHelper::TryShowBoxRewardWindow(RewardTitleLocale, GiftBoxType::Big);
    return true;
}

void StrikeEventManager::OpenLevelStartWindow() {
    if (!CanStartEvent()) return ReturnFromEventScene();
    CommonWindowsHelper::Instance()->TryShowStartLevelWindow();
}

bool StrikeEventManager::TryShowLeaveLevelWindow(BoosterType booster,
                                                 Engine::Ref<ILoseByLimitFixable> fixable,
                                                 LevelLimitType limit) {
    return CommonWindowsHelper::TryShowStrikeLeaveLevelWindow(booster, fixable, limit);
}

// ---- The event's scene -------------------------------------------------------------------------------

bool StrikeEventManager::CanOpenEventScene() const {
    return _isEventScene || (CanStartEvent() && RemainingTime().Sec() > 1);
}

bool StrikeEventManager::TryOpenEventScene() {
    if (!CanOpenEventScene()) {
        Tarvik::Log::TraceError(GameLogTag::StrikeEvent,
                                "StrikeEventManager.TryOpenEventScene: Event is not active.");
        return false;
    }
    BrothwickContext::Instance().LoadingService().LoadScene(EventSceneName);
    return true;
}

void StrikeEventManager::ReturnFromEventScene() {
    const std::string restaurant =
        GameState::Instance().Get<ProgressController>().CurrentEpisode().KitchenName;
    BrothwickContext::Instance().LoadingService().LoadRoomScene(restaurant);
    Controller().TryFinishEvent();
}

}  // namespace Zadodir
