#include "game/kitchen/level/TripleTapController.h"

#include "game/core/state/GameState.h"

namespace Zadodir {

void TripleTapControllerState::Describe(Engine::Fields<TripleTapControllerState>& f) {
    f.Base<BaseState>();
    f.Value("Enable", &TripleTapControllerState::Enable);
    f.Value("WasEverEnabled", &TripleTapControllerState::WasEverEnabled);
    f.Value("LevelsLostByDoubleTapping", &TripleTapControllerState::LevelsLostByDoubleTapping);
    f.Value("ShouldShowTripleTapWindow", &TripleTapControllerState::ShouldShowTripleTapWindow);
}

void TripleTapController::SetEnabled(bool enabled) {
    if (enabled) State->WasEverEnabled = true;
    State->Enable = enabled;
    Owner().Save(false);
}

void TripleTapController::OnTrashLimitViolated() {
    if (State->WasEverEnabled) return;
    const int32_t lost = ++State->LevelsLostByDoubleTapping;
    if (std::count(std::begin(LevelsLostBeforeTutorial), std::end(LevelsLostBeforeTutorial), lost))
        State->ShouldShowTripleTapWindow = true;
    Owner().Save(false);
}

void TripleTapController::OnTutorialWasShown() {
    State->ShouldShowTripleTapWindow = false;
    Owner().Save(false);
}

}  // namespace Zadodir
