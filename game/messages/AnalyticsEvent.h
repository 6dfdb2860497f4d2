// Events that `GameAnalytics` passes on to the analytics service.
//
//     EventManager::Fire(AnalyticsEvent{"vanity_item_removed", {{"type", "frame"}, {"item_id", id.ToString()}}});
#pragma once

#include <utility>

#include "framework/analytics/AnalyticsValue.h"
#include "game/core/basics/RewardItemInfo.h"

namespace Zadodir {

struct AnalyticsEvent {
    using Value = Tarvik::AnalyticsValue;
    using Properties = std::vector<std::pair<std::string, Value>>;

    std::string EventName;
    Properties EventProperties;  // sent in this order
    std::vector<RewardItemInfo> Rewards;
    // Added last, without replacing properties of the same name.
    Properties PropertiesAfterRewards;
};

struct AnalyticsRevenue {
    std::string ProductId;
    int32_t Quantity = 1;
    float Price = 0;
    bool IsVerified = false;
};

struct AnalyticsUserProperty {
    std::string Name;
    AnalyticsEvent::Value Value;
};

}  // namespace Zadodir
