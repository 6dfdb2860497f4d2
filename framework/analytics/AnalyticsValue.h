// The values that properties of analytics events and of the player can have.
#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "engine/platform/Json.h"

namespace Tarvik {

using AnalyticsValue = std::variant<std::string, int32_t, float, bool, std::vector<std::string>>;
using AnalyticsProperties = Engine::OrderedMap<std::string, AnalyticsValue>;

Engine::Json ToJson(const AnalyticsValue& value);
std::string ToText(const AnalyticsValue& value);

}  // namespace Tarvik
