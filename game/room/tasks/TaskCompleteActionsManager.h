// Shows the progress bar after a completed task, then a dialog or a gift that is due or, after the last task,
// the restaurant's ending.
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

    bool IsLocked() const;  // true while tasks are left, or if this object is inactive

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override {}

    static void Describe(Engine::Fields<RoomCompleteController>& f);

private:
    static constexpr const char* AssetsBundle = "room_ending";
    static constexpr float AssetsPatience = 3;  // the ending waits at most this many seconds for its pictures
    static constexpr size_t LastTasks = 5;

    void FetchAssets();
    void OnEndEpisode();
    void Show(const SharedAssets& assets);

    KeptAsset<EndEpisodeAssetsHolder> _assets{AssetsBundle, "EndEpisodeAssetsHolder", "LoadEndEpisodeAssets"};
};

}  // namespace Zadodir
