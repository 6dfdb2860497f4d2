// A control that fires when it is tapped.
#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Control.h"

namespace Engine {

class Button : public Control, public TakesClicks {
public:
    Listeners<> Clicked;

    void PointerClicked(const Pointer& pointer) override;
};

}  // namespace Engine
