#include "game/ui/widgets/ToggleWrapper.h"

#include "engine/ui/Toggle.h"
#include "game/core/sound/SoundHelper.h"

namespace Zadodir {

void ToggleWrapper::Describe(Engine::Fields<ToggleWrapper>& f) {
    f.Value("on_click_sound", &ToggleWrapper::OnClickSound);
    f.Value("off_click_sound", &ToggleWrapper::OffClickSound);
}

Engine::Ref<Engine::Toggle> ToggleWrapper::Toggle() const {
    return Value();
}

Engine::Listeners<bool>* ToggleWrapper::Uses() {
    return Toggle() ? &Toggle()->Changed : nullptr;
}

void ToggleWrapper::PlaySound(bool isOn) {
    SoundHelper::PlaySound(isOn ? OnClickSound : OffClickSound);
}

}  // namespace Zadodir
