// Offers three taps instead of two for throwing food away, after a level was lost by throwing food away.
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
