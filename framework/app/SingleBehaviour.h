// Bases of components of which the game has one.
#pragma once

#include "engine/object/Scene.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

template <class T>
class SingleBehaviour : public Engine::Component {
public:
    static T& Instance() {
        if (!_instance) _instance = Engine::Scenes::Current().Get<T>();
        if (!_instance) _instance = Create();
        return *_instance;
    }
    static Engine::Ref<T> SafeInstance() { return _instance; }
    static bool HasInstance() { return _instance.IsAlive(); }
    static bool Exists() { return HasInstance(); }
    static Engine::Ref<T> Create() {
        T& made = Engine::Object::Create("[" + ShortTypeName(typeid(T)) + "]")->template Add<T>();
        made.Init();
        return &made;
    }

    virtual void Init() {}
    void Created() override { Owner().SurviveSceneLoads(); }

private:
    static inline Engine::Ref<T> _instance;
};

// Base of components that designers place in scenes: the one in use survives scene loads, and any other
// destroys its object.
template <class T>
class ImmortalSingleton : public Engine::Component {
public:
    static Engine::Ref<T> Instance() {
        if (!_instance) _instance = Engine::Scenes::Current().Get<T>();
        return _instance;
    }

    virtual void CheckDescription() = 0;
    virtual void AfterLevelStarted() = 0;

    void Created() override {
        CheckDescription();
        Engine::Ref<T> present = Instance();
        if (!present)
            _instance = static_cast<T*>(this);
        else if (present.Get() != this)
            return Owner().Destroy();
        Owner().SurviveSceneLoads();
        AfterLevelStarted();
    }
    void Enabled() override {
        Engine::Scenes::Current().Loaded.Add({this, &ImmortalSingleton::OnSceneLoaded});
    }
    void Disabled() override {
        Engine::Scenes::Current().Loaded.Remove({this, &ImmortalSingleton::OnSceneLoaded});
    }

private:
    void OnSceneLoaded(Engine::Scene&, Engine::LoadMode) { Run(StartLevelNextFrame()); }
    Engine::Task StartLevelNextFrame() {
        co_await Engine::NextFrame();
        AfterLevelStarted();
    }

    static inline Engine::Ref<T> _instance;
};

}  // namespace Tarvik
