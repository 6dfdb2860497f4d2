// Events that are fired while the game goes from one scene to another.
#pragma once

#include <cstdint>

#include "engine/core/Referable.h"
#include "game/core/scenes/SceneName.h"

namespace Zadodir {

class KitchenLoadingStarter;
class LoadingStarter;

struct Scene_BeforeLoading {
    SceneName NextScene;
};

// A loading screen has opened. Before a kitchen level, both Loading_Open and KitchenLoading_Open are fired.
struct Loading_Open {
    Engine::Ref<LoadingStarter> Starter;
};
struct KitchenLoading_Open {
    Engine::Ref<KitchenLoadingStarter> Starter;
};

struct LoadingProgressChanged {
    float NormalizedProgress;  // from 0 to 1, including downloads
    uint64_t DownloadSize;     // in bytes; 0 without downloads
};

// The new scene is loaded, but still hidden by the loading screen.
struct Scene_Initialized {
    Zadodir::SceneName SceneName;
    Zadodir::SceneType SceneType;
};
struct Scene_Initialized_Post {
    Zadodir::SceneName SceneName;
    Zadodir::SceneType SceneType;
};
struct Scene_MainSceneLoaded {};

// The loading screen has closed. `LoadingService::LoadingInProcess` is true until all subscribers of
// Scene_LoadCompleted_Post have returned.
struct Scene_LoadCompleted {
    Zadodir::SceneName SceneName;
    Zadodir::SceneType SceneType;
};
struct Scene_LoadCompleted_Post {
    Zadodir::SceneName SceneName;
    Zadodir::SceneType SceneType;
};

}  // namespace Zadodir
