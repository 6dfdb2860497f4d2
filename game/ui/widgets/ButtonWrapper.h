// The game's button: tells its subscribers of a click, and makes the click heard.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/sound/SoundId.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Engine {
class Button;
class Graphic;
}  // namespace Engine

namespace Zadodir {

NAMED_ENUM(ButtonSoundType, Default = 0, OpenWindow = 1, CloseWindow = 2, Custom = 3)

class ButtonWrapper : public BaseWrapper<Engine::Button> {
public:
    using Action = Engine::Callback<>;

    ButtonSoundType SoundType = ButtonSoundType::Default;
    SoundId ClickSound{"Button_Activation"};  // heard when the type is Custom

    Engine::Ref<Engine::Button> Button() const;

    Tarvik::EventBus<>& OnClick() { return _onClickEventBus; }
    void AddListener(Action onClick);
    void RemoveListener(const Action& onClick);
    void RemoveAllListeners();
    // With `onceOnly` the first click is the last one that anybody hears of.
    void RemoveAllAndAddListener(Action onClick, bool onceOnly = false);

    // For the next click only; a subscriber may still say so for the click under way.
    void ChangeSoundTypeOnce(ButtonSoundType type) { _tempSoundType = type; }

    static void Describe(Engine::Fields<ButtonWrapper>& f);

    void Created() override;
    void Destroyed() override;

private:
    void InitEventBus();
    void FireClick() { _onClickEventBus.Fire(); }
    void PlaySound();

    Tarvik::EventBus<> _onClickEventBus;
    std::optional<ButtonSoundType> _tempSoundType;
};

}  // namespace Zadodir
