#include "game/meta/events/star_tournament/StarTournamentController.h"

#include "game/core/configs/Configs.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/PrestigeLevelController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/events/star_tournament/LeaderboardWrapper.h"
#include "game/meta/events/star_tournament/StarTournamentImplementation.h"
#include "game/meta/rewards/RewardsController.h"

namespace Zadodir {

using enum StarTournamentStateEnum;

static constexpr const char *RewardSource = "live_ops", *FinalReward = "final_reward";

StarTournamentController::StarTournamentController(GameState& owner) : BaseEventController(owner) {}
StarTournamentController::~StarTournamentController() = default;

// ---- Conditions --------------------------------------------------------------------------------------

bool StarTournamentController::IsUnlocked() const {
    return BaseEventController::IsUnlocked() && (HasCompletedAllEpisodes() || IsEventInActiveState());
}
bool StarTournamentController::IsEventUnlockedForStart() const {
    return EventSurroundings::HasTime(Owner()) && HasCompletedAllEpisodes();
}
bool StarTournamentController::HasCompletedAllEpisodes() const {
    return Owner().Get<ProgressController>().IsAllEpisodesCompleted();
}
bool StarTournamentController::IsWaitingForEndOfContent() const {
    return State->HasStartedEventOnce && !IsEventActive() && !IsEventUnlockedForStart() && GetEventToStart();
}
bool StarTournamentController::IsEventIntroduced() const {
    return IsEventActive() && State->EventState->HasIntroduced;
}
void StarTournamentController::ApplyEventIntroduction() {
    if (!State->EventState) return;
    State->EventState->HasIntroduced = true;
    State->HasStartedEventOnce = true;
    Owner().Save(false);
}

// ---- The running short tournament --------------------------------------------------------------------

bool StarTournamentController::IsEventInActiveState() const {
    return State->EventState && State->EventState->IsInActiveState();
}
bool StarTournamentController::HasCurrentSubTournament() const {
    return CurrentEventInfo() && State->EventState->SubTournamentState &&
           State->EventState->SubTournamentState->CurrentState != TournamentStateEnum::Invalid;
}
bool StarTournamentController::HasUpcomingOrCurrentSubTournament() const {
    const EventInfoRef info = CurrentEventInfo();
    if (!info || !EventSurroundings::HasTime(Owner())) return false;
    const Engine::DateTime now = Owner().Get<TimeController>().InterpolatedTime();
    return std::ranges::any_of(info->Events,
                               [now](const SubTournamentInfo& each) { return each.EndTime > now; });
}

StarTournamentController::SubInfoRef StarTournamentController::GetSubTournamentInfo() const {
    const EventInfoRef info = CurrentEventInfo();
    if (!info || !State->EventState->SubTournamentState) return nullptr;
    const SubTournamentInfo* part = info->GetSubEventInfo(State->EventState->SubTournamentState->EventId);
    return part ? SubInfoRef(info, part) : nullptr;
}
std::string StarTournamentController::GetCurrentTargetRestaurant() const {
    const SubInfoRef info = IsEventOn() ? GetSubTournamentInfo() : nullptr;
    return info ? info->TargetRestaurant : std::string();
}
float StarTournamentController::GetPrestigeScoreMultiplier(const LevelId& level) const {
    const SubInfoRef info = IsEventOn() ? GetSubTournamentInfo() : nullptr;
    return info && level.RestaurantName() == info->TargetRestaurant ? info->PointsMultiplier : 1;
}
int32_t StarTournamentController::GetCurrentLevelEarnedPrestigeScore(const LevelId& level) {
    const GameState& state = GameState::Instance();
    return state.Get<PrestigeLevelController>().ConvertServedDishesToScore(
        level, state.Get<LevelController>().Outcome().Dishes);
}

// ---- Leaderboards ------------------------------------------------------------------------------------

Engine::Ref<LeaderboardWrapper> StarTournamentController::GlobalLeaderboard() const {
    return _globalLeaderboard.get();
}
Engine::Ref<StarTournamentImplementation> StarTournamentController::SubTournament() const {
    return _implementation.get();
}
std::shared_ptr<BaseTournamentWrapper> StarTournamentController::Round() const {
    return _implementation ? _implementation->Wrapper() : nullptr;
}
SubTournamentInfoProvider* StarTournamentController::GetSubTournamentInfoProvider() const {
    return _subTournamentInfoProvider.get();
}
std::shared_ptr<TournamentDivision> StarTournamentController::GetSubTournamentDivisionInfo() const {
    return _implementation ? _implementation->GetOrCreateDivisionInfo() : nullptr;
}
void StarTournamentController::RequestScoreUpdate() {
    if (_implementation) _implementation->RequestScoreUpdate();
    if (_globalLeaderboard) _globalLeaderboard->RequestScoreUpdate();
}
void StarTournamentController::UpdateSeenRankForLeaderboard() {
    if (IsEventActive() && _globalLeaderboard) _globalLeaderboard->UpdateSeenRank();
}
void StarTournamentController::UpdateSeenRankForSubTournament() {
    if (!IsEventActive() || !State->EventState->SubTournamentState) return;
    SubTournamentState& tournament = *State->EventState->SubTournamentState;
    tournament.PreviousRank = tournament.Rank;
    Owner().Save(false);
}

// ---- Rewards -----------------------------------------------------------------------------------------

bool StarTournamentController::HasUnrewardedProgress() const {
    return HasGlobalLeaderboardRewards() || HasInnerTournamentReward();
}
bool StarTournamentController::HasGlobalLeaderboardRewards() const {
    return (CanClaimLeaderboardReward() || (HasEventTimePassed() && IsFinalScoreboard())) &&
           HasGlobalRewardRank();
}
bool StarTournamentController::HasGlobalRewardRank() const {
    return _globalLeaderboard && !GetGlobalRewardForRank(_globalLeaderboard->PlayerRank()).empty();
}
bool StarTournamentController::HasInnerTournamentReward() const {
    return _implementation && _implementation->HasUnrewardedProgress();
}
bool StarTournamentController::CanClaimLeaderboardReward() const {
    return State->EventState && State->EventState->CurrentState == EndWithReward;
}
bool StarTournamentController::CanClaimSubTournamentReward() const {
    return State->EventState && State->EventState->SubTournamentState &&
           State->EventState->SubTournamentState->IsInRewardState();
}
StarTournamentController::Rewards StarTournamentController::GetGlobalRewardForRank(int32_t rank) const {
    const EventInfoRef info = CurrentEventInfo();
    return info ? RewardsOfRank(info->GlobalRewards, rank) : Rewards();
}
StarTournamentController::Rewards StarTournamentController::GetSubTournamentRewardAtRank(int32_t rank) const {
    return _implementation ? _implementation->GetIndividualRewardForRank(rank) : Rewards();
}
StarTournamentController::Rewards StarTournamentController::GetPromoRewards() const {
    const EventInfoRef info = CurrentEventInfo();
    return info ? info->PromoRewards : Rewards();
}
bool StarTournamentController::ApplyGlobalLeaderboardReward() {
    if (!HasGlobalLeaderboardRewards() || !CanClaimLeaderboardReward()) return false;
    CompleteEvent();
    Owner().Save(true);
    return true;
}
bool StarTournamentController::ApplySubTournamentReward() {
    return _implementation && _implementation->ApplyFinalReward();
}

// ---- Earlier tournaments, and pictures ---------------------------------------------------------------

std::string StarTournamentController::GetLastFinishedEvent() const {
    return State->FinishedEvents.empty() ? std::string() : State->FinishedEvents.back();
}
int32_t StarTournamentController::GetLastTournamentRank() const {
    const CompletedStarTournamentInfo* last = State->FinishedEventInfos.Find(GetLastFinishedEvent());
    return last ? last->Place : 0;
}
Engine::Promise<BundleDownloadManager::Bundle> StarTournamentController::GetContentBundle() {
    return BundleLoader ? BundleLoader->DownloadBundle(ContentBundleName)
                        : Engine::Promise<BundleDownloadManager::Bundle>::Resolved();
}

// ---- Start -------------------------------------------------------------------------------------------

StarTournamentController::EventInfoRef StarTournamentController::GetEventToStart() const {
    return FindEventToStart(Config->StartMarginTime);
}

void StarTournamentController::TryStartEvent() {
    if (const EventInfoRef info = GetEventToStart()) StartEvent(*info);
}

void StarTournamentController::StartEvent(const StarTournamentEventInfo& info) {
    const UnsaveGroup together;
    BeginEvent(info, Idle);
    InitLeaderboards();
    const int32_t prestige = Owner().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Prestige);
    State->EventState->InitialScore = prestige;
    if (prestige > 0) _globalLeaderboard->AddScore(prestige, true, true);
    ChangeEventState(Started);
    ChangeEventState(Idle);
    DownloadEventContent();
}

