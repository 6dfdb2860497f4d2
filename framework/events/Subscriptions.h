// Subscriptions that end together: with their owner, or sooner by `End`.
//
//     _subscriptions.When<Settings_LanguageChanged>(this, &BlogWindow::ShowName);
//     _subscriptions.When(looks->OnPlayerAppearanceChanged, this, &BlogWindow::ShowAppearance);
//
// Instead of a method, `When` takes a closure, too. A closure that returns true is unsubscribed.
#pragma once

#include <functional>
#include <vector>

#include "framework/events/EventBus.h"
#include "framework/events/EventManager.h"

namespace Tarvik {

class Subscriptions final : public Engine::Referable {
public:
    Subscriptions() = default;
    Subscriptions(const Subscriptions&) = delete;
    Subscriptions& operator=(const Subscriptions&) = delete;
    ~Subscriptions() { End(); }

    template <class T, class Watcher, class Act>
    void When(Watcher* watcher, Act act) {
        const EventManager::Action<T> action = ToAction<T>(watcher, std::move(act));
        EventManager::Subscribe<T>(action);
        Keep([action] { EventManager::Unsubscribe<T>(action); });
    }
    template <class... Values, class Watcher, class Act>
    void When(EventBus<Values...>& bus, Watcher* watcher, Act act) {
        const typename EventBus<Values...>::Action action = ToAction<Values...>(watcher, std::move(act));
        bus.Subscribe(action);
        Keep([bus = Engine::Ref<EventBus<Values...>>(&bus), action] {
            if (bus) bus->Unsubscribe(action);
        });
    }
    // Ends all subscriptions, even when called by one of their callbacks. The object can be used again afterwards.
    void End();

private:
    struct Subscription {
        uint32_t Number;
        std::function<void()> Unsubscribe;
    };

    template <class... Values, class Watcher, class Act>
    Engine::Callback<const Values&...> ToAction(Watcher* watcher, Act act) {
        if constexpr (std::is_member_function_pointer_v<Act>) {
            return {watcher, act};
        } else {
            const Engine::Ref<Subscriptions> self = this;
            const uint32_t number = _nextNumber;
            return {watcher, [self, number, act = std::move(act)](const Values&... values) mutable {
                        if (HasHeardEnough(act, values...) && self) self->End(number);
                    }};
        }
    }
    template <class Act, class... Values>
    static bool HasHeardEnough(Act& act, const Values&... values) {
        if constexpr (!std::is_invocable_v<Act&, const Values&...>)
            return HasHeardEnough(act);
        else if constexpr (std::is_same_v<std::invoke_result_t<Act&, const Values&...>, bool>)
            return act(values...);
        else
            return act(values...), false;
    }
    void Keep(std::function<void()> unsubscribe) {
        _subscriptions.push_back({_nextNumber++, std::move(unsubscribe)});
    }
    void End(uint32_t number);

    std::vector<Subscription> _subscriptions;
    uint32_t _nextNumber = 0;
};

}  // namespace Tarvik
