// The window in which players confirm their identity where the publisher requires that: it asks for the full
// name and the number of the identity card, and grants a reward. Its close button ends the game.
#pragma once

#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class TextField;
}

namespace Zadodir {

class ButtonWrapper;
class TextWrapper;

class AuthCertifyWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::Object> RewardPanel;  // shows the reward; its button opens the form
    Engine::Ref<ButtonWrapper> RegeditButton;
    Engine::Ref<Engine::Object> AuthCertifyPanel;
    Engine::Ref<Engine::TextField> NameInputField, IdInputField;
    Engine::Ref<ButtonWrapper> AuthCertifyButton, CloseButton;
    Engine::Ref<Engine::Object> ErrorPanel;
    Engine::Ref<TextWrapper> ErrorText;
    Engine::Ref<ButtonWrapper> ErrorCloseButton;

    static bool IsDue();  // false once the player's identity was confirmed on this device

    void Init() override;
    void DeInit() override;

    static void Describe(Engine::Fields<AuthCertifyWindow>& f);

private:
    void ShowForm();
    void ShowError(std::string_view textId);
    void AuthCertifyFun();
    void OnAnswered(int attempt, int32_t result);
    void OnCertified();
    static void CloseFun();

    int _attempt = 0;
    bool _isAsking = false;
};

}  // namespace Zadodir
