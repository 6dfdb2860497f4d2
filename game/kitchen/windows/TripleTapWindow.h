// Suggests that throwing food away should take three taps instead of two.
#pragma once

#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;

class TripleTapWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> EnableButton;

    void Init() override;

    static void Describe(Engine::Fields<TripleTapWindow>& f);

private:
    void OnEnable();
    void OnHidden() const;

    bool _wasTripleTapActivated = false;
};

}  // namespace Zadodir
