#include "game/kitchen/boosters/BoosterManager.h"

#include "game/core/state/GameState.h"
#include "game/kitchen/level/LevelController.h"

namespace Zadodir {

bool BoosterManager::IsBoosterActive(BoosterType type) const {
    return GameState::Instance().LevelController().BoosterActive(type);
}

}  // namespace Zadodir
