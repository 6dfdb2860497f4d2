#include "game/room/RoomLevelManager.h"

#include "game/cloud/PlayerStateController.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/PrestigeLevelController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/events/LevelEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/room/RoomWindowsHelper.h"

namespace Zadodir {

static PrestigeLevelController& Prestige() {
    return GameState::Instance().Get<PrestigeLevelController>();
}

RoomLevelManager::RoomLevelManager(std::shared_ptr<RoomWindowsHelper> windowsHelper,
                                   const LevelId& currentLevel)
    : BaseLevelManager(windowsHelper, currentLevel),
      RestaurantName(currentLevel.RestaurantName()),
      _roomWindows(std::move(windowsHelper)) {
    Name = "RoomLevelManager";
    GameState::Instance().Get<ProgressController>().TryMarkEpisodeAsStarted(RestaurantName);
}

void RoomLevelManager::StartLevel(const LevelId& level, const std::vector<BoosterType>& activeBoosters) {
    CommonWindowsHelper::TryToHideAllWindows();
    BaseLevelManager::StartLevel(level, activeBoosters);
}

void RoomLevelManager::TryShowEndWindow(RoomCompleteController& controller) {
    _roomWindows->TryShowEndEpisodeWindow(controller);
}

void RoomLevelManager::GrantLoginReward() {
    const GameState& state = GameState::Instance();
    {
        const UnsaveGroup together;
        state.Get<RewardsController>().ReceiveRewards(state.Get<DefsController>().LoginInfo().Rewards,
                                                      "login");
        state.Get<PlayerStateController>().SetLoginRewardReceived(true);
    }
    if (_roomWindows)
        _roomWindows->TryShowBoxRewardWindow("Windows.LoginWindow.FirstLoginRewardTitle", GiftBoxType::Big,
                                             {}, {});
}

bool RoomLevelManager::IsNeedToShowEndOfContentWindow() const {
    return Prestige().NeedToShowEndOfContentWindow(CurrentLevelId.RestaurantName());
}
void RoomLevelManager::TryShowEndOfContentWindow() {
    if (_roomWindows) _roomWindows->TryShowEndOfContentWindow(CurrentLevelId.RestaurantName());
}

// ---- PrestigeRoomLevelManager

PrestigeRoomLevelManager::PrestigeRoomLevelManager(std::shared_ptr<RoomWindowsHelper> windowsHelper,
                                                   const LevelId& currentLevel)
    : RoomLevelManager(std::move(windowsHelper), currentLevel) {
    _subscriptions.When<PrestigeLevelChanged>(this, &PrestigeRoomLevelManager::OnPrestigeLevelChanged);
}

void PrestigeRoomLevelManager::OnPrestigeLevelChanged(const PrestigeLevelChanged& e) {
    CurrentLevelId = e.Level;
}

void PrestigeRoomLevelManager::Cheat_GenerateNewPrestigeLevel() {
    Prestige().GenerateNewPrestigeLevel(RestaurantName);
}

}  // namespace Zadodir
