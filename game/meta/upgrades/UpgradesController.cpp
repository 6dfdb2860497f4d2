#include "game/meta/upgrades/UpgradesController.h"

namespace Zadodir {

void UpgradesRestaurantState::Describe(Engine::Fields<UpgradesRestaurantState>& f) {
    f.Value("UpgradeLevels", &UpgradesRestaurantState::UpgradeLevels);
    f.Value("StartDeliveryTimes", &UpgradesRestaurantState::StartDeliveryTimes);
    f.Value("DeliveryTimes", &UpgradesRestaurantState::DeliveryTimes);
    f.List("ShownPuzzleChunks", &UpgradesRestaurantState::ShownPuzzleChunks);
    f.List("ShownUpgradeInRestaurant", &UpgradesRestaurantState::ShownUpgradeInRestaurant);
    f.List("ShownUpgradeInWindow", &UpgradesRestaurantState::ShownUpgradeInWindow);
    f.List("ShownUnlockInUpgradeItem", &UpgradesRestaurantState::ShownUnlockInUpgradeItem);
    f.List("ShownUnlockInPuzzle", &UpgradesRestaurantState::ShownUnlockInPuzzle);
    f.List("ShownStateChangingInUpgradePanel", &UpgradesRestaurantState::ShownStateChangingInUpgradePanel);
    f.List("ShownStateChangingInPuzzle", &UpgradesRestaurantState::ShownStateChangingInPuzzle);
}

// Asking leaves an empty record for a restaurant that had none.
int32_t UpgradesController::GetUpgradeLevel(const std::string& upgradeName, const LevelId& targetLevel) {
    if (upgradeName.empty() || !targetLevel.IsValid() || targetLevel.IsEventLevel()) return 0;
    const int32_t* level =
        State->GetOrCreateState(targetLevel.RestaurantName())->UpgradeLevels.Find(upgradeName);
    return level ? *level : 0;
}

}  // namespace Zadodir
