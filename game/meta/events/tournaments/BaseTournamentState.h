// The saved data of the player's part in a tournament: the division, the points and the rank.
#pragma once

#include "game/meta/events/BaseEventState.h"
#include "game/meta/events/tournaments/TournamentStateEnum.h"

namespace Zadodir {

struct BaseTournamentState : BaseEventState<TournamentStateEnum> {
    // The id of the division's leaderboard; empty if the player is in no division.
    std::string DivisionLeaderboard;
    int32_t LeaderboardVersion = 0;
    int32_t DivisionIndex = 0;
    int32_t LocalScore = 0;              // all points, posted or not
    int32_t Rank = 0, PreviousRank = 0;  // the rank as loaded last, and as the player saw it last; 0: none
    int32_t PendingScore = 0;            // points that aren't posted yet

    bool IsInActiveState() const;
    bool IsInScoringState() const;
    bool IsInSendingScoreState() const;
    bool IsInRewardState() const { return CurrentState == TournamentStateEnum::EndWithReward; }

    static void Describe(Engine::Fields<BaseTournamentState>& f);
};

}  // namespace Zadodir
