// Short functions that switch, rename or copy a component's object, or put an object below another one.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

inline void SetActive(Engine::Ref<Engine::Component> component, bool active) {
    if (component) component->Owner().SetActive(active);
}
inline void Rename(Engine::Component& component, std::string_view name) {
    component.Owner().SetName(name);
}
// Makes the object a child of `parent`, with the parent's position and scale.
void MakeTransformChild(Engine::Ref<Engine::Object> parent, Engine::Object& child);
inline void MakeTransformChild(Engine::Component& parent, Engine::Object& child) {
    MakeTransformChild(&parent.Owner(), child);
}

// Copies the component's object with all its children, sets the copy's scale to 1, and returns the copied
// component.
Engine::Component& CopyWithObject(const Engine::Component& original, Engine::Ref<Engine::Object> parent);
template <class T>
T& CreateInstance(const T& original, Engine::Ref<Engine::Object> parent) {
    return *CopyWithObject(original, parent).template As<T>();
}

}  // namespace Zadodir
