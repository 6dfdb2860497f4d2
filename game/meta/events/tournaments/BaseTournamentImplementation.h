// How a tournament goes, whatever is collected in it. What the player wins is counted here at once, and posted to the
// player's division whenever the cloud can be reached. When the time is over, the last posts of all others are waited for;
// then the ranks are final, and their prizes can be collected.
//
// It belongs to whoever knows the saved tournament, and is told to end from in here: hold it as an Owned if it goes then.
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
    // Asked anew each time; may answer none.
    using InfoProvider = std::function<ITournamentEventInfoProvider*()>;

    static constexpr int32_t MaxRetryIntervalScaleCoefficient = 5;
    static constexpr float RetryInterval = 10;  // seconds
    // After the end others may still post what they won in time, and a level that was begun in time counts.
    static constexpr int64_t GracePeriod = 3 * Engine::TicksPerMinute;

    // All times are seconds; the last one says how often UpdateActiveEvent is called.
    BaseTournamentImplementation(InfoProvider infoProvider, float postScoreCooldown,
                                 float receiveScoreCooldown, float updateInterval,
                                 const std::string& tournamentTemplateName, bool enableDebug);
    ~BaseTournamentImplementation() override;

    // ---- What each kind of tournament says
    virtual const char* TournamentType() const = 0;
    virtual bool HasUnrewardedProgress() const = 0;  // something is left to collect
    virtual void OnLevelWon(const LevelId& level) = 0;
    virtual Rewards GetFinalRewards() const = 0;
    virtual Rewards GetIndividualRewardForRank(int32_t rank) const = 0;  // none: empty
    // Of the set of divisions in which the player competes.
    virtual std::string GetDivisionIdString() const = 0;

    // ---- How it stands; 0 or none without a tournament
    const Tournament& Wrapper() const { return _wrapper; }
    int32_t PlayerRank() const { return _wrapper ? _wrapper->PlayerRank() : 0; }
    int32_t PreviousRank() const { return _wrapper ? _wrapper->PreviousRank() : 0; }
    int32_t PlayerScore() const { return _wrapper ? _wrapper->TotalPlayerScores() : 0; }
    bool IsEventActive() const;
    TournamentStateEnum CurrentState() const;
    Division GetOrCreateDivisionInfo() const {
        return _wrapper ? _wrapper->GetOrCreateDivisionInfo() : nullptr;
    }
    bool HaveIndividualRewardRank() const {
        return !IsRankRewarded() && !GetIndividualRewardForRank(PlayerRank()).empty();
    }
    bool IsRankRewarded() const { return _wrapper && _wrapper->State->IsRankRewarded; }
    bool CanClaimIndividualReward() const;  // or will, as soon as the ranks are final

    // ---- Its course
    void StartEvent(const std::shared_ptr<const BaseEventInfo>& eventInfo);
    virtual void UpdateWrapper();  // after a new config
    virtual void UpdateActiveEvent();
    void PostScores(int32_t scores);  // the player has won so many; they go out with the next update
    void RequestScoreUpdate();        // sooner than usual, when the last are old
    void ForceRefresh();
    // As the cloud has them.
    virtual void UpdateDivisionScores(TournamentDivision& division, const Scores& playerScores);
    virtual bool ApplyFinalReward();  // the player gets it, and the tournament is over
    void TryFinishEvent();            // once nothing is left to collect
    void FinishEvent();
    // Nobody waits for it any longer: the player gets what there is by the final ranks.
    void FinishOldEvent();

protected:
    virtual void CreateEventState(const BaseEventInfo& eventInfo) = 0;  // and has it saved
    virtual Tournament CreateWrapper() = 0;                             // of the saved tournament; or none
    virtual void EventFinishActions() = 0;                              // for a player who took part
    // Somebody has won nothing, and hasn't yet seen the final ranks.
    virtual bool HasResultToSee() const { return false; }

    void ChangeEventState(TournamentStateEnum newState);

private:
    using Self = Engine::Ref<BaseTournamentImplementation>;

    bool IsTimeEnded() const;
    bool IsCurrent(const Tournament& tournament) const;  // an answer may come when it is long over

    void TryTakePart();  // with the least score

    // ---- Its end
    void OnTournamentTimeEnded();
    void LockScores();
    bool IsInGracePeriod() const;
    bool IsFinalScoreboard(const Division& division) const;
    void TryEnterRewardState();

    // ---- Talking with the cloud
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

    Tournament _wrapper;  // none while no tournament runs
    std::unique_ptr<TournamentServiceHandler> _serviceHandler;
    bool _enableDebug;
    int32_t _updateScoreRetryCount = 0;
    Tarvik::CustomTimer _updateScoreTimer{0};
    float _postScoreCooldown, _updateInterval;
    InfoProvider _infoProvider;
    int _posts = 0;  // that were sent or answered
};

}  // namespace Zadodir
