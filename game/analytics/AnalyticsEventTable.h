// All events that the game reports to analytics, with the properties of each in their order. Except in
// released builds, an event that differs from this table is logged as an error.
#pragma once

#include <string>

#include "framework/analytics/AnalyticsValue.h"

namespace Zadodir {

struct AnalyticsEventTable {
    // Returns the first difference between the event and the table; empty if there is none.
    static std::string Check(const std::string& eventName, const Tarvik::AnalyticsProperties& properties);
};

}  // namespace Zadodir
