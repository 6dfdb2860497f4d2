/*
 * Runs the window that shows a star tournament's two rankings as pages, of which one is visible at
 * a time. `Setup` is the entry: it shows the window, connects buttons and manager events, picks a
 * page and fills the parts around it. Later events refresh the visible page or move the player off
 * a page whose round is over. Claims start from a page's action or from `OnWindowHide`, and the
 * gift box offered depends on the player's rank. The manager is looked up again in each handler,
 * since it may be gone by then.
 */
#include "game/meta/events/star_tournament/windows/StarTournamentRatingWindow.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "framework/logger/Log.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/state/GameState.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/meta/events/star_tournament/SubTournamentTimerView.h"
#include "game/meta/events/star_tournament/windows/StarTournamentRatingViews.h"
#include "game/meta/events/tournaments/windows/TournamentRatingItem.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Window = StarTournamentRatingWindow;

void Window::Describe(Engine::Fields<Window>& f) {
    PARTS(f, TournamentTimer, EventTimer, EventTimerBlock, HintButtonTournament, HintButtonLeaderboard,
          SubTournamentRating, LeaderboardRating, LeaderboardTabButton, TournamentTabButton, TournamentTab,
          LeaderboardTab, PromoRewardView, PromoReward, RestOfTheWeekView, RestOfTheWeekImage,
          RestOfTheWeekNameText, RestOfTheWeekButton);
    f.Value("active_tab", &Window::ActiveTabButtonSprite);
    f.Value("inactive_tab", &Window::InactiveTabButtonSprite);
}

void Window::Setup(bool moonTournament) {
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    if (!tournament) return Controller()->Hide(true);
    Controller()->Show();
    // The window may be destroyed before this runs, so the callback tests its reference first.
    Controller()->Hidden().Then([self = Ref<Window>(this)] {
        if (self) self->OnWindowHide();
    });
    tournament->ApplyEventIntroduction();
    EventTimer->Setup(tournament->RemainingTime(), 2, TimePrecision::Minutes, 1);
    TournamentTimer->Init();
    // These actions must be set before `ShowTab` fills a page below.
    LeaderboardRating->ClaimRewardAction = {this, &Window::ClaimLeaderboardReward};
    SubTournamentRating->ClaimRewardAction = {this, &Window::ClaimTournamentReward};
    HintButtonTournament->RemoveAllAndAddListener({this, &Window::OnTournamentHintClick});
    HintButtonLeaderboard->RemoveAllAndAddListener({this, &Window::OnLeaderboardHintClick});
    Watch(*tournament);
    LeaderboardTabButton->RemoveAllAndAddListener({this, &Window::ShowLeaderboardTab});
    TournamentTabButton->RemoveAllAndAddListener({this, &Window::ShowTournamentTab});
    // Without a running round the leaderboard opens whatever the caller asked for, because
    // `SetupTabButtons` then hides both buttons and the player couldn't switch pages.
    ShowTab(moonTournament || !tournament->HasCurrentSubTournament());
    SetupTabButtons();
    SetupPromoReward(*tournament);
    SetupRestaurantOfTheWeek(*tournament);
    Report(*tournament);
}

// Several events share a handler: new scores on either ranking and the end of a round's time all
// lead to `OnScoresUpdated`.
void Window::Watch(StarTournamentManager& tournament) {
    _subscriptions.When(tournament.OnRatingUpdated, this, &Window::OnScoresUpdated);
    _subscriptions.When(tournament.OnLeaderboardUpdated(), this, &Window::OnScoresUpdated);
    _subscriptions.When(tournament.OnTimeEnded, this, &Window::OnTimeEnded);
    _subscriptions.When(tournament.OnSubTournamentStarted, this, &Window::SetupTabButtons);
    _subscriptions.When(tournament.OnSubTournamentTimeEnded, this, &Window::OnScoresUpdated);
    _subscriptions.When(tournament.OnSubTournamentEnded, this, &Window::OnSubTournamentEnded);
    // `OnEventStarted` is also fired after each short tournament.
    _subscriptions.When(tournament.OnEventStarted, this, &Window::OnSubTournamentEnded);
}

// ---- The two pages

