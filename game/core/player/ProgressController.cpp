#include "game/core/player/ProgressController.h"

#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/analytics/CustomCrashlyticsLogger.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/rewards/RewardsController.h"

namespace Zadodir {

using Tarvik::Contains;
using Tarvik::EventManager;
using Tarvik::Log;

// ---- What is saved -----------------------------------------------------------------------------------

void EpisodeState::Describe(Engine::Fields<EpisodeState>& f) {
    f.Value("LevelIndex", &EpisodeState::LevelIndex);
    f.Value("IsCompleted", &EpisodeState::IsCompleted);
    f.Value("IsStarted", &EpisodeState::IsStarted);
    f.Value("OpenOrder", &EpisodeState::OpenOrder);
    f.Value("TotalLevelCount", &EpisodeState::TotalLevelCount);
    f.Value("CompletedPrestigeLevelsCount", &EpisodeState::CompletedPrestigeLevelsCount);
}

void ProgressControllerState::Describe(Engine::Fields<ProgressControllerState>& f) {
    f.Base<BaseState>();
    f.Value("CurrentEpisode", &ProgressControllerState::CurrentEpisode);
    f.Value("Episodes", &ProgressControllerState::Episodes);
    f.Value("HasNewEpisodeToken", &ProgressControllerState::HasNewEpisodeToken);
    f.Value("LevelTryAttempts", &ProgressControllerState::LevelTryAttempts);
    f.Value("LastLoseReason", &ProgressControllerState::LastLoseReason);
    f.Value("UnfinishedLevels", &ProgressControllerState::UnfinishedLevels);
}

void LocalProgressControllerState::Describe(Engine::Fields<LocalProgressControllerState>& f) {
    f.Base<BaseState>();
    f.List("ShownEpisodesAttentions", &LocalProgressControllerState::ShownEpisodesAttentions);
}

int32_t ProgressControllerState::FinishedLevelsCount() const {
    int32_t count = 0;
    for (const auto& [name, episode] : Episodes) count += episode.CompletedLevelsCount();
    return count;
}

int32_t ProgressControllerState::FinishedPrestigeLevelsCount() const {
    int32_t count = 0;
    for (const auto& [name, episode] : Episodes) count += episode.CompletedPrestigeLevelsCount;
    return count;
}

void ProgressControllerState::PostLoad() {
    FinishedEpisodes.clear();
    for (const auto& [name, episode] : Episodes)
        if (episode.IsCompleted) FinishedEpisodes.push_back(name);
}

void ProgressController::PostLoad() {
    StateControllerOf::PostLoad();
    for (auto& [name, episode] : State->Episodes) CountLevels(name, episode);
    if (!CurrentEpisode().IsValid() && !Owner().Get<DefsController>().RestaurantInfos().empty())
        OpenEpisode(FirstEpisode, false);
    CustomCrashlyticsLogger::Tell(&CustomCrashlyticsLogger::SetLevelId, MaxProgressLevel());
}

// Adapts the episode to its kitchen, which an update may have given more or fewer levels.
void ProgressController::CountLevels(const std::string& name, EpisodeState& episode) {
    int32_t levels = Owner().Get<KitchenController>().GetLevelsAmount(name);
    if (levels == 0) return;
    episode.TotalLevelCount = levels;
    episode.LevelIndex = std::clamp(episode.LevelIndex, 0, levels - 1);
}

// ---- Where the player is -----------------------------------------------------------------------------

KitchenId ProgressController::CurrentEpisode() const {
    const DefsController& defs = Owner().Get<DefsController>();
    if (defs.RestaurantInfos().empty() ||
        (defs.RestaurantInfo(State->CurrentEpisode) && CheckEpisodeState(State->CurrentEpisode)))
        return {State->CurrentEpisode};
    const std::pair<std::string, EpisodeState>* last = nullptr;
    for (const auto& entry : State->Episodes)
        if (defs.RestaurantInfo(entry.first) && (!last || entry.second.OpenOrder > last->second.OpenOrder))
            last = &entry;
    return {last ? last->first : ""};
}

LevelId ProgressController::MaxProgressLevel() const {
    const std::string name = CurrentEpisode().KitchenName;
    return CheckEpisodeState(name) ? GetCurrentEpisodeLevel(name) : LevelId::Empty;
}

LevelId ProgressController::GetCurrentEpisodeLevel(const std::string& episodeName) const {
    if (episodeName.empty()) return LevelId::Empty;
    const EpisodeState* episode = State->Episodes.Find(episodeName);
    return LevelId(episodeName, episode ? episode->LevelIndex : 0);
}

bool ProgressController::IsLinearLevelCompleted(const LevelId& level) const {
    const EpisodeState* episode = State->Episodes.Find(level.RestaurantName());
    return episode && level.IsNormalLevel() && episode->CompletedLevelsCount() >= level.LevelIndex;
}

bool ProgressController::IsEpisodeCompleted(const std::string& name) const {
    const EpisodeState* episode = State->Episodes.Find(name);
    return episode && episode->IsCompleted;
}
bool ProgressController::IsEpisodeStarted(const std::string& name) const {
    const EpisodeState* episode = State->Episodes.Find(name);
    return episode && episode->IsStarted;
}
int32_t ProgressController::GetTotalLevelCount(const std::string& name) const {
    const EpisodeState* episode = State->Episodes.Find(name);
    return episode ? episode->TotalLevelCount : 0;
}

bool ProgressController::IsAllEpisodesCompleted() const {
    const auto& restaurants = Owner().Get<DefsController>().RestaurantInfos();
    return std::all_of(restaurants.begin(), restaurants.end(), [this](const RestaurantInfo& restaurant) {
        return IsEpisodeCompleted(restaurant.Name) ||
               Owner().Get<KitchenController>().GetLevelsAmount(restaurant.Name) == 0;
    });
}
bool ProgressController::IsCompletedAnyEpisode() const {
    const auto& restaurants = Owner().Get<DefsController>().RestaurantInfos();
    return std::any_of(restaurants.begin(), restaurants.end(), [this](const RestaurantInfo& restaurant) {
        return IsEpisodeCompleted(restaurant.Name);
    });
}

static bool Lists(const EpisodeUnlock& unlock, const std::string& name) {
    return !name.empty() && Contains(unlock.Episodes, name);
}

bool ProgressController::IsEpisodeUnlockable(const std::string& name) const {
    return GetCompleteEpisodesToUnlock(name) >= 0;
}
bool ProgressController::IsEpisodeUnlocked(const std::string& name) const {
    const auto& unlocks = Owner().Get<DefsController>().UnlocksInfo().Unlocks;
    return std::any_of(unlocks.begin(), unlocks.end(), [&](const EpisodeUnlock& unlock) {
        return unlock.UnlocksAfter <= FinishedEpisodesCount() && Lists(unlock, name);
    });
}
int32_t ProgressController::GetCompleteEpisodesToUnlock(const std::string& name) const {
    for (const EpisodeUnlock& unlock : Owner().Get<DefsController>().UnlocksInfo().Unlocks)
        if (Lists(unlock, name)) return std::max(unlock.UnlocksAfter - FinishedEpisodesCount(), 0);
    return -1;
}

bool ProgressController::IsEpisodeAttention(const std::string& name) const {
    return !Contains(LocalState->ShownEpisodesAttentions, name);
}

int32_t ProgressController::GetLevelTryCount(const LevelId& level) const {
    const int32_t* count = level.IsValid() ? State->UnfinishedLevels.Find(level) : nullptr;
    return count ? *count : 0;
}

std::string ProgressController::GetRecentlyFinishedEpisode() const {
    const std::pair<std::string, EpisodeState>* last = nullptr;
    for (const auto& entry : State->Episodes)
        if (!last || entry.second.OpenOrder > last->second.OpenOrder) last = &entry;
    return last ? last->first : "";
}

// ---- Going on ----------------------------------------------------------------------------------------

void ProgressController::FinishLevel(const LevelId& levelId, bool win, LevelFinishReason reason,
                                     LevelLimitType lostLimitType,
                                     std::vector<std::shared_ptr<RewardItem>> additionalReward) {
    std::string restaurant = levelId.RestaurantName();
    if (win && levelId.IsNormalLevel() && !IsEpisodeCompleted(restaurant) &&
        LevelId::CheckLevelValid(levelId, true))
        SetLevel({levelId.KitchenId, levelId.LevelIndex + 1, levelId.LevelType});
    if (win && levelId.IsPrestigeLevel()) AdvancePrestigeLevel(restaurant);

    const int32_t* known = State->UnfinishedLevels.Find(levelId);
    int32_t attempts = known ? *known : 1;
    ++_session.LevelsCount;
    ++(win ? _session.WinCount : _session.LoseCount);
    EventManager::Fire(
        LevelFinished{levelId, win, reason, attempts, lostLimitType, std::move(additionalReward)});
    if (!win) return;

    State->UnfinishedLevels.Erase(levelId);
    CustomCrashlyticsLogger::Tell(&CustomCrashlyticsLogger::SetLevelId, MaxProgressLevel());
    if (levelId.IsNormalLevel()) EventManager::Fire(UpdateProgress{GetCurrentEpisodeLevel(restaurant)});
}

void ProgressController::SetLevel(const LevelId& level) {
    std::string restaurant = level.RestaurantName();
    int32_t levels = Owner().Get<KitchenController>().GetLevelsAmount(restaurant);
    if (levels == 0)
        return Log::TraceErrorFormat(
            GameLogTag::Progress, "ProgressController.AdvanceLevel: kitchen \"{0}\" not found", restaurant);
    EpisodeState* episode = State->Episodes.Find(restaurant);
    if (!episode)
        return Log::TraceErrorFormat(
            GameLogTag::Progress,
            "ProgressController.AdvanceLevel: state for '{0}' not found, city isn't started yet?",
            restaurant);
    if (level.LevelIndex < levels) {
        episode->LevelIndex = level.LevelIndex;
    } else {
        if (episode->IsCompleted) return;
        episode->IsCompleted = true;
        State->FinishedEpisodes.push_back(restaurant);
    }
    Owner().Save(true);
}

void ProgressController::AdvancePrestigeLevel(const std::string& restaurant) {
    EpisodeState* episode = State->Episodes.Find(restaurant);
    if (!episode)
        return Log::TraceErrorFormat(GameLogTag::Progress,
                                     "ProgressController.AdvancePrestigeLevel: State for \"{0}\" not found",
                                     restaurant);
    ++episode->CompletedPrestigeLevelsCount;
    Owner().Save(true);
}

void ProgressController::RegisterLevelAttempt(const LevelId& level) {
    if (level.IsValid()) ++State->UnfinishedLevels[level];
}

void ProgressController::TakeBackLevelAttempt(const LevelId& level) {
    if (int32_t* count = State->UnfinishedLevels.Find(level); count && --*count <= 0)
        State->UnfinishedLevels.Erase(level);
}

void ProgressController::CountLevelAttempt(bool win, LevelLimitType limitType) {
    State->LevelTryAttempts = win ? 0 : State->LevelTryAttempts + 1;
    State->LastLoseReason = win ? LevelLimitType::Unknown : limitType;
    Owner().Save(false);
}

bool ProgressController::OpenEpisode(const std::string& name, bool checkToken) {
    if (name.empty()) return false;
    int32_t levels = Owner().Get<KitchenController>().GetLevelsAmount(name);
    if (levels == 0) {
        Log::TraceException(Tarvik::WrapperException(
                                "ProgressController.OpenEpisode: Cannot find balance info for episode '" +
                                name + "' or it's empty"),
                            true);
        return false;
    }
    if ((checkToken && !State->HasNewEpisodeToken) || State->Episodes.Contains(name)) return false;
    int32_t order = static_cast<int32_t>(State->Episodes.size());
    State->Episodes.Set(name, {.OpenOrder = order, .TotalLevelCount = levels});
    State->CurrentEpisode = name;
    if (checkToken) {
        State->HasNewEpisodeToken = false;
        Owner().Get<PlayerStateController>().CountDeed();
    }
    Owner().Save(true);
    return true;
}

void ProgressController::GrantNewEpisodeToken() {
    State->HasNewEpisodeToken = true;
    Owner().Save(true);
}

void ProgressController::TryMarkEpisodeAsStarted(const std::string& name) {
    EpisodeState* episode = State->Episodes.Find(name);
    if (!episode || episode->IsStarted) return;
    episode->IsStarted = true;
    Owner().Save(false);
}

void ProgressController::DisableEpisodeAttention(const std::string& name) {
    if (!IsEpisodeAttention(name)) return;
    LocalState->ShownEpisodesAttentions.push_back(name);
    Owner().Save(false);
}

// ---- For testers -------------------------------------------------------------------------------------

void ProgressController::Cheat_SetLevel(const LevelId& level) {
    CheatGroup cheat = Owner().BeginCheatGroup();
    {
        UnsaveGroup changes = Owner().BeginGroupSave();
        const bool wasCompleted = level.IsNormalLevel() && IsEpisodeCompleted(level.RestaurantName());
        if (wasCompleted) {
            State->Episodes.Find(level.RestaurantName())->IsCompleted = false;
            std::erase(State->FinishedEpisodes, level.RestaurantName());
        }
        SetLevel(level);
        if (wasCompleted) EventManager::Fire(PrestigeModeEnded{level.RestaurantName()});
    }
    EventManager::Fire(
        LevelFinished{level, false, LevelFinishReason::PlayerLeft, 1, LevelLimitType::nonLimit, {}});
    EventManager::Fire(UpdateProgress{level});
}

void ProgressController::Cheat_CompleteEpisode(const std::string& episodeName) {
    const EpisodeState* episode = State->Episodes.Find(episodeName);
    if (!episode) return;
    CheatGroup cheat = Owner().BeginCheatGroup();
    UnsaveGroup changes = Owner().BeginGroupSave();
    RewardsController& rewards = Owner().Get<RewardsController>();
    bool isStuck = false;  // true if a won level doesn't lead to the next one: the loop would never end
    while (!IsEpisodeCompleted(episodeName) && !isStuck) {
        const LevelId level = GetCurrentEpisodeLevel(episodeName);
        const auto info = Owner().Get<KitchenController>().GetLevelInfoById(level);
        FinishLevel(level, true, LevelFinishReason::Cheat, LevelLimitType::nonLimit);
        isStuck = !IsEpisodeCompleted(episodeName) && GetCurrentEpisodeLevel(episodeName) == level;
        if (info && !isStuck) rewards.ReceiveRewards(info->RewardInfos, info->RewardSource());
    }
    rewards.ReceiveRewards(false);
    if (!isStuck) EventManager::Fire(PrestigeModeStarted{});
}

}  // namespace Zadodir
