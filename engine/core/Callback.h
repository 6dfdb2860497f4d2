// Something to call later that can be compared: an object and its method, or a closure that belongs to
// somebody.
#pragma once

#include <array>
#include <cstring>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/core/Referable.h"

namespace Engine {

// Does nothing once its owner is gone. Two of the same object and method are equal; a closure equals only its
// own copies.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class T, class Method>
    requires std::is_member_function_pointer_v<Method> Callback(T* target, Method method)
        : _owner(target), _target(target) {
        static_assert(sizeof(Method) <= sizeof(_method));
        std::memcpy(_method.data(), &method, sizeof(Method));
        _invoke = [](const Callback& self, Args... args) {
            Method m;
            std::memcpy(&m, self._method.data(), sizeof(Method));
            (static_cast<T*>(self._target)->*m)(static_cast<Args>(args)...);
        };
    }

    template <class T, class Closure>
    requires(std::is_invocable_v<Closure&, Args...> && !std::is_member_function_pointer_v<Closure>)
        Callback(T* owner, Closure closure)
        : Callback(std::move(closure)) {
        _owner = AnyRef(owner);
        _owned = true;
    }

    // A closure that belongs to nobody: it must not refer to anything that can go away.
    template <class Closure>
    requires(std::is_invocable_v<Closure&, Args...> && !std::is_base_of_v<Callback, std::decay_t<Closure>>)
        Callback(Closure closure)
        : _owned(false), _closure(std::make_shared<Closure>(std::move(closure))) {
        _invoke = [](const Callback& self, Args... args) {
            (*static_cast<Closure*>(self._closure.get()))(static_cast<Args>(args)...);
        };
    }

    void operator()(Args... args) const {
        if (IsAlive()) _invoke(*this, static_cast<Args>(args)...);
    }

    // Set, and its owner is still there.
    bool IsAlive() const { return _invoke && (!_owned || _owner.IsAlive()); }
    explicit operator bool() const { return _invoke; }
    const AnyRef& Owner() const { return _owner; }

    bool operator==(const Callback& o) const {
        return _invoke == o._invoke && _owner.Identity() == o._owner.Identity() && _target == o._target &&
               _method == o._method && _closure == o._closure;
    }

private:
    using Invoke = void (*)(const Callback&, Args...);

    Invoke _invoke = nullptr;
    bool _owned = true;
    AnyRef _owner;
    void* _target = nullptr;
    std::array<std::byte, 16> _method{};
    std::shared_ptr<void> _closure;
};

void LogListenerFailure(const std::exception& failure);

// Who wants to hear of something. Calls run in the order of adding; listeners may come, go and destroy their
// owners while they run, and those added meanwhile are first called the next time.
template <class... Args>
class Listeners {
public:
    void Add(Callback<Args...> callback) {
        if (!callback || Contains(callback)) return;
        _entries.push_back(std::make_unique<Callback<Args...>>(std::move(callback)));
    }
    void Remove(const Callback<Args...>& callback) {
        for (auto& entry : _entries)
            if (entry && *entry == callback) Drop(entry);
        Sweep();
    }
    void RemoveAll() {
        for (auto& entry : _entries)
            if (entry) Drop(entry);
        Sweep();
    }
    bool Contains(const Callback<Args...>& callback) const {
        for (auto& entry : _entries)
            if (entry && *entry == callback) return true;
        return false;
    }
    bool IsEmpty() const {
        for (auto& entry : _entries)
            if (entry && entry->IsAlive()) return false;
        return true;
    }

    // A listener that throws is logged, and the next one is called.
    void Fire(Args... args) {
        ++_running;
        bool gaps = false;
        for (size_t i = 0, count = _entries.size(); i < count; ++i) {
            Callback<Args...>* entry = _entries[i].get();
            if (!entry || !entry->IsAlive()) {
                gaps = true;
                continue;
            }
            try {
                (*entry)(args...);
            } catch (const std::exception& failure) {
                LogListenerFailure(failure);
            }
        }
        --_running;
        if (gaps || !_dropped.empty()) Sweep();
    }

private:
    using Entry = std::unique_ptr<Callback<Args...>>;

    // A callback that is taken out while it runs must stay in memory until it has returned.
    void Drop(Entry& entry) { _dropped.push_back(std::move(entry)); }
    void Sweep() {
        if (_running) return;
        std::erase_if(_entries, [](const Entry& entry) { return !entry || !entry->IsAlive(); });
        _dropped.clear();
    }

    std::vector<Entry> _entries;
    std::vector<Entry> _dropped;
    int _running = 0;
};

}  // namespace Engine
