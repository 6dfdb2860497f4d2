// The game's button, which plays a sound when it is clicked.
#pragma once

#include "game/ui/widgets/ControlWrapper.h"

namespace Engine {
class Button;
}  // namespace Engine

namespace Zadodir {

NAMED_ENUM(ButtonSoundType, Default = 0, OpenWindow = 1, CloseWindow = 2, Custom = 3)

class ButtonWrapper : public ControlWrapper<Engine::Button> {
public:
    ButtonSoundType SoundType = ButtonSoundType::Default;
    SoundId ClickSound{"Button_Activation"};  // played if SoundType is Custom

    Engine::Ref<Engine::Button> Button() const;

    Tarvik::EventBus<>& OnClick() { return _used; }

    // Uses the sound type for a single click: the current one if a click listener calls this, otherwise the next.
    void ChangeSoundTypeOnce(ButtonSoundType type) { _tempSoundType = type; }

    static void Describe(Engine::Fields<ButtonWrapper>& f);

    void Created() override;

protected:
    Engine::Listeners<>* Uses() override;
    bool LetsThrough() const override;
    void PlaySound() override;

private:
    std::optional<ButtonSoundType> _tempSoundType;
};

}  // namespace Zadodir
