// The star tournament as a level and the windows of a scene see it: a board that all players share, the "moon", and short
// rounds in small divisions, the "stars". Where there is none, every answer is a neutral one.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/time/Promise.h"
#include "framework/events/EventBus.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/rewards/RewardItemInfo.h"

namespace Engine {
class Sprite;
}

namespace Zadodir {

struct PlayerInfo;
struct TournamentDivision;
enum class GiftBoxType : int32_t;

class StarTournamentManager : public BaseManager {
public:
    using Icon = std::shared_ptr<const Engine::Sprite>;
    using Division = std::shared_ptr<const TournamentDivision>;
    using Player = std::shared_ptr<const PlayerInfo>;
    using Rewards = std::vector<RewardItemInfo>;

    Tarvik::EventBus<> OnEventStarted, OnEventCompleted, OnRewardClaimed, OnRatingUpdated, OnTimeEnded,
        OnSubTournamentStarted, OnSubTournamentEnded, OnSubTournamentTimeEnded;

    StarTournamentManager() { Name = "StarTournamentManager"; }

    // ---- How it stands
    virtual bool HasActiveEventInState() const { return false; }  // though nobody may know how it stands
    virtual bool IsEventBlocked() const { return false; }  // there is new content to be finished first
    virtual bool IsEventActive() const { return false; }
    virtual bool IsEventIntroduced() const { return false; }
    virtual bool IsContentReady() const { return false; }
    virtual Engine::DateTime StartTime() const { return {}; }
    virtual Tarvik::TimeDelta RemainingTime() const { return {}; }
    virtual Tarvik::TimeDelta SubTournamentRemainingTime() const { return {}; }
    virtual bool HasCurrentSubTournament() const { return false; }
    virtual bool IsLastSubTournamentFinished() const { return false; }
    virtual bool IsSubTournamentScoringLocked() const { return false; }

    // ---- The restaurant of the round, where more can be won
    virtual std::string GetCurrentTargetRestaurantName() const { return {}; }
    bool IsTargetRestaurant() const;  // that of the present level
    bool IsTargetRestaurant(const std::string& restaurantName) const;
    virtual void TryOpenTargetRestaurant() {}
    virtual Engine::Promise<Icon> GetRestaurantOfTheWeekSprite() { return {}; }

    // ---- The player in it. Ranks are 0 when they aren't known.
    virtual int32_t RankInGlobalLeaderboard() const { return 0; }
    virtual int32_t RankInSubTournament() const { return 0; }
    virtual int32_t SeenRankInLeaderboard() const { return 0; }
    virtual int32_t SeenRankInSubTournament() const { return 0; }
    virtual void UpdateSeenRankForLeaderboard() {}
    virtual void UpdateSeenRankForSubTournament() {}
    virtual Division GetGlobalLeaderboardDivision() const { return nullptr; }
    virtual Division GetSubTournamentDivision() const { return nullptr; }
    virtual Player CreateLocalPlayerInfoForLeaderboard(int32_t /*rank*/) const { return nullptr; }
    virtual Player CreateLocalPlayerInfoForSubTournament(int32_t /*rank*/) const { return nullptr; }

    // ---- What there is to win
    virtual bool HasUnrewardedProgress() const { return false; }
    virtual bool HasTournamentReward() const { return false; }
    virtual bool HasGlobalLeaderboardReward() const { return false; }
    virtual Rewards GetGlobalRewardAtRank(int32_t /*rank*/) const { return {}; }
    virtual Rewards GetSubTournamentRewardAtRank(int32_t /*rank*/) const { return {}; }
    virtual Rewards GetPromoRewards() const { return {}; }  // that everybody shall dream of

    // ---- What the player does
    virtual void OnTournamentUIClick() {}
    virtual bool ShowTournamentStartWindow() { return false; }
    virtual bool ShowTournamentRatingWindow(bool /*moonTournament*/) { return false; }
    virtual void ShowHintWindow(bool /*moon*/, const Engine::Callback<bool>& /*onHide*/) {}
    virtual void ShowStartLevelWindow() {}
    virtual void ApplyEventIntroduction() {}  // the player sees it
    virtual void ClaimTournamentReward(GiftBoxType /*boxType*/) {}
    virtual void ClaimLeaderboardReward(GiftBoxType /*boxType*/) {}
};

}  // namespace Zadodir
