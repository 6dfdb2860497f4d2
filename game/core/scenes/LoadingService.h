// Goes from one scene to another behind a loading screen. Its functions are in game/app/.
//
//     BrothwickContext::Instance().LoadingService().LoadRoomScene("Daybreak");
#pragma once

#include <deque>
#include <optional>

#include "engine/object/Scene.h"
#include "framework/bundles/BatchBundlesLoader.h"
#include "game/core/scenes/SceneName.h"

namespace Tarvik {
class IConfigsLoader;
}

namespace Zadodir {

// The progress of a switch to another scene. Downloads make up three quarters of it when there are any.
class LoadingSceneState {
public:
    const SceneName TargetScene;

    LoadingSceneState(SceneName target, const Tarvik::BatchBundlesLoader& batchLoader)
        : TargetScene(std::move(target)), _batchLoader(batchLoader) {}

    void OnStartDownloadBundles() { _hasBundlesToDownload = true; }
    void OnUpdateBundlesProgress(float progress) { _bundlesProgress = progress, FireUpdateProgress(); }
    void OnUpdateSceneProgress(float progress) { _sceneProgress = progress, FireUpdateProgress(); }
    float TotalProgress() const {
        return _hasBundlesToDownload ? _bundlesProgress * 0.75f + _sceneProgress * 0.25f : _sceneProgress;
    }

private:
    void FireUpdateProgress() const;

    const Tarvik::BatchBundlesLoader& _batchLoader;
    bool _hasBundlesToDownload = false;
    float _bundlesProgress = 0, _sceneProgress = 0;
};

class LoadingService final : public Engine::Referable {
public:
    static constexpr const char *EntryPointScene = "EntryPoint", *StartScene = "Start",
                                *EpisodeLoadingScene = "Episode_Loading", *RoomScenePrefix = "Room_";

    // The arguments must outlive the service.
    LoadingService(Tarvik::IBundlesLoader& bundlesLoader, Tarvik::IConfigsLoader& configsLoader,
                   const Tarvik::DiskSpaceResolver& spaceResolver);

    bool LoadingInProcess() const { return _loadingSceneState != nullptr; }
    // The name isn't valid before the first switch to another scene.
    const SceneName& LastTargetScene() const { return _lastTargetScene; }

    // ---- Requests. A scene that no bundle lists is logged and not opened
    void LoadScene(const std::string& targetSceneName);
    void LoadRoomScene(const std::string& episodeName) { LoadScene(RoomScenePrefix + episodeName); }
    // Like `LoadScene`, but shows the loading scene "Episode_Loading". `onDownloaded` is called when the device has all
    // that the scene needs.
    void LoadEpisode(const std::string& targetSceneName, Engine::Callback<> onDownloaded = {});
    void GoToStart() { LoadScene(StartScene); }
    void GoEntryPoint(bool force);  // with `force` it ends a running scene switch instead of waiting for it
    void ReloadScene();

    void LoadOrEnqueue(const SceneName& target, const SceneName& loading, const SceneName& common,
                       Engine::Callback<> onDownloaded = {});
    void LoadScene(const SceneName& target, const SceneName& loading, const SceneName& common,
                   Engine::Callback<> onDownloaded = {});

    void ResetState();
    // Resolves when the game may go on. Never resolves if an update is required.
    Engine::Promise<> CheckIfDeprecated();

    static bool IsConfigReloadNeeded(const SceneName& scene) {
        return scene.IsValid() && (scene.Type == SceneType::EntryPoint || scene.Type == SceneType::Room);
    }
    void UpdateBundlesProgress(float progress);
    void UpdateSceneProgress(float progress);

private:
    struct Request {
        SceneName Target, Loading, Common;
        Engine::Callback<> OnDownloaded;
    };
    using State = std::shared_ptr<LoadingSceneState>;

    Engine::Task RunSwitch(Request request, State state);
    Engine::Task Switch(Request request, State state);
    void LeaveScene(const SceneName& target);
    Engine::Task ShowLoadingScene(SceneName loading);
    Engine::Task DownloadBundles(std::set<std::string> bundles);
    Engine::Task PrepareContent(SceneName target);
    Engine::Task CacheKitchenStuff(SceneName target);
    Engine::Task LoadSceneAsync(SceneName scene, bool setActive);
    Engine::Task UnloadScene(SceneName scene);
    Tarvik::IBundlesLoader::BundlePromise TryDownloadBundleForScene(const SceneName& scene);

    bool IsCurrent(const State& state) const { return _loadingSceneState == state; }
    // Fires the events in turn. Stops and returns false when a listener has ended the scene switch that
    // `state` belongs to.
    template <class... E>
    bool Tell(const State& state, const E&... events) const;
    void TryLoadFromQueue();
    // Ends the running scene switch, forgets the waiting ones and cancels the start of a level.
    void GiveUp();
    void HandleLoadingException(const std::exception& failure);
    void OnLoadingBundleProgressChange(const Tarvik::Loading_BundleProgressChange& e);

    Tarvik::IBundlesLoader& _bundlesLoader;
    Tarvik::IConfigsLoader& _configsLoader;
    Tarvik::BatchBundlesLoader _batchLoader;
    State _loadingSceneState;
    SceneName _lastTargetScene;
    std::deque<Request> _loadingQueue;
    Engine::TaskHandle _switch;
};

}  // namespace Zadodir
