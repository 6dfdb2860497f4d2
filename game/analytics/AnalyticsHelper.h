// How analytics names what players get.
#pragma once

#include "engine/core/OrderedMap.h"
#include "game/analytics/AnalyticsEvent.h"

namespace Zadodir {

struct AnalyticsHelper {
    using Properties = Engine::OrderedMap<std::string, AnalyticsEvent::Value>;

    // Adds up what is of one kind: "added_soft", "added_boosts_no_overcook" …; things of their own stand by name, with
    // commas between them.
    static void LogRewardToProps(Properties& properties, const std::vector<RewardItemInfo>& rewards);
};

}  // namespace Zadodir
