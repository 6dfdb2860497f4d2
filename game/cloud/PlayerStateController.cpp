#include "game/cloud/PlayerStateController.h"

#include "game/core/state/GameState.h"

namespace Zadodir {

void PlayerStateController::SetLoginRewardReceived(bool received) {
    if (std::exchange(State->LoginRewardReceived, received) != received) Owner().Save(true);
}

}  // namespace Zadodir
