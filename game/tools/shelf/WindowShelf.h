// Buttons of an example scene that open a notice, an error, and several windows one after another.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class ButtonWrapper;

class WindowShelf final : public Engine::Component {
public:
    static void Describe(Engine::Fields<WindowShelf>& f);
    void Started() override;
    void Destroyed() override;

private:
    void ShowNotice();
    void ShowError();
    void ShowOneByOne();

    Engine::Ref<ButtonWrapper> _noticeButton, _errorButton, _queueButton;
};

}  // namespace Zadodir
