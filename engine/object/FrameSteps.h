// The components that are called in every frame, in the order in which they were switched on.
#pragma once

#include <vector>

#include "engine/object/Component.h"

namespace Engine {

class FrameSteps : public Service<FrameSteps> {
public:
    void Add(Component& component);
    void Remove(Component& component);

    void RunStarted();
    void RunSteps() { Run(0, &Component::Step); }
    void RunLateSteps() { Run(1, &Component::LateStep); }

private:
    void Run(int list, void (Component::*hook)());

    // For Step and LateStep; a removed component leaves nullptr until the list runs again.
    std::vector<Component*> _lists[2];
    std::vector<Ref<Component>> _toStart;
};

}  // namespace Engine
