// Saves the levels and deliveries of each restaurant's upgrades, and what the player has seen of them.
#pragma once

#include "engine/core/DateTime.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

enum class UpgradeMark : int32_t;

// The keys of the maps and the entries of the lists are names of upgrades.
struct UpgradesRestaurantState {
    using Names = std::vector<std::string>;
    using Times = Engine::OrderedMap<std::string, Engine::DateTime>;

    Engine::OrderedMap<std::string, int32_t> UpgradeLevels;  // without upgrades at level 0
    Times StartDeliveryTimes, DeliveryTimes;                 // when each delivery starts and ends
    Names ShownPuzzleChunks;
    // An upgrade leaves this list when its level rises. The two `ShownStateChanging…` lists work the same
    // way.
    Names ShownUpgradeInRestaurant;
    Names ShownUpgradeInWindow;
    Names ShownUnlockInUpgradeItem;
    Names ShownUnlockInPuzzle;
    Names ShownStateChangingInUpgradePanel;
    Names ShownStateChangingInPuzzle;

    Names& Shown(UpgradeMark mark);
    static void Describe(Engine::Fields<UpgradesRestaurantState>& f);
};

class UpgradesControllerState final : public RestaurantDependentState<UpgradesRestaurantState> {};

// Most getters create the restaurant's `UpgradesRestaurantState` if it is missing.
class UpgradesController final : public StateControllerOf<UpgradesControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    int32_t GetUpgradeLevel(const std::string& upgradeName, const LevelId& targetLevel);
    void ResetUpgradeLevel(const std::string& upgradeName, const std::string& restaurantName);
    void ResetRestaurantState(const std::string& restaurantName);

    // ---- Deliveries, by the game's clock -------------------------------------------------------------
    Engine::DateTime GetStartDeliveryTime(const std::string& upgradeName, const std::string& restaurantName);
    Engine::DateTime GetDeliveryTime(const std::string& upgradeName, const std::string& restaurantName);
    bool IsCompleteDelivery(const std::string& upgradeName, const std::string& restaurantName);
    void StartDelivery(const std::string& upgradeName, const std::string& restaurantName,
                       Engine::DateTime dateTime, Engine::DateTime startTime);
    void ChangeDeliveryTime(const std::string& upgradeName, const std::string& restaurantName,
                            Engine::DateTime newTime);
    void CompleteDelivery(const std::string& upgradeName, const std::string& restaurantName);
    // Halves the time left, or makes the delivery due if less than `UpgradeAdSkipThreshold` is left.
    void ShortenDelivery(const std::string& upgradeName, const std::string& restaurantName);
    // The time until the next delivery is due; zero if none is running.
    Tarvik::TimeDelta GetNearestDeliveryTime() const;
    Tarvik::TimeDelta GetNearestDeliveryTime(const std::string& restaurantName);

    // ---- What the player has seen --------------------------------------------------------------------
    bool IsShown(UpgradeMark mark, const std::string& upgradeName, const std::string& restaurantName);
    void AddShown(UpgradeMark mark, const std::string& upgradeName, const std::string& restaurantName);
    std::vector<std::string> GetShown(UpgradeMark mark, const std::string& restaurantName);

private:
    Tarvik::TimeDelta NearestDelivery(const UpgradesRestaurantState& state) const;
};

}  // namespace Zadodir
