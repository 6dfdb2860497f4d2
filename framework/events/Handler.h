// The subscribers of one kind of event, in the order in which they came.
#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "framework/logger/Log.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

// The class name of an event's record. For a record of the type `Ref<T>`, the name of T.
std::string EventTypeName(std::type_index type);

class EventCallbackException : public WrapperException {
public:
    EventCallbackException(std::type_index eventType, std::exception_ptr inner)
        : WrapperException("Failed to call event callback for " + EventTypeName(eventType),
                           std::move(inner)) {}
};

// Stands for the record of an event that has none.
struct UntypedHandler {};

class HandlerBase {
public:
    virtual ~HandlerBase() = default;

    // Removes ended subscriptions, except during a delivery.
    virtual void CleanUp() {}
    // Does the same as CleanUp; false when it has removed subscriptions of destroyed watchers.
    virtual bool FixWatchers() { return false; }
    // Includes ended subscriptions that are not removed yet.
    virtual size_t WatcherCount() const { return 0; }
};

// `Handler<T>` hands over a record; `Handler<>` only says that the event happened. A subscription ends with
// its watcher. Callbacks may subscribe, unsubscribe and fire the same handler again.
template <class... T>
class Handler final : public HandlerBase {
public:
    using Action = Engine::Callback<const T&...>;

    void Subscribe(Action action) { _actions.Add(std::move(action)); }
    void Unsubscribe(const Action& action) { _actions.Remove(action); }

    void Fire(const T&... arg) {
        _actions.Deliver([](const std::exception&) { ReportFailure(); }, arg...);
    }

    void CleanUp() override { _actions.Sweep(); }
    bool FixWatchers() override { return _actions.Sweep() == 0; }
    size_t WatcherCount() const override { return _actions.Count(); }

private:
    static void ReportFailure() {
        Log::TraceException(EventCallbackException(typeid(EventType), std::current_exception()), true);
    }
    template <class First, class... Rest>
    struct TypeOfFirst {
        using Type = First;
    };
    using EventType = typename TypeOfFirst<T..., UntypedHandler>::Type;

    Engine::Listeners<const T&...> _actions;
};

}  // namespace Tarvik
