// The league tournament that runs, as the windows of a scene see it. Where there is none, every answer is a neutral one.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/time/Promise.h"
#include "framework/events/EventBus.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/events/tournaments/TournamentStateEnum.h"
#include "game/meta/events/tournaments/TournamentTarget.h"
#include "game/meta/rewards/RewardItemInfo.h"

namespace Engine {
class Sprite;
class Template;
}  // namespace Engine

namespace Zadodir {

struct PlayerInfo;
struct TournamentDivision;

class TournamentsManager : public BaseManager {
public:
    using Icon = std::shared_ptr<const Engine::Sprite>;
    using Division = std::shared_ptr<const TournamentDivision>;
    using Rewards = std::vector<RewardItemInfo>;
    using View = std::shared_ptr<const Engine::Template>;

    Tarvik::EventBus<> OnEventStarted, OnEventCompleted, OnRewardClaimed, OnRatingUpdated, OnTimeEnded;

    TournamentsManager() { Name = "TournamentsManager"; }

    // ---- How it stands
    virtual bool HasActiveEventInState() const { return false; }  // though nobody may know how it stands
    virtual bool IsEventActive() const { return false; }
    virtual bool IsContentReady() const { return false; }
    virtual bool IsEventIntroduced() const { return false; }  // the player has seen it
    virtual TournamentStateEnum EventStateEnum() const { return TournamentStateEnum::Invalid; }
    virtual Engine::DateTime StartTime() const { return {}; }
    virtual Tarvik::TimeDelta RemainingTime() const { return {}; }
    virtual Zadodir::TournamentTarget TournamentTarget() const { return Zadodir::TournamentTarget::Unknown; }

    // ---- The player in it
    virtual bool CanEarnScores() const { return false; }  // levels count for it now
    virtual int32_t PlayerScore() const { return 0; }
    virtual int32_t PlayerLocalScore() const { return 0; }
    virtual int32_t MinScore() const { return 0; }  // from here on the player takes part
    virtual int32_t SeenRank() const { return 0; }  // when the list was last looked at; 0 for none
    virtual void UpdateSeenRank() {}
    virtual Division GetDivisionInfo() const { return nullptr; }
    virtual std::shared_ptr<const PlayerInfo> CreateLocalPlayerInfo(int32_t /*rank*/) const {
        return nullptr;
    }

    // ---- What there is to win
    virtual bool CanClaimEntryReward() const { return false; }
    virtual bool IsEntryRewardClaimed() const { return false; }
    virtual bool CanClaimIndividualReward() const { return false; }
    virtual bool HasUnreceivedGroupReward() const { return false; }
    virtual bool HasUnrewardedProgress() const { return false; }
    virtual Rewards GetEntryReward() const { return {}; }
    virtual Rewards GetIndividualRewardAtRank(int32_t /*rank*/) const { return {}; }
    virtual Rewards GetGroupRewardByLevel(int32_t /*level*/) const { return {}; }
    virtual int32_t GetGroupRewardScoreForLevel(int32_t /*level*/) const { return 0; }
    virtual int32_t GroupScore() const { return 0; }
    virtual int32_t ClaimedGroupReward() const { return -1; }        // the highest level; -1 for none
    virtual int32_t AvailableGroupRewardLevel() const { return -1; }

    // ---- What the player does. Nothing happens where it isn't due; whether something did is answered.
    virtual bool ShowTournamentStartWindow() { return false; }
    virtual bool ShowTournamentRatingWindow() { return false; }
    virtual void ShowTournamentHintWindow(const Engine::Callback<>& /*onHide*/) {}
    virtual void ShowStartLevelWindow() {}
    virtual void OnTournamentUIClick() {}
    virtual void ApplyEventIntroduction() {}  // the player sees it
    virtual bool TryGetEntryReward() { return false; }
    virtual bool TryGetGroupReward() { return false; }
    virtual bool TryGetFinalReward() { return false; }

    // ---- Its pictures; none where there aren't any
    virtual Engine::Promise<View> GetCustomBackground() { return {}; }
    virtual Engine::Promise<View> GetCustomHintWindow() { return {}; }
    virtual Engine::Promise<Icon> GetTargetIcon() { return {}; }
    virtual Engine::Promise<Icon> GetStartWindowImage() { return {}; }
    virtual Engine::Promise<Icon> GetTitleImage() { return {}; }
};

}  // namespace Zadodir
