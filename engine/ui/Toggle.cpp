/*
 * Switches a toggle through SetOn, which does nothing for an unchanged value and otherwise swaps
 * the shown objects before it fires Changed, while Enabled shows the starting value without
 * firing.
 */
#include "engine/ui/Toggle.h"

namespace Engine {

void Toggle::Describe(Fields<Toggle>& f) {
    f.Base<Control>();
    f.Value("is_on", &Toggle::_isOn);
    f.Value("on", &Toggle::_on);
    f.Value("off", &Toggle::_off);
}

void Toggle::SetOn(bool on) {
    if (_isOn == on) return;
    _isOn = on;
    ShowValue();
    Changed.Fire(on);
}

void Toggle::Enabled() {
    Control::Enabled();
    KeepOwnPart(_on);
    KeepOwnPart(_off);
    ShowValue();
}

void Toggle::PointerClicked(const Pointer&) {
    if (CanBeUsed()) SetOn(!_isOn);
}

void Toggle::ShowValue() {
    if (_on) _on->SetActive(_isOn);
    if (_off) _off->SetActive(!_isOn);
}

}  // namespace Engine