void StarTournamentController::InitLeaderboards() {
    if (!CurrentEventInfo()) return;
    auto& board = State->EventState->GlobalLeaderboardState;
    if (!board) {
        board = std::make_shared<LeaderboardState>();
        board->LeaderboardName = GlobalLeaderboardName;
    }
    _globalLeaderboard = Engine::MakeOwned<LeaderboardWrapper>(
        BrothwickContext::Instance().JsonSerializer(), board, LocalState->LocalStorage,
        LeaderboardWrapper::Settings{.ViewType = LeaderboardViewType::TopAndPlayer,
                                     .PostScoreCooldown = static_cast<float>(Config->PostScoreCooldown),
                                     .ReceiveScoreCooldown = static_cast<float>(Config->ReceiveScoreCooldown),
                                     .ViewWindowSize = LeaderboardViewWindowSize,
                                     .StartTime = CurrentEventInfo()->StartTime});
    _globalLeaderboard->OnScoreUpdated.Subscribe(
        this, [this](const LeaderboardData&) { OnLeaderboardUpdated.Fire(); });
}

void StarTournamentController::InitSubTournament() {
    _implementation = nullptr;
    _subTournamentInfoProvider = nullptr;
    const SubInfoRef info = GetSubTournamentInfo();
    if (!info) return;
    _subTournamentInfoProvider =
        Engine::MakeOwned<SubTournamentInfoProvider>(*this, State->EventState->SubTournamentState, info);
    _implementation = MakeImplementation();
    _implementation->UpdateWrapper();
}

