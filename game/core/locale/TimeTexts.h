// Writes lengths of time, such as "1d 5h" or "45m 10s", in the player's language.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

NAMED_ENUM(TimePrecision, Days = 0, Hours = 1, Minutes = 2, Seconds = 3)

// At most `fieldsAmount` units, beginning with the largest that isn't zero. A unit smaller than `precision`
// is only shown alone.
std::string GetTimeString(Tarvik::TimeDelta time, int fieldsAmount,
                          TimePrecision precision = TimePrecision::Seconds);

struct TimeText {
    std::string Id;
    std::vector<int> Numbers;
    bool operator==(const TimeText&) const = default;
};
TimeText GetTimeText(Tarvik::TimeDelta time, int fieldsAmount,
                     TimePrecision precision = TimePrecision::Seconds);

}  // namespace Zadodir
