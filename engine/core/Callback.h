// A function to call later: an object and its method, or a closure. Callbacks can be compared, so that they
// can be removed from a list.
#pragma once

#include <algorithm>
#include <array>
#include <cstring>
#include <memory>
#include <new>
#include <type_traits>
#include <vector>

#include "engine/core/Referable.h"

namespace Engine {

// A callback does nothing once its owner is gone. Two with the same object and method are equal; one with a
// closure equals only its own copies. A method may also take no arguments at all.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class T, class C, class Function>
    requires std::is_function_v<Function> Callback(T* target, Function C::*method) : _owner(target) {
        // Methods are kept as methods of Referable, so `C` must derive from it.
        static_assert(std::is_base_of_v<Referable, C>, "Name the method by the subscriber's own class");
        // The same method compares equal, whether a base or a derived class names it.
        using Method = Function Referable::*;
        Function T::*own = method;
        auto kept = static_cast<Method>(own);
        static_assert(sizeof(Method) <= sizeof(_method) && alignof(Method) <= alignof(void*));
        std::memcpy(_method.data(), &kept, sizeof(Method));
        _invoke = &CallMethod<Method>;
    }

    template <class T, class Closure>
    requires(std::is_invocable_v<Closure&, Args...> && !std::is_member_function_pointer_v<Closure>)
        Callback(T* owner, Closure closure)
        : Callback(std::move(closure)) {
        _owner = AnyRef(owner);
    }

    // A closure without an owner: whatever it refers to must outlive the callback.
    template <class Closure>
    requires(std::is_invocable_v<Closure&, Args...> && !std::is_base_of_v<Callback, std::decay_t<Closure>>)
        Callback(Closure closure)
        : _owner(&Nobody()), _closure(std::make_shared<Closure>(std::move(closure))) {
        _invoke = [](const Callback& self, Args... args) {
            (*static_cast<Closure*>(self._closure.get()))(static_cast<Args>(args)...);
        };
    }

    // The callback may be replaced or destroyed by its own call.
    void operator()(Args... args) const {
        if (!IsAlive()) return;
        std::shared_ptr<void> closure = _closure;
        _invoke(*this, static_cast<Args>(args)...);
    }

    // Faster than (): neither checks whether the owner is alive nor allows the call to destroy the callback.
    void Call(Args... args) const { _invoke(*this, static_cast<Args>(args)...); }

    bool IsAlive() const { return _owner.IsAlive(); }
    explicit operator bool() const { return _invoke; }
    const AnyRef& Owner() const { return _owner; }

    bool operator==(const Callback& o) const {
        return _invoke == o._invoke && _owner.Identity() == o._owner.Identity() && _method == o._method &&
               _closure == o._closure;
    }

private:
    template <class Method>
    static void CallMethod(const Callback& self, Args... args) {
        const Method& m = *std::launder(reinterpret_cast<const Method*>(self._method.data()));
        Referable* target = self._owner.Target();
        if constexpr (std::is_invocable_v<Method, Referable*, Args...>)
            (target->*m)(static_cast<Args>(args)...);
        else
            (target->*m)();
    }

    static const Referable& Nobody() {
        static const auto* nobody = new Referable;
        return *nobody;
    }

    using Invoke = void (*)(const Callback&, Args...);

    Invoke _invoke = nullptr;
    AnyRef _owner;
    alignas(void*) std::array<std::byte, 16> _method{};
    std::shared_ptr<void> _closure;
};

void LogListenerFailure(const std::exception& failure);

// Callbacks for one event, called in the order of adding. While Deliver runs, callbacks may be added and
// removed: it calls the new ones, too. A removed callback that is added again before the next Sweep takes its
// old place.
template <class... Args>
class Listeners {
public:
    void Add(Callback<Args...> callback) {
        if (!callback) return;
        if (Entry* known = Find(callback))
            known->Removed = false;
        else
            _entries.push_back({std::move(callback), false});
    }
    void Remove(const Callback<Args...>& callback) {
        if (Entry* known = Find(callback)) known->Removed = _untidy = true;
    }
    void RemoveAll() {
        for (Entry& entry : _entries) entry.Removed = _untidy = true;
    }

    // When a listener throws, `failed` gets the exception, and the next listener is called.
    template <class Failed>
    void Deliver(const Failed& failed, Args... args) {
        ++_deliveries;
        for (size_t i = 0; i < _entries.size(); ++i) {
            const Entry& entry = _entries[i];
            if (entry.Removed || !entry.Action.IsAlive()) {
                _untidy = true;
                continue;
            }
            try {
                entry.Action.Call(args...);
            } catch (const std::exception& failure) {
                failed(failure);
            }
        }
        --_deliveries;
        if (_untidy) Sweep();
    }
    void Fire(Args... args) { Deliver(&LogListenerFailure, static_cast<Args>(args)...); }

    // Frees the entries that were removed or whose owner is gone, and returns how many of them weren't
    // removed. Does nothing during a delivery.
    size_t Sweep() {
        if (_deliveries) return 0;
        _untidy = false;
        size_t kept = 0, orphans = 0;
        std::vector<Entry> gone;  // freed last, because the destructor of a closure may use this list
        for (Entry& entry : _entries) {
            if (!entry.Removed && entry.Action.IsAlive()) {
                if (&_entries[kept] != &entry) _entries[kept] = std::move(entry);
                ++kept;
            } else {
                orphans += !entry.Removed;
                gone.push_back(std::move(entry));
            }
        }
        _entries.resize(kept);
        return orphans;
    }

    size_t Count() const { return _entries.size(); }  // removed ones included until the next sweep
    bool IsEmpty() const {
        return std::none_of(_entries.begin(), _entries.end(),
                            [](const Entry& entry) { return !entry.Removed && entry.Action.IsAlive(); });
    }
    bool IsDelivering() const { return _deliveries; }

private:
    struct Entry {
        Callback<Args...> Action;
        bool Removed;
    };

    Entry* Find(const Callback<Args...>& callback) {
        for (Entry& entry : _entries)
            if (entry.Action == callback) return &entry;
        return nullptr;
    }

    std::vector<Entry> _entries;
    int _deliveries = 0;
    bool _untidy = false;
};

}  // namespace Engine
