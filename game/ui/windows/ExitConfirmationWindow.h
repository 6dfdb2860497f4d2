// Asks whether the player wants to leave the game.
#pragma once

#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;

class ExitConfirmationWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> ConfirmButton;

    void Init() override;  // keeps the player's progress safe at once, whatever the answer
    void DeInit() override;

    static bool ExitFromGame();
    static bool ExitToStartScene();  // false while another scene is on its way

    static void Describe(Engine::Fields<ExitConfirmationWindow>& f);

private:
    void OnConfirm();
};

}  // namespace Zadodir
