// The player's progress: episodes, levels, attempts and unlocks. An episode has the same name as its restaurant and its
// kitchen.
#pragma once

#include <map>
#include <set>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class RewardItem;

struct EpisodeState {
    int32_t LevelIndex = 0;  // the next level to play; stays on the last level when the episode is completed
    bool IsCompleted = false;
    bool IsStarted = false;  // the player has entered its room
    int32_t OpenOrder = 0;   // how many episodes were open before this one
    int32_t TotalLevelCount = 0;
    int32_t CompletedPrestigeLevelsCount = 0;

    int32_t CompletedLevelsCount() const { return LevelIndex + (IsCompleted ? 1 : 0); }
    static void Describe(Engine::Fields<EpisodeState>& f);
};

class ProgressControllerState final : public BaseState {
public:
    std::string CurrentEpisode;
    Engine::OrderedMap<std::string, EpisodeState> Episodes;
    bool HasNewEpisodeToken = false;
    int32_t LevelTryAttempts = 0;
    LevelLimitType LastLoseReason = LevelLimitType::Unknown;
    // How often each level was started since it was last won.
    Engine::OrderedMap<LevelId, int32_t> UnfinishedLevels;

    std::vector<std::string> FinishedEpisodes;  // recomputed after every load

    int32_t FinishedLevelsCount() const;
    int32_t FinishedPrestigeLevelsCount() const;
    void PostLoad() override;

    static void Describe(Engine::Fields<ProgressControllerState>& f);
};

class LocalProgressControllerState final : public BaseState {
public:
    std::vector<std::string> ShownEpisodesAttentions;

    static void Describe(Engine::Fields<LocalProgressControllerState>& f);
};

// Counts the levels played since the game state was loaded.
struct SessionInfo {
    int32_t LevelsCount = 0, LoseCount = 0, WinCount = 0;
};

class ProgressController final
    : public StateControllerOf<ProgressControllerState, LocalProgressControllerState> {
public:
    using StateControllerOf::StateControllerOf;
    static constexpr const char* FirstEpisode = "Daybreak";

    // ---- Where the player is -------------------------------------------------------------------------
    // The episode that was opened last, among those that this version of the game has.
    KitchenId CurrentEpisode() const;
    LevelId MaxProgressLevel() const;
    bool IsCurrentEpisodeCompleted() const { return IsEpisodeCompleted(CurrentEpisode().KitchenName); }
    const std::vector<std::string>& FinishedEpisodes() const { return State->FinishedEpisodes; }
    int32_t FinishedEpisodesCount() const { return static_cast<int32_t>(State->FinishedEpisodes.size()); }
    int32_t FinishedLevelsCount() const { return State->FinishedLevelsCount(); }
    int32_t TotalCompletedLevelsCount() const {
        return State->FinishedLevelsCount() + State->FinishedPrestigeLevelsCount();
    }
    bool HasUnlockToken() const { return State->HasNewEpisodeToken; }
    int32_t LevelTryAttempts() const { return State->LevelTryAttempts; }
    LevelLimitType LastLoseReason() const { return State->LastLoseReason; }
    const Zadodir::SessionInfo& SessionInfo() const { return _session; }

    LevelId GetCurrentEpisodeLevel(const std::string& episodeName) const;
    bool IsLinearLevelCompleted(const LevelId& level) const;
    bool IsEpisodeCompleted(const std::string& name) const;
    bool IsEpisodeStarted(const std::string& name) const;
    bool CheckEpisodeState(const std::string& name) const { return State->Episodes.Contains(name); }
    int32_t GetTotalLevelCount(const std::string& name) const;
    bool IsAllEpisodesCompleted() const;  // counts only episodes that have levels
    bool IsCompletedAnyEpisode() const;
    bool IsEpisodeUnlockable(const std::string& name) const;
    bool IsEpisodeUnlocked(const std::string& name) const;
    int32_t GetCompleteEpisodesToUnlock(const std::string& name) const;  // -1 if nothing unlocks the episode
    // True until DisableEpisodeAttention is called for the episode.
    bool IsEpisodeAttention(const std::string& name) const;
    int32_t GetLevelTryCount(const LevelId& level) const;
    std::string GetRecentlyFinishedEpisode() const;  // the episode opened last, whether or not it is finished

    // ---- Going on ------------------------------------------------------------------------------------
    void FinishLevel(const LevelId& levelId, bool win, LevelFinishReason reason, LevelLimitType lostLimitType,
                     std::vector<std::shared_ptr<RewardItem>> additionalReward = {});
    void RegisterLevelAttempt(const LevelId& level);
    void TakeBackLevelAttempt(const LevelId& level);
    void CountLevelAttempt(bool win, LevelLimitType limitType);
    // Opens the episode and uses up the new-episode token. Returns false, and keeps the token, if the episode
    // can't be opened.
    bool UnlockEpisode(const std::string& name) { return OpenEpisode(name, true); }
    void GrantNewEpisodeToken();
    void TryMarkEpisodeAsStarted(const std::string& name);
    void DisableEpisodeAttention(const std::string& name);

    // ---- For testers ---------------------------------------------------------------------------------
    void Cheat_SetLevel(const LevelId& level);
    void Cheat_CompleteEpisode(const std::string& episodeName);
    void Cheat_UnlockEpisode(const std::string& episodeName) { OpenEpisode(episodeName, false); }

    void PostLoad() override;

private:
    void CountLevels(const std::string& name, EpisodeState& episode);
    void SetLevel(const LevelId& level);
    void AdvancePrestigeLevel(const std::string& restaurant);
    bool OpenEpisode(const std::string& name, bool checkToken);

    Zadodir::SessionInfo _session;
};

}  // namespace Zadodir
