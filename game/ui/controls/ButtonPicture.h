// A picture whose tap presses a button.
//
//     + TouchArea + ButtonPicture  button=OpenButton
#pragma once

#include "engine/ui/Button.h"

namespace Zadodir {

class ButtonPicture final : public Engine::Component, public Engine::TakesClicks {
public:
    Engine::Ref<Engine::Button> Button;

    void PointerClicked(const Engine::Pointer& pointer) override {
        if (Button && Button->IsActive()) Button->PointerClicked(pointer);
    }

    static void Describe(Engine::Fields<ButtonPicture>& f) {
        f.Value("button", &ButtonPicture::Button).Required();
    }
};

}  // namespace Zadodir
