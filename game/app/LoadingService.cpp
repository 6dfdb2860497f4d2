#include "game/core/scenes/LoadingService.h"

#include "engine/graphics/Texture.h"
#include "engine/time/Clock.h"
#include "framework/app/AsyncUpdater.h"
#include "framework/app/EngineContext.h"
#include "framework/app/MemoryManager.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "game/ads/AdvertisementController.h"
#include "game/analytics/CustomCrashlyticsLogger.h"
#include "game/app/LoadingBundlesComposer.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/bundles/BundleController.h"
#include "game/core/bundles/PrefabsController.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/sound/SoundController.h"
#include "game/core/sound/SoundManager.h"
#include "game/core/state/GameState.h"
#include "game/core/version/VersionController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/visitors/VisitorsController.h"
#include "game/messages/SceneEvents.h"
#include "game/tutorial/TutorialsController.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Clock;
using Engine::Promise;
using Engine::Scenes;
using Engine::Seconds;
using Engine::Task;
using Tarvik::EventManager;
using Tarvik::Loading_BundleProgressChange;
using Tarvik::Log;

static const SceneController& Controller() {
    return GameState::Instance().Get<SceneController>();
}

void LoadingSceneState::FireUpdateProgress() const {
    EventManager::Fire(LoadingProgressChanged{TotalProgress(), _batchLoader.TotalSize()});
}

LoadingService::LoadingService(Tarvik::IBundlesLoader& bundlesLoader, Tarvik::IConfigsLoader& configsLoader,
                               const Tarvik::DiskSpaceResolver& spaceResolver)
    : _bundlesLoader(bundlesLoader),
      _configsLoader(configsLoader),
      _batchLoader(bundlesLoader, spaceResolver) {
    Tarvik::MemoryManager::Instance();  // creates the manager, which listens for low memory
}

// ---- Requests ----------------------------------------------------------------------------------------

void LoadingService::LoadScene(const std::string& targetSceneName) {
    SceneName target = Controller().GetScene(targetSceneName);
    LoadOrEnqueue(target, Controller().GetLoading(target), Controller().GetCommon(target));
}

void LoadingService::LoadEpisode(const std::string& targetSceneName, Engine::Callback<> onDownloaded) {
    SceneName target = Controller().GetScene(targetSceneName);
    LoadOrEnqueue(target, Controller().GetScene(EpisodeLoadingScene), Controller().GetCommon(target),
                  std::move(onDownloaded));
}

void LoadingService::GoEntryPoint(bool force) {
    if (force) GiveUp();
    LoadScene(EntryPointScene);
}

void LoadingService::ReloadScene() {
    SceneName target = Controller().GetCurrentScene();
    LoadOrEnqueue(target, Controller().GetLoading(target), Controller().GetCommon(target));
}

void LoadingService::LoadOrEnqueue(const SceneName& target, const SceneName& loading, const SceneName& common,
                                   Engine::Callback<> onDownloaded) {
    if (LoadingInProcess())
        _loadingQueue.push_back({target, loading, common, std::move(onDownloaded)});
    else
        LoadScene(target, loading, common, std::move(onDownloaded));
}

// If the target of a request is invalid, continues with the next request.
void LoadingService::TryLoadFromQueue() {
    while (!LoadingInProcess() && !_loadingQueue.empty()) {
        Request next = _loadingQueue.front();
        _loadingQueue.pop_front();
        LoadScene(next.Target, next.Loading, next.Common, next.OnDownloaded);
    }
}

// ---- Switching scenes --------------------------------------------------------------------------------

void LoadingService::LoadScene(const SceneName& target, const SceneName& loading, const SceneName& common,
                               Engine::Callback<> onDownloaded) {
    if (!target.IsValid())
        return Log::TraceErrorFormat(GameLogTag::LoadingService, "LoadScene: target scene '{0}' is invalid!",
                                     target.Value);
    if (LoadingInProcess())
        return Log::TraceErrorFormat(
            GameLogTag::LoadingService,
            "LoadScene: already in progress! Current loading scene is {0}, new target is {1}",
            _loadingSceneState->TargetScene.ToString(), target.ToString());

    _lastTargetScene = target;
    State state = std::make_shared<LoadingSceneState>(target, _batchLoader);
    _loadingSceneState = state;
    Engine::TaskHandle started = Tarvik::EngineContext::Instance().Run(
        RunSwitch({target, loading, common, std::move(onDownloaded)}, state));
    if (IsCurrent(state)) _switch = started;
}

Task LoadingService::RunSwitch(Request request, State state) {
    try {
        co_await Switch(request, state);
    } catch (const std::exception& failure) {
        if (IsCurrent(state)) HandleLoadingException(failure);
    }
}

