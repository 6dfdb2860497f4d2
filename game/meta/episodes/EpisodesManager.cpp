#include "game/meta/episodes/EpisodesManager.h"

#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "framework/events/EventManager.h"
#include "game/app/LoadingBundlesComposer.h"
#include "game/core/configs/DefsController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/messages/RoomEvents.h"
#include "game/room/tasks/TasksController.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

using Engine::Promise;

static ProgressController& Progress() {
    return GameState::Instance().Get<ProgressController>();
}

EpisodesManager::EpisodesManager(const std::string& roomName) {
    Name = "EpisodesManager: " + roomName;
}

// ---- Statuses ----------------------------------------------------------------------------------------

// `DefsConfig` may list a restaurant that has no levels yet.
static bool HasKitchen(const std::string& episodeName) {
    return GameState::Instance().Get<KitchenController>().GetLevelsAmount(episodeName) > 0;
}

static bool AreTasksDone(const std::string& episodeName) {
    return GameState::Instance().Get<TasksController>().IsAllTasksCompleted(episodeName);
}

EpisodeStatus EpisodesManager::GetEpisodeStatus(const std::string& episodeName) const {
    using enum EpisodeStatus;
    const ProgressController& progress = Progress();
    if (episodeName.empty()) return Unknown;
    const bool isCurrent = progress.CurrentEpisode().KitchenName == episodeName;
    // A former restaurant stays open if an update gives it one more task.
    if (progress.IsEpisodeCompleted(episodeName) && (!isCurrent || AreTasksDone(episodeName)))
        return Completed;
    if (progress.CheckEpisodeState(episodeName)) return isCurrent ? Active : Locked;
    if (progress.IsEpisodeUnlocked(episodeName) && HasKitchen(episodeName)) return Available;
    return progress.IsEpisodeUnlockable(episodeName) ? Locked : Unknown;
}

EpisodesManager::Statuses EpisodesManager::GetEpisodeStatuses() const {
    Statuses statuses;
    for (const RestaurantInfo& restaurant : GameState::Instance().Get<DefsController>().RestaurantInfos())
        if (const EpisodeStatus status = GetEpisodeStatus(restaurant.Name); status != EpisodeStatus::Unknown)
            statuses.emplace_back(restaurant.Name, status);
    return statuses;
}

bool EpisodesManager::CheckGroup(EpisodeStatus episodeStatus, EpisodesGroup episodesGroup) {
    if (episodesGroup == EpisodesGroup::None) return false;
    return (episodeStatus == EpisodeStatus::Completed) == (episodesGroup == EpisodesGroup::Completed);
}

int32_t EpisodesManager::CountGroup(EpisodesGroup episodesGroup) const {
    const Statuses statuses = GetEpisodeStatuses();
    return static_cast<int32_t>(std::ranges::count_if(
        statuses, [&](const auto& episode) { return CheckGroup(episode.second, episodesGroup); }));
}

std::string EpisodesManager::GetEpisodeByLocked() const {
    for (const auto& [name, status] : GetEpisodeStatuses())
        if (status == EpisodeStatus::Active) return name;
    return "";
}

std::string EpisodesManager::GetNextEpisode() const {
    const int32_t needed = Progress().IsCurrentEpisodeCompleted() ? 0 : 1;
    for (const RestaurantInfo& restaurant : GameState::Instance().Get<DefsController>().RestaurantInfos())
        if (!Progress().CheckEpisodeState(restaurant.Name) && HasKitchen(restaurant.Name) &&
            Progress().IsEpisodeUnlockable(restaurant.Name) &&
            Progress().GetCompleteEpisodesToUnlock(restaurant.Name) <= needed)
            return restaurant.Name;
    return "";
}

bool EpisodesManager::IsEverythingDone() const {
    return std::ranges::all_of(GetEpisodeStatuses(), [](const auto& episode) {
        return (episode.second == EpisodeStatus::Completed && AreTasksDone(episode.first)) ||
               !HasKitchen(episode.first);
    });
}

bool EpisodesManager::CanUseUnlockToken() const {
    const std::string current = Progress().CurrentEpisode().KitchenName;
    const bool isDone = current.empty() || (AreTasksDone(current) && Progress().IsCurrentEpisodeCompleted());
    return isDone && Progress().HasUnlockToken();
}

bool EpisodesManager::IsLockedView(const std::string& episodeName) const {
    const EpisodeStatus status = GetEpisodeStatus(episodeName);
    return status == EpisodeStatus::Locked || (status == EpisodeStatus::Available && !CanUseUnlockToken());
}

