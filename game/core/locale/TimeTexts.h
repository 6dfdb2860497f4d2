// Texts of countdowns, such as "1d 5h" or "45m 10s", in the player's language.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

NAMED_ENUM(TimePrecision, Days = 0, Hours = 1, Minutes = 2, Seconds = 3)

// Shows the largest unit that isn't zero, even if it is smaller than `precision`. Smaller units follow until
// one of them is zero, down to `precision`. At most `fieldsAmount` units are shown.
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
