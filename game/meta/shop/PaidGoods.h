// Keeps paid goods when one copy of the player's progress replaces another: payments that only the replaced
// copy has are added to the new one, with the unused part of their goods.
#pragma once

#include "game/core/state/StateData.h"

namespace Zadodir {

struct PaidGoods {
    // Returns true if payments were added to `into`.
    static bool TakeAlong(StateData from, StateData& into);
};

}  // namespace Zadodir
