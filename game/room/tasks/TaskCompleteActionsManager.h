// Runs what follows a completed task: the room changes, the progress bar fills up, and a dialog or a gift
// follows. After the last task the ending of the restaurant is shown.
#pragma once

#include "engine/time/Task.h"
#include "framework/events/Subscriptions.h"
#include "game/core/bundles/KeptAsset.h"
#include "game/core/state/BaseManager.h"
#include "game/room/RoomStarter.h"
#include "game/room/ending/EndEpisodeAssetsHolder.h"

namespace Engine {
class Camera;
}

namespace Zadodir {

class RoomSnapshot;
struct Window_Hide;

class TaskCompleteActionsManager final : public SceneManager<TaskCompleteActionsManager> {
public:
    TaskCompleteActionsManager();
    void DeInit() override;

    bool IsEndingDue() const;
    void ShowEnding();

private:
    using Step = void (TaskCompleteActionsManager::*)();

    std::function<void()> GoOn(Step next);
    void OnTaskCompleted();
    void ShowProgress();
    void TryShowRewardOrDialogWindow();
    Engine::Task GoOnAfterTutorial();
    void OnWindowHide(const Window_Hide& e);
    void KeepHudAway(const Window_Hide& e);

    int _sequence = 0;  // increased with each task, so that only the latest sequence goes on
    Tarvik::Subscriptions _subscriptions, _changeOfRoom, _endOfShow;
};

// A part of the room that is shown in the restaurant's ending.
struct EpisodeLocation {
    std::string LocationName;
    Engine::Vec3 CameraPosition;

    static void Describe(Engine::Fields<EpisodeLocation>& f);
};

class RoomCompleteController final : public BaseRoomComponent {
public:
    using SharedAssets = std::shared_ptr<const EndEpisodeAssetsHolder>;

    Engine::Ref<Zadodir::RoomSnapshot> RoomSnapshot;
    std::vector<EpisodeLocation> EpisodeLocations;
    Engine::Ref<Engine::Camera> MainCamera;
    SharedAssets Assets;

    bool IsLocked() const;  // true while tasks are left, or if this room has no ending

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override {}

    static void Describe(Engine::Fields<RoomCompleteController>& f);

private:
    static constexpr const char* AssetsBundle = "room_ending";
    static constexpr float AssetsPatience = 3;  // seconds for which the ending waits for its pictures
    static constexpr size_t LastTasks = 5;

    void FetchAssets();
    void OnEndEpisode();
    void Show(const SharedAssets& assets);

    KeptAsset<EndEpisodeAssetsHolder> _assets{AssetsBundle, "EndEpisodeAssetsHolder", "LoadEndEpisodeAssets"};
};

}  // namespace Zadodir
