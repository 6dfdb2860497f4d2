#include "engine/app/Runtime.h"

#include "engine/app/EngineTypes.h"

namespace Engine {

Runtime::Runtime(RuntimeOptions options) {
    RegisterEngineTypes();
    _scenes.SetSource(&_sceneAssets);
    if (options.Headless)
        _clock.BeScripted(options.UtcStartTicks);
    else
        _speakers.Open();
}

Runtime::~Runtime() {
    _scenes.CloseAll();
    Graveyard::Clear();
}

void Runtime::Frame(float seconds) {
    _clock.BeginFrame(seconds);
    _speakers.Step(seconds);
    _scenes.Step();

    _steps.RunStarted();
    _steps.RunSteps();

    _tasks.Step(TaskWait::Moment::Frame);

    _tweens.Step();

    _steps.RunLateSteps();
    _renderer.Frame();

    _tasks.Step(TaskWait::Moment::EndOfFrame);
    Graveyard::Clear();
}

void Runtime::SetPaused(bool paused) {
    if (std::exchange(_paused, paused) == paused) return;
    _speakers.SetSuspended(paused);
    Paused.Fire(paused);
}

void Runtime::SetFocused(bool focused) {
    if (std::exchange(_focused, focused) == focused) return;
    for (Ref<Component>& component : _scenes.All<Component>())
        if (component) component->FocusChanged(focused);
    Focused.Fire(focused);
}

}  // namespace Engine
