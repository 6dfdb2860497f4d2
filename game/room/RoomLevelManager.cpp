#include "game/room/RoomLevelManager.h"

#include "game/cloud/PlayerStateController.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/PrestigeLevelController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/room/RoomWindowsHelper.h"

namespace Zadodir {

static PrestigeLevelController& Prestige() {
    return GameState::Instance().Get<PrestigeLevelController>();
}

RoomLevelManager::RoomLevelManager(const LevelId& currentLevel)
    : BaseLevelManager(currentLevel), RestaurantName(currentLevel.RestaurantName()) {
    GameState::Instance().Get<ProgressController>().TryMarkEpisodeAsStarted(RestaurantName);
}

void RoomLevelManager::StartLevel(const LevelId& level, const std::vector<BoosterType>& activeBoosters) {
    CommonWindowsHelper::TryToHideAllWindows();
    BaseLevelManager::StartLevel(level, activeBoosters);
}

void RoomLevelManager::TryShowEndWindow(RoomCompleteController& controller) {
    RoomWindowsHelper::TryShowEndEpisodeWindow(controller);
}

void RoomLevelManager::GrantLoginReward() {
    const GameState& state = GameState::Instance();
    {
        const UnsaveGroup together;
        state.Get<RewardsController>().ReceiveRewards(state.Get<DefsController>().LoginInfo().Rewards,
                                                      "login");
        state.Get<PlayerStateController>().SetLoginRewardReceived(true);
    }
    if (RoomWindowsHelper::Instance())
        CommonWindowsHelper::TryShowBoxRewardWindow("Windows.LoginWindow.FirstLoginRewardTitle",
                                                    GiftBoxType::Big);
}

bool RoomLevelManager::IsNeedToShowEndOfContentWindow() const {
    return Prestige().NeedToShowEndOfContentWindow(CurrentLevelId.RestaurantName());
}
void RoomLevelManager::TryShowEndOfContentWindow() {
    RoomWindowsHelper::TryShowEndOfContentWindow(CurrentLevelId.RestaurantName());
}

// ---- PrestigeRoomLevelManager

PrestigeRoomLevelManager::PrestigeRoomLevelManager(const LevelId& currentLevel)
    : RoomLevelManager(currentLevel) {
    _subscriptions.When<PrestigeLevelChanged>(this, &PrestigeRoomLevelManager::OnPrestigeLevelChanged);
}

void PrestigeRoomLevelManager::OnPrestigeLevelChanged(const PrestigeLevelChanged& e) {
    CurrentLevelId = e.Level;
}

void PrestigeRoomLevelManager::Cheat_GenerateNewPrestigeLevel() {
    Prestige().GenerateNewPrestigeLevel(RestaurantName);
}

}  // namespace Zadodir
