// A scene that opens the windows common to all scenes. The back key works here, too.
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
