// What was paid for stays, whichever copy of the player's progress goes on: the other one's payments come along, each once,
// with what is left of their goods. What was used up there is gone.
#pragma once

#include "game/core/state/StateData.h"

namespace Zadodir {

struct PaidGoods {
    // False when nothing was missing.
    static bool TakeAlong(StateData from, StateData& into);
};

}  // namespace Zadodir
