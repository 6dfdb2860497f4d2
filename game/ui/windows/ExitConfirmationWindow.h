// Asks whether the player wants to leave the game.
#pragma once

#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;

class ExitConfirmationWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> ConfirmButton;

    void Init() override;  // also saves the player's progress
    void DeInit() override;

    static bool ExitFromGame();
    static bool ExitToStartScene();  // false while another scene is loading

    static void Describe(Engine::Fields<ExitConfirmationWindow>& f);

private:
    void OnConfirm();
};

}  // namespace Zadodir
