// A switch with one picture for on and one for off.
#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "engine/object/Component.h"
#include "game/core/sound/SoundId.h"

namespace Engine {
class Button;
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

// Clicks do nothing until Setup has run, as the listener is added there.
class ToggleSwitch : public Engine::Component {
public:
    Engine::Ref<Engine::Button> Button;
    Engine::Ref<Engine::Image> Graphic;
    std::shared_ptr<const Engine::Sprite> OnSprite, OffSprite;
    SoundId ActivateSound{"Button_Activation"}, DeactivateSound{"Button_Deactivation"};

    bool CurrentState() const { return _currentState; }
    // Can be called again to replace the state and the callback. It doesn't call `onSwitch`, which
    // may be empty, and it removes all other listeners from the button's Clicked.
    void Setup(bool active, Engine::Callback<bool> onSwitch);

    static void Describe(Engine::Fields<ToggleSwitch>& f);

private:
    void OnClick();

    bool _currentState = false;
    Engine::Callback<bool> _switchAct;
};

}  // namespace Zadodir
