// The star tournament in a scene. Its leaderboard of all players is also called the "moon" tournament, unlike
// the short tournaments in small divisions.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/time/Promise.h"
#include "framework/events/Subscriptions.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/core/state/BaseManager.h"

namespace Engine {
class Sprite;
}

namespace Zadodir {

class StarTournamentController;
struct PlayerInfo;
struct TournamentDivision;
struct Tournament_ScoresUpdated;
enum class GiftBoxType : int32_t;
enum class StarTournamentStateEnum : int32_t;
enum class TournamentStateEnum : int32_t;

class StarTournamentManager : public SceneManager<StarTournamentManager> {
public:
    using Icon = std::shared_ptr<const Engine::Sprite>;
    using Division = std::shared_ptr<const TournamentDivision>;
    using Player = std::shared_ptr<const PlayerInfo>;
    using Rewards = std::vector<RewardItemInfo>;

    // `OnRatingUpdated` is only fired for the short tournament's scores.
    Tarvik::EventBus<> OnEventStarted, OnEventCompleted, OnRewardClaimed, OnRatingUpdated, OnTimeEnded,
        OnSubTournamentStarted, OnSubTournamentEnded, OnSubTournamentTimeEnded;

    StarTournamentManager();

    // ---- State
    virtual bool HasActiveEventInState() const;  // also true while the time isn't known
    virtual bool IsEventBlocked() const;         // new restaurants must be completed first
    virtual bool IsEventActive() const;
    virtual bool IsEventIntroduced() const;
    virtual bool IsContentReady() const;
    virtual Engine::DateTime StartTime() const;
    virtual Tarvik::TimeDelta RemainingTime() const;
    virtual Tarvik::TimeDelta SubTournamentRemainingTime() const;
    virtual bool HasCurrentSubTournament() const;
    virtual bool IsLastSubTournamentFinished() const;
    virtual bool IsSubTournamentScoringLocked() const;

    // ---- The target restaurant, where more points can be won
    virtual std::string GetCurrentTargetRestaurantName() const;
    bool IsTargetRestaurant() const;  // true if the present level is in the target restaurant
    bool IsTargetRestaurant(const std::string& restaurantName) const;
    void TryOpenTargetRestaurant();
    virtual Engine::Promise<Icon> GetRestaurantOfTheWeekSprite();

    // ---- The player. Unknown ranks are 0.
    virtual int32_t RankInGlobalLeaderboard() const;
    virtual int32_t RankInSubTournament() const;
    virtual int32_t SeenRankInLeaderboard() const;
    virtual int32_t SeenRankInSubTournament() const;
    virtual void UpdateSeenRankForLeaderboard();
    virtual void UpdateSeenRankForSubTournament();
    static Tarvik::EventBus<>& OnLeaderboardUpdated();
    void RequestScoreUpdate();
    virtual Division GetGlobalLeaderboardDivision() const;
    virtual Division GetSubTournamentDivision() const;
    virtual Player CreateLocalPlayerInfoForLeaderboard(int32_t rank) const;
    virtual Player CreateLocalPlayerInfoForSubTournament(int32_t rank) const;

    // ---- Prizes
    virtual bool HasUnrewardedProgress() const;
    virtual bool HasTournamentReward() const;
    virtual bool HasGlobalLeaderboardReward() const;
    virtual Rewards GetGlobalRewardAtRank(int32_t rank) const;
    virtual Rewards GetSubTournamentRewardAtRank(int32_t rank) const;
    virtual Rewards GetPromoRewards() const;

    // ---- Windows. Methods that return a `bool` return false if the window can't open now.
    void OnTournamentUIClick();
    bool ShowTournamentStartWindow();
    bool ShowTournamentRatingWindow(bool moonTournament);
    void ShowHintWindow(bool moon, const Engine::Callback<bool>& onHide);
    void ShowStartLevelWindow();
    virtual void ApplyEventIntroduction();

    // ---- Claiming rewards, for a short tournament and for the leaderboard of all players
    void ClaimTournamentReward(GiftBoxType boxType);
    void ClaimLeaderboardReward(GiftBoxType boxType);

    // ---- For testers
    void Cheat_AddScore(int32_t score);
    void Cheat_ForceRefresh();

private:
    static StarTournamentController& Tc();
    void OnEventStateChanged(const StarTournamentStateEnum& state);
    void OnSubTournamentStateChanged(const TournamentStateEnum& state);
    void OnTournamentScoresUpdated(const Tournament_ScoresUpdated& e);

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
