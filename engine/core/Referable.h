// Handles that know when their target is gone: Referable is what can be pointed at, Ref<T> points at it.
#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/core/Error.h"

namespace Engine {

class Referable;

std::string ReadableName(const char* compilerName);

// Thrown when a needed object is absent, such as by `->` on an absent reference.
class AbsentReference : public Error {
public:
    explicit AbsentReference(const char* type);
};

// Tells references where their target is, or that it has gone. A lifeline outlives its target while a
// reference holds it, so its address can stand for the target.
struct Lifeline {
    Referable* Target = nullptr;
    uint32_t Holders = 0;

    static Lifeline None;  // held by empty references, so that IsAlive needs no null check
};
inline constinit Lifeline Lifeline::None{};

// For the main thread only.
class Referable {
public:
    Referable() = default;
    Referable(const Referable&) {}  // references to the original don't point at the copy
    Referable& operator=(const Referable&) { return *this; }
    virtual ~Referable();

    // From here on every Ref to this object reads as absent, also one that is made later.
    void EndReferences();
    bool ReferencesEnded() const { return _lifeline && !_lifeline->Target; }

    Lifeline* GetLifeline() const {
        if (!_lifeline) MakeLifeline();
        return _lifeline;
    }

private:
    void MakeLifeline() const;

    mutable Lifeline* _lifeline = nullptr;
};

class AnyRef {
public:
    AnyRef() = default;
    explicit AnyRef(const Referable* target) : _lifeline(target ? target->GetLifeline() : &Lifeline::None) {
        Hold();
    }
    AnyRef(const AnyRef& o) : _lifeline(o._lifeline) { Hold(); }
    AnyRef(AnyRef&& o) noexcept : _lifeline(std::exchange(o._lifeline, &Lifeline::None)) {}
    AnyRef& operator=(AnyRef o) noexcept {
        std::swap(_lifeline, o._lifeline);
        return *this;
    }
    ~AnyRef() {
        if (_lifeline != &Lifeline::None && --_lifeline->Holders == 0) Free(_lifeline);
    }

    bool IsAlive() const { return _lifeline->Target; }
    explicit operator bool() const { return IsAlive(); }
    Referable* Target() const { return _lifeline->Target; }
    // Identity is the same for all references to one target, even when the target is gone. Serves as a key in
    // maps.
    const void* Identity() const { return _lifeline; }

    // A reference whose target is gone equals an empty one.
    friend bool operator==(const AnyRef& a, const AnyRef& b) { return a.Target() == b.Target(); }

protected:
    void Hold() {
        if (_lifeline != &Lifeline::None) ++_lifeline->Holders;
    }
    static void Free(Lifeline* lifeline);

    Lifeline* _lifeline = &Lifeline::None;
};

// Points at a T without owning it. T may be an interface that does not itself derive from Referable.
template <class T>
class Ref : public AnyRef {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(U* target) : AnyRef(AsReferable(target)), _target(target) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& o) : AnyRef(o), _target(o.Get()) {}

    T* Get() const { return IsAlive() ? _target : nullptr; }
    T* operator->() const {
        if (!IsAlive()) throw AbsentReference(typeid(T).name());
        return _target;
    }
    T& operator*() const { return *operator->(); }

    template <class U>
    Ref<U> As() const {
        return dynamic_cast<U*>(Get());
    }

private:
    template <class U>
    static const Referable* AsReferable(U* target) {
        if constexpr (std::is_convertible_v<U*, const Referable*>)
            return target;
        else
            return dynamic_cast<const Referable*>(target);
    }

    T* _target = nullptr;
};

// Keeps destroyed objects in memory until the end of the frame: they may have been destroyed inside their own
// calls.
class Graveyard {
public:
    static void Bury(Referable* dead);
    static void Clear();
};

struct BuryDeleter {
    void operator()(Referable* dead) const {
        dead->EndReferences();
        Graveyard::Bury(dead);
    }
};

// Owns an object that can be destroyed or replaced from inside its own calls.
template <class T>
using Owned = std::unique_ptr<T, BuryDeleter>;

template <class T, class... Args>
Owned<T> MakeOwned(Args&&... args) {
    return Owned<T>(new T(std::forward<Args>(args)...));
}

}  // namespace Engine

// In maps and sets references are compared by Identity(), so that a key stays the same when its target is
// gone.
template <class T>
struct std::hash<Engine::Ref<T>> {
    size_t operator()(const Engine::Ref<T>& r) const { return std::hash<const void*>()(r.Identity()); }
};
template <class T>
struct std::equal_to<Engine::Ref<T>> {
    bool operator()(const Engine::Ref<T>& a, const Engine::Ref<T>& b) const {
        return a.Identity() == b.Identity();
    }
};
template <class T>
struct std::less<Engine::Ref<T>> {
    bool operator()(const Engine::Ref<T>& a, const Engine::Ref<T>& b) const {
        return std::less<const void*>()(a.Identity(), b.Identity());
    }
};
