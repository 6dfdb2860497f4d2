// An answer that comes later. A promise settles at most once, and the handlers that wait for it run inside
// the call that settles it. It has no locks, so only one thread may use it.
#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/core/Error.h"

namespace Engine {

enum class PromiseState { Pending, Resolved, Rejected };

// The part of a promise that does not depend on the type of its answer.
class PromiseCore {
public:
    ~PromiseCore();  // logs `Failure` if IsUnheard

    PromiseState State = PromiseState::Pending;
    std::exception_ptr Failure;
    bool IsUnheard = false;  // `Failure` was thrown by a handler, and nobody has asked for it yet

    void WhenSettled(std::function<void()> handler);  // calls the handler at once when already settled
    void Settle(PromiseState state);

private:
    std::vector<std::function<void()>> _handlers;
};

template <class T = void>
class Promise;

namespace Detail {
template <class T>
struct Unwrapped {
    using Type = T;
};
template <class T>
struct Unwrapped<Promise<T>> {
    using Type = T;
};
template <class T, class F>
struct Answer {
    using Type = std::invoke_result_t<F, const T&>;
};
template <class F>
struct Answer<void, F> {
    using Type = std::invoke_result_t<F>;
};
}  // namespace Detail

// Copies share one answer. A promise may stay pending for ever.
template <class T>
class Promise {
public:
    using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

    Promise() : _core(std::make_shared<Core>()) {}
    static Promise Resolved(Value value = {}) {
        Promise made;
        made.Resolve(std::move(value));
        return made;
    }
    template <class E>
    static Promise Rejected(E failure) {
        Promise made;
        made.Reject(std::move(failure));
        return made;
    }

    PromiseState State() const { return _core->State; }
    bool IsPending() const { return State() == PromiseState::Pending; }
    std::exception_ptr Failure() const {
        _core->IsUnheard = false;
        return _core->Failure;
    }
    const Value& Result() const {
        if (_core->Failure) std::rethrow_exception(Failure());
        if (!_core->Result) throw Error("The promise has no answer yet");
        return *_core->Result;
    }

    void Resolve(Value value = {}) const {
        if (!IsPending()) return;
        std::shared_ptr<Core> core = _core;  // a handler may destroy the object that holds this promise
        core->Result = std::move(value);
        core->Settle(PromiseState::Resolved);
    }
    void Reject(std::exception_ptr failure, bool isUnheard = false) const {
        if (!IsPending()) return;
        std::shared_ptr<Core> core = _core;
        core->Failure = failure;
        core->IsUnheard = isUnheard;
        core->Settle(PromiseState::Rejected);
    }
    template <class E>
    requires std::is_base_of_v<std::exception, E>
    void Reject(E failure) const { Reject(std::make_exception_ptr(std::move(failure))); }

    // Calls `handler` on success. The returned promise gets the handler's result; if that is a promise
    // itself, its answer. Failures are passed on to the returned promise.
    template <class F>
    auto Then(F handler) const {
        using Returned = typename Detail::Answer<T, F>::Type;
        using Next = typename Detail::Unwrapped<Returned>::Type;
        Promise<Next> next;
        _core->WhenSettled([core = Weak(_core), next, handler]() mutable {
            Promise self(core.lock());
            if (self._core->Failure) return self.PassFailureTo(next);
            try {
                if constexpr (std::is_void_v<Returned>) {
                    self.Call(handler);
                    next.Resolve();
                } else if constexpr (std::is_same_v<Returned, Promise<Next>>) {
                    self.Call(handler).PassTo(next);
                } else {
                    next.Resolve(self.Call(handler));
                }
            } catch (...) {
                next.Reject(std::current_exception(), true);
            }
        });
        return next;
    }

    // Calls `handler` on failure, after which the returned promise fails, too.
    template <class F>
    Promise Catch(F handler) const {
        Promise next;
        _core->WhenSettled([core = Weak(_core), next, handler]() mutable {
            Promise self(core.lock());
            if (self._core->Failure) try {
                    std::rethrow_exception(self._core->Failure);
                } catch (const std::exception& failure) {
                    try {
                        handler(failure);
                        self._core->IsUnheard = false;
                    } catch (...) {
                        return next.Reject(std::current_exception(), true);
                    }
                }
            self.PassTo(next);
        });
        return next;
    }

    template <class F>
    Promise Finally(F handler) const {
        Promise next;
        _core->WhenSettled([core = Weak(_core), next, handler]() mutable {
            Promise self(core.lock());
            try {
                handler();
            } catch (...) {
                return next.Reject(std::current_exception(), true);
            }
            self.PassTo(next);
        });
        return next;
    }

    // Settles `other` as this promise settles.
    void PassTo(const Promise& other) const {
        _core->WhenSettled([core = Weak(_core), other] {
            Promise self(core.lock());
            if (self._core->Failure)
                self.PassFailureTo(other);
            else
                other.Resolve(*self._core->Result);
        });
    }

private:
    struct Core : PromiseCore {
        std::optional<Value> Result;
    };
    // Handlers are stored in the core, so they must not own it.
    using Weak = std::weak_ptr<Core>;

    explicit Promise(std::shared_ptr<Core> core) : _core(std::move(core)) {}

    template <class U>
    void PassFailureTo(const Promise<U>& other) const {
        bool isUnheard = std::exchange(_core->IsUnheard, false);
        other.Reject(_core->Failure, isUnheard);
    }
    template <class F>
    decltype(auto) Call(F& handler) const {
        if constexpr (std::is_void_v<T>)
            return handler();
        else
            return handler(*_core->Result);
    }

    std::shared_ptr<Core> _core;
};

// Resolves when all promises have, at once when there are none; fails at the first failure.
Promise<> All(const std::vector<Promise<>>& promises);

}  // namespace Engine