void Window::ShowTab(bool moonTournament) {
    // Which page is active is the window's only record of the chosen tab; `OnScoresUpdated` and
    // `OnSubTournamentEnded` read it back.
    TournamentTab->SetActive(!moonTournament);
    LeaderboardTab->SetActive(moonTournament);
    if (moonTournament)
        LeaderboardRating->UpdateRatingList(true);
    else
        SubTournamentRating->UpdateRatingList(true);
    // `std::tie` gives references to the two sprite members, so the names bind to them in the
    // right order: on the leaderboard page `moon` is the active sprite and `star` the inactive
    // one.
    const auto& [moon, star] = moonTournament ? std::tie(ActiveTabButtonSprite, InactiveTabButtonSprite)
                                              : std::tie(InactiveTabButtonSprite, ActiveTabButtonSprite);
    LeaderboardTabButton->Get<Engine::Image>()->SetSprite(moon);
    TournamentTabButton->Get<Engine::Image>()->SetSprite(star);
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    if (!tournament) return;
    // The list above shows the scores known so far; the events set up in `Watch` refresh it when
    // newer ones are announced.
    tournament->RequestScoreUpdate();
    // Only the timer of the page just opened is touched, and it is hidden once no time is left.
    if (moonTournament)
        EventTimerBlock->SetActive(!tournament->RemainingTime().IsZero());
    else
        Zadodir::SetActive(TournamentTimer, !tournament->SubTournamentRemainingTime().IsZero());
}

void Window::SetupTabButtons() {
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    if (!tournament) return Controller()->Hide(true);
    // Both buttons follow the same condition, since with one page left there is nothing to switch
    // to.
    Zadodir::SetActive(LeaderboardTabButton, tournament->HasCurrentSubTournament());
    Zadodir::SetActive(TournamentTabButton, tournament->HasCurrentSubTournament());
}

// ---- Around the pages

void Window::SetupPromoReward(const StarTournamentManager& tournament) {
    const std::vector<RewardItemInfo> rewards = tournament.GetPromoRewards();
    PromoReward->SetActive(!rewards.empty());
    // These defaults remain if the promotion has no avatar or no frame. If it has several of a
    // kind, the last one wins: of avatars A and B, B is shown.
    VanityItemId avatar = VanityItemId::Empty, frame = VanityItemId::DefaultFrame;
    for (const RewardItemInfo& reward : rewards)
        if (reward.Type == RewardItemType::Avatar)
            avatar = VanityItemId::FromString(VanityItemType::Avatar, reward.Name);
        else if (reward.Type == RewardItemType::AvatarFrame)
            frame = VanityItemId::FromString(VanityItemType::Frame, reward.Name);
    PromoRewardView->Setup(avatar, frame);
}

void Window::SetupRestaurantOfTheWeek(StarTournamentManager& tournament) {
    RestOfTheWeekNameText->SetupText(
        EpisodesManager::GetLocaleCardTextNode(tournament.GetCurrentTargetRestaurantName(), "EpisodeName"));
    // Hidden until the picture arrives, so the player doesn't see an empty frame.
    RestOfTheWeekView->SetActive(false);
    tournament.GetRestaurantOfTheWeekSprite().Then([self = Ref<Window>(this)](const auto& picture) {
        // The picture can come late: by then the window may be destroyed or no longer take input,
        // or there may be no picture. The block stays hidden in these cases.
        if (!self || !picture || !self->Controller()->IsInteractable()) return;
        self->RestOfTheWeekImage->SetSprite(picture);
        self->RestOfTheWeekView->SetActive(true);
    });
    RestOfTheWeekButton->RemoveAllAndAddListener({this, &Window::GoToRestOfTheWeek});
}

void Window::GoToRestOfTheWeek() {
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    if (!tournament) return;
    // Hiding also leads to `OnWindowHide`, so leaving for the restaurant can claim a reward that
    // is due.
    Controller()->Hide();
    tournament->TryOpenTargetRestaurant();
}

// The publisher expects the rank in the short tournament for both rankings.
void Window::Report(const StarTournamentManager& tournament) const {
    // An unknown rank of 0 is sent as 1; a rank of 7 is sent as 7.
    const std::string rank = std::to_string(std::max(tournament.RankInSubTournament(), 1));
    const std::string points = std::to_string(
        GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Prestige));
    TellPublisher(
        "self_tournament",
        {{"ranking_star", rank}, {"ranking_moon", rank}, {"point_star", points}, {"point_moon", points}});
}

// ---- Events

void Window::OnScoresUpdated() {
    // The hidden page isn't refreshed here, because `ShowTab` fills its list when the player
    // switches to it.
    if (TournamentTab->IsActiveSelf()) SubTournamentRating->UpdateRatingList(false);
    if (LeaderboardTab->IsActiveSelf()) LeaderboardRating->UpdateRatingList(false);
}

