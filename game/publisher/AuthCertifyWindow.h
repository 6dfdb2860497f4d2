// Where the publisher has to know who plays: asks for the player's full name and card number, and thanks with a present.
// The only other way on is out of the game.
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
    Engine::Ref<Engine::Object> RewardPanel;  // what there is for it; its button leads to the form
    Engine::Ref<ButtonWrapper> RegeditButton;
    Engine::Ref<Engine::Object> AuthCertifyPanel;  // the form
    Engine::Ref<Engine::TextField> NameInputField, IdInputField;
    Engine::Ref<ButtonWrapper> AuthCertifyButton, CloseButton;
    Engine::Ref<Engine::Object> ErrorPanel;
    Engine::Ref<TextWrapper> ErrorText;
    Engine::Ref<ButtonWrapper> ErrorCloseButton;

    static bool IsDue();  // once on each device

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
