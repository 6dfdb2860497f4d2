// Base of windows, labels and other components that can be shown and hidden.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class GameComponent : public Engine::Component {
public:
    virtual void Show() { Owner().SetActive(true); }
    virtual void Hide() { Owner().SetActive(false); }
    virtual void SetActive(bool active) { Owner().SetActive(active); }
    bool ActiveInHierarchy() const { return Owner().IsActive(); }

    virtual void CheckDescription() {}  // lets a subclass report missing parts
    void Created() override { CheckDescription(); }
};

}  // namespace Zadodir
