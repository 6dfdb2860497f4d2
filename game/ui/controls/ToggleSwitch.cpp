/*
 * Flips between two pictures on each click and reports the new state. Setup does all the work of
 * entering a state, and OnClick goes through it again.
 */
#include "game/ui/controls/ToggleSwitch.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/core/sound/SoundHelper.h"

namespace Zadodir {

void ToggleSwitch::Describe(Engine::Fields<ToggleSwitch>& f) {
    PARTS(f, Button, Graphic);
    f.Value("on_sprite", &ToggleSwitch::OnSprite).Required();
    f.Value("off_sprite", &ToggleSwitch::OffSprite).Required();
    f.Value("activate_sound", &ToggleSwitch::ActivateSound);
    f.Value("deactivate_sound", &ToggleSwitch::DeactivateSound);
}

void ToggleSwitch::Setup(bool active, Engine::Callback<bool> onSwitch) {
    _currentState = active;
    _switchAct = std::move(onSwitch);
    Graphic->SetSprite(active ? OnSprite : OffSprite);
    // OnClick calls Setup again, so without this the listeners would pile up and one click would
    // flip the switch several times.
    Button->Clicked.RemoveAll();
    Button->Clicked.Add({this, &ToggleSwitch::OnClick});
}

void ToggleSwitch::OnClick() {
    const bool state = !_currentState;
    // Runs before the state changes: CurrentState() still returns the old value in the callback.
    if (_switchAct) _switchAct(state);
    SoundHelper::PlaySound(state ? ActivateSound : DeactivateSound);
    Setup(state, _switchAct);
}

}  // namespace Zadodir
