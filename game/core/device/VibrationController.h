// Whether the device may vibrate, and the one short buzz that the game knows.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

// Stays on the device.
class VibrationControllerState final : public BaseState {
public:
    bool Enabled = true;

    static void Describe(Engine::Fields<VibrationControllerState>& f);
};

class VibrationController final : public StateControllerOf<BaseState, VibrationControllerState> {
public:
    using StateControllerOf::StateControllerOf;

    bool Enabled() const { return LocalState->Enabled; }
    void SetEnabled(bool enabled);
    void Vibrate() const;  // unless the player has switched it off
};

}  // namespace Zadodir
