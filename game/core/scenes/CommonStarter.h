// Begins a scene: creates the game state if there is none, and registers the scene's managers.
#pragma once

#include <memory>

#include "framework/app/EngineContext.h"
#include "framework/logger/Log.h"
#include "game/core/scenes/BaseGameComponent.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

class ButtonWrapper;

// Base of the scenes' starters.
class SceneStarter : public Engine::Component {
public:
    Tarvik::MBCallback CallbackHandler;

    virtual void Init() {}
    virtual void DeInit();
    virtual void InitManagers();

    static void SetupDevice();   // sets a frame rate that suits the device
    static void ApplyScaling();  // scales the testers' panel by the screen's dots per inch

    void Created() override;
    void Started() override;
    void Step() override { CallbackHandler.Update(); }
    void Destroyed() override { DeInit(); }

protected:
    // Registers a manager that lives as long as this scene.
    template <class M, class... A>
    M& AddManager(A&&... arguments) {
        auto made = std::make_unique<M>(std::forward<A>(arguments)...);
        return GameState::Instance().ManagerResolver().AddManager(std::move(made), this);
    }
};

template <class T>
class CommonStarter : public SceneStarter {
public:
    using Component = BaseGameComponent<T>;

    std::vector<Engine::Ref<Component>> Components() const {
        std::vector<Engine::Ref<Component>> sorted = Component::Instances();
        std::stable_sort(sorted.begin(), sorted.end(),
                         [](const auto& a, const auto& b) { return a->RunOrder() < b->RunOrder(); });
        return sorted;
    }

protected:
    void InitComponents() {
        ForComponents([this](Component& each) { each.Init(InternalStarter()); });
    }
    void PostInitComponents() {
        ForComponents([this](Component& each) { each.PostInit(InternalStarter()); });
    }

private:
    T& InternalStarter() { return static_cast<T&>(*this); }
    template <class Act>
    void ForComponents(const Act& act) {
        for (const Engine::Ref<Component>& component : Components()) try {
                if (component) act(*component);
            } catch (const std::exception& failure) {
                Tarvik::Log::TraceException(failure, true);
            }
    }
};

// The starter of a scene that needs no managers besides those of SceneStarter::InitManagers.
class EmptyStarter final : public CommonStarter<EmptyStarter> {
public:
    Engine::Ref<ButtonWrapper> BackButton;  // goes back to the title screen; may be absent

    void Init() override;
    void BackInRoom();

    static void Describe(Engine::Fields<EmptyStarter>& f);
};

}  // namespace Zadodir
