// Components give an object its look and behaviour, by the hooks that they override.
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

    // The hooks. The first seven stand in the order in which they run, and may switch off or destroy their
    // own object. Exceptions from hooks are logged.
    virtual void Created() {}  // once, as soon as its object is active, even if the component is switched off
    virtual void Enabled() {}  // whenever the component becomes active
    // Once, before the first Step; called when the steps of a frame begin, not at once like Enabled.
    virtual void Started() {}
    virtual void Step() {}       // every frame while the component is active
    virtual void LateStep() {}   // like Step, but after all steps, tweens and animations
    virtual void Disabled() {}   // whenever the component stops being active, also before Destroyed
    virtual void Destroyed() {}  // once, only if Created has run
    virtual void FocusChanged(bool /*focused*/) {}  // the application gained or lost the focus
    // A camera sees the object's Drawable now, or none does any more. Switching the object off reports nothing.
    virtual void VisibleChanged(bool /*visible*/) {}
    virtual void ParentChanged() {}  // the object or one of its ancestors has a new parent
    // The object's size may have changed, or the number, order, sizes or activity of its children. Needs
    // Owner().WatchRects(true). May run in the middle of such a change: note it, and act later in the frame.
    virtual void RectsChanged() {}

    Object& Owner() const { return *_owner; }
    const Type& GetType() const { return *_type; }

    bool IsEnabled() const { return _enabled; }
    bool IsActive() const { return _on; }  // switched on, and its object is active
    void SetEnabled(bool enabled);
    void Destroy();
    bool IsDestroyed() const { return ReferencesEnded(); }

    // Runs a task until it ends, is stopped or this component is destroyed.
    // The task's first step runs inside the call.
    TaskHandle Run(Task task);
    void StopTasks();

    template <class T>
    Ref<T> Get() const;  // the same as Owner().Get<T>()
    // This component as a T, which may be an interface; nullptr when it is no T.
    template <class T>
    T* As();

    // Hooks that the engine calls only on classes that override them.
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

    void Refresh();  // calls Created, Enabled or Disabled if they are due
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

// Where in a component's memory its T begins, by the `Number` of the component's Type.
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
