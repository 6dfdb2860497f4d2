// The names of rewards and boosters in analytics.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/LevelId.h"
#include "game/messages/AnalyticsEvent.h"

namespace Zadodir {

struct SoftPackageInfo;

struct AnalyticsHelper {
    using Properties = Tarvik::AnalyticsProperties;

    // Adds the rewards up by kind, such as "added_soft" and "added_boosts_no_overcook". Unique rewards are
    // listed by name.
    static void LogRewardToProps(Properties& properties, const std::vector<RewardItemInfo>& rewards);

    static std::string BoosterTypeToPropertyName(BoosterType type);  // such as "no_overcook"

    static AnalyticsEvent SoftPurchased(const SoftPackageInfo& package);

    // The share of the available upgrade levels that the player has bought, from 0 to 1.
    // `GetEfficiencyUpgradesPart` counts upgrades that save time, `GetMoneyUpgradesPart` those that earn more
    // money.
    static float GetEfficiencyUpgradesPart(const LevelId& level) { return GetUpgradesPart(level, true); }
    static float GetMoneyUpgradesPart(const LevelId& level) { return GetUpgradesPart(level, false); }

private:
    static float GetUpgradesPart(const LevelId& level, bool isEfficiency);
};

}  // namespace Zadodir
