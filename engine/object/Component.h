// Components give an object its look and behaviour. Override the hooks that you need; nothing else is called.
#pragma once

#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <vector>

#include "engine/core/Referable.h"
#include "engine/data/Type.h"
#include "engine/time/Task.h"

namespace Engine {

class Object;

class Component : public Referable {
public:
    using Family = Component;

    // The hooks, in the order in which they run. They may switch off or destroy their own object; what they
    // throw is logged. Code may also call them by hand.
    virtual void Created() {}    // once, inside the call that added or first activated it
    virtual void Enabled() {}    // right after Created, and whenever the component becomes active again
    virtual void Started() {}    // once, before the first Step, when other new components are enabled, too
    virtual void Step() {}       // every frame while the component is active
    virtual void LateStep() {}   // every frame, after all steps, tweens and animations
    virtual void Disabled() {}   // switched off, deactivated or about to be destroyed
    virtual void Destroyed() {}  // once, only if Created has run
    virtual void FocusChanged(bool /*focused*/) {}    // the application gained or lost the focus
    virtual void VisibleChanged(bool /*visible*/) {}  // a camera sees the object now, or none does any more
    virtual void ParentChanged() {}                   // the object or one of its ancestors has a new parent
    // The object's rectangle has another size, or a child came, went, was switched or changed its size. Only
    // after Owner().WatchRects(). Runs in the middle of such a change: note it, and act later in the frame.
    virtual void RectsChanged() {}

    Object& Owner() const { return *_owner; }
    const Type& GetType() const { return *_type; }

    bool IsEnabled() const { return _enabled; }  // the component's own switch
    bool IsActive() const { return _on; }        // switched on, and active in the tree
    void SetEnabled(bool enabled);
    void Destroy();  // destroys this component, not its object
    bool IsDestroyed() const { return ReferencesEnded(); }

    // Runs a task until it ends, is stopped or this component is destroyed.
    // The task's first step runs inside the call.
    TaskHandle Run(Task task);
    void StopTasks();

    template <class T>
    Ref<T> Get() const;  // the same as Owner().Get<T>()
    // This component as another class or interface; nullptr when it is none.
    // Much quicker than a dynamic_cast.
    template <class T>
    T* As();

    // The hooks that cost time in every frame. The compiler works out which of them a class has.
    enum Hook : uint32_t { HasStep = 1, HasLateStep = 2, HasStarted = 4, HasVisibleChanged = 8 };
    template <class T>
    static constexpr uint32_t HooksOf() {
        constexpr auto overrides = []<class M>(M) { return !std::is_same_v<M, void (Component::*)()>; };
        return overrides(&T::Step) * HasStep + overrides(&T::LateStep) * HasLateStep +
               overrides(&T::Started) * HasStarted +
               !std::is_same_v<decltype(&T::VisibleChanged), void (Component::*)(bool)> * HasVisibleChanged;
    }

private:
    friend class Object;
    friend class FrameSteps;

    void Refresh();  // brings `_on` in line with the switches, running the hooks due
    void Guarded(void (Component::*hook)());
    void End();

    Object* _owner = nullptr;
    const Type* _type = nullptr;
    bool _enabled = true;
    bool _on = false;
    bool _created = false;
    bool _started = false;
    bool _hasTasks = false;
    uint32_t _slots[2] = {0, 0};  // positions in the lists for Step and LateStep, 0 for none
};

namespace Detail {

// The offset of T in a component's memory, by the number of the component's class.
template <class T>
struct CastTable {
    static constexpr ptrdiff_t Unknown = PTRDIFF_MIN, None = PTRDIFF_MIN + 1;
    static inline std::vector<ptrdiff_t> Offsets;
};

}  // namespace Detail

template <class T>
T* Component::As() {
    using Table = Detail::CastTable<T>;
    if (_type->Number >= Table::Offsets.size()) Table::Offsets.resize(_type->Number + 32, Table::Unknown);
    ptrdiff_t& offset = Table::Offsets[_type->Number];
    if (offset == Table::Unknown) {
        T* fit = dynamic_cast<T*>(this);
        offset = fit ? reinterpret_cast<char*>(fit) - reinterpret_cast<char*>(this) : Table::None;
    }
    return offset == Table::None ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(this) + offset);
}

}  // namespace Engine

#include "engine/object/Object.h"
