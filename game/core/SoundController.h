// Whether music and sounds are on, and which there are.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/BaseStateController.h"
#include "game/core/SceneName.h"

namespace Zadodir {

class SoundControllerState final : public BaseState {};

class SoundController final : public StateControllerOf<BaseState, SoundControllerState> {
public:
    using StateControllerOf::StateControllerOf;

    // Resolves when the scene's sounds are at hand.
    Engine::Promise<> OnSceneLoad(const SceneName& /*target*/) { return Engine::Promise<>::Resolved(); }
};

}  // namespace Zadodir
