// Calls registered callbacks every frame, and tells when the game pauses, changes focus or quits.
#pragma once

#include "engine/core/Callback.h"
#include "framework/app/SingleBehaviour.h"
#include "framework/events/EventBus.h"

namespace Tarvik {

class MBCallback {
public:
    using Action = Engine::Callback<>;

    void AddUpdateCallback(Action action) { _updateCallbacks.push_back(std::move(action)); }
    void RemoveUpdateCallback(const Action& action) { Remove(_updateCallbacks, action); }
    void AddDestroyCallback(Action action) { _destroyCallbacks.push_back(std::move(action)); }

    // Adding or removing a callback during the call takes effect in the next frame. An exception is logged,
    // and the next callback runs.
    void Update();
    void Destroy();

private:
    static void Remove(std::vector<Action>& actions, const Action& action);

    std::vector<Action> _updateCallbacks;
    std::vector<Action> _tempUpdateCallbacks;  // Update's copy of the callbacks; a member to reuse its memory
    std::vector<Action> _destroyCallbacks;
};

class EngineContext final : public SingleBehaviour<EngineContext> {
public:
    using Action = MBCallback::Action;

    EventBus<> OnQuit;
    EventBus<bool> OnPause;
    EventBus<bool> OnFocus;

    void AddUpdateCallback(Action action) { _callbackHandler.AddUpdateCallback(std::move(action)); }
    void RemoveUpdateCallback(const Action& action) { _callbackHandler.RemoveUpdateCallback(action); }
    void AddDestroyCallback(Action action) { _callbackHandler.AddDestroyCallback(std::move(action)); }

    static void AddUpdateCallbackSafe(Action action) { Instance().AddUpdateCallback(std::move(action)); }
    static void AddDestroyCallbackSafe(Action action) { Instance().AddDestroyCallback(std::move(action)); }
    // Unlike AddUpdateCallbackSafe, creates no EngineContext.
    static void RemoveUpdateCallbackSafe(const Action& action);
    static void ReloadIfDead() { Instance(); }

    void Created() override;
    void Step() override { _callbackHandler.Update(); }
    void Destroyed() override;

private:
    void FirePause(bool paused) { OnPause.Fire(paused); }
    void FireFocus(bool focused) { OnFocus.Fire(focused); }
    void FireQuit() { OnQuit.Fire(); }

    MBCallback _callbackHandler;
};

}  // namespace Tarvik
