// What can be upgraded in a kitchen, and what each level costs and brings.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Type.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

// The prices are those of buying this level.
struct UpgradeLevelInfo {
    int32_t PriceSoft = 0;
    int32_t PriceHard = 0;
    int32_t CompleteDeliveryPrice = 0;  // hard currency; ends the delivery at once
    int32_t RecommendationLevel = -1;  // buy it from this level of the kitchen on; below 0: never recommended
    int32_t FoodPrice = 0;
    Tarvik::TimeDelta CookingTime;
    Tarvik::TimeDelta OvercookTime;      // from ready to burnt
    int32_t Portions = 0;                // places of the machine that can be used
    Tarvik::TimeDelta DeliveryDuration;  // zero: that of all upgrades

    std::string ToString() const;
    static void Describe(Engine::Fields<UpgradeLevelInfo>& f);
};

struct UpgradeInfo {
    std::string Name = "None";
    int32_t OpenLevel = 0;  // of the kitchen, counted from 0
    bool ShowBadge = false;
    // The first one is the player's from the start; there is always one.
    std::vector<UpgradeLevelInfo> Levels;

    int32_t MaxLevel() const { return static_cast<int32_t>(Levels.size()) - 1; }
    bool Equals(std::string_view name) const { return Name == name; }
    bool IsEfficiencyUpgrade() const;  // it changes more than prices
    std::string ToString() const;
    static void Describe(Engine::Fields<UpgradeInfo>& f);
};

struct UpgradesInfo {
    std::vector<UpgradeInfo> Upgrades;

    const UpgradeInfo* GetUpgradeByName(std::string_view name) const;  // nullptr when there is none
    static void Describe(Engine::Fields<UpgradesInfo>& f);
    void OnAfterParsing();
};

}  // namespace Zadodir