bool EpisodesManager::IsEpisodeAttention(const std::string& episodeName) const {
    return GetEpisodeStatus(episodeName) == EpisodeStatus::Available && CanUseUnlockToken() &&
           Progress().IsEpisodeAttention(episodeName);
}

void EpisodesManager::DisableEpisodeAttention(const std::string& episodeName) {
    if (IsEpisodeAttention(episodeName)) Progress().DisableEpisodeAttention(episodeName);
}

// ---- Scenes ------------------------------------------------------------------------------------------

static bool IsOnDevice(const std::string& episodeName) {
    const SceneController& scenes = GameState::Instance().Get<SceneController>();
    const SceneName room = scenes.GetRoomScene(episodeName);
    return LoadingBundlesComposer(room, scenes.GetLoading(room)).IsOnDevice();
}

void EpisodesManager::UnlockEpisode(const std::string& episodeName) {
    if (!CanUseUnlockToken()) return;
    const std::string room = LoadingService::RoomScenePrefix + episodeName;
    if (IsOnDevice(episodeName)) {
        if (Progress().UnlockEpisode(episodeName)) LoadEpisode(room);
        return;
    }
    if (!Engine::Device::Current().IsOnline())
        return CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::NetworkUnavailable);
    // Once it is open, the game begins in the new restaurant. So it stays closed until its room is downloaded.
    LoadEpisode(room, [episodeName] { Progress().UnlockEpisode(episodeName); });
}

bool EpisodesManager::IsHere(const std::string& episodeName) {
    const SceneController& scenes = GameState::Instance().Get<SceneController>();
    return scenes.GetRoomScene(episodeName) == scenes.GetCurrentScene();
}

void EpisodesManager::StartEpisode(const std::string& episodeName) {
    if (IsHere(episodeName)) return CommonWindowsHelper::HideWindow();
    Tarvik::EventManager::Fire(EpisodeChanged{Progress().CurrentEpisode().KitchenName, episodeName});
    LoadEpisode(GameState::Instance().Get<SceneController>().GetRoomScene(episodeName).Value);
}

void EpisodesManager::LoadEpisode(const std::string& sceneName, Engine::Callback<> onDownloaded) {
    LoadingService& loading = BrothwickContext::Instance().LoadingService();
    if (!loading.LoadingInProcess()) loading.LoadEpisode(sceneName, std::move(onDownloaded));
}

void EpisodesManager::ShowEpisodesWindow() {
    CommonWindowsHelper::TryShowEpisodesWindow();
}

// ---- Pictures ----------------------------------------------------------------------------------------

Promise<std::shared_ptr<const EpisodeCardSpriteSetup>> EpisodesManager::GetCard(
    const std::string& episodeName) {
    auto card = _episodesCardSpriteSetup.try_emplace(
        episodeName, BundleName, episodeName + "_EpisodeCardSpriteSetup", "LoadEpisodesSpriteSetup");
    return card.first->second.Get();
}

Promise<EpisodesManager::Sprite> EpisodesManager::GetItemBackAsync(const std::string& episodeName,
                                                                   EpisodeStatus episodeStatus) {
    return _episodesSpriteSetup.Get().Then([=](const std::shared_ptr<const EpisodesSpriteSetup>& setup) {
        return setup ? setup->GetSprite(episodeName, episodeStatus) : nullptr;
    });
}

Promise<EpisodesManager::Sprite> EpisodesManager::GetCardBackAsync(const std::string& episodeName,
                                                                   EpisodeStatus status) {
    return GetCard(episodeName).Then([=](const std::shared_ptr<const EpisodeCardSpriteSetup>& setup) {
        return setup ? setup->GetSprite(status) : nullptr;
    });
}

Promise<std::vector<VanityItemId>> EpisodesManager::GetProfileAvatars(const std::string& episodeName) {
    return GetCard(episodeName).Then([](const std::shared_ptr<const EpisodeCardSpriteSetup>& setup) {
        return setup ? setup->GetProfileAvatars() : std::vector<VanityItemId>();
    });
}

std::string EpisodesManager::GetLocaleCardTextNode(const std::string& episodeName, const std::string& node) {
    return LocaleController::Translate(
        Engine::Format("Restaurants.{0}.Windows.EpisodesWindow.{1}", episodeName, node));
}

}  // namespace Zadodir