Engine::Owned<StarTournamentImplementation> StarTournamentController::MakeImplementation() {
    return Engine::MakeOwned<StarTournamentImplementation>(
        *this, static_cast<float>(Config->PostScoreCooldown),
        static_cast<float>(Config->ReceiveScoreCooldown), UpdateInterval, Configs::IsInt());
}

bool StarTournamentController::TryStartSubTournament() {
    // A short tournament has begun, but the game was closed before the state became `Active`.
    if (State->EventState->SubTournamentState) return true;
    const EventInfoRef event = CurrentEventInfo();
    for (const SubTournamentInfo& info : event->Events) {
        const bool isFinished = std::ranges::count(State->EventState->FinishedSubTournaments, info.Id) > 0;
        if (isFinished || !EventSurroundings::IsInTime(Owner(), info, 0)) continue;
        StartSubTournament(SubInfoRef(event, &info));
        return true;
    }
    return false;
}

void StarTournamentController::StartSubTournament(const SubInfoRef& info) {
    const UnsaveGroup together;
    if (!_implementation) _implementation = MakeImplementation();
    _implementation->StartEvent(info);
    InitSubTournament();
    const int32_t initialScore = std::exchange(State->EventState->InitialScore, 0);
    if (initialScore > 0) _implementation->PostScores(initialScore);
    Owner().Save(false);
}

// ---- During the event --------------------------------------------------------------------------------

