#include "game/meta/events/star_tournament/StarTournamentManager.h"

#include "game/core/scenes/LoadingService.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/BrothwickContext.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/messages/AccountEvents.h"
#include "game/meta/events/star_tournament/LeaderboardWrapper.h"
#include "game/meta/events/star_tournament/StarTournamentController.h"
#include "game/meta/events/star_tournament/StarTournamentImplementation.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/strike/StrikeEventPosters.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

using Engine::Ref;
using Manager = StarTournamentManager;

StarTournamentController& Manager::Tc() {
    return GameState::Instance().Get<StarTournamentController>();
}

Manager::StarTournamentManager() {
    _subscriptions.When(Tc().OnEventStateChanged, this, &Manager::OnEventStateChanged);
    _subscriptions.When(Tc().OnSubTournamentStateChanged, this, &Manager::OnSubTournamentStateChanged);
    _subscriptions.When<Tournament_ScoresUpdated>(this, &Manager::OnTournamentScoresUpdated);
}

void Manager::OnEventStateChanged(const StarTournamentStateEnum& state) {
    switch (state) {
        case StarTournamentStateEnum::Idle:
            return OnEventStarted.Fire();
        // `OnSubTournamentStateChanged` isn't fired when a short tournament starts.
        case StarTournamentStateEnum::Active:
            return OnSubTournamentStarted.Fire();
        case StarTournamentStateEnum::EndWithReward:
            return OnTimeEnded.Fire();
        case StarTournamentStateEnum::EndNoReward:
        case StarTournamentStateEnum::Completed:
            return OnEventCompleted.Fire();
        default:
            return;
    }
}

void Manager::OnSubTournamentStateChanged(const TournamentStateEnum& state) {
    switch (state) {
        case TournamentStateEnum::FirstScore:
            return OnSubTournamentStarted.Fire();
        case TournamentStateEnum::ScoringLocked:
            return OnSubTournamentTimeEnded.Fire();
        case TournamentStateEnum::EndWithReward:
        case TournamentStateEnum::EndNoReward:
            return OnSubTournamentEnded.Fire();
        default:
            return;
    }
}

void Manager::OnTournamentScoresUpdated(const Tournament_ScoresUpdated& e) {
    if (e.TournamentType == StarTournamentController::TournamentType) OnRatingUpdated.Fire();
}

// ---- State -------------------------------------------------------------------------------------------

bool Manager::HasActiveEventInState() const {
    return Tc().HasActiveEventInState();
}
bool Manager::IsEventBlocked() const {
    return Tc().IsWaitingForEndOfContent();
}
bool Manager::IsEventActive() const {
    return Tc().IsEventActive();
}
bool Manager::IsEventIntroduced() const {
    return Tc().IsEventIntroduced();
}
bool Manager::IsContentReady() const {
    return Tc().IsEventContentReady();
}
Engine::DateTime Manager::StartTime() const {
    const auto info = Tc().CurrentEventInfo();
    return info ? info->StartTime : Engine::DateTime();
}
Tarvik::TimeDelta Manager::RemainingTime() const {
    return Tc().GetRemainingTime();
}

Tarvik::TimeDelta Manager::SubTournamentRemainingTime() const {
    const auto round = Tc().Round();
    return round ? round->RemainingTime() : Tarvik::TimeDelta();
}
bool Manager::HasCurrentSubTournament() const {
    return Tc().HasCurrentSubTournament();
}
bool Manager::IsLastSubTournamentFinished() const {
    return !Tc().HasUpcomingOrCurrentSubTournament();
}
bool Manager::IsSubTournamentScoringLocked() const {
    const auto round = Tc().Round();
    return round && round->CurrentStateEnum() == TournamentStateEnum::ScoringLocked;
}

// ---- The target restaurant

std::string Manager::GetCurrentTargetRestaurantName() const {
    return Tc().GetCurrentTargetRestaurant();
}

bool Manager::IsTargetRestaurant() const {
    const auto level = BaseLevelManager::Instance();
    return level && IsTargetRestaurant(level->CurrentLevelId.RestaurantName());
}
bool Manager::IsTargetRestaurant(const std::string& restaurantName) const {
    return !restaurantName.empty() && restaurantName == GetCurrentTargetRestaurantName();
}

void Manager::TryOpenTargetRestaurant() {
    const std::string restaurant = GetCurrentTargetRestaurantName();
    if (restaurant.empty()) return;
    const SceneController& scenes = GameState::Instance().Get<SceneController>();
    if (scenes.GetCurrentScene() == scenes.GetRoomScene(restaurant)) return ShowStartLevelWindow();
    LoadingService& loading = BrothwickContext::Instance().LoadingService();
    if (!loading.LoadingInProcess()) loading.LoadRoomScene(restaurant);
}

// Uses the strike event's pictures of the restaurants.
Engine::Promise<Manager::Icon> Manager::GetRestaurantOfTheWeekSprite() {
    const std::string restaurant = GetCurrentTargetRestaurantName();
    Engine::Promise<Icon> answer;
    if (restaurant.empty()) {
        answer.Resolve(nullptr);
        return answer;
    }
    const auto show = [answer, restaurant](const BundleDownloadManager::Bundle& bundle) {
        const auto setup = BundleDownloadManager::TryGetAssetFromBundle<StrikeEventSpriteSetup>(
            bundle, "SpriteSetup_strike_" + restaurant);
        answer.Resolve(setup ? setup->Icon : nullptr);
    };
    GameState::Instance()
        .Get<StrikeEventController>()
        .GetContentBundleForEpisode(restaurant)
        .Then(show)
        .Catch([answer](const std::exception&) { answer.Resolve(nullptr); });
    return answer;
}

