// Leads from the room into its next kitchen level.
#pragma once

#include "game/kitchen/level/KitchenLevelManager.h"

namespace Zadodir {

class RoomLevelManager final : public BaseLevelManager {
public:
    RoomLevelManager(std::shared_ptr<CommonWindowsHelper> windowsHelper, const LevelId& currentLevel);

    const std::string RestaurantName;

    void StartLevel(const LevelId& level, const std::vector<BoosterType>& activeBoosters) override;
};

}  // namespace Zadodir
