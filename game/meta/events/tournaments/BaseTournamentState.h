// What the player's documents hold of a tournament that runs.
#pragma once

#include "game/meta/events/BaseEventState.h"
#include "game/meta/events/tournaments/TournamentStateEnum.h"

namespace Zadodir {

struct BaseTournamentState : BaseEventState<TournamentStateEnum> {
    std::string DivisionLeaderboard;  // the board of the player's division; empty until they are in one
    int32_t LeaderboardVersion = 0;
    int32_t DivisionIndex = 0;
    int32_t LocalScore = 0;              // all that the player has won
    int32_t Rank = 0, PreviousRank = 0;  // as it stands, and as the player saw it last; 0 when it isn't known
    int32_t PendingScore = 0;            // won, but not yet posted
    bool IsRankRewarded = false;         // there is no second prize when it goes on after that

    bool IsInActiveState() const;        // it counts as running
    bool IsInScoringState() const;       // levels count for it
    bool IsInSendingScoreState() const;  // others hear of them
    bool IsInRewardState() const { return CurrentState == TournamentStateEnum::EndWithReward; }

    static void Describe(Engine::Fields<BaseTournamentState>& f);
};

}  // namespace Zadodir
