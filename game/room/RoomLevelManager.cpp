#include "game/room/RoomLevelManager.h"

#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

RoomLevelManager::RoomLevelManager(std::shared_ptr<CommonWindowsHelper> windowsHelper,
                                   const LevelId& currentLevel)
    : BaseLevelManager(std::move(windowsHelper), currentLevel),
      RestaurantName(currentLevel.RestaurantName()) {
    Name = "RoomLevelManager";
    GameState::Instance().ProgressController().TryMarkEpisodeAsStarted(RestaurantName);
}

// The room takes its picture for the kitchen when it is left, whatever the way.
void RoomLevelManager::StartLevel(const LevelId& level, const std::vector<BoosterType>& activeBoosters) {
    CommonWindowsHelper::TryToHideAllWindows();
    BaseLevelManager::StartLevel(level, activeBoosters);
}

}  // namespace Zadodir
