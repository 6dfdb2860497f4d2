// All events that the analytics service knows, with the properties of each in their order. Except in released
// builds, an event that differs from this table is an error.
#pragma once

#include <string>

#include "framework/analytics/AnalyticsValue.h"

namespace Zadodir {

struct AnalyticsEventTable {
    // Describes what is wrong with the event; empty if it is correct.
    static std::string Check(const std::string& eventName, const Tarvik::AnalyticsProperties& properties);
};

}  // namespace Zadodir
