// The league tournament as the windows and the HUD of a scene use it.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/time/Promise.h"
#include "framework/events/Subscriptions.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/events/tournaments/TournamentStateEnum.h"
#include "game/meta/events/tournaments/TournamentTarget.h"

namespace Engine {
class Sprite;
class Template;
}  // namespace Engine

namespace Zadodir {

struct PlayerInfo;
struct TournamentDivision;

class TournamentResourceSetup;
class TournamentsController;
struct Tournament_ScoresUpdated;

class TournamentsManager : public SceneManager<TournamentsManager> {
public:
    using Icon = std::shared_ptr<const Engine::Sprite>;
    using Division = std::shared_ptr<const TournamentDivision>;
    using Player = std::shared_ptr<const PlayerInfo>;
    using Rewards = std::vector<RewardItemInfo>;
    using View = std::shared_ptr<const Engine::Template>;
    using Setup = std::shared_ptr<const TournamentResourceSetup>;

    Tarvik::EventBus<> OnEventStarted, OnEventCompleted, OnRewardClaimed, OnRatingUpdated, OnTimeEnded;

    TournamentsManager();

    // ---- State
    virtual bool HasActiveEventInState() const;  // also valid while the time isn't known
    virtual bool IsEventActive() const;
    virtual bool IsContentReady() const;
    virtual bool IsEventIntroduced() const;
    virtual TournamentStateEnum EventStateEnum() const;
    virtual Engine::DateTime StartTime() const;
    virtual Tarvik::TimeDelta RemainingTime() const;
    virtual Zadodir::TournamentTarget TournamentTarget() const;

    // ---- The player
    virtual bool CanEarnScores() const;
    virtual int32_t PlayerScore() const;
    virtual int32_t PlayerLocalScore() const;
    virtual int32_t MinScore() const;
    virtual int32_t PlayerRank() const;
    virtual int32_t SeenRank() const;
    virtual void UpdateSeenRank();
    virtual Division GetDivisionInfo() const;
    virtual Player CreateLocalPlayerInfo(int32_t rank) const;

    // ---- Prizes
    virtual bool CanClaimEntryReward() const;
    virtual bool IsEntryRewardClaimed() const;
    virtual bool CanClaimIndividualReward() const;
    virtual bool HasUnreceivedGroupReward() const;
    virtual bool HasUnrewardedProgress() const;
    // The reward for the rank counts only once the ranks are final.
    bool HasRewardToTake() const;
    virtual Rewards GetEntryReward() const;
    virtual Rewards GetIndividualRewardAtRank(int32_t rank) const;
    virtual Rewards GetGroupRewardByLevel(int32_t level) const;
    virtual int32_t GetGroupRewardScoreForLevel(int32_t level) const;
    virtual int32_t GroupScore() const;
    virtual int32_t ClaimedGroupReward() const;  // the highest claimed group reward; -1: none
    virtual int32_t AvailableGroupRewardLevel() const;

    // ---- Windows
    bool ShowTournamentStartWindow();
    bool ShowTournamentRatingWindow();
    void ShowTournamentHintWindow(const Engine::Callback<>& onHide);
    void ShowStartLevelWindow();
    void OnTournamentUIClick();
    void OnRatingWindowLeft();  // claims due rewards, or finishes a tournament that has ended without any
    // Remembers that the player has seen the start window or the ranking.
    virtual void ApplyEventIntroduction();

    // ---- Claiming. False if no reward is due. A reward is granted even if no window can show it.
    bool TryGetEntryReward();
    bool TryGetGroupReward();
    bool TryGetFinalReward();

    // ---- Pictures. The promises resolve with null if there are none.
    Engine::Promise<View> GetCustomBackground();
    Engine::Promise<View> GetCustomHintWindow();
    Engine::Promise<Icon> GetTargetIcon();
    Engine::Promise<Icon> GetStartWindowImage();
    Engine::Promise<Icon> GetTitleImage();
    virtual Engine::Promise<Setup> LoadSpriteSetup();

    // ---- For testers
    void Cheat_AddScore(int32_t score);
    void Cheat_ForceRefresh();
    void Cheat_ResetLeague();

private:
    static TournamentsController& Tc();
    void OnEventStateChanged(const TournamentStateEnum& state);
    void OnScoresUpdated(const Tournament_ScoresUpdated& e);

    Setup _setup;  // loaded for `_setupTarget`
    Zadodir::TournamentTarget _setupTarget = Zadodir::TournamentTarget::Unknown;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
