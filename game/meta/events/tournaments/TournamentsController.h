// The league tournaments, in which won levels bring points, and the best players of a division move up to the
// next league.
#pragma once

#include "game/meta/events/BaseEventController.h"
#include "game/meta/events/tournaments/ITournamentEventInfoProvider.h"
#include "game/meta/events/tournaments/TournamentsConfig.h"
#include "game/meta/events/tournaments/TournamentsControllerState.h"

namespace Zadodir {

class SimpleTournamentImplementation;
struct LevelFinished;

struct TournamentsEvent {
    using Config = TournamentsConfig;
    using ControllerState = TournamentsControllerState;
    using EventState = TournamentState;
    using StateEnum = TournamentStateEnum;
    using LocalState = TournamentsControllerLocalState;
    static constexpr const char* ActivityId = "Tournament";
};

class TournamentsController final : public BaseEventController<TournamentsEvent>,
                                    public ITournamentEventInfoProvider {
public:
    using Rewards = std::vector<RewardItemInfo>;

    static constexpr int64_t OldTournamentThresholdDays = 15;

    int32_t LastPlayerScoreChange = 0;  // the points of the last level that was won during a tournament

    explicit TournamentsController(GameState& owner);
    ~TournamentsController() override;

    // ---- The running tournament
    bool IsUnlocked() const override;
    bool IsEventActive() const override { return BaseEventController::IsEventActive(); }
    bool CanEarnScores() const override;
    bool IsTimeEnded() const override { return IsEventTimeEnded(); }
    TournamentStateEnum CurrentState() const override;
    TournamentTarget CurrentTarget() const { return State->CurrentTournamentTarget; }
    int32_t MinScore() const override;
    static Tarvik::TimeDelta GracePeriodDuration();

    // ---- The player
    int32_t PlayerRank() const;
    int32_t SeenRank() const;
    int32_t PlayerLocalScore() const;
    int32_t PlayerScore() const;  // the score in the division's list, or else `PlayerLocalScore`
    int32_t LeagueIndex() const { return State->CurrentLeague; }
    // The final rank in the last finished tournament in which the player took part; 0: none.
    int32_t VanityRank() const { return State->VanityRank; }
    void SetVanityRank(int32_t rank);
    void UpdateSeenRank();
    PlayerInfo CreateLocalPlayerInfo(int32_t rank) const;

    // ---- The division
    std::shared_ptr<TournamentDivision> GetDivisionInfo() const;
    void RequestScoreUpdate();
    int32_t GroupScore() const;
    int32_t GroupScoreTarget() const;
    float Progress() const;           // how much of `GroupScoreTarget` is reached, in whole per cent
    std::string GetProgress() const;  // for the publisher's statistics

    // ---- Rewards. The `Apply` methods return false if no reward is due.
    bool IsEntryRewardClaimed() const;
    bool CanClaimEntryReward() const;
    bool CanClaimIndividualReward() const;
    bool HasUnreceivedGroupReward() const;
    bool HasUnrewardedProgress() const;
    // The highest group reward whose score is reached, claimed or not; -1: none.
    int32_t AvailableGroupRewardLevel() const;
    Rewards GetEntryReward() const;
    Rewards GetIndividualRewardAtRank(int32_t rank) const;
    Rewards GetGroupRewardByLevel(int32_t level) const;
    int32_t GetGroupRewardScoreForLevel(int32_t level) const;
    bool ApplyEntryReward();
    bool ApplyGroupReward();
    bool ApplyFinalReward();

    // ---- What the player has seen, and pictures
    bool IsEventIntroduced() const;
    void ApplyEventIntroduction();
    // Resolves with null if the tournament has no pictures of its own.
    Engine::Promise<BundleDownloadManager::Bundle> GetContentBundleForCurrentEvent();

    // ---- For the tournament itself, and its tests
    Engine::Ref<SimpleTournamentImplementation> Implementation() const;
    std::shared_ptr<TournamentLocalStorage> LocalStorage() const override { return LocalState; }
    const std::shared_ptr<const TournamentsConfig>& GetConfig() const { return Config; }
    const std::shared_ptr<TournamentsControllerState>& GetState() const { return State; }
    void ChangeState(TournamentStateEnum newState) override;
    void OnTournamentFinished() override { RemoveCurrentEvent(); }
    void SaveCurrentTarget();

    // ---- For testers
    static bool EnableDebug();
    void Cheat_PostScore(int32_t score);
    void Cheat_ForceRefresh();
    void Cheat_ResetLeague();
    void Cheat_AddTestPlayer();  // only works without a cloud

    EventInfoRef GetEventToStart() const override;
    std::vector<std::string> EventBundles() const override { return {"windows_optional"}; }
    std::vector<std::string> GetBundlesForEvent() const override;
    void PostLoad() override;
    void Reset() override;

protected:
    void ReloadCurrentConfig() override;
    void UpdateEventInfo() override;
    void CheckCurrentEvent(bool canCleanup) override;
    bool IsEventInActiveState() const override;
    void UpdateActiveEvent() override;
    void TryStartEvent() override;

private:
    void MakeImplementation();
    void OnLevelFinished(const LevelFinished& e);

    Engine::Owned<SimpleTournamentImplementation> _implementation;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
