// The game's switch: tells its listeners whether it is on, and plays a sound.
#pragma once

#include "game/ui/widgets/ControlWrapper.h"

namespace Engine {
class Toggle;
}

namespace Zadodir {

class ToggleWrapper : public ControlWrapper<Engine::Toggle, bool> {
public:
    SoundId OnClickSound{"Button_Activation"};
    SoundId OffClickSound{"Button_Deactivation"};

    Engine::Ref<Engine::Toggle> Toggle() const;

    static void Describe(Engine::Fields<ToggleWrapper>& f);

protected:
    Engine::Listeners<bool>* Uses() override;
    void PlaySound(bool isOn) override;
};

}  // namespace Zadodir
