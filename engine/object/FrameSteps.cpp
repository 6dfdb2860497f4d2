#include "engine/object/FrameSteps.h"

namespace Engine {

static constexpr uint32_t ListHooks[2] = {Component::HasStep, Component::HasLateStep};

void FrameSteps::Add(Component& component) {
    uint32_t hooks = component.GetType().Hooks;
    if (!(hooks & Component::HasStarted)) component._started = true;
    if (!component._started) _toStart.push_back(&component);
    for (int list = 0; list < 2; ++list)
        if (hooks & ListHooks[list]) {
            _lists[list].push_back(&component);
            component._slots[list] = static_cast<uint32_t>(_lists[list].size());
        }
}

void FrameSteps::Remove(Component& component) {
    for (int list = 0; list < 2; ++list)
        if (uint32_t slot = std::exchange(component._slots[list], 0)) _lists[list][slot - 1] = nullptr;
}

void FrameSteps::RunStarted() {
    // The list may grow meanwhile, as Started can switch on other components.
    for (size_t i = 0; i < _toStart.size(); ++i) {
        Component* component = _toStart[i].Get();
        if (!component || !component->IsActive() || component->_started) continue;
        component->_started = true;
        component->Guarded(&Component::Started);
    }
    _toStart.clear();
}

void FrameSteps::Run(int list, void (Component::*hook)()) {
    std::vector<Component*>& components = _lists[list];
    size_t kept = 0;
    for (Component* component : components)
        if (component) {
            components[kept++] = component;
            component->_slots[list] = static_cast<uint32_t>(kept);
        }
    components.resize(kept);

    // The loop ends at `kept`: a component that a hook switches on meanwhile gets this hook from the next
    // frame on.
    for (size_t i = 0; i < kept; ++i)
        if (Component* component = components[i]; component && component->_started) component->Guarded(hook);
}

}  // namespace Engine
