// The title's button that slides a ribbon of switches out, and in again.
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
    Engine::Vec2 RibbonPoss{128, -286};  // from left to right: where it hides, and where it is seen

    bool TryClose();  // false when it is closed

    static void Describe(Engine::Fields<StartScreenSettings>& f);

    void Started() override;
    void Destroyed() override;

private:
    void OnSettingsClick();
    void Slide(bool shows);

    Engine::Sequence _moveSequence;
    bool _isRibbonShown = false, _canSwitchStates = true;
};

}  // namespace Zadodir
