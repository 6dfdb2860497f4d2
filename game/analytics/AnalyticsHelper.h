// How analytics names what players get and use.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/LevelId.h"
#include "game/messages/AnalyticsEvent.h"

namespace Zadodir {

struct SoftPackageInfo;

struct AnalyticsHelper {
    using Properties = Tarvik::AnalyticsProperties;

    // Adds up what is of one kind: "added_soft", "added_boosts_no_overcook" …; things of their own are listed by name.
    static void LogRewardToProps(Properties& properties, const std::vector<RewardItemInfo>& rewards);

    static std::string BoosterTypeToPropertyName(BoosterType type);  // "no_overcook"

    static AnalyticsEvent SoftPurchased(const SoftPackageInfo& package);

    // Of the levels that the kitchen's upgrades have by now, so many are bought, from 0 to 1: of those that make work
    // quicker, and of those that bring more money.
    static float GetEfficiencyUpgradesPart(const LevelId& level) { return GetUpgradesPart(level, true); }
    static float GetMoneyUpgradesPart(const LevelId& level) { return GetUpgradesPart(level, false); }

private:
    static float GetUpgradesPart(const LevelId& level, bool isEfficiency);
};

}  // namespace Zadodir