template <class... E>
bool LoadingService::Tell(const State& state, const E&... events) const {
    return ((EventManager::Fire(events), IsCurrent(state)) && ...);
}

Task LoadingService::Switch(Request request, State state) {
    const float startTime = Clock::Current().Now();
    if (!Tell(state, Scene_BeforeLoading{request.Target})) co_return;
    LeaveScene(request.Target);
    const std::string loadingName = request.Loading.Value;
    co_await ShowLoadingScene(request.Loading);
    Engine::Texture::FreeUnseen();
    GameState::Instance().SaveIfNeeded();
    co_await Seconds(SceneController::GetLoadingEnterTransitionTime(loadingName));

    LoadingBundlesComposer composer(request.Target, request.Loading);
    co_await DownloadBundles(composer.ComposeRequiredBundles());
    EventManager::Unsubscribe<Loading_BundleProgressChange>(this,
                                                            &LoadingService::OnLoadingBundleProgressChange);
    UpdateBundlesProgress(1);
    request.OnDownloaded();

    co_await PrepareContent(request.Target);
    co_await Seconds(0.1f);
    co_await LoadSceneAsync(request.Target, true);
    co_await LoadSceneAsync(request.Common, false);
    co_await Engine::EndOfFrame();

    const SceneName& target = request.Target;
    const SceneType type = SceneController::GetSceneType(target.Value);
    if (!Tell(state, Scene_Initialized{target, type}, Scene_Initialized_Post{target, type},
              Scene_MainSceneLoaded{}))
        co_return;
    float missing =
        SceneController::GetMinimumLoadingTime(loadingName) - (Clock::Current().Now() - startTime);
    co_await Seconds(SceneController::GetLoadingTransitionTime(loadingName) + std::max(0.f, missing));
    co_await UnloadScene(request.Loading);
    Engine::Texture::FreeUnseen();
    // A freed template keeps its assets until the end of the frame, so a second round frees those.
    for (int round = 0; round < 2; ++round) {
        co_await Engine::NextFrame();
        Engine::Assets::Current().FreeUnused();
    }

    CustomCrashlyticsLogger::Tell(&CustomCrashlyticsLogger::SetCurrentScene, target.Value);
    if (!Tell(state, Scene_LoadCompleted{target, type}, Scene_LoadCompleted_Post{target, type})) co_return;
    _switch = {};  // or `ResetState` would stop this task
    ResetState();
    if (WindowManager::Exists()) WindowManager::Current().TryLoadWindowBackground();
    TryLoadFromQueue();
}

void LoadingService::LeaveScene(const SceneName& target) {
    if (WindowManager::Exists()) WindowManager::Current().PrepareForSceneLoading();
    Tarvik::BaseAsyncUpdater::Collect();
    EventManager::Subscribe<Loading_BundleProgressChange>(this,
                                                          &LoadingService::OnLoadingBundleProgressChange);
    if (target.Type == SceneType::Start || target.Type == SceneType::Kitchen ||
        target.Type == SceneType::Room)
        GameState::Instance().Get<AdvertisementController>().TryCreateAdvertisementProvider();
}

static void RequireOpen(const SceneName& scene) {
    Engine::Ref<Engine::Scene> opened = Scenes::Current().Find(scene.Value);
    if (!opened || opened->Roots().empty())
        throw LoadException("the scene " + scene.Value + " is missing or can't be built");
}

Task LoadingService::ShowLoadingScene(SceneName loading) {
    if (!loading.IsValid()) co_return;
    auto bundle = co_await TryDownloadBundleForScene(loading);
    auto operation = Scenes::Current().Load(loading.Value, Engine::LoadMode::Single);
    while (operation && !operation->IsDone()) {
        co_await Engine::NextFrame();
    }
    RequireOpen(loading);
}

Task LoadingService::DownloadBundles(std::set<std::string> bundles) {
    // Configs of newer versions may name bundles that this version doesn't have.
    const BundleController& known = GameState::Instance().Get<BundleController>();
    std::erase_if(bundles, [&](const std::string& name) {
        return !known.HasBundle(name) ||
               (!_bundlesLoader.GetBundleSize(name, false) && !_bundlesLoader.HasAnyVersion(name));
    });
    if (bundles.empty()) co_return;
    _loadingSceneState->OnStartDownloadBundles();
    try {
        co_await _batchLoader.Download(bundles);
        co_return;
    } catch (const std::exception&) {
        // The player can go on without an offer's pictures.
        if (!std::erase_if(bundles, &LoadingBundlesComposer::IsSpecialOfferBundle)) throw;
    }
    co_await _batchLoader.Download(bundles);
}