// ---- The player --------------------------------------------------------------------------------------

int32_t Manager::RankInGlobalLeaderboard() const {
    const Ref<LeaderboardWrapper> board = Tc().GlobalLeaderboard();
    return board ? board->PlayerRank() : 0;
}
int32_t Manager::RankInSubTournament() const {
    const auto round = Tc().Round();
    return round ? round->PlayerRank() : 0;
}
int32_t Manager::SeenRankInLeaderboard() const {
    const Ref<LeaderboardWrapper> board = Tc().GlobalLeaderboard();
    return board ? board->LastSeenRank() : 0;
}
int32_t Manager::SeenRankInSubTournament() const {
    const auto round = Tc().Round();
    return round ? round->PreviousRank() : 0;
}
void Manager::UpdateSeenRankForLeaderboard() {
    Tc().UpdateSeenRankForLeaderboard();
}
void Manager::UpdateSeenRankForSubTournament() {
    Tc().UpdateSeenRankForSubTournament();
}
Tarvik::EventBus<>& Manager::OnLeaderboardUpdated() {
    return Tc().OnLeaderboardUpdated;
}
void Manager::RequestScoreUpdate() {
    Tc().RequestScoreUpdate();
}
Manager::Division Manager::GetGlobalLeaderboardDivision() const {
    const Ref<LeaderboardWrapper> board = Tc().GlobalLeaderboard();
    return board ? board->ScoresDivision() : nullptr;
}
Manager::Division Manager::GetSubTournamentDivision() const {
    return Tc().GetSubTournamentDivisionInfo();
}
Manager::Player Manager::CreateLocalPlayerInfoForLeaderboard(int32_t rank) const {
    const Ref<LeaderboardWrapper> board = Tc().GlobalLeaderboard();
    const int32_t score = board ? board->Score() + board->PendingScore() : 0;
    return std::make_shared<PlayerInfo>(PlayerInfo::CreateLocalPlayerInfo(rank, score));
}
Manager::Player Manager::CreateLocalPlayerInfoForSubTournament(int32_t rank) const {
    const auto round = Tc().Round();
    const int32_t score = round ? round->TotalPlayerScores() : 0;
    return std::make_shared<PlayerInfo>(PlayerInfo::CreateLocalPlayerInfo(rank, score));
}

// ---- Prizes

bool Manager::HasUnrewardedProgress() const {
    return Tc().HasUnrewardedProgress();
}
bool Manager::HasTournamentReward() const {
    return Tc().HasInnerTournamentReward() && Tc().CanClaimSubTournamentReward();
}
bool Manager::HasGlobalLeaderboardReward() const {
    return Tc().HasGlobalLeaderboardRewards() && Tc().CanClaimLeaderboardReward();
}
Manager::Rewards Manager::GetGlobalRewardAtRank(int32_t rank) const {
    return Tc().GetGlobalRewardForRank(rank);
}
Manager::Rewards Manager::GetSubTournamentRewardAtRank(int32_t rank) const {
    return Tc().GetSubTournamentRewardAtRank(rank);
}
Manager::Rewards Manager::GetPromoRewards() const {
    return Tc().GetPromoRewards();
}

// ---- Windows -----------------------------------------------------------------------------------------

void Manager::OnTournamentUIClick() {
    const auto explain = [](ErrorWindowType type) { CommonWindowsHelper::ShowErrorWindow(type); };
    if (IsEventBlocked()) return explain(ErrorWindowType::StarTournamentBlockedByContent);
    if (!HasActiveEventInState()) return;
    if (!EventSurroundings::IsOnline(GameState::Instance()))
        return explain(ErrorWindowType::TournamentNoInternet);
    ShowTournamentRatingWindow(false);
}

bool Manager::ShowTournamentStartWindow() {
    return IsEventActive() && CommonWindowsHelper::TryShowStarTournamentStartWindow();
}

bool Manager::ShowTournamentRatingWindow(bool moonTournament) {
    if (!IsEventActive()) return false;
    RequestScoreUpdate();
    return CommonWindowsHelper::TryShowStarTournamentRatingWindow(moonTournament);
}

void Manager::ShowHintWindow(bool moon, const Engine::Callback<bool>& onHide) {
    if (IsEventActive()) CommonWindowsHelper::TryShowStarTournamentHintWindow(moon, onHide);
}

void Manager::ShowStartLevelWindow() {
    if (const auto windows = CommonWindowsHelper::Instance()) windows->TryShowStartLevelWindow();
}

void Manager::ApplyEventIntroduction() {
    Tc().ApplyEventIntroduction();
}

// ---- Claiming ----------------------------------------------------------------------------------------

void Manager::ClaimTournamentReward(GiftBoxType boxType) {
    if (!HasTournamentReward() || !Tc().ApplySubTournamentReward()) return;
    const auto showRest = [self = Ref<Manager>(this)] {
        if (self && self->HasGlobalLeaderboardReward()) self->ShowTournamentRatingWindow(true);
    };
    CommonWindowsHelper::TryShowStarTournamentRewardWindow("", boxType, {}, showRest);
    OnRewardClaimed.Fire();
}

void Manager::ClaimLeaderboardReward(GiftBoxType boxType) {
    if (!HasGlobalLeaderboardReward() || !Tc().ApplyGlobalLeaderboardReward()) return;
    CommonWindowsHelper::TryShowStarTournamentRewardWindow("", boxType);
    OnRewardClaimed.Fire();
}

// ---- For testers

void Manager::Cheat_AddScore(int32_t score) {
    Tc().Cheat_PostScore(score);
}
void Manager::Cheat_ForceRefresh() {
    Tc().Cheat_ForceRefresh();
}

}  // namespace Zadodir