void StarTournamentController::UpdateActiveEvent() {
    if (State->EventState->CurrentState == Idle) {
        if (TryStartSubTournament()) ChangeEventState(Active);
    } else if (_implementation) {
        _implementation->UpdateActiveEvent();
    }
    TryEndEvent();
}

// Prestige points count on the leaderboard for all players, and in the running short tournament. Points won
// while none runs are added to the next one with the player's first win in it.
void StarTournamentController::OnLevelWon(const LevelFinished& e) {
    if (!e.Win || !e.CurLevelId.IsPrestigeLevel() || !IsEventOn() || !State->EventState->IsInScoringState())
        return;
    StarTournamentState& event = *State->EventState;
    const int32_t score = GetCurrentLevelEarnedPrestigeScore(e.CurLevelId);
    if (!HasEventTimePassed() || !IsAfterLastPosts(Owner().Get<TimeController>().InterpolatedTime()))
        _globalLeaderboard->AddScore(score, true, true);
    if (!_implementation || !event.SubTournamentState || !event.SubTournamentState->IsInScoringState()) {
        event.TempScoreBuffer += score;
        return;
    }
    if (event.TempScoreBuffer > 0) _implementation->PostScores(std::exchange(event.TempScoreBuffer, 0));
    _implementation->OnLevelWon(e.CurLevelId);
}

void StarTournamentController::OnSubTournamentFinished() {
    _implementation = nullptr;
    _subTournamentInfoProvider = nullptr;
    if (!State->EventState || !State->EventState->SubTournamentState) return;
    const UnsaveGroup together;
    State->EventState->FinishedSubTournaments.push_back(State->EventState->SubTournamentState->EventId);
    State->EventState->SubTournamentState = nullptr;
    ChangeEventState(Idle);
    Owner().Save(false);
}

// ---- Ending ------------------------------------------------------------------------------------------

// Once the event's time has passed, posts the last points and waits for the final ranks. Then the reward can
// be collected, or the event is completed.
void StarTournamentController::TryEndEvent() {
    if (!State->EventState || State->EventState->SubTournamentState || !HasEventTimePassed()) return;
    // The game was closed before the event was completed.
    if (State->EventState->CurrentState == EndNoReward) return CompleteEvent();
    if (State->EventState->CurrentState == EndWithReward && IsFinalScoreboard() && !HasGlobalRewardRank())
        return CompleteEvent();  // the player's rank no longer has a reward
    if (State->EventState->CurrentState != Idle && State->EventState->CurrentState != Active) return;
    if (!IsFinalScoreboard()) {
        const bool isOfUse = IsAfterLastPosts(Owner().Get<TimeController>().InterpolatedTime()) ||
                             _globalLeaderboard->PendingScore() > 0;
        if (isOfUse && _globalLeaderboard->CanPassPostCooldown()) _globalLeaderboard->RequestScoreUpdate();
        return;
    }
    if (HasUnrewardedProgress()) return ChangeEventState(EndWithReward);
    ChangeEventState(EndNoReward);
    CompleteEvent();
}

bool StarTournamentController::IsAfterLastPosts(Engine::DateTime time) const {
    return time > CurrentEventInfo()->EndTime + BaseTournamentImplementation::GracePeriod;
}

bool StarTournamentController::IsFinalScoreboard() const {
    const auto division = _globalLeaderboard ? _globalLeaderboard->ScoresDivision() : nullptr;
    return division && IsAfterLastPosts(division->UpdateTime);
}

void StarTournamentController::CompleteEvent() {
    const EventInfoRef info = CurrentEventInfo();
    if (!info) return;
    if (State->EventState->CurrentState != EndWithReward && State->EventState->CurrentState != EndNoReward)
        return;
    const UnsaveGroup together;
    if (HasGlobalLeaderboardRewards()) {
        const Rewards rewards = GetGlobalRewardForRank(_globalLeaderboard->PlayerRank());
        Owner().Get<RewardsController>().ReceiveRewards(rewards, RewardSource);
        EventSurroundings::LogReward(info->Id, "star_path", info->StartTime, 0, rewards, FinalReward);
    }
    ChangeEventState(Completed);
    CurrencyController& wallet = Owner().Get<CurrencyController>();
    wallet.SpendCurrency(CurrencyType::Prestige, wallet.GetCurrencyValue(CurrencyType::Prestige),
                         "live_ops_spend");
    FinishEvent();
}

