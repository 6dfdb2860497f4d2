// The upgrades of a kitchen, with the price and the effect of each level.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Type.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

// `PriceSoft` and `PriceHard` are paid for buying this level.
struct UpgradeLevelInfo {
    int32_t PriceSoft = 0;
    int32_t PriceHard = 0;
    int32_t CompleteDeliveryPrice = 0;  // not charged: `GetSpeedUpPrice` has the price for ending a delivery
    // The kitchen's level from which on this level of the upgrade is recommended; below 0: never.
    int32_t RecommendationLevel = -1;
    int32_t FoodPrice = 0;
    Tarvik::TimeDelta CookingTime;
    Tarvik::TimeDelta OvercookTime;      // from ready to burnt
    int32_t Portions = 0;                // usable places of the machine
    Tarvik::TimeDelta DeliveryDuration;  // zero: the common `UpgradeDeliveryDuration`

    std::string ToString() const;
    static void Describe(Engine::Fields<UpgradeLevelInfo>& f);
};

struct UpgradeInfo {
    std::string Name = "None";
    int32_t OpenLevel = 0;  // how many levels must be won in the kitchen before the upgrade opens
    bool ShowBadge = false;
    // The player has the first level from the start.
    std::vector<UpgradeLevelInfo> Levels;

    int32_t MaxLevel() const { return static_cast<int32_t>(Levels.size()) - 1; }
    bool Equals(std::string_view name) const { return Name == name; }
    bool IsEfficiencyUpgrade() const;  // true if it concerns portions or times, not just prices
    std::string ToString() const;
    static void Describe(Engine::Fields<UpgradeInfo>& f);
};

struct UpgradesInfo {
    std::vector<UpgradeInfo> Upgrades;

    const UpgradeInfo* GetUpgradeByName(std::string_view name) const;
    static void Describe(Engine::Fields<UpgradesInfo>& f);
    void OnAfterParsing();
};

}  // namespace Zadodir
