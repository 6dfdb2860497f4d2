#include "engine/object/Component.h"

#include "engine/object/FrameSteps.h"
#include "engine/platform/Console.h"

namespace Engine {

void Component::Guarded(void (Component::*hook)()) {
    try {
        (this->*hook)();
    } catch (const std::exception& failure) {
        Console::Error(Types::NameOf(_type->Id) + " on \"" + _owner->Path() + "\" failed: " + failure.what());
    }
}

void Component::SetEnabled(bool enabled) {
    if (_enabled == enabled || IsDestroyed()) return;
    _enabled = enabled;
    Refresh();
}

void Component::Refresh() {
    if (!_created && _owner->IsActive() && !IsDestroyed()) {
        _created = true;
        Guarded(&Component::Created);  // the hook may switch the component off, so `on` comes after it
    }
    bool on = _enabled && _owner->IsActive() && !IsDestroyed();
    if (on == _on) return;
    _on = on;
    ++Object::_treeVersion;
    if (on) {
        FrameSteps::Current().Add(*this);
        Guarded(&Component::Enabled);
    } else {
        FrameSteps::Current().Remove(*this);
        Guarded(&Component::Disabled);
    }
}

void Component::End() {
    if (IsDestroyed()) return;
    EndReferences();
    ++Object::_treeVersion;
    StopTasks();
    Refresh();
    if (_created) Guarded(&Component::Destroyed);
}

void Component::Destroy() {
    if (IsDestroyed()) return;
    Object& owner = *_owner;
    End();
    auto own = std::find_if(owner._components.begin(), owner._components.end(),
                            [this](const auto& each) { return each.get() == this; });
    if (own == owner._components.end()) return;
    Owned<Component> gone = std::move(*own);
    owner._components.erase(own);
}

TaskHandle Component::Run(Task task) {
    if (IsDestroyed()) return {};
    _hasTasks = true;
    return Tasks::Current().Start(this, std::move(task));
}

void Component::StopTasks() {
    if (_hasTasks) Tasks::Current().StopAllOf(this);
    _hasTasks = false;
}

}  // namespace Engine
