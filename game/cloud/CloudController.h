// The game's entry to the cloud back end.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/BaseStateController.h"

namespace Zadodir {

class CloudController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // Resolves when the player is logged in, or never will be.
    Engine::Promise<> EnsureLogin() { return Engine::Promise<>::Resolved(); }
};

}  // namespace Zadodir
