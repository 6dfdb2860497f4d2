// Combines the data of a running tournament: its saved state, its `BaseEventInfo`, and the divisions that
// this device has loaded.
#pragma once

#include "framework/utils/TimeDelta.h"
#include "game/meta/events/BaseEventInfo.h"
#include "game/meta/events/tournaments/BaseTournamentState.h"
#include "game/meta/events/tournaments/TournamentDivision.h"

namespace Zadodir {

class BaseTournamentWrapper {
public:
    using Division = std::shared_ptr<TournamentDivision>;

    const std::shared_ptr<BaseTournamentState> State;
    const std::shared_ptr<const BaseEventInfo> Info;
    const std::shared_ptr<TournamentLocalStorage> LocalState;

    // None of the pointers may be null.
    BaseTournamentWrapper(std::shared_ptr<BaseTournamentState> state,
                          std::shared_ptr<const BaseEventInfo> info,
                          std::shared_ptr<TournamentLocalStorage> localState);
    virtual ~BaseTournamentWrapper() = default;

    const std::string& Name() const { return State->EventId; }
    TournamentStateEnum CurrentStateEnum() const { return State->CurrentState; }
    virtual int32_t MinScore() const { return 0; }  // the score needed to take part
    bool CanSendScore() const { return State->IsInSendingScoreState(); }
    bool IsInScoringState() const { return State->IsInScoringState(); }
    Engine::DateTime EventEndTime() const { return Info->EndTime; }
    Tarvik::TimeDelta RemainingTime() const;

    // ---- The division
    const std::string& DivisionLeaderboard() const { return State->DivisionLeaderboard; }
    int32_t LeaderboardVersion() const { return State->LeaderboardVersion; }
    int32_t DivisionIndex() const { return State->DivisionIndex; }
    bool HasDivisionLeaderboard() const { return !State->DivisionLeaderboard.empty(); }
    // Returns null if the player is in no division.
    virtual Division GetOrCreateDivisionInfo();
    virtual void ForgetDivision() { LocalState->TryClearDivisionData(DivisionLeaderboard()); }

    // ---- The player
    static std::string PlayerId();
    TournamentDivision::Player LastPlayerInfo();
    int32_t PlayerRank();
    int32_t PreviousRank() const { return State->PreviousRank; }
    int32_t TotalPlayerScores();  // the score in the division's list, or else `LocalScore`
    int32_t LocalScore() const { return State->LocalScore; }
    int32_t PendingScore() const { return State->PendingScore; }
    void AddScore(int32_t count);
    void ScoreCommited(int32_t postedScore);  // subtracts `postedScore` from the pending score
    void SavePlayerRank() { State->Rank = PlayerRank(); }
};

}  // namespace Zadodir
