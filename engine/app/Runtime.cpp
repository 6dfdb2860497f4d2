#include "engine/app/Runtime.h"

#include <random>

#include "engine/app/EngineTypes.h"
#include "engine/core/Random.h"
#include "engine/platform/Device.h"
#include "engine/platform/FileQueue.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "engine/platform/Preferences.h"

namespace Engine {

static constexpr uint64_t UsualSeed = 20260308;
static constexpr int64_t UsualStart = 638'368'416'000'000'000;  // 29 November 2023, 8:00 UTC
// Seconds of each frame that may go into loading assets, one for each LoadingPriority.
static constexpr float LoadingSeconds[] = {0.001f, 0.002f, 0.004f, 0.012f};

Runtime::Runtime(RuntimeOptions options) : _loadsAtOnce(options.Headless), _server(options.Server) {
    RegisterEngineTypes();
    _fileQueue = std::make_unique<FileQueue>(options.Headless ? FileQueue::Mode::AtOnce
                                                              : FileQueue::Mode::InBackground);
    if (options.DataFolder.empty()) {
        _preferences = std::make_unique<Preferences>();
    } else {
        _files = std::make_unique<DiskFiles>(options.DataFolder, options.AssetsFolder);
        _files->MakeFolder(options.DataFolder);
        _preferences = std::make_unique<FilePreferences>(
            *_files, JoinPath(options.DataFolder, FilePreferences::UsualName));
    }
    if (options.Headless || !_files)
        _device = std::make_unique<Device>();
    else
        _device = std::make_unique<DesktopDevice>(*_files);
    _http = std::make_unique<CurlHttpClient>();
    if (!options.Seed) options.Seed = options.Headless ? UsualSeed : std::random_device()();
    _random = std::make_unique<Random>(options.Seed);

    _scenes.SetSource(&_sceneAssets);
    if (options.Headless)
        _clock.BeScripted(options.UtcStartTicks ? options.UtcStartTicks : UsualStart);
    else if (options.UtcStartTicks)
        _clock.SetUtc(options.UtcStartTicks);
    if (!options.Headless) _speakers.Open();
}

Runtime::~Runtime() {
    _device->IsRunning = false;
    _scenes.CloseAll();
    while (!_atEnd.empty()) {
        std::function<void()> clear = std::move(_atEnd.back());
        _atEnd.pop_back();
        clear();
    }
    Graveyard::Clear();
}

void Runtime::Frame(float seconds) {
    _clock.BeginFrame(seconds);
    _speakers.Step(seconds);
    _input.Step();
    _scenes.Step();

    _steps.RunStarted();
    _steps.RunSteps();

    _http->Pump();
    _assets.Step(_loadsAtOnce ? -1 : LoadingSeconds[static_cast<int>(Loading)]);
    _tasks.Step(TaskWait::Moment::Frame);

    _tweens.Step();
    _animations.Step();

    _steps.RunLateSteps();

    _canvases.Prepare();
    _layouts.Settle();
    _renderer.Frame();

    _tasks.Step(TaskWait::Moment::EndOfFrame);
    Graveyard::Clear();
}

bool Runtime::IsBusyOutside() const {
    return _http->Busy() ||
           std::any_of(_busyOutside.begin(), _busyOutside.end(), [](const auto& busy) { return busy(); });
}

void Runtime::SetPaused(bool paused) {
    if (std::exchange(_paused, paused) == paused) return;
    _speakers.SetSuspended(paused);
    Paused.Fire(paused);
}

void Runtime::SetFocused(bool focused) {
    if (std::exchange(_focused, focused) == focused) return;
    for (Ref<Component>& component : _scenes.All<Component>()) try {
            if (component) component->FocusChanged(focused);
        } catch (const std::exception& failure) {
            LogListenerFailure(failure);
        }
    Focused.Fire(focused);
}

}  // namespace Engine
