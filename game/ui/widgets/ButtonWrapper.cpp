#include "game/ui/widgets/ButtonWrapper.h"

#include "engine/ui/Button.h"
#include "game/core/sound/SoundHelper.h"
#include "game/ui/widgets/GemGuard.h"

namespace Zadodir {

void ButtonWrapper::Describe(Engine::Fields<ButtonWrapper>& f) {
    f.Value("sound_type", &ButtonWrapper::SoundType);
    f.Value("click_sound", &ButtonWrapper::ClickSound);
}

Engine::Ref<Engine::Button> ButtonWrapper::Button() const {
    return Value();
}

void ButtonWrapper::Created() {
    Wrapper::Created();
    Owner().GetOrAdd<GemGuard>();
    InitEventBus();
}

void ButtonWrapper::Destroyed() {
    Wrapper::Destroyed();
    if (Button()) Button()->Clicked.RemoveAll();
}

void ButtonWrapper::AddListener(Action onClick) {
    _onClickEventBus.Subscribe(std::move(onClick));
}

void ButtonWrapper::RemoveListener(const Action& onClick) {
    _onClickEventBus.Unsubscribe(onClick);
}

void ButtonWrapper::RemoveAllListeners() {
    _onClickEventBus.RemoveAll();
    InitEventBus();
}

void ButtonWrapper::RemoveAllAndAddListener(Action onClick, bool onceOnly) {
    RemoveAllListeners();
    // Ahead of the listener, which may already set the next one.
    if (onceOnly) AddListener({this, &ButtonWrapper::RemoveAllListeners});
    AddListener(std::move(onClick));
}

// The sound comes last, so that subscribers can still choose it.
void ButtonWrapper::InitEventBus() {
    if (!Button()) return;
    Button()->Clicked.RemoveAll();
    const auto click = [this] {
        if (Get<GemGuard>()->LetsThrough()) FireClick();
    };
    Button()->Clicked.Add({this, click});
    Button()->Clicked.Add({this, &ButtonWrapper::PlaySound});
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
