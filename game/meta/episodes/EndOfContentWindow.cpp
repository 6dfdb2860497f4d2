/*
 * Ties the window's button to its lifetime: setup adds the listener and records the episode as
 * shown, a tap hides the window through its controller, and `DeInit` takes the button's listeners
 * off again.
 */
#include "game/meta/episodes/EndOfContentWindow.h"

#include "game/core/player/PrestigeLevelController.h"
#include "game/core/state/GameState.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

void EndOfContentWindow::Describe(Engine::Fields<EndOfContentWindow>& f) {
    PARTS(f, OkButton);
}

void EndOfContentWindow::Setup(const std::string& episodeName) {
    OkButton->AddListener({this, &EndOfContentWindow::OnOkButtonClick});
    GameState::Instance().Get<PrestigeLevelController>().SetEndlessGameplayWindowAsShown(episodeName);
}

void EndOfContentWindow::OnOkButtonClick() {
    Controller()->Hide();
}

void EndOfContentWindow::DeInit() {
    OkButton->RemoveAllListeners();
}

}  // namespace Zadodir
