// Fills analytics events with values that several of them contain, such as rewards.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/LevelId.h"
#include "game/messages/AnalyticsEvent.h"

namespace Zadodir {

struct SoftPackageInfo;

struct AnalyticsHelper {
    using Properties = Tarvik::AnalyticsProperties;

    // Adds the rewards up by kind, such as "added_soft" and "added_boosts_no_overcook". Avatars, frames and
    // visitors are listed by name.
    static void LogRewardToProps(Properties& properties, const std::vector<RewardItemInfo>& rewards);

    static std::string BoosterTypeToPropertyName(BoosterType type);  // such as "no_overcook"

    static AnalyticsEvent SoftPurchased(const SoftPackageInfo& package);

    // The sum of the upgrades' current levels in the restaurant, divided by the number of all their levels.
    // `GetMoneyUpgradesPart` counts upgrades that only change the price of a food,
    // `GetEfficiencyUpgradesPart` all others.
    static float GetEfficiencyUpgradesPart(const LevelId& level) { return GetUpgradesPart(level, true); }
    static float GetMoneyUpgradesPart(const LevelId& level) { return GetUpgradesPart(level, false); }

private:
    static float GetUpgradesPart(const LevelId& level, bool isEfficiency);
};

}  // namespace Zadodir