void Window::OnSubTournamentEnded() {
    SetupTabButtons();
    OnScoresUpdated();
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    // If a round is running, as after an `OnEventStarted` for the next one, the page stays and
    // only buttons and scores are renewed.
    if (!tournament || tournament->HasCurrentSubTournament()) return;
    RestOfTheWeekView->SetActive(false);
    // The tab buttons were just hidden, so a player on the round's page has to be moved to the
    // leaderboard.
    if (TournamentTab->IsActiveSelf()) ShowLeaderboardTab();
}

void Window::OnTimeEnded() {
    OnScoresUpdated();
    // This timer belongs to the whole event. The round's timer is left alone.
    EventTimerBlock->SetActive(false);
}

void Window::OnHintButtonClick(bool leaderboard) {
    Controller()->Hide();
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    if (!tournament) return;
    // The callback captures nothing from this window, which may be gone when the hint closes. It
    // looks up the manager anew and passes `moon` on to choose the page that opens.
    tournament->ShowHintWindow(leaderboard, [](bool moon) {
        if (const Ref<StarTournamentManager> present = StarTournamentManager::Instance())
            present->ShowTournamentRatingWindow(moon);
    });
}

// ---- Rewards. Closing the window claims those that are due.

GiftBoxType Window::GiftBoxFromRank(int32_t rank, const std::vector<std::string>& prizeSkins) {
    static constexpr std::string_view Start = "state_";
    // Without skins there is no place to look up, and the `clamp` below needs a list of at least
    // one.
    if (prizeSkins.empty()) return GiftBoxType::Small;
    // Turns a rank, which starts at 1, into an index and keeps it in the list. With three skins,
    // rank 2 gives index 1, rank 10 gives the last index 2, and an unknown rank 0 gives index 0.
    const int32_t place = std::clamp(rank - 1, 0, static_cast<int32_t>(prizeSkins.size()) - 1);
    std::string size = prizeSkins[static_cast<size_t>(place)];
    // The prefix is optional: both "state_3" and "3" lead to the number 3 and so to a big box.
    if (size.starts_with(Start)) size.erase(0, Start.size());
    int32_t number = 0;
    // A size that can't be read is only logged, and the claim goes on.
    if (!Engine::TryParse(size, number))
        Tarvik::Log::TraceException(Engine::Error("\"" + size + "\" is no size of a gift"), false);
    // Every number other than 3 and 2 gives the small box.
    return number == 3 ? GiftBoxType::Big : number == 2 ? GiftBoxType::Medium : GiftBoxType::Small;
}

void Window::ClaimTournamentReward() {
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    // Checked here as well as by callers, because both the page's action and `OnWindowHide` can
    // call this when nothing is due.
    if (!tournament || !tournament->HasTournamentReward()) return;
    Controller()->Hide();
    // The box is worked out from the rank and the skins of the player's own row before the claim
    // itself is made.
    tournament->ClaimTournamentReward(
        GiftBoxFromRank(tournament->RankInSubTournament(), SubTournamentRating->PlayerRow->PrizeAnimSkins));
}

void Window::ClaimLeaderboardReward() {
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    // `OnWindowHide` relies on this check: it calls this method whenever there is unrewarded
    // progress but no short tournament reward.
    if (!tournament || !tournament->HasGlobalLeaderboardReward()) return;
    Controller()->Hide();
    tournament->ClaimLeaderboardReward(
        GiftBoxFromRank(tournament->RankInGlobalLeaderboard(), LeaderboardRating->PlayerRow->PrizeAnimSkins));
}

void Window::OnWindowHide() {
    LeaderboardTabButton->RemoveAllListeners();
    TournamentTabButton->RemoveAllListeners();
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    if (!tournament) return;
    // A short tournament's reward goes first. If both are due, this pass claims only that one.
    if (tournament->HasUnrewardedProgress() &&
        // The player may have left for the hint window. Closing the hint window opens this window again.
        !WindowManager::Current().HasWindows())
        tournament->HasTournamentReward() ? ClaimTournamentReward() : ClaimLeaderboardReward();
    // Lets go of the picture, and hides its block so that it doesn't show without one.
    RestOfTheWeekImage->SetSprite(nullptr);
    RestOfTheWeekView->SetActive(false);
}

}  // namespace Zadodir
