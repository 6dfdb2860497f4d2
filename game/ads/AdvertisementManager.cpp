#include "game/ads/AdvertisementManager.h"

#include "framework/events/EventManager.h"
#include "game/core/state/GameState.h"
#include "game/events/UpgradeEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"

namespace Zadodir {

AdvertisementManager::AdvertisementManager() {
    Name = "AdvertisementManager";
    _placementHandlers.push_back(std::make_unique<UpgradeSkipPlacementHandler>());
}

void AdvertisementManager::TryRequestReward_UpgradeSkip(const std::string& upgradeName) {
    if (auto handler = GetPlacementHandler<UpgradeSkipPlacementHandler>())
        handler->OnUpgradeSkipAdComplete(upgradeName, true);
}

void UpgradeSkipPlacementHandler::OnUpgradeSkipAdComplete(const std::string& upgradeName, bool success) {
    if (auto upgrades = GameState::TryGetManager<UpgradeManager>(); success && upgrades) {
        UnsaveGroup step;
        upgrades->AdSpeedupOrCompleteDelivery(upgradeName);
    }
    Tarvik::EventManager::Fire(Upgrade_SkipAdComplete{upgradeName, success});
}

}  // namespace Zadodir
