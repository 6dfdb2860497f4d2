/*
 * Answers questions about the player's rank and score from the division's loaded list when the
 * player is in it, and otherwise from the saved state. `PlayerRank` and `TotalPlayerScores` both
 * go through `LastPlayerInfo`, which looks up the player's id in the division of the current
 * leaderboard. New points go to the saved state, where a total and a pending count grow together
 * until a post lowers the pending one.
 */
#include "game/meta/events/tournaments/BaseTournamentWrapper.h"

#include "game/cloud/CloudController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"

namespace Zadodir {

BaseTournamentWrapper::BaseTournamentWrapper(std::shared_ptr<BaseTournamentState> state,
                                             std::shared_ptr<const BaseEventInfo> info,
                                             std::shared_ptr<TournamentLocalStorage> localState)
    : State(std::move(state)), Info(std::move(info)), LocalState(std::move(localState)) {}

Tarvik::TimeDelta BaseTournamentWrapper::RemainingTime() const {
    const auto& clock = GameState::Instance().Get<TimeController>();
    if (!clock.IsAvailable() || clock.InterpolatedTime() > EventEndTime()) return {};
    return Tarvik::TimeDelta::FromSpan(EventEndTime() - clock.InterpolatedTime());
}

BaseTournamentWrapper::Division BaseTournamentWrapper::GetOrCreateDivisionInfo() {
    const std::string& id = DivisionLeaderboard();
    if (id.empty()) return nullptr;
    // A reference to the map's slot, so that the assignment below stores the new division and
    // later calls get the same object.
    Division& division = LocalState->Divisions[id];
    if (!division) {
        division = std::make_shared<TournamentDivision>();
        division->DivisionId = id;
    }
    return division;
}

std::string BaseTournamentWrapper::PlayerId() {
    return GameState::Instance().Get<CloudController>().UserId();
}

TournamentDivision::Player BaseTournamentWrapper::LastPlayerInfo() {
    const Division division = GetOrCreateDivisionInfo();
    return division ? division->Find(PlayerId()) : nullptr;
}

int32_t BaseTournamentWrapper::PlayerRank() {
    const TournamentDivision::Player player = LastPlayerInfo();
    return player ? player->Rank : State->Rank;
}

int32_t BaseTournamentWrapper::TotalPlayerScores() {
    const TournamentDivision::Player player = LastPlayerInfo();
    return player ? player->Scores : LocalScore();
}

void BaseTournamentWrapper::AddScore(int32_t count) {
    State->PendingScore += count;
    State->LocalScore += count;
}

void BaseTournamentWrapper::ScoreCommited(int32_t postedScore) {
    // Points won while a post was under way stay pending: with 50 pending and 30 posted, 20
    // remain. The floor of 0 covers a post larger than the pending count.
    State->PendingScore = std::max(State->PendingScore - postedScore, 0);
}

}  // namespace Zadodir
