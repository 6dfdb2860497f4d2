#include "game/meta/daily/DailyRewardWindow.h"

#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/meta/rewards/views/FlyingRewardsHelper.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"
#include "game/ui/hud/FlyingRewardTarget.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

void DailyRewardWindow::Describe(Engine::Fields<DailyRewardWindow>& f) {
    f.Base<BaseRewardWindow>();
    f.Value("Avatar", &DailyRewardWindow::AvatarView).Required();
    f.Value("Month", &DailyRewardWindow::MonthRewardView).Required();
    f.Value("Flights", &DailyRewardWindow::RewardsHelper).Required();
    f.List("cards", &DailyRewardWindow::DailyRewardCards);
    PARTS(f, DaysCounter);
}

// ---- Setting up --------------------------------------------------------------------------------------

void DailyRewardWindow::Init() {
    OnHideWindow.RemoveAll();
    BaseRewardWindow::Init();
}

// The base class would also collect due rewards that don't come from this window's cards. Those are shown in
// a window of their own.
void DailyRewardWindow::ReceiveRewards() {
    RewardHolder()->Init();
}

void DailyRewardWindow::Setup(bool afterReward) {
    const Ref<DailyRewardManager> daily = DailyRewardManager::Instance();
    if (!daily) return;
    _isRewardReceived = _isMonthShown = false;
    AvatarView->SetupCrown(daily->CrownLevel());
    MonthRewardView->Setup(afterReward);
    daily->ResetLostProgress();
    _activeCards.clear();
    const int32_t claimed = daily->ClaimedDailyRewardLevel(), obtained = daily->ObtainedDailyRewardLevel();
    for (int32_t i = 0; i < std::ssize(DailyRewardCards); ++i) {
        const Ref<DailyRewardCard>& card = DailyRewardCards[static_cast<size_t>(i)];
        if (const RewardItemInfo* reward = daily->GetDailyReward(i)) card->Setup(i, *reward, i <= claimed);
        if (i > claimed && i <= obtained) _activeCards.push_back(card);
        if (i == obtained + 1) card->ShowAsTomorrow();
    }
    DaysCounter->SetupText(
        Engine::Format(LocaleController::Translate(DaysCounterLocId), daily->MonthProgress()));
    AllowClosing(!daily->CanClaimDailyReward() && !MonthRewardView->HasNews());
    Ref<DailyRewardWindow> self = this;
    const auto open = [self] {
        if (self) self->OpenCards();
    };
    Controller()->Shown().Then(open);
}

void DailyRewardWindow::AllowClosing(bool allow) {
    Controller()->SetCanBeHiddenByPlayer(allow);
    if (Controller()->HideButton) Controller()->HideButton->Owner().SetActive(allow);
}

void DailyRewardWindow::Hide() {
    Controller()->Hide();
}

void DailyRewardWindow::OnHidden() {
    MonthRewardView->DeInit();
    _activeCards.clear();
    OnHideWindow.Fire(this);
}

void DailyRewardWindow::DeInit() {
    OnHideWindow.RemoveAll();
    LeaveHud();
    for (const Ref<DailyRewardCard>& card : DailyRewardCards) card->DeInit();
    BaseRewardWindow::DeInit();
}

void DailyRewardWindow::Destroyed() {
    LeaveHud();
    BaseRewardWindow::Destroyed();
}

// ---- Opening the cards -------------------------------------------------------------------------------

void DailyRewardWindow::OpenCards() {
    // If the game was killed, the day's reward may have been claimed before the month's progress was shown.
    if (_activeCards.empty() && MonthRewardView->HasNews()) return OnDailyRewardReceived();
    for (const Ref<DailyRewardCard>& card : std::vector(_activeCards)) {
        for (const Ref<FlyingRewardTarget>& target : card->UiForReward()) {
            RaiseHud(target->Owner());
            _hud.push_back(target);
        }
        card->ShowReward(*RewardsHelper, {}, {this, &DailyRewardWindow::OnDailyRewardsAppeared});
    }
}

void DailyRewardWindow::OnDailyRewardsAppeared() {
    if (_activeCards.empty() || RewardsSequence.IsPlaying()) return;
    constexpr float Rest = 0.5f;  // seconds from the landing to the end of a flight
    TweenHelper::ReplaceSequence(this, RewardsSequence);
    for (const Ref<DailyRewardCard>& card : _activeCards) RewardsSequence.Insert(0, card->FlyReward());
    const float landed = std::max(0.f, RewardsSequence.Duration() - Rest);
    RewardsSequence.CallAt(landed, {this, &DailyRewardWindow::TakeDailyRewards})
        .Wait(0.5f)
        .Call({this, &DailyRewardWindow::LeaveHud});
}

void DailyRewardWindow::TakeDailyRewards() {
    if (std::exchange(_isRewardReceived, true)) return;
    for (const Ref<DailyRewardCard>& card : std::vector(_activeCards))
        card->ReceiveReward({this, &DailyRewardWindow::OnDailyRewardReceived});
}

void DailyRewardWindow::OnDailyRewardReceived() {
    if (std::exchange(_isMonthShown, true)) return;  // called by each card
    // The player can close the window during the month's animation, unless a reward is due or progress was
    // lost.
    AllowClosing(!MonthRewardView->HasNews());
    MonthRewardView->ShowProgress({this, &DailyRewardWindow::OnMonthlyShowProgress});
}

void DailyRewardWindow::LeaveHud() {
    for (const Ref<BaseUI>& target : std::exchange(_hud, {})) {
        if (!target) continue;
        target->SetInteractable(true);
        if (const auto window = Controller(); window && window->IsInteractable()) target->Hide(false);
    }
    LowerHud();
}

void DailyRewardWindow::SetPaused(bool paused) {
    TweenHelper::SetPaused(RewardsSequence, paused);
    for (const Ref<DailyRewardCard>& card : DailyRewardCards)
        if (card) card->SetPaused(paused);
    if (MonthRewardView) MonthRewardView->SetPaused(paused);
}

// ---- Speeding up -------------------------------------------------------------------------------------

void DailyRewardWindow::Step() {
    if (Engine::Input::Current().IsPointerPressed()) SpeedUp();
}

void DailyRewardWindow::SpeedUp() {
    if (!_activeCards.empty() && RewardsSequence.IsPlaying()) {
        RewardsSequence.SetTimeScale(ShowProgressSpeedUpTimeScale);
        TakeDailyRewards();
    }
    for (const Ref<DailyRewardCard>& card : std::vector(_activeCards)) card->SpeedUp();
    MonthRewardView->SpeedUp(ShowProgressSpeedUpTimeScale);
}

}  // namespace Zadodir
