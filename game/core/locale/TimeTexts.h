// Texts of countdowns, such as "1 d 5 h" or "45 min 10 s", in the player's language.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

NAMED_ENUM(TimePrecision, Days = 0, Hours = 1, Minutes = 2, Seconds = 3)

// Shows the largest unit that isn't zero and the next ones, up to the first zero: at most `fieldsAmount` units, none
// smaller than `precision`.
std::string GetTimeString(Tarvik::TimeDelta time, int fieldsAmount,
                          TimePrecision precision = TimePrecision::Seconds);

// The text id of a countdown, and the numbers to insert.
struct TimeText {
    std::string Id;
    std::vector<int> Numbers;
    bool operator==(const TimeText&) const = default;
};
TimeText GetTimeText(Tarvik::TimeDelta time, int fieldsAmount,
                     TimePrecision precision = TimePrecision::Seconds);

}  // namespace Zadodir
