#include "game/ui/widgets/ButtonWrapper.h"

#include "engine/ui/Button.h"
#include "game/core/sound/SoundHelper.h"
#include "game/ui/widgets/TapGuard.h"

namespace Zadodir {

void ButtonWrapper::Describe(Engine::Fields<ButtonWrapper>& f) {
    f.Value("sound_type", &ButtonWrapper::SoundType);
    f.Value("click_sound", &ButtonWrapper::ClickSound);
}

Engine::Ref<Engine::Button> ButtonWrapper::Button() const {
    return Value();
}

Engine::Listeners<>* ButtonWrapper::Uses() {
    return Button() ? &Button()->Clicked : nullptr;
}

void ButtonWrapper::Created() {
    ControlWrapper::Created();
    Owner().GetOrAdd<TapGuard>();
}

bool ButtonWrapper::LetsThrough() const {
    return Get<TapGuard>()->LetsThrough();
}

void ButtonWrapper::PlaySound() {
    ButtonSoundType type = _tempSoundType.value_or(SoundType);
    _tempSoundType.reset();
    switch (type) {
        case ButtonSoundType::Default:
            return SoundHelper::PlaySound(SoundId("Button_Activation"));
        case ButtonSoundType::OpenWindow:
            return SoundHelper::PlaySound(SoundId("Window_Open"));
        case ButtonSoundType::CloseWindow:
            return SoundHelper::PlaySound(SoundId("Window_Close"));
        case ButtonSoundType::Custom:
            return SoundHelper::PlaySound(ClickSound);
    }
}

}  // namespace Zadodir
