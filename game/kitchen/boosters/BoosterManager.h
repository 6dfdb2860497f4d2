// The boosters of the level that is played.
#pragma once

#include "game/core/state/BaseManager.h"

namespace Zadodir {

enum class BoosterType : int32_t;

class BoosterManager final : public BaseManager {
public:
    BoosterManager() { Name = "BoosterManager"; }

    bool IsBoosterActive(BoosterType type) const;
};

}  // namespace Zadodir
