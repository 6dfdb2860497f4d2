// A switch that a tap turns on or off.
#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Control.h"

namespace Engine {

class Toggle : public Control, public TakesClicks {
public:
    bool IsOn() const { return _isOn; }
    void SetOn(bool on);
    Listeners<bool> Changed;

    static void Describe(Fields<Toggle>& f);

    void Enabled() override;
    void PointerClicked(const Pointer& pointer) override;

private:
    void ShowValue();

    bool _isOn = false;
    Ref<Object> _on, _off;  // objects shown while the toggle is on, and while it is off
};

}  // namespace Engine
