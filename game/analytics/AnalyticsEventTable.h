// All events that the analytics service knows, with their properties in order. What is told otherwise is an error in
// every build but the players'.
#pragma once

#include <string>

#include "framework/analytics/AnalyticsValue.h"

namespace Zadodir {

struct AnalyticsEventTable {
    // What is wrong with this event; empty when it is as it should be.
    static std::string Check(const std::string& eventName, const Tarvik::AnalyticsProperties& properties);
};

}  // namespace Zadodir
