// Shows the player's stars for the kitchen's restaurant.
#pragma once

#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/room/tasks/ImprovementPointsUI.h"

namespace Zadodir {

class KitchenImprovementPointsUI final : public ImprovementPointsUI {
public:
    int32_t TaskPoints() const override {
        auto level = KitchenLevelManager::Instance();
        return level ? level->TaskPoints() : 0;
    }
};

}  // namespace Zadodir
