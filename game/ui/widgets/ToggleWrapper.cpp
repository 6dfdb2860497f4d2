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

void ToggleWrapper::Created() {
    Wrapper::Created();
    InitEventBus();
}

void ToggleWrapper::Destroyed() {
    Wrapper::Destroyed();
    if (Toggle()) Toggle()->Changed.RemoveAll();
}

void ToggleWrapper::AddListener(Action onValueChanged) {
    _onValueChangedEventBus.Subscribe(std::move(onValueChanged));
}

void ToggleWrapper::RemoveListener(const Action& onValueChanged) {
    _onValueChangedEventBus.Unsubscribe(onValueChanged);
}

void ToggleWrapper::RemoveAllListeners() {
    _onValueChangedEventBus.RemoveAll();
    InitEventBus();
}

void ToggleWrapper::RemoveAllAndAddListener(Action onValueChanged, bool onceOnly) {
    RemoveAllListeners();
    if (onceOnly) AddListener({this, &ToggleWrapper::RemoveAllListeners});  // first, as a button does it
    AddListener(std::move(onValueChanged));
}

void ToggleWrapper::InitEventBus() {
    if (!Toggle()) return;
    Toggle()->Changed.RemoveAll();
    Toggle()->Changed.Add({this, &ToggleWrapper::FireChange});
    Toggle()->Changed.Add({this, &ToggleWrapper::PlaySound});
}

void ToggleWrapper::PlaySound(bool isOn) {
    SoundHelper::PlaySound(isOn ? OnClickSound : OffClickSound);
}

}  // namespace Zadodir
