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
        // The answer may come when this scene has gone.
        auto login = [] { GameState::Instance().Get<CloudController>().EnsureLogin(); };
        publisher->GameSystemQuery(login);
    }
    // Behind a loading screen nothing is ready before that has gone.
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
    // A player with the progress of a newer version must not begin anew here: nothing of that would be saved.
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
