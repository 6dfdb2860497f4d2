// Something that players do, as the analytics service is to hear of it. GameAnalytics sends it on.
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
    Properties EventProperties;           // in this order
    std::vector<RewardItemInfo> Rewards;  // what the player got with it
    Properties PropertiesAfterRewards;    // what is there already stays
};

// Real money was paid.
struct AnalyticsRevenue {
    std::string ProductId;
    int32_t Quantity = 1;
    float Price = 0;
    bool IsVerified = false;
};

// Something that the service is to know of the player from now on.
struct AnalyticsUserProperty {
    std::string Name;
    AnalyticsEvent::Value Value;
};

}  // namespace Zadodir
