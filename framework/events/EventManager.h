// Delivers events to their subscribers, by the class of the event's record:
//
//     EventManager::Subscribe<Scene_LoadCompleted>(this, &BranchingReminder::OnSceneLoaded);
//     EventManager::Fire(Scene_LoadCompleted{...});
//
// A method may leave out the record. To unsubscribe a closure, keep the Action that was made of it.
// Delivery is synchronous, in the order of subscribing. A subscription ends with its subscriber.
#pragma once

#include <memory>
#include <vector>

#include "framework/app/SingleInstance.h"
#include "framework/events/Handler.h"

namespace Tarvik {

class EventManager final : public SingleInstance<EventManager> {
public:
    static constexpr float CleanUpInterval = 10;

    EventManager();
    ~EventManager() { ++_generation; }

    template <class T>
    using Action = typename Handler<T>::Action;

    template <class T, class Watcher, class Act>
    static void Subscribe(Watcher* watcher, Act act) {
        Subscribe<T>(Action<T>(watcher, std::move(act)));
    }
    template <class T>
    static void Subscribe(Action<T> action) {
        HandlerOf<T>().Subscribe(std::move(action));
    }
    template <class T, class Watcher, class Act>
    static void Unsubscribe(Watcher* watcher, Act act) {
        Unsubscribe<T>(Action<T>(watcher, std::move(act)));
    }
    template <class T>
    static void Unsubscribe(const Action<T>& action) {
        if (Known<T>.IsFresh()) Known<T>.Present->Unsubscribe(action);
    }
    template <class T>
    static void Fire(T record) {
        HandlerOf<T>().Fire(record);
    }

    void CleanUp();
    void CheckHandlersOnLoad();

private:
    // Remembers the handler of a record's type, so that firing needs no search.
    template <class T>
    struct Memory {
        Handler<T>* Present = nullptr;
        uint32_t Generation = 0;
        bool IsFresh() const { return Generation == _generation; }
    };
    template <class T>
    static inline Memory<T> Known;

    template <class T>
    static Handler<T>& HandlerOf() {
        if (!Known<T>.IsFresh()) {
            auto made = std::make_unique<Handler<T>>();
            Handler<T>* handler = made.get();
            Instance()._handlers.push_back(std::move(made));
            Known<T> = {handler, _generation};
        }
        return *Known<T>.Present;
    }

    static inline uint32_t _generation = 1;  // grows when a manager ends, which outdates every `Known`
    std::vector<std::unique_ptr<HandlerBase>> _handlers;
};

}  // namespace Tarvik
