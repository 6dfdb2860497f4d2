// The running engine: owns its services and runs the frames.
#pragma once

#include <memory>

#include "engine/animation/Animated.h"
#include "engine/assets/Asset.h"
#include "engine/assets/Template.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioMixer.h"
#include "engine/core/Callback.h"
#include "engine/core/Service.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/FrameSteps.h"
#include "engine/object/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Task.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace Engine {

class Device;
class FileQueue;
class FileSystem;
class HttpClient;
class Preferences;
class Random;

struct RuntimeOptions {
    bool Headless = false;
    int64_t UtcStartTicks = 0;  // the date at start; 0: the real one, or always the same when headless
    uint64_t Seed = 0;          // 0: a random one, or always the same one when headless
    std::string DataFolder;     // empty: nothing is saved and no files are available
    std::string AssetsFolder;
    std::string Server;  // address from which configs and bundles are downloaded
};

// How much time of each frame may go into loading assets.
enum class LoadingPriority { Low, BelowNormal, Normal, High };

class Runtime : public Service<Runtime> {
public:
    explicit Runtime(RuntimeOptions options = {});
    ~Runtime();

    // Runs one frame. `seconds` is its length before the clock's time scale.
    void Frame(float seconds);

    // Whether something outside the frames is under way, such as a request.
    bool IsBusyOutside() const;
    void AlsoBusyWhile(std::function<bool()> busy) { _busyOutside.push_back(std::move(busy)); }

    const std::string& Server() const { return _server; }

    void SetPaused(bool paused);
    void SetFocused(bool focused);
    bool IsPaused() const { return _paused; }
    bool IsFocused() const { return _focused; }

    // Runs `clear` at the end of this runtime; the last one that was added runs first. For global things that
    // belong to the running game.
    void AtEnd(std::function<void()> clear) { _atEnd.push_back(std::move(clear)); }

    LoadingPriority Loading = LoadingPriority::Normal;

    Listeners<bool> Paused;
    Listeners<bool> Focused;
    Listeners<> Quitting;
    Listeners<> LowMemory;

private:
    const bool _loadsAtOnce;  // doesn't spread the loading of assets over several frames
    const std::string _server;
    bool _paused = false;
    bool _focused = true;
    std::vector<std::function<void()>> _atEnd;
    std::vector<std::function<bool()>> _busyOutside;

    std::unique_ptr<FileSystem> _files;
    std::unique_ptr<FileQueue> _fileQueue;
    std::unique_ptr<Preferences> _preferences;
    std::unique_ptr<Device> _device;
    std::unique_ptr<HttpClient> _http;
    std::unique_ptr<Random> _random;
    Clock _clock;
    Tasks _tasks;
    Tweens _tweens;
    Animations _animations;
    FrameSteps _steps;
    AudioMixer _mixer;
    AudioDevice _speakers{_mixer};
    Assets _assets;
    SceneAssets _sceneAssets;
    Screen _screen;
    Renderer _renderer;
    Input _input;
    Canvases _canvases;
    Layouts _layouts;
    Scenes _scenes;
};

}  // namespace Engine
