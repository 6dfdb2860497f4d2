// Announces what has happened to whoever wants to know, by kind of event record:
//
//     EventManager::Subscribe<Scene_LoadCompleted>(this, &RoomStarter::OnSceneLoaded);
//     EventManager::Fire(Scene_LoadCompleted{...});
//
// Delivery is synchronous, in the order of subscribing. A subscription ends with its subscriber.
#pragma once

#include <typeindex>
#include <unordered_map>
#include <vector>

#include "framework/events/Handler.h"
#include "framework/utils/SingleInstance.h"

namespace Tarvik {

class EventManager final : public SingleInstance<EventManager> {
public:
    static constexpr float CleanUpInterval = 10;

    EventManager();

    template <class T, class Watcher, class Action>
    static void Subscribe(Watcher* watcher, Action action) {
        Instance().GetOrCreateHandler<T>().Subscribe({watcher, std::move(action)});
    }
    template <class T, class Watcher, class Action>
    static void Unsubscribe(Watcher* watcher, Action action) {
        if (HandlerBase* handler = HasInstance() ? Instance().Find(typeid(T)) : nullptr)
            static_cast<Handler<T>*>(handler)->Unsubscribe({watcher, std::move(action)});
    }
    template <class T>
    static void Fire(const T& record) {
        Instance().GetOrCreateHandler<T>().Fire(record);
    }

    void CleanUp();              // of every handler, in the order in which they were made
    void CheckHandlersOnLoad();  // drops the subscriptions of destroyed watchers
    size_t HandlerCount() const { return _handlers.size(); }

private:
    template <class T>
    Handler<T>& GetOrCreateHandler() {
        std::unique_ptr<HandlerBase>& handler = _byType[typeid(T)];
        if (!handler) {
            handler = std::make_unique<Handler<T>>();
            _handlers.push_back(handler.get());
        }
        return static_cast<Handler<T>&>(*handler);
    }
    HandlerBase* Find(std::type_index type) const;

    std::unordered_map<std::type_index, std::unique_ptr<HandlerBase>> _byType;
    std::vector<HandlerBase*> _handlers;
};

}  // namespace Tarvik
