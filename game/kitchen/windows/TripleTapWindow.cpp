#include "game/kitchen/windows/TripleTapWindow.h"

#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

void TripleTapWindow::Describe(Engine::Fields<TripleTapWindow>& f) {
    PARTS(f, EnableButton);
}

void TripleTapWindow::Init() {
    _wasTripleTapActivated = false;
    for (const Engine::Ref<ButtonWrapper>& button : {EnableButton, Controller()->HideButton})
        if (button) button->Owner().GetOrAdd<TapGuard>()->GuardsAnything = true;
    EnableButton->RemoveAllAndAddListener({this, &TripleTapWindow::OnEnable});
    Controller()->Hidden().Then([self = Engine::Ref<TripleTapWindow>(this)] {
        if (self) self->OnHidden();
    });
}

void TripleTapWindow::OnEnable() {
    GameState::Instance().Get<TripleTapController>().SetEnabled(true);
    _wasTripleTapActivated = true;
    Controller()->Hide();
}

void TripleTapWindow::OnHidden() const {
    auto process = LevelProcessManager::Instance();
    if (_wasTripleTapActivated) {
        if (process) process->StartCompleteLevelWithTripleTap();
        return;
    }
    auto boosters = BoosterManager::Instance();
    if (boosters && boosters->ShouldShowPostLevelRecommendation())
        boosters->TryShowPostLevelRecommendWindow();
    else if (process)
        process->LeaveLevel(false);
}

}  // namespace Zadodir
