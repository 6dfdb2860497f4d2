// The subscribers of one kind of happening, in the order in which they came.
#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "framework/logger/Log.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

// The class of a record; what is handed over as a Ref goes by the name of its target.
std::string EventTypeName(std::type_index type);

class EventCallbackException : public WrapperException {
public:
    EventCallbackException(std::type_index eventType, std::exception_ptr inner)
        : WrapperException("Failed to call event callback for " + EventTypeName(eventType),
                           std::move(inner)) {}
};

// Stands for the record of a happening that has none.
struct UntypedHandler {};

// What the event manager and the buses know of every handler.
class HandlerBase {
public:
    virtual ~HandlerBase() = default;

    virtual void CleanUp() {}                     // takes out what was unsubscribed
    virtual bool FixWatchers() { return false; }  // drops whose watcher is gone; true when there was none
    virtual size_t WatcherCount() const { return 0; }  // unsubscribed ones included until the next clean-up
};

// `Handler<T>` hands over a record; `Handler<>` only says that it happened. A subscription ends with its
// watcher. Deliveries may subscribe, unsubscribe and fire the same handler again: who is subscribed when its
// turn comes hears of it once, and nobody leaves the list before the outermost delivery has ended.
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
