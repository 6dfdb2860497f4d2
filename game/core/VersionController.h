// Knows whether this version of the game may still be played.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class VersionController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // The player's progress was written by a newer version: only an update helps.
    void SetForceDeprecatedFlag(bool flag) { _forceDeprecatedFlag = flag; }
    bool NeedShowForceUpdateWindow() const { return _forceDeprecatedFlag; }

    void Reset() override {
        StateControllerOf::Reset();
        _forceDeprecatedFlag = false;
    }

private:
    bool _forceDeprecatedFlag = false;
};

}  // namespace Zadodir
