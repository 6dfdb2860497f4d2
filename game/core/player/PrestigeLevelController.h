// Levels that can be played again for prestige.
#pragma once

#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class PrestigeLevelControllerState final : public BaseState {};

class PrestigeLevelController final : public StateControllerOf<BaseState, PrestigeLevelControllerState> {
public:
    using StateControllerOf::StateControllerOf;

    int32_t ConvertServedDishesToScore(const LevelId&, int32_t /*dishes*/) const { return 0; }
    void GenerateNewPrestigeLevel(const std::string& /*restaurantName*/) {}
};

}  // namespace Zadodir
