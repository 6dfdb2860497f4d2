// The energy as windows and levels use it.
#pragma once

#include "game/core/state/BaseManager.h"

namespace Zadodir {

class EnergyManager final : public BaseManager {
public:
    bool IsEndlessEnergy() const { return false; }
    int32_t LevelStartCostEnergy() const { return 0; }
};

}  // namespace Zadodir