Task LoadingService::PrepareContent(SceneName target) {
    if (IsConfigReloadNeeded(target)) _configsLoader.DownloadNewestConfigs();
    GameState& state = GameState::Instance();
    state.TryRefreshConfigs();
    state.Get<VisitorsController>().ClearVisitorCache();
    state.Get<PrefabsController>().ClearCache();
    co_await state.Get<SoundController>().OnSceneLoad(target);
    if (Engine::Ref<SoundManager> sounds = SoundManager::Instance()) {
        co_await sounds->OnSceneLoad(target);
    }
    co_await state.Get<TutorialsController>().LoadTutorials(target);
    co_await CacheKitchenStuff(target);
}

// For a kitchen, loads its assets into memory. For a room, only downloads the assets of the restaurant's
// kitchen.
Task LoadingService::CacheKitchenStuff(SceneName target) {
    const std::string restaurant = target.GetRestaurantName();
    if (restaurant.empty()) co_return;
    GameState& state = GameState::Instance();
    const bool isKitchen = target.Type == SceneType::Kitchen;
    std::vector<Promise<>> promises;
    if (isKitchen)
        state.Get<PrefabsController>().CachePrefabsForKitchen(restaurant, promises);
    else
        state.Get<PrefabsController>().DownloadPrefabsForKitchen(restaurant, promises);
    promises.push_back(state.Get<VisitorsController>().CacheRestaurantVisitors(restaurant, !isKitchen));
    co_await Engine::All(promises);
}

Task LoadingService::LoadSceneAsync(SceneName scene, bool setActive) {
    if (!scene.IsValid()) co_return;
    // Keeps the bundle in memory until the scene is loaded.
    auto bundle = co_await TryDownloadBundleForScene(scene);
    auto operation = Scenes::Current().Load(scene.Value, Engine::LoadMode::Additive);
    const bool tells = operation && scene.Type == SceneType::Common;
    while (operation && !operation->IsDone()) {
        if (tells) UpdateSceneProgress(operation->Progress());
        co_await Engine::NextFrame();
    }
    RequireOpen(scene);
    if (tells) UpdateSceneProgress(1);
    if (setActive) Scenes::Current().SetActive(Scenes::Current().Find(scene.Value));
}

Task LoadingService::UnloadScene(SceneName scene) {
    auto operation = Scenes::Current().Unload(scene.Value);
    while (operation && !operation->IsDone()) {
        co_await Engine::NextFrame();
    }
}

Tarvik::IBundlesLoader::BundlePromise LoadingService::TryDownloadBundleForScene(const SceneName& scene) {
    std::string bundle = Controller().GetBundleForScene(scene);
    return bundle.empty() ? Tarvik::IBundlesLoader::BundlePromise::Resolved()
                          : _bundlesLoader.DownloadBundle(bundle);
}

// ---- Progress ----------------------------------------------------------------------------------------

void LoadingService::ResetState() {
    _switch.Stop();
    _loadingSceneState.reset();
    _batchLoader.Release();
}

void LoadingService::GiveUp() {
    ResetState();
    _loadingQueue.clear();
    GameState::Instance().Get<LevelController>().CancelStart();
}

void LoadingService::UpdateBundlesProgress(float progress) {
    if (_loadingSceneState) _loadingSceneState->OnUpdateBundlesProgress(progress);
}
void LoadingService::UpdateSceneProgress(float progress) {
    if (_loadingSceneState) _loadingSceneState->OnUpdateSceneProgress(progress);
}
void LoadingService::OnLoadingBundleProgressChange(const Loading_BundleProgressChange& e) {
    UpdateBundlesProgress(_batchLoader.UpdateProgress(e));
}

void LoadingService::HandleLoadingException(const std::exception& failure) {
    Log::TraceErrorFormat(GameLogTag::LoadingService, "LoadScene failed: {0}", failure.what());
    _switch = {};
    GiveUp();
    const bool isDiskFull = dynamic_cast<const Tarvik::CheckDiskSpaceException*>(&failure);
    CommonWindowsHelper::TryShowLoadingErrorWindow(failure.what(), isDiskFull);
}

Promise<> LoadingService::CheckIfDeprecated() {
    VersionController& version = GameState::Instance().Get<VersionController>();
    if (!version.NeedShowForceUpdateWindow()) return Promise<>::Resolved();
    Promise<> read;
    Engine::Ref<LoadingService> self = this;
    auto goOn = [self, read] {
        auto resolve = [read] { read.Resolve(); };
        Engine::Tasks::Current().CallAfter(self.Get(), 0.5f, resolve);
    };
    version.ShowForceUpdateWindow({this, goOn});
    return read;
}

}  // namespace Zadodir
