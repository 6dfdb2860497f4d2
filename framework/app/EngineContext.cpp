#include "framework/app/EngineContext.h"

#include "engine/app/Runtime.h"

namespace Tarvik {

static void CallGuarded(const MBCallback::Action& action) {
    try {
        action();
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
    }
}

void MBCallback::Remove(std::vector<Action>& actions, const Action& action) {
    auto found = std::find(actions.begin(), actions.end(), action);
    if (found != actions.end()) actions.erase(found);
}

void MBCallback::Update() {
    _tempUpdateCallbacks = _updateCallbacks;
    for (const Action& action : _tempUpdateCallbacks) CallGuarded(action);
    std::erase_if(_updateCallbacks, [](const Action& action) { return !action.IsAlive(); });
}

void MBCallback::Destroy() {
    for (const Action& action : _destroyCallbacks) CallGuarded(action);
}

void EngineContext::RemoveUpdateCallbackSafe(const Action& action) {
    if (HasInstance()) Instance().RemoveUpdateCallback(action);
}

void EngineContext::Created() {
    SingleBehaviour::Created();
    Engine::Runtime& runtime = Engine::Runtime::Current();
    runtime.Paused.Add({this, &EngineContext::FirePause});
    runtime.Focused.Add({this, &EngineContext::FireFocus});
    runtime.Quitting.Add({this, &EngineContext::FireQuit});
}

void EngineContext::Destroyed() {
    _callbackHandler.Destroy();
    OnPause.CleanUp();
    OnFocus.CleanUp();
    OnQuit.CleanUp();
}

}  // namespace Tarvik
