// Which tutorials the player has seen.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/scenes/SceneName.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct TutorialsRestaurantState {
    static void Describe(Engine::Fields<TutorialsRestaurantState>&) {}
};
class TutorialsControllerState final : public RestaurantDependentState<TutorialsRestaurantState> {};

class TutorialsController final : public StateControllerOf<TutorialsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // Resolves when those of the scene are at hand.
    Engine::Promise<> LoadTutorials(const SceneName& /*target*/) { return Engine::Promise<>::Resolved(); }
};

}  // namespace Zadodir
