// The button on the title screen that opens and closes a ribbon of switches.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class ButtonWrapper;
class ToggleSwitch;

class StartScreenSettings final : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> SettingsButton;
    Engine::Ref<Engine::Object> SettingsRibbon;
    Engine::Ref<ToggleSwitch> MusicSwitch, SoundSwitch, VibrationSwitch;
    Engine::Vec2 RibbonPoss{128, -286};  // the ribbon's x when it is hidden, and when it is open

    bool TryClose();

    static void Describe(Engine::Fields<StartScreenSettings>& f);

    void Started() override;

private:
    void OnSettingsClick();
    void Slide(bool shows);

    Engine::OwnedSequence _moveSequence;
    bool _isRibbonShown = false, _canSwitchStates = true;
};

}  // namespace Zadodir
