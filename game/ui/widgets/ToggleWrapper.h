// The game's switch: tells its subscribers whether it is on now, and makes the change heard.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/sound/SoundId.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Engine {
class Toggle;
}

namespace Zadodir {

class ToggleWrapper : public BaseWrapper<Engine::Toggle> {
public:
    using Action = Tarvik::EventBus<bool>::Action;

    SoundId OnClickSound{"Button_Activation"};
    SoundId OffClickSound{"Button_Deactivation"};

    Engine::Ref<Engine::Toggle> Toggle() const;

    void AddListener(Action onValueChanged);
    void RemoveListener(const Action& onValueChanged);
    void RemoveAllListeners();
    // With `onceOnly` the first change is the last one that anybody hears of.
    void RemoveAllAndAddListener(Action onValueChanged, bool onceOnly = false);

    static void Describe(Engine::Fields<ToggleWrapper>& f);

    void Created() override;
    void Destroyed() override;

private:
    void InitEventBus();
    void FireChange(bool isOn) { _onValueChangedEventBus.Fire(isOn); }
    void PlaySound(bool isOn);

    Tarvik::EventBus<bool> _onValueChangedEventBus;
};

}  // namespace Zadodir
