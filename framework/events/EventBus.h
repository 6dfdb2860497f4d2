// An event of an object: a field that others subscribe to. `EventBus<bool> OnPause;` carries a value, `EventBus<> OnQuit;`
// does not.
#pragma once

#include <vector>

#include "framework/app/SingleBehaviour.h"
#include "framework/events/Handler.h"

namespace Tarvik {

class BaseEventBus : public Engine::Referable {
public:
    BaseEventBus() = default;
    BaseEventBus(const BaseEventBus&) = delete;
    BaseEventBus& operator=(const BaseEventBus&) = delete;

    virtual std::string ToString() const = 0;
    virtual const HandlerBase& GetHandler() const = 0;
    virtual void FixWatchers() = 0;
    virtual void CleanUp() = 0;

protected:
    void TryRegister();
    void TryUnregister();  // does nothing while there are subscriptions

private:
    friend class EventBusManager;
    enum class Listing : uint8_t { None, Listed, Leaving };
    Listing _listing = Listing::None;
};

template <class... T>
class EventBus final : public BaseEventBus {
public:
    EventBus() : _handler(std::make_shared<Handler<T...>>()) {}

    using Action = typename Handler<T...>::Action;

    template <class Watcher, class Act>
    void Subscribe(Watcher* watcher, Act act) {
        Subscribe(Action(watcher, std::move(act)));
    }
    void Subscribe(Action action) {
        TryRegister();
        _handler->Subscribe(std::move(action));
    }
    template <class Watcher, class Act>
    void Unsubscribe(Watcher* watcher, Act act) {
        Unsubscribe(Action(watcher, std::move(act)));
    }
    void Unsubscribe(const Action& action) { _handler->Unsubscribe(action); }
    // Doesn't stop a delivery that is under way.
    void RemoveAll() {
        _handler = std::make_shared<Handler<T...>>();
        TryUnregister();
    }

    void Fire(T... arg) {
        // A subscriber may destroy the bus or call RemoveAll.
        auto handler = _handler;
        Engine::Ref<BaseEventBus> self = this;
        handler->Fire(arg...);
        if (self) TryUnregister();
    }

    void FixWatchers() override { _handler->FixWatchers(), TryUnregister(); }
    void CleanUp() override { _handler->CleanUp(), TryUnregister(); }
    const HandlerBase& GetHandler() const override { return *_handler; }
    std::string ToString() const override {
        if constexpr (sizeof...(T) == 0)
            return "Untyped";
        else
            return (EventTypeName(typeid(T)) + ...);
    }

private:
    std::shared_ptr<Handler<T...>> _handler;
};

// Regularly frees the ended subscriptions in the registered buses.
class EventBusManager final : public SingleBehaviour<EventBusManager> {
public:
    static constexpr float CleanUpInterval = 5;

    void Init() override;
    void Destroyed() override;
    void Step() override { TryCleanUp(); }

    void TryRegister(BaseEventBus& bus);
    void TryUnregister(BaseEventBus& bus);  // the bus stays in the list until the next CleanUp or scene load
    void CleanUp();
    void CheckEventBusesOnLoad();
    size_t Count() const { return _eventBuses.size(); }

private:
    void TryCleanUp();
    void CheckEventBuses(void (BaseEventBus::*act)());
    void OnSceneLoaded(Engine::Scene&, Engine::LoadMode) { CheckEventBusesOnLoad(); }

    std::vector<Engine::Ref<BaseEventBus>> _eventBuses;
    float _cleanUpTimer = 0;
};

}  // namespace Tarvik
