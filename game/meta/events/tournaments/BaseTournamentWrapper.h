// One tournament that runs, seen as a whole: what is saved of it, what the config says, and the division as the device
// saw it last. Nothing is kept here, so whoever holds one across a new config still writes to the same record.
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

    // None of them may be missing.
    BaseTournamentWrapper(std::shared_ptr<BaseTournamentState> state,
                          std::shared_ptr<const BaseEventInfo> info,
                          std::shared_ptr<TournamentLocalStorage> localState);
    virtual ~BaseTournamentWrapper() = default;

    const std::string& Name() const { return State->EventId; }
    TournamentStateEnum CurrentStateEnum() const { return State->CurrentState; }
    virtual int32_t MinScore() const { return 0; }  // from here on the player takes part
    bool CanSendScore() const { return State->IsInSendingScoreState(); }
    bool IsInScoringState() const { return State->IsInScoringState(); }
    Engine::DateTime EventEndTime() const { return Info->EndTime; }
    Tarvik::TimeDelta RemainingTime() const;  // zero when nobody knows the time

    // ---- The division
    const std::string& DivisionLeaderboard() const { return State->DivisionLeaderboard; }
    int32_t LeaderboardVersion() const { return State->LeaderboardVersion; }
    int32_t DivisionIndex() const { return State->DivisionIndex; }
    bool HasDivisionLeaderboard() const { return !State->DivisionLeaderboard.empty(); }
    // Empty when it is new; none as long as the player is in none.
    virtual Division GetOrCreateDivisionInfo();
    virtual void ForgetDivision() { LocalState->TryClearDivisionData(DivisionLeaderboard()); }

    // ---- The player
    static std::string PlayerId();
    TournamentDivision::Player LastPlayerInfo();  // their own row; or none
    int32_t PlayerRank();
    int32_t PreviousRank() const { return State->PreviousRank; }
    int32_t TotalPlayerScores();  // as the division has them
    int32_t LocalScore() const { return State->LocalScore; }
    int32_t PendingScore() const { return State->PendingScore; }
    void AddScore(int32_t count);
    void ScoreCommited(int32_t postedScore);  // what was won since it was sent stays pending
    void SavePlayerRank() { State->Rank = PlayerRank(); }
};

}  // namespace Zadodir
