// Chores with the objects that components sit on.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

// Nothing happens to an absent one.
inline void SetActive(Engine::Ref<Engine::Component> component, bool active) {
    if (component) component->Owner().SetActive(active);
}
inline void Rename(Engine::Component& component, std::string_view name) {
    component.Owner().SetName(name);
}
// Right on top of its new parent and as large as it.
void MakeTransformChild(Engine::Ref<Engine::Object> parent, Engine::Object& child);
inline void MakeTransformChild(Engine::Component& parent, Engine::Object& child) {
    MakeTransformChild(&parent.Owner(), child);
}

// A copy of the component with its object and all below, in its own size. Answers the copied component.
Engine::Component& CopyWithObject(const Engine::Component& original, Engine::Ref<Engine::Object> parent);
template <class T>
T& CreateInstance(const T& original, Engine::Ref<Engine::Object> parent) {
    return *CopyWithObject(original, parent).template As<T>();
}

}  // namespace Zadodir
