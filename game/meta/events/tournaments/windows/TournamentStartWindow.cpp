#include "game/meta/events/tournaments/windows/TournamentStartWindow.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/meta/events/tournaments/hud/TournamentUI.h"
#include "game/meta/events/tournaments/windows/TournamentPictures.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/meta/rewards/windows/GiftboxView.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/SliderWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;
using Window = TournamentStartWindow;

void Window::Describe(Engine::Fields<Window>& f) {
    PARTS(f, TitleIcon, Timer, BackgroundHolder, RewardHint, TitleText, DescriptionText, PlayButton,
          HintButton, GiftboxView, TargetIcon, TargetImage, TargetCounter, ProgressBar, Reached);
}

void Window::Setup() {
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (!tournament) return;
    Controller()->Show();
    tournament->ApplyEventIntroduction();
    _subscriptions.When(tournament->OnEventCompleted, this, &Window::OnEventCompleted);
    PlayButton->RemoveAllAndAddListener({this, &Window::OnClickPlay});
    HintButton->RemoveAllAndAddListener({this, &Window::OnClickHint});
    SetupGift(*tournament);
    UpdateProgress(tournament->PlayerScore(), tournament->MinScore());
    Timer->Init();
    ShowWords(*tournament);
    ShowPictures(*tournament);
    // Closing the window is enough to collect the entry reward.
    if (tournament->CanClaimEntryReward())
        Controller()->Hidden().Then([] {
            if (const Ref<TournamentsManager> present = TournamentsManager::Instance())
                present->TryGetEntryReward();
        });
}

void Window::UpdateProgress(int32_t progress, int32_t maxProgress) {
    TargetCounter->SetupText(Engine::Format("{0} / {1}", progress, maxProgress));
    const float share = maxProgress > 0 ? static_cast<float>(std::clamp(progress, 0, maxProgress)) /
                                              static_cast<float>(maxProgress)
                                        : 1;
    ProgressBar->Slider()->SetValue(share);
    Reached->SetActive(share >= 1);
}

void Window::ShowWords(const TournamentsManager& tournament) {
    const TournamentTarget target = tournament.TournamentTarget();
    TitleText->SetupText(TournamentPictures::Title(target));
    const bool canClimb =
        tournament.PlayerScore() >= tournament.MinScore() && !tournament.RemainingTime().IsZero();
    const std::string description =
        canClimb ? "Reached" : Engine::Format("{0}.Description", Engine::EnumName(target));
    DescriptionText->SetupText(LocaleController::TranslateFormat(
        "Windows.Events.TournamentStartWindow." + description, tournament.MinScore()));
    if (auto way = PlayButton->Owner().GetBelow<LocaleText>(Engine::Inactive::Include))
        way->SetupId(tournament.CanClaimEntryReward() ? "Windows.BaseRewardWindow.Collect" : "UI.Room.Play");
}

void Window::ShowPictures(TournamentsManager& tournament) {
    TitleIcon->ShowWhenLoaded(tournament.GetTitleImage());
    TargetIcon->ShowWhenLoaded(tournament.GetTargetIcon());
    TargetImage->ShowWhenLoaded(tournament.GetStartWindowImage());
    TournamentPictures::ShowBackground(BackgroundHolder, tournament.GetCustomBackground(), true, false);
}

// ---- The gift for taking part

void Window::SetupGift(const TournamentsManager& tournament) {
    const GiftboxState state = tournament.IsEntryRewardClaimed()  ? GiftboxState::Opened
                               : tournament.CanClaimEntryReward() ? GiftboxState::Available
                                                                  : GiftboxState::Unavailable;
    GiftboxView->Setup(state, {this, &Window::ApplyEntryReward});
    RewardHint->Hide(true);
    if (state == GiftboxState::Unavailable)
        RewardHint->Init(GameState::Instance().Get<RewardsController>().ConvertRewardInfosToRewardItems(
            tournament.GetEntryReward(), "live_ops"));
}

void Window::ApplyEntryReward() {
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (!tournament) return;
    if (tournament->CanClaimEntryReward()) {
        Controller()->Hide();
        tournament->TryGetEntryReward();
    } else if (!tournament->IsEntryRewardClaimed()) {
        RewardHint->Owner().SetActive(true);
        RewardHint->Show();
    }
}

// ---- Buttons

void Window::OnClickPlay() {
    Controller()->Hide();
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (tournament && !tournament->CanClaimEntryReward()) tournament->ShowStartLevelWindow();
}

void Window::OnClickHint() {
    Controller()->Hide();
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (!tournament) return;
    tournament->ShowTournamentHintWindow([] {
        if (const Ref<TournamentsManager> present = TournamentsManager::Instance())
            present->ShowTournamentStartWindow();
    });
}

void Window::OnEventCompleted() {
    _subscriptions.End();
    Controller()->Hide();
}

void Window::DeInit() {
    for (const Ref<Engine::Image>& image : {TargetIcon, TargetImage, TitleIcon})
        TournamentPictures::Clear(image);
    BackgroundHolder->DestroyChildren();
}

}  // namespace Zadodir
