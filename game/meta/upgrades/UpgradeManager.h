// The upgrades of a scene's restaurant.
#pragma once

#include <string>

#include "game/core/state/BaseManager.h"

namespace Zadodir {

class UpgradeManager final : public BaseManager {
public:
    bool IsEpisodeHasAllUpgrades(const std::string& /*name*/) const { return false; }
};

}  // namespace Zadodir
