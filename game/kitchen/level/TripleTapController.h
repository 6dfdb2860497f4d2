// Saves whether throwing food away takes three taps instead of two, and whether to suggest this to the
// player.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class TripleTapControllerState final : public BaseState {
public:
    bool Enable = false;  // three taps instead of two
    bool WasEverEnabled = false;
    int32_t LevelsLostByDoubleTapping = 0;  // counted until the option is first enabled
    bool ShouldShowTripleTapWindow = false;

    static void Describe(Engine::Fields<TripleTapControllerState>& f);
};

class TripleTapController final : public StateControllerOf<TripleTapControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
    static constexpr int32_t LevelsLostBeforeTutorial[] = {1, 15};

    int TapsForThrowingAway() const { return State->Enable ? 3 : 2; }
    bool Enabled() const { return State->Enable; }
    void SetEnabled(bool enabled);
    bool ShouldShowTripleTapWindow() const { return !State->Enable && State->ShouldShowTripleTapWindow; }

    void OnTrashLimitViolated();
    void OnTutorialWasShown();
};

}  // namespace Zadodir
