#include "game/app/EntryPointStarter.h"

#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/cloud/CloudController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/messages/SceneEvents.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

static LoadingService& Loading() {
    return BrothwickContext::Instance().LoadingService();
}
static float Now() {
    return Engine::Clock::Current().Now();
}

void EntryPointStarter::Init() {
    Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    if (publisher) {
        publisher->CheckGm();
        publisher->OnTjCustom("app_loading_show");
    }
    Tarvik::IConfigsLoader& configs = BrothwickContext::Instance().ConfigsLoader();
    configs.ResetLastLoadTime();
    configs.DownloadNewestConfigs();
    InitManagers();
    if (publisher && !publisher->LoginId().empty()) {
        // The publisher may answer when this scene is gone, so `login` uses no part of the scene.
        auto login = [] { GameState::Instance().Get<CloudController>().EnsureLogin(); };
        publisher->GameSystemQuery(login);
    }
    // If this scene was opened behind a loading screen, `Delay` begins to run when the loading screen is
    // gone.
    if (Loading().LastTargetScene().IsValid())
        Tarvik::EventManager::Subscribe<Scene_LoadCompleted>(this, &EntryPointStarter::OnLoadComplete);
    else
        _initTime = Now();
}

void EntryPointStarter::OnLoadComplete() {
    _initTime = Now();
}

void EntryPointStarter::Step() {
    SceneStarter::Step();
    if (_initTime >= 0 && Now() - _initTime >= Delay) LoadGameScene();
}

void EntryPointStarter::LoadGameScene() {
    _initTime = -1;
    Run(GoOn());
}

Engine::Task EntryPointStarter::GoOn() {
    // Shows `ForceUpdateWindow` if the player should install a newer version, and waits until the window is
    // closed.
    co_await Loading().CheckIfDeprecated();
    if (!WantedScene.empty()) {
        Loading().LoadScene(std::exchange(WantedScene, ""));
        co_return;
    }

    Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    if (publisher) publisher->OnTjCustom("app_login_show");
    if (publisher && (publisher->GetChannel("partner") || publisher->WasLoggedIn()))
        Loading().LoadRoomScene(GameState::Instance().Get<ProgressController>().CurrentEpisode().KitchenName);
    else
        Loading().GoToStart();
}

}  // namespace Zadodir