void StarTournamentController::FinishEvent() {
    const UnsaveGroup together;
    ChangeEventState(Completed);
    if (!State->EventState) return;  // a listener may have finished the event
    const EventInfoRef info = CurrentEventInfo();
    if (!IsEventAlreadyFinished(State->EventState->EventId))
        State->FinishedEventInfos[State->EventState->EventId] = {
            .Place = _globalLeaderboard ? _globalLeaderboard->PlayerRank() : 0,
            .EndTime = info ? info->EndTime : Owner().Get<TimeController>().InterpolatedTime()};
    if (const auto& board = State->EventState->GlobalLeaderboardState)
        LocalState->LocalStorage->TryClearLeaderboardData(board->LeaderboardName, board->LeaderboardVersion);
    LocalState->Divisions.clear();
    LeaveBoards();
    RemoveCurrentEvent();
}

void StarTournamentController::LeaveBoards() {
    _globalLeaderboard = nullptr;
    _implementation = nullptr;
    _subTournamentInfoProvider = nullptr;
}

// Ends a tournament that began more than `OldEventThresholdDays` ago, unless it still waits for the final
// ranks.
void StarTournamentController::FinishOldEvent() {
    const UnsaveGroup together;
    if (_implementation) _implementation->FinishOldEvent();
    if (State->EventState->SubTournamentState || (!IsFinalScoreboard() && !_globalLeaderboard->IsGone()))
        return;
    if (!CanClaimLeaderboardReward()) ChangeEventState(HasGlobalRewardRank() ? EndWithReward : EndNoReward);
    CompleteEvent();
}

// ---- The config --------------------------------------------------------------------------------------

void StarTournamentController::ReloadCurrentConfig() {
    BaseEventController::ReloadCurrentConfig();
    if (_implementation) _implementation->UpdateWrapper();
}

// Keeps the running short tournament even if the config has dropped it.
void StarTournamentController::UpdateEventInfo() {
    const SubInfoRef part = GetSubTournamentInfo();
    BaseEventController::UpdateEventInfo();
    if (part && !GetSubTournamentInfo()) State->EventInfo->Events.push_back(*part);
}

void StarTournamentController::CheckCurrentEvent(bool canCleanup) {
    if (!canCleanup || !IsEventActive() || !_globalLeaderboard) return;
    const int64_t age = Owner().Get<TimeController>().CleanInterpolatedTime() - CurrentEventInfo()->StartTime;
    if (age > OldEventThresholdDays * Engine::TicksPerDay) FinishOldEvent();
}

// ---- Called by GameState -----------------------------------------------------------------------------

void StarTournamentController::PostLoad() {
    BaseEventController::PostLoad();
    InitLeaderboards();
    if (!HasCurrentSubTournament() || !GetSubTournamentInfo())
        OnSubTournamentFinished();  // a short tournament can't go on if `EventInfo` doesn't list it
    InitSubTournament();
    Updater->Start();
    _subscriptions.When<LevelFinished>(this, &StarTournamentController::OnLevelWon);
}

void StarTournamentController::Reset() {
    BaseEventController::Reset();
    LeaveBoards();
}

// ---- For testers -------------------------------------------------------------------------------------

void StarTournamentController::Cheat_PostScore(int32_t score) {
    if (_globalLeaderboard) _globalLeaderboard->AddScore(score, true, true);
    if (_implementation) _implementation->PostScores(score);
}
void StarTournamentController::Cheat_ForceRefresh() {
    if (_implementation) _implementation->ForceRefresh();
    if (_globalLeaderboard) _globalLeaderboard->UpdateAndPostPending();
}

}  // namespace Zadodir
