// Counts the player's points in a tournament, posts them to the division, loads the ranks, and grants the
// rewards at the end.
//
// The owner may destroy this object in `OnTournamentFinished` if it holds the object as an `Engine::Owned`.
#pragma once

#include <functional>

#include "framework/app/AsyncUpdater.h"
#include "game/core/basics/LevelId.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/events/tournaments/BaseTournamentWrapper.h"
#include "game/meta/events/tournaments/ITournamentEventInfoProvider.h"

namespace Zadodir {

class TournamentServiceHandler;
struct PlayerLeaderboardScore;

NAMED_ENUM(NetworkRequestResult, OK = 0, SERVER_ERROR = 1, CLIENT_ERROR = 2, OTHER_ERROR = 3)

class BaseTournamentImplementation : public Engine::Referable {
public:
    using Tournament = std::shared_ptr<BaseTournamentWrapper>;
    using Division = std::shared_ptr<TournamentDivision>;
    using Rewards = std::vector<RewardItemInfo>;
    using Scores = std::vector<PlayerLeaderboardScore>;
    // Called whenever the provider is needed; may return null.
    using InfoProvider = std::function<ITournamentEventInfoProvider*()>;

    static constexpr int32_t MaxRetryIntervalScaleCoefficient = 5;
    static constexpr float RetryInterval = 10;  // seconds
    // For this long after the end, players can still post their points, and a level that is still running
    // counts.
    static constexpr int64_t GracePeriod = 3 * Engine::TicksPerMinute;

    // All times are in seconds. `updateInterval` is the time between two calls of `UpdateActiveEvent`.
    BaseTournamentImplementation(InfoProvider infoProvider, float postScoreCooldown,
                                 float receiveScoreCooldown, float updateInterval,
                                 const std::string& tournamentTemplateName, bool enableDebug);
    ~BaseTournamentImplementation() override;

    // ---- Defined by each kind of tournament
    virtual const char* TournamentType() const = 0;
    virtual bool HasUnrewardedProgress() const = 0;
    virtual void OnLevelWon(const LevelId& level) = 0;
    virtual Rewards GetFinalRewards() const = 0;
    virtual Rewards GetIndividualRewardForRank(int32_t rank) const = 0;
    // The id of the set of divisions in which the player competes.
    virtual std::string GetDivisionIdString() const = 0;

    // ---- State
    const Tournament& Wrapper() const { return _wrapper; }
    int32_t PlayerRank() const { return _wrapper ? _wrapper->PlayerRank() : 0; }
    int32_t PreviousRank() const { return _wrapper ? _wrapper->PreviousRank() : 0; }
    int32_t PlayerScore() const { return _wrapper ? _wrapper->TotalPlayerScores() : 0; }
    bool IsEventActive() const;
    TournamentStateEnum CurrentState() const;
    Division GetOrCreateDivisionInfo() const {
        return _wrapper ? _wrapper->GetOrCreateDivisionInfo() : nullptr;
    }
    bool HaveIndividualRewardRank() const { return !GetIndividualRewardForRank(PlayerRank()).empty(); }
    bool CanClaimIndividualReward() const;  // can be true in `ScoringLocked`, before the ranks are final

    // ---- The running tournament
    void StartEvent(const std::shared_ptr<const BaseEventInfo>& eventInfo);
    virtual void UpdateWrapper();
    virtual void UpdateActiveEvent();
    void PostScores(int32_t scores);  // adds the points; a later update posts them
    void RequestScoreUpdate();        // loads the scores ahead of schedule if they are old
    void ForceRefresh();
    virtual void UpdateDivisionScores(TournamentDivision& division, const Scores& playerScores);
    bool ApplyFinalReward();  // if rewards are due, grants them and finishes the tournament
    void TryFinishEvent();    // only after the end, and if no reward waits for the player
    void FinishEvent();
    // Ends the tournament, and grants the rewards that are due. Does nothing while the player waits for the
    // final ranks.
    void FinishOldEvent();

protected:
    virtual void CreateEventState(const BaseEventInfo& eventInfo) = 0;
    virtual Tournament CreateWrapper() = 0;
    virtual void EventFinishActions() = 0;  // called at the end if the player took part
    virtual void LogFinalReward() const = 0;

    void ChangeEventState(TournamentStateEnum newState);

private:
    using Self = Engine::Ref<BaseTournamentImplementation>;

    bool IsTimeEnded() const;
    // Checked when an answer arrives: false if the tournament was removed or replaced since the request.
    bool IsCurrent(const Tournament& tournament) const;

    void TryTakePart();  // changes `FirstScore` to `Active` once the player has enough points

    // ---- The end
    void OnTournamentTimeEnded();
    void LockScores();
    bool IsInGracePeriod() const;
    bool IsFinalScoreboard(const Division& division) const;
    void TryEnterRewardState();

    // ---- Requests to the cloud
    void ExchangeScores();
    void TryUpdateQueuedScores();
    void TryReceiveDivision();
    Engine::Promise<> ReceiveDivision();
    void PostPendingScores();
    void TryRequestDivisionScores(float timeDelta, bool force);
    void OnRequestFailed(const Tournament& tournament, const std::exception& failure);
    void SaveDivisionLeaderboard(const std::string& divisionLeaderboard, int32_t leaderboardVersion);
    void OnScoresReceived(const Tournament& tournament, const Scores& scores, Engine::DateTime asked);
    void SaveDivisionScores(const Scores& scores, Engine::DateTime asked);
    void SetUpdateScoreCooldown();
    static NetworkRequestResult GetNetworkRequestResultFromException(const std::exception& exception);

    Tournament _wrapper;
    std::unique_ptr<TournamentServiceHandler> _serviceHandler;
    bool _enableDebug;
    int32_t _updateScoreRetryCount = 0;
    Tarvik::CustomTimer _updateScoreTimer{0};
    float _postScoreCooldown, _updateInterval;
    InfoProvider _infoProvider;
    // Counts posts and their answers. Scores may be outdated if `_posts` has changed since they were
    // requested.
    int _posts = 0;
};

}  // namespace Zadodir
