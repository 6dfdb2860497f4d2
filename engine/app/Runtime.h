// The engine at work: owns every service and runs the frames.
#pragma once

#include <memory>

#include "engine/assets/Asset.h"
#include "engine/assets/Template.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioMixer.h"
#include "engine/core/Callback.h"
#include "engine/core/Service.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/object/FrameSteps.h"
#include "engine/object/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Task.h"
#include "engine/tween/Tween.h"

namespace Engine {

struct RuntimeOptions {
    bool Headless = false;
    int64_t UtcStartTicks = 639'000'000'000'000'000;  // headless: the date at start
};

class Runtime : public Service<Runtime> {
public:
    explicit Runtime(RuntimeOptions options = {});
    ~Runtime();

    // One frame of this length in unscaled seconds. While the application is paused none may run.
    void Frame(float seconds);

    void SetPaused(bool paused);
    void SetFocused(bool focused);
    bool IsPaused() const { return _paused; }
    bool IsFocused() const { return _focused; }

    Listeners<bool> Paused;
    Listeners<bool> Focused;
    Listeners<> Quitting;
    Listeners<> LowMemory;

private:
    bool _paused = false;
    bool _focused = true;

    Clock _clock;
    Tasks _tasks;
    Tweens _tweens;
    FrameSteps _steps;
    AudioMixer _mixer;
    AudioDevice _speakers{_mixer};
    Assets _assets;
    SceneAssets _sceneAssets;
    Screen _screen;
    Renderer _renderer;
    Scenes _scenes;
};

}  // namespace Engine
