// An example of a small window: it asks a question with two answers.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class ButtonWrapper;

class AskWindow final : public Engine::Component {
public:
    static void Describe(Engine::Fields<AskWindow>& f);
    void Created() override;

private:
    void SayYes();
    void SayNo();

    Engine::Ref<ButtonWrapper> _yesButton, _noButton;
};

}  // namespace Zadodir
