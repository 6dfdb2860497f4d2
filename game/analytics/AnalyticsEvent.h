// Something that players do, as the analytics service is to hear of it. Whoever sends it listens to this event; until
// somebody does, it goes nowhere.
//
//     EventManager::Fire(AnalyticsEvent{"vanity_item_removed", {{"type", "frame"}, {"item_id", id.ToString()}}});
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "game/meta/rewards/RewardItemInfo.h"

namespace Zadodir {

struct AnalyticsEvent {
    using Value = std::variant<std::string, int32_t, float, bool>;

    std::string EventName;
    std::vector<std::pair<std::string, Value>> EventProperties;  // in this order
    std::vector<RewardItemInfo> Rewards;                         // what the player got with it
};

// Something that the service is to know of the player from now on.
struct AnalyticsUserProperty {
    std::string Name;
    AnalyticsEvent::Value Value;
};

}  // namespace Zadodir
