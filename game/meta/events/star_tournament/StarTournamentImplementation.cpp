#include "game/meta/events/star_tournament/StarTournamentImplementation.h"

#include "game/core/basics/GameLogTag.h"
#include "game/core/time/TimeController.h"
#include "game/meta/events/star_tournament/StarTournamentController.h"

namespace Zadodir {

using enum TournamentStateEnum;

// ---- State -------------------------------------------------------------------------------------------

bool SubTournamentInfoProvider::IsEventActive() const {
    return _owner.IsEventActive() && _state->IsInActiveState();
}
bool SubTournamentInfoProvider::CanEarnScores() const {
    return _owner.IsEventOn() && _state->IsInScoringState();
}
bool SubTournamentInfoProvider::IsTimeEnded() const {
    return _owner.Owner().Get<TimeController>().InterpolatedTime() >= _info->EndTime;
}
std::shared_ptr<TournamentLocalStorage> SubTournamentInfoProvider::LocalStorage() const {
    return _owner.LocalStorage();
}
void SubTournamentInfoProvider::ChangeState(TournamentStateEnum newState) {
    _state->CurrentState = newState;
    _owner.OnSubTournamentStateChanged.Fire(newState);
}
void SubTournamentInfoProvider::OnTournamentFinished() {
    _owner.OnSubTournamentFinished();
}

// ---- Start and end -----------------------------------------------------------------------------------

StarTournamentImplementation::StarTournamentImplementation(StarTournamentController& owner,
                                                           float postScoreCooldown,
                                                           float receiveScoreCooldown, float updateInterval,
                                                           bool enableDebug)
    : BaseTournamentImplementation([&owner] { return owner.GetSubTournamentInfoProvider(); },
                                   postScoreCooldown, receiveScoreCooldown, updateInterval,
                                   "StarTournamentTemplate", enableDebug),
      _owner(owner) {}

const char* StarTournamentImplementation::TournamentType() const {
    return StarTournamentController::TournamentType;
}

void StarTournamentImplementation::OnLevelWon(const LevelId& level) {
    PostScores(StarTournamentController::GetCurrentLevelEarnedPrestigeScore(level));
}

void StarTournamentImplementation::CreateEventState(const BaseEventInfo& eventInfo) {
    const auto& event = _owner.GetCurrentEventState();
    if (!event) return;
    auto tournament = std::make_shared<SubTournamentState>();
    tournament->EventId = eventInfo.Id;
    tournament->StartTime = _owner.Owner().Get<TimeController>().InterpolatedTime();
    tournament->CurrentState = Active;
    event->SubTournamentState = std::move(tournament);
}

BaseTournamentImplementation::Tournament StarTournamentImplementation::CreateWrapper() {
    const auto& event = _owner.GetCurrentEventState();
    const std::shared_ptr<SubTournamentState> tournament = event ? event->SubTournamentState : nullptr;
    if (!tournament) return nullptr;
    if (const auto info = _owner.GetSubTournamentInfo())
        return std::make_shared<BaseTournamentWrapper>(tournament, info, _owner.LocalStorage());
    if (tournament->CurrentState == Invalid) return nullptr;
    Tarvik::Log::TraceErrorFormat(GameLogTag::StarTournament,
                                  "StarTournamentImplementation.CreateWrapper: Cannot find config info for "
                                  "tournament '{0}', setting active tournament to invalid state ",
                                  event->EventId);
    ChangeEventState(Invalid);
    return nullptr;
}

// ---- Rewards -----------------------------------------------------------------------------------------

BaseTournamentImplementation::Rewards StarTournamentImplementation::GetFinalRewards() const {
    return GetIndividualRewardForRank(PlayerRank());
}

BaseTournamentImplementation::Rewards StarTournamentImplementation::GetIndividualRewardForRank(
    int32_t rank) const {
    const auto info = _owner.GetSubTournamentInfo();
    return info ? RewardsOfRank(info->IndividualRewards, rank) : Rewards();
}

void StarTournamentImplementation::LogFinalReward() const {
    const BaseEventInfo& info = *Wrapper()->Info;
    EventSurroundings::LogReward(info.Id, "star_tournament", info.StartTime, 0, GetFinalRewards(),
                                 "final_reward");
}

}  // namespace Zadodir
