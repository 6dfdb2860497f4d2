#include "game/ui/windows/BaseWindow.h"

#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/state/GameState.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

Engine::Ref<WindowController> BaseWindow::Controller() const {
    if (!_controller) _controller = Get<WindowController>();
    return _controller;
}

void BaseWindow::UpdateUiState(bool isShown) {
    Engine::Ref<UiManager> hud = UiManager::Instance();
    if (!hud) return;
    if (isShown)
        UiExtensions::Hide(hud->GetAllUi(), false);
    else
        UiExtensions::OnWindowHidden(hud->GetAllUi());
}

void BaseWindow::Hide() {
    Tarvik::Log::TraceError(GameLogTag::Window,
                            "BaseWindow.Hide: Calling hide method on windows is prohibited. "
                            "Maybe you've meant Controller.Hide() method?");
    GameComponent::Hide();
}

void BaseManagedWindow::Init() {
    InitWindow();
    Controller()->Show();
    ShowAction();
}

}  // namespace Zadodir
