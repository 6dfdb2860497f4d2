#include "game/meta/events/tournaments/BaseTournamentImplementation.h"

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "framework/events/EventManager.h"
#include "game/cloud/CloudExceptions.h"
#include "game/core/configs/Configs.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AccountEvents.h"
#include "game/meta/events/tournaments/TournamentServiceHandler.h"
#include "game/meta/rewards/RewardsController.h"
#include "services/cloud/Cloud.h"

namespace Zadodir {

using Engine::DateTime;
using Tarvik::Log;
using enum TournamentStateEnum;

static const Tarvik::LibraryJsonSerializer Serializer;

static const TimeController& Clock() {
    return GameState::Instance().Get<TimeController>();
}

static bool IsCloudInReach() {
    return Configs::Current().EnableCloud && Clock().IsNetworkAvailable();
}

BaseTournamentImplementation::BaseTournamentImplementation(InfoProvider infoProvider, float postScoreCooldown,
                                                           float receiveScoreCooldown, float updateInterval,
                                                           const std::string& tournamentTemplateName,
                                                           bool enableDebug)
    : _serviceHandler(std::make_unique<TournamentServiceHandler>(
          Serializer, postScoreCooldown, receiveScoreCooldown, [this] { return GetDivisionIdString(); },
          tournamentTemplateName)),
      _enableDebug(enableDebug),
      _postScoreCooldown(postScoreCooldown),
      _updateInterval(updateInterval),
      _infoProvider(std::move(infoProvider)) {}

BaseTournamentImplementation::~BaseTournamentImplementation() = default;

// ---- State -------------------------------------------------------------------------------------------

bool BaseTournamentImplementation::IsEventActive() const {
    const ITournamentEventInfoProvider* owner = _infoProvider();
    return owner && owner->IsEventActive();
}
TournamentStateEnum BaseTournamentImplementation::CurrentState() const {
    const ITournamentEventInfoProvider* owner = _infoProvider();
    return owner ? owner->CurrentState() : Invalid;
}
bool BaseTournamentImplementation::CanClaimIndividualReward() const {
    return (CurrentState() == EndWithReward || CurrentState() == ScoringLocked) && HaveIndividualRewardRank();
}
bool BaseTournamentImplementation::IsTimeEnded() const {
    const ITournamentEventInfoProvider* owner = _infoProvider();
    return owner && owner->IsTimeEnded();
}
void BaseTournamentImplementation::ChangeEventState(TournamentStateEnum newState) {
    if (ITournamentEventInfoProvider* owner = _infoProvider()) owner->ChangeState(newState);
}
bool BaseTournamentImplementation::IsCurrent(const Tournament& tournament) const {
    return _wrapper && _wrapper->State == tournament->State;
}

// ---- Start and end -----------------------------------------------------------------------------------

void BaseTournamentImplementation::StartEvent(const std::shared_ptr<const BaseEventInfo>& eventInfo) {
    if (!eventInfo) return;
    CreateEventState(*eventInfo);
    UpdateWrapper();
    ChangeEventState(FirstScore);
}

void BaseTournamentImplementation::PostScores(int32_t scores) {
    ITournamentEventInfoProvider* owner = _infoProvider();
    if (scores == 0 || !_wrapper || !owner || !owner->CanEarnScores()) return;
    _wrapper->AddScore(scores);
    TryTakePart();
    if (CurrentState() == Active) _serviceHandler->ResetPostScoreCooldown();
}

void BaseTournamentImplementation::TryTakePart() {
    const bool isEnough = _wrapper->LocalScore() > 0 && _wrapper->LocalScore() >= _infoProvider()->MinScore();
    if (CurrentState() != FirstScore || !isEnough) return;
    ChangeEventState(Active);
    GameState::Instance().Save(false);
}

// In the state `EndWithReward`, also drops the division if it was loaded before the ranks were final.
// `PlayerRank` then returns the saved rank.
void BaseTournamentImplementation::UpdateWrapper() {
    _wrapper = CreateWrapper();
    if (_wrapper && _wrapper->HasDivisionLeaderboard() && CurrentState() == EndWithReward &&
        !IsFinalScoreboard(GetOrCreateDivisionInfo()))
        _wrapper->ForgetDivision();
}

void BaseTournamentImplementation::UpdateActiveEvent() {
    if (!_wrapper) return;
    TryTakePart();  // a new config may have lowered `MinScore`
    if (IsTimeEnded()) return OnTournamentTimeEnded();
    if (CurrentState() == ScoringLocked) ChangeEventState(Active);  // the end was postponed
    if (CurrentState() == Active) ExchangeScores();
}

void BaseTournamentImplementation::RequestScoreUpdate() {
    if (!IsEventActive()) return;
    const Division division = GetOrCreateDivisionInfo();
    if (!division) return;
    const int64_t age = Clock().CleanInterpolatedTime() - division->UpdateTime;
    if (age >= Tarvik::TimeDelta::FromSec(_postScoreCooldown).Span)
        TryRequestDivisionScores(_updateInterval, true);
}

void BaseTournamentImplementation::ForceRefresh() {
    if (IsEventActive()) _serviceHandler->ForceUpdateInfo();
}

// ---- The end -----------------------------------------------------------------------------------------

void BaseTournamentImplementation::OnTournamentTimeEnded() {
    if (_wrapper->IsInScoringState()) {
        const bool isInKitchen =
            GameState::Instance().Get<SceneController>().GetCurrentScene().Type == SceneType::Kitchen;
        if (!isInKitchen || !IsInGracePeriod()) LockScores();
    } else if (CurrentState() != ScoringLocked) {
        return TryFinishEvent();
    }
    if (CurrentState() == ScoringLocked && IsFinalScoreboard(GetOrCreateDivisionInfo()))
        return TryEnterRewardState();
    ExchangeScores();
}

void BaseTournamentImplementation::LockScores() {
    if (_wrapper->HasDivisionLeaderboard())
        ChangeEventState(ScoringLocked);
    else if (HasUnrewardedProgress())
        ChangeEventState(EndWithReward);
    else
        TryFinishEvent();
}

bool BaseTournamentImplementation::IsInGracePeriod() const {
    if (!IsEventActive() || !Clock().IsAvailable()) return false;
    return !IsTimeEnded() ||
           (_wrapper && Clock().InterpolatedTime() < _wrapper->EventEndTime() + GracePeriod);
}

bool BaseTournamentImplementation::IsFinalScoreboard(const Division& division) const {
    if (!_wrapper || !division) return false;
    return division->UpdateTime > _wrapper->EventEndTime() + GracePeriod;
}

void BaseTournamentImplementation::TryEnterRewardState() {
    if (!_wrapper || CurrentState() != ScoringLocked) return;
    if (HasUnrewardedProgress()) return ChangeEventState(EndWithReward);
    ChangeEventState(EndNoReward);
    TryFinishEvent();
}

void BaseTournamentImplementation::TryFinishEvent() {
    if (_wrapper && !HasUnrewardedProgress() && IsTimeEnded()) FinishEvent();
}

void BaseTournamentImplementation::FinishEvent() {
    const Tournament tournament = _wrapper;
    const TournamentStateEnum state = CurrentState();
    if (!tournament || state == Completed) return;  // a listener may call this again

    const UnsaveGroup together;
    if (state != Invalid && state != FirstScore && tournament->LocalScore() >= tournament->MinScore())
        EventFinishActions();
    ChangeEventState(Completed);
    tournament->ForgetDivision();
    if (ITournamentEventInfoProvider* owner = _infoProvider()) owner->OnTournamentFinished();
    if (_wrapper == tournament) _wrapper = nullptr;  // a listener may have replaced it
}

void BaseTournamentImplementation::FinishOldEvent() {
    const bool isCounting = CurrentState() == Active || CurrentState() == ScoringLocked;
    if (isCounting && _wrapper && _wrapper->HasDivisionLeaderboard()) return;  // waits for the final ranks
    const UnsaveGroup together;
    if (CurrentState() == Active) ChangeEventState(ScoringLocked);
    if (!ApplyFinalReward()) FinishEvent();
}

bool BaseTournamentImplementation::ApplyFinalReward() {
    if (!_wrapper || !IsEventActive() || !HasUnrewardedProgress()) return false;
    const UnsaveGroup together;
    LogFinalReward();
    GameState::Instance().Get<RewardsController>().ReceiveRewards(GetFinalRewards(), "live_ops");
    FinishEvent();
    return true;
}

// ---- Posting -----------------------------------------------------------------------------------------

void BaseTournamentImplementation::ExchangeScores() {
    TryUpdateQueuedScores();
    TryRequestDivisionScores(_updateInterval, false);
}

void BaseTournamentImplementation::TryUpdateQueuedScores() {
    if (!IsCloudInReach() || !IsEventActive() || !_wrapper ||
        _serviceHandler->IsJoinDivisionRequestInProgress() ||
        _serviceHandler->IsPostScoresRequestInProgress() || !_serviceHandler->CanPassPostCooldown())
        return;
    if (IsTimeEnded()) {  // joins no division after the end
        if (_wrapper->HasDivisionLeaderboard() && IsInGracePeriod()) PostPendingScores();
        return;
    }
    if (!_wrapper->HasDivisionLeaderboard()) return TryReceiveDivision();
    if (!_wrapper->CanSendScore() || _wrapper->PendingScore() == 0) return;
    ReceiveDivision().Then([self = Self(this), tournament = _wrapper] {
        if (self && self->IsCurrent(tournament)) self->PostPendingScores();
    });
}

void BaseTournamentImplementation::TryReceiveDivision() {
    if (!_serviceHandler->IsJoinDivisionRequestInProgress() && _serviceHandler->CanPassJoinDivisionCooldown())
        ReceiveDivision();
}

Engine::Promise<> BaseTournamentImplementation::ReceiveDivision() {
    return _serviceHandler->ReceiveDivisionLeaderboardId()
        .Then([self = Self(this), tournament = _wrapper](const TournamentServiceHandler::Division& found) {
            if (self && self->IsCurrent(tournament))
                self->SaveDivisionLeaderboard(found.LeaderboardId, found.LeaderboardVersion);
        })
        .Catch([](const std::exception& failure) { Log::TraceException(failure, true); });
}

void BaseTournamentImplementation::SaveDivisionLeaderboard(const std::string& divisionLeaderboard,
                                                           int32_t leaderboardVersion) {
    BaseTournamentState& tournament = *_wrapper->State;
    if (tournament.DivisionLeaderboard != divisionLeaderboard) _wrapper->ForgetDivision();
    tournament.DivisionLeaderboard = divisionLeaderboard;
    tournament.LeaderboardVersion = leaderboardVersion;
    const std::string index = divisionLeaderboard.substr(divisionLeaderboard.rfind('^') + 1);
    if (!Engine::TryParse(index, tournament.DivisionIndex))
        Log::TraceErrorFormat(
            GameLogTag::Tournaments,
            "SetTournamentDivisionLeaderboard: failed to parse division index from '{0}' at '{1}'", index,
            divisionLeaderboard);
    GameState::Instance().Save(true);
}

void BaseTournamentImplementation::PostPendingScores() {
    if (_wrapper->PendingScore() == 0) return;
    ++_posts;
    _serviceHandler->PostScores(_wrapper).Then([self = Self(this), asked = Clock().CleanInterpolatedTime()](
                                                   const TournamentServiceHandler::Scores& scores) {
        if (!self) return;
        ++self->_posts;
        self->OnScoresReceived(scores.Tournament, scores.Players, asked);
    });
}

// ---- Reading -----------------------------------------------------------------------------------------

void BaseTournamentImplementation::TryRequestDivisionScores(float timeDelta, bool force) {
    if (!IsCloudInReach() || _serviceHandler->IsUpdateScoresInProgress() ||
        (!force && !_serviceHandler->CanPassUpdateScoresCooldown()) || !_wrapper ||
        _wrapper->Name().empty() || !_wrapper->HasDivisionLeaderboard() || !_updateScoreTimer.Tick(timeDelta))
        return;

    const Self self = this;
    _serviceHandler->UpdateDivisionScores(_wrapper)
        .Then([self, posts = _posts,
               asked = Clock().CleanInterpolatedTime()](const TournamentServiceHandler::Scores& scores) {
            if (!self) return;
            self->_updateScoreRetryCount = 0;
            // Scores may be outdated if something was posted since the request.
            if (self->_posts == posts) self->OnScoresReceived(scores.Tournament, scores.Players, asked);
        })
        .Catch([self, tournament = _wrapper](const std::exception& failure) {
            if (self) self->OnRequestFailed(tournament, failure);
        });
}

void BaseTournamentImplementation::OnRequestFailed(const Tournament& tournament,
                                                   const std::exception& failure) {
    if (GetNetworkRequestResultFromException(failure) == NetworkRequestResult::OTHER_ERROR)
        Log::TraceException(failure, true);
    const auto* refusal = dynamic_cast<const BrainCloudException*>(&failure);
    if (!refusal || !IsCurrent(tournament)) return;
    if (IsTimeEnded()) {
        // The cloud refuses to send the final ranks, so the last known ones count.
        if (refusal->Status == 400 && !IsInGracePeriod()) TryEnterRewardState();
        return;
    }
    if (refusal->Code != Services::CloudReason::NotInDivision) return;
    tournament->ForgetDivision();
    tournament->State->DivisionLeaderboard.clear();
    SetUpdateScoreCooldown();
}

void BaseTournamentImplementation::SetUpdateScoreCooldown() {
    _updateScoreRetryCount = std::min(_updateScoreRetryCount + 1, MaxRetryIntervalScaleCoefficient);
    _updateScoreTimer.Reset(static_cast<float>(_updateScoreRetryCount) * RetryInterval);
}

NetworkRequestResult BaseTournamentImplementation::GetNetworkRequestResultFromException(
    const std::exception& exception) {
    const auto* refusal = dynamic_cast<const BrainCloudException*>(&exception);
    if (!refusal || refusal->Status < 400) return NetworkRequestResult::OTHER_ERROR;
    return refusal->Status < 500 ? NetworkRequestResult::CLIENT_ERROR : NetworkRequestResult::SERVER_ERROR;
}

void BaseTournamentImplementation::OnScoresReceived(const Tournament& tournament, const Scores& scores,
                                                    DateTime asked) {
    if (!IsCurrent(tournament)) return;
    SaveDivisionScores(scores, asked);
    Tarvik::EventManager::Fire(Tournament_ScoresUpdated{tournament->Name(), TournamentType()});
}

void BaseTournamentImplementation::SaveDivisionScores(const Scores& scores, DateTime asked) {
    const Division division = GetOrCreateDivisionInfo();
    if (!division) return;
    UpdateDivisionScores(*division, scores);
    _wrapper->SavePlayerRank();
    // The scores are at least as new as their request.
    division->UpdateTime = asked;
    GameState::Instance().SaveLocalOnly();
}

static void AddLocalPlayer(TournamentDivision& division, int32_t score) {
    if (!division.Add(PlayerInfo::CreateLocalPlayerInfo(1, score))) return;
    const TournamentDivision::Player player = division.Places.back();
    std::ranges::stable_sort(division.Places, PlayerScoresComparer());
    const auto first = division.Places.begin();
    for (auto place = std::ranges::find(division.Places, player); place != division.Places.end(); ++place)
        (*place)->Rank = static_cast<int32_t>(place - first) + 1;
}

void BaseTournamentImplementation::UpdateDivisionScores(TournamentDivision& division,
                                                        const Scores& playerScores) {
    division.Players.clear();
    division.Places.clear();
    for (const PlayerLeaderboardScore& score : playerScores)
        if (score.playerId.empty() || !division.Add(PlayerInfo::FromScore(score)))
            Log::TraceError(
                GameLogTag::Tournaments,
                "TournamentsController.UpdateDivisionScores: Exception in processing player data");

    const std::string playerId = BaseTournamentWrapper::PlayerId();
    // If the leaderboard doesn't list the player, all points count as not posted.
    if (!playerId.empty() && !division.Players.Contains(playerId)) {
        _wrapper->State->PendingScore = _wrapper->LocalScore();
        AddLocalPlayer(division, _wrapper->LocalScore());
    }

    if (!_enableDebug) return;
    std::string dump = "Tournaments: division Update:";
    for (const TournamentDivision::Player& player : division.Places)
        dump += Engine::Format("\nR: {0} N: {1} S: {2} BC: {3} A: {4} VRank: {5} Crown: {6}", player->Rank,
                               player->DisplayName, player->Scores, player->BrainCloudId,
                               player->Appearance.ToString(), player->VanityRank, player->CrownLevel);
    Engine::Console::Log(dump);
}

}  // namespace Zadodir
