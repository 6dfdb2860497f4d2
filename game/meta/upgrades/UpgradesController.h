// The kitchen upgrades that were bought, and those on their way.
#pragma once

#include "engine/core/DateTime.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

// All by the names of upgrades. Each list holds a name once.
struct UpgradesRestaurantState {
    using Names = std::vector<std::string>;
    using Times = Engine::OrderedMap<std::string, Engine::DateTime>;

    Engine::OrderedMap<std::string, int32_t> UpgradeLevels;  // those above 0
    Times StartDeliveryTimes, DeliveryTimes;                 // of deliveries that run: their begin and end
    Names ShownPuzzleChunks;
    Names ShownUpgradeInRestaurant;  // forgotten with each new level, like the last two
    Names ShownUpgradeInWindow;
    Names ShownUnlockInUpgradeItem;
    Names ShownUnlockInPuzzle;
    Names ShownStateChangingInUpgradePanel;
    Names ShownStateChangingInPuzzle;

    static void Describe(Engine::Fields<UpgradesRestaurantState>& f);
};

class UpgradesControllerState final : public RestaurantDependentState<UpgradesRestaurantState> {};

class UpgradesController final : public StateControllerOf<UpgradesControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    int32_t GetUpgradeLevel(const std::string& upgradeName, const LevelId& targetLevel);
};

}  // namespace Zadodir
