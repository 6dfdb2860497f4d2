// The star tournament, for players who have completed all restaurants and play prestige levels. It has a
// leaderboard for all players, and a series of short tournaments in small divisions. At its end, all prestige
// points are spent.
#pragma once

#include "game/core/basics/LevelId.h"
#include "game/meta/events/BaseEventController.h"
#include "game/meta/events/star_tournament/StarTournamentConfig.h"
#include "game/meta/events/star_tournament/StarTournamentState.h"

namespace Zadodir {

class BaseTournamentWrapper;
class LeaderboardWrapper;
class StarTournamentImplementation;
class SubTournamentInfoProvider;
struct LevelFinished;

struct StarTournamentEvent {
    using Config = StarTournamentConfig;
    using ControllerState = StarTournamentControllerState;
    using EventState = StarTournamentState;
    using StateEnum = StarTournamentStateEnum;
    using LocalState = StarTournamentControllerLocalState;
    static constexpr const char* ActivityId = "StarTournament";
};

class StarTournamentController final : public BaseEventController<StarTournamentEvent> {
public:
    using Rewards = std::vector<RewardItemInfo>;
    using SubInfoRef = std::shared_ptr<const SubTournamentInfo>;  // keeps the whole event's record alive

    static constexpr const char *TournamentType = "star", *GlobalLeaderboardName = "st_lb_global",
                                *ContentBundleName = "events_startournament";
    static constexpr int32_t LeaderboardViewWindowSize = 50;
    static constexpr int64_t OldEventThresholdDays = 40;

    Tarvik::EventBus<TournamentStateEnum> OnSubTournamentStateChanged;
    Tarvik::EventBus<> OnLeaderboardUpdated;

    explicit StarTournamentController(GameState& owner);
    ~StarTournamentController() override;

    // ---- Conditions. A started tournament goes on even if an update adds restaurants.
    bool IsUnlocked() const override;
    bool IsEventUnlockedForStart() const;
    bool HasCompletedAllEpisodes() const;
    // True if a star tournament runs, but this player, who has been in an earlier one, must complete new
    // restaurants first.
    bool IsWaitingForEndOfContent() const;
    bool HasStartedEventOnce() const { return State->HasStartedEventOnce; }
    bool IsEventIntroduced() const;
    void ApplyEventIntroduction();

    // ---- The running short tournament
    bool HasCurrentSubTournament() const;
    bool HasUpcomingOrCurrentSubTournament() const;
    SubInfoRef GetSubTournamentInfo() const;
    std::string GetCurrentTargetRestaurant() const;
    float GetPrestigeScoreMultiplier(const LevelId& level) const;
    static int32_t GetCurrentLevelEarnedPrestigeScore(const LevelId& level);

    // ---- Leaderboards
    Engine::Ref<LeaderboardWrapper> GlobalLeaderboard() const;
    Engine::Ref<StarTournamentImplementation> SubTournament() const;
    std::shared_ptr<BaseTournamentWrapper> Round() const;  // the present short tournament
    std::shared_ptr<TournamentDivision> GetSubTournamentDivisionInfo() const;
    void RequestScoreUpdate();
    void UpdateSeenRankForLeaderboard();
    void UpdateSeenRankForSubTournament();

    // ---- Rewards. The `Apply` methods return whether they granted anything.
    bool HasUnrewardedProgress() const;
    bool HasGlobalLeaderboardRewards() const;
    bool HasInnerTournamentReward() const;
    bool CanClaimLeaderboardReward() const;
    bool CanClaimSubTournamentReward() const;
    Rewards GetGlobalRewardForRank(int32_t rank) const;
    Rewards GetSubTournamentRewardAtRank(int32_t rank) const;
    Rewards GetPromoRewards() const;
    bool ApplyGlobalLeaderboardReward();
    bool ApplySubTournamentReward();

    // ---- Earlier tournaments
    std::string GetLastFinishedEvent() const;
    int32_t GetLastTournamentRank() const;  // on the leaderboard of all players; 0 if unknown

    // ---- Pictures
    Engine::Promise<BundleDownloadManager::Bundle> GetContentBundle();
    std::vector<std::string> EventBundles() const override { return {"windows_optional", ContentBundleName}; }

    // ---- For the short tournaments, and for tests
    const std::shared_ptr<const StarTournamentConfig>& GetConfig() const { return Config; }
    const std::shared_ptr<StarTournamentControllerState>& GetState() const { return State; }
    const std::shared_ptr<StarTournamentControllerLocalState>& LocalStorage() const { return LocalState; }
    SubTournamentInfoProvider* GetSubTournamentInfoProvider() const;
    void OnSubTournamentFinished();

    // ---- For testers
    void Cheat_PostScore(int32_t score);
    void Cheat_ForceRefresh();

    EventInfoRef GetEventToStart() const override;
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
    // ---- Start
    void StartEvent(const StarTournamentEventInfo& info);
    void InitLeaderboards();
    void InitSubTournament();
    bool TryStartSubTournament();
    void StartSubTournament(const SubInfoRef& info);
    Engine::Owned<StarTournamentImplementation> MakeImplementation();

    // ---- During the event
    void OnLevelWon(const LevelFinished& e);

    // ---- Ending
    void TryEndEvent();
    // True if the minutes after the event's end in which points still count are over at `time`.
    bool IsAfterLastPosts(Engine::DateTime time) const;
    bool IsFinalScoreboard() const;
    bool HasGlobalRewardRank() const;
    void CompleteEvent();
    void FinishEvent();
    void FinishOldEvent();
    void LeaveBoards();

    Engine::Owned<LeaderboardWrapper> _globalLeaderboard;
    Engine::Owned<SubTournamentInfoProvider> _subTournamentInfoProvider;
    Engine::Owned<StarTournamentImplementation> _implementation;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
