// What a change of scene announces, in the order in which it happens.
#pragma once

#include <cstdint>

#include "engine/core/Referable.h"
#include "game/core/scenes/SceneName.h"

namespace Zadodir {

class KitchenLoadingStarter;
class LoadingStarter;

// The target is valid, and nothing is loaded yet.
struct Scene_BeforeLoading {
    SceneName NextScene;
};

// A loading screen has opened. Before a kitchen level both of these come.
struct Loading_Open {
    Engine::Ref<LoadingStarter> Starter;
};
struct KitchenLoading_Open {
    Engine::Ref<KitchenLoadingStarter> Starter;
};

struct LoadingProgressChanged {
    float NormalizedProgress;  // from 0 to 1, downloads included
    uint64_t DownloadSize;     // of all that is being downloaded; 0 for nothing
};

// The target scene and its common scene are there, still behind the loading screen. The second comes when
// everybody has heard the first, and the third right after.
struct Scene_Initialized {
    Zadodir::SceneName SceneName;
    Zadodir::SceneType SceneType;
};
struct Scene_Initialized_Post {
    Zadodir::SceneName SceneName;
    Zadodir::SceneType SceneType;
};
struct Scene_MainSceneLoaded {};

// The loading screen is gone. Until everybody has heard the second, no other scene can be loaded.
struct Scene_LoadCompleted {
    Zadodir::SceneName SceneName;
    Zadodir::SceneType SceneType;
};
struct Scene_LoadCompleted_Post {
    Zadodir::SceneName SceneName;
    Zadodir::SceneType SceneType;
};

}  // namespace Zadodir
