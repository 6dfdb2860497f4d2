// Events of a change of scene, in the order in which they are fired.
#pragma once

#include <cstdint>

#include "engine/core/Referable.h"
#include "game/core/scenes/SceneName.h"

namespace Zadodir {

class KitchenLoadingStarter;
class LoadingStarter;

// Fired when the target is known to be valid, before anything is loaded.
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

// The target scene and its common scene are loaded, but still behind the loading screen. The next three events are
// fired one right after the other.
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
