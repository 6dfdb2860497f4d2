// Base of windows, labels and other parts of the game that can be shown, and that check how they were set up.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class GameComponent : public Engine::Component {
public:
    virtual void Show() { Owner().SetActive(true); }
    virtual void Hide() { Owner().SetActive(false); }
    virtual void SetActive(bool active) { Owner().SetActive(active); }
    bool ActiveInHierarchy() const { return Owner().IsActive(); }

    virtual void CheckDescription() {}  // finds the component's parts and reports missing ones
    void Created() override { CheckDescription(); }
};

}  // namespace Zadodir
