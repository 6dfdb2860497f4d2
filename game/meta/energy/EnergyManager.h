// The energy as windows and levels use it.
#pragma once

#include "game/core/state/BaseManager.h"

namespace Zadodir {

class EnergyManager final : public BaseManager {
public:
    bool IsEndlessEnergy() const { return false; }
};

}  // namespace Zadodir
