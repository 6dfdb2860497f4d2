#include "game/meta/events/tournaments/windows/TournamentRatingWindow.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/state/GameState.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/meta/events/tournaments/hud/TournamentTimerView.h"
#include "game/meta/events/tournaments/windows/SegmentedProgressBar.h"
#include "game/meta/events/tournaments/windows/SimpleTournamentRatingView.h"
#include "game/meta/events/tournaments/windows/TournamentPictures.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/meta/rewards/windows/GiftboxView.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Window = TournamentRatingWindow;

// Does nothing while another window is open, such as the hint, which leads back to the ranking.
static void OnHidden() {
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (tournament && !WindowManager::Current().HasWindows()) tournament->OnRatingWindowLeft();
}

void Window::Describe(Engine::Fields<Window>& f) {
    PARTS(f, RatingView, HeaderText, HeaderImage, Timer, TimerPlace, BackgroundHolder, HintButton,
          GroupTargetIcon, GroupProgressBar);
    f.List("group_texts", &Window::GroupRewardTexts);
    f.List("group_gifts", &Window::GroupRewardButtons);
    f.List("group_hints", &Window::GroupRewardHints);
}

// Players who have never seen the `NameWindow` get it before the ranking.
void Window::Setup() {
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (!tournament) return Controller()->Hide(true);
    Controller()->Show();
    Controller()->Hidden().Then([] { OnHidden(); });
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    if (!looks || looks->HasIntroducedNameChange()) return Fill(*tournament);
    CommonWindowsHelper::TryShowNameWindow(false, {});
    _nameFirst.When<Window_TopWindowChanged>(this, &Window::OnTopWindowChanged);
}

void Window::OnTopWindowChanged(const Window_TopWindowChanged& e) {
    if (e.NewWindow != Controller()) return;
    _nameFirst.End();
    if (const Ref<TournamentsManager> tournament = TournamentsManager::Instance()) Fill(*tournament);
}

void Window::Fill(TournamentsManager& tournament) {
    tournament.ApplyEventIntroduction();
    HeaderText->SetupText(TournamentPictures::Title(tournament.TournamentTarget()));
    Timer->Init();
    TimerPlace->SetActive(!tournament.RemainingTime().IsZero());
    TournamentPictures::ShowBackground(BackgroundHolder, tournament.GetCustomBackground(), true, true);
    HeaderImage->ShowWhenLoaded(tournament.GetTitleImage());
    GroupTargetIcon->ShowWhenLoaded(tournament.GetTargetIcon());
    UpdateGroupProgressBar();
    RatingView->ClaimRewardAction = {this, &Window::TryClaimFinalReward};
    RatingView->UpdateRatingList(true);
    HintButton->RemoveAllAndAddListener({this, &Window::OnHintButtonClick});
    _subscriptions.When(tournament.OnRatingUpdated, this, &Window::OnScoresUpdated);
    _subscriptions.When(tournament.OnTimeEnded, this, &Window::OnTimeEnded);
}

void Window::DeInit() {
    _nameFirst.End();
    BackgroundHolder->DestroyChildren();
    TournamentPictures::Clear(HeaderImage);
    TournamentPictures::Clear(GroupTargetIcon);
    _lastGroupScore = -1;
}

// ---- Group rewards

void Window::UpdateGroupProgressBar() {
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (!tournament || tournament->GroupScore() == _lastGroupScore) return;
    _lastGroupScore = tournament->GroupScore();
    std::vector<SegmentedProgressBar::Segment>& goals = GroupProgressBar->SegmentsIn;
    goals.clear();
    for (size_t i = 0; i < GroupRewardTexts.size(); ++i) {
        const auto level = static_cast<int32_t>(i);
        ShowGroupReward(*tournament, level);
        const auto goal = static_cast<float>(tournament->GetGroupRewardScoreForLevel(level));
        goals.push_back({goals.empty() ? 0 : goals.back().Y, goal});
    }
    GroupProgressBar->Setup(static_cast<float>(_lastGroupScore));
}

void Window::ShowGroupReward(const TournamentsManager& tournament, int32_t level) {
    const auto i = static_cast<size_t>(level);
    const bool isClaimed = level <= tournament.ClaimedGroupReward();
    GroupRewardTexts[i]->SetupText(
        Engine::Format("{0}/{1}", _lastGroupScore, tournament.GetGroupRewardScoreForLevel(level)));
    Zadodir::SetActive(GroupRewardTexts[i], !isClaimed);
    const GiftboxState state = isClaimed                                         ? GiftboxState::Opened
                               : level <= tournament.AvailableGroupRewardLevel() ? GiftboxState::Available
                                                                                 : GiftboxState::Unavailable;
    if (i < GroupRewardButtons.size())
        GroupRewardButtons[i]->Setup(state, {this, [this, level] { OnGroupRewardClick(level); }});
    if (i >= GroupRewardHints.size()) return;
    GroupRewardHints[i]->Hide(true);
    if (!isClaimed)
        GroupRewardHints[i]->Init(
            GameState::Instance().Get<RewardsController>().ConvertRewardInfosToRewardItems(
                tournament.GetGroupRewardByLevel(level), "live_ops"));
}

void Window::OnGroupRewardClick(int32_t level) {
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (!tournament) return;
    if (tournament->HasUnreceivedGroupReward()) {
        Controller()->Hide();
        tournament->TryGetGroupReward();
    } else if (level > tournament->ClaimedGroupReward() &&
               static_cast<size_t>(level) < GroupRewardHints.size()) {
        for (const Ref<RewardHint>& hint : GroupRewardHints) hint->Hide(false);
        GroupRewardHints[static_cast<size_t>(level)]->Show();
    }
}

// ---- Events

void Window::OnScoresUpdated() {
    RatingView->UpdateRatingList(false);
    UpdateGroupProgressBar();
}

// Called when the scores are locked, and when the rewards can be claimed.
void Window::OnTimeEnded() {
    TimerPlace->SetActive(false);
    RatingView->UpdateRatingList(false);
}

void Window::OnHintButtonClick() {
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (!tournament) return;
    Controller()->Hide();
    tournament->ShowTournamentHintWindow([] {
        if (const Ref<TournamentsManager> present = TournamentsManager::Instance())
            present->ShowTournamentRatingWindow();
    });
}

void Window::TryClaimFinalReward() {
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (!tournament) return;
    Controller()->Hide();
    tournament->TryGetFinalReward();
}

}  // namespace Zadodir
