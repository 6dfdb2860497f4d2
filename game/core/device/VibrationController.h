// Vibrates the device, unless the player has switched vibration off.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

// Saved on the device only.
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
    void Vibrate() const;
};

}  // namespace Zadodir
