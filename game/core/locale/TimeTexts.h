// The countdowns that the player reads: "1 d 5 h", "45 min 10 s", in the player's language.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

NAMED_ENUM(TimePrecision, Days = 0, Hours = 1, Minutes = 2, Seconds = 3)

// The largest part that isn't zero and those right below it, up to the first zero, at most `fieldsAmount` of
// them and none smaller than `precision`.
std::string GetTimeString(Tarvik::TimeDelta time, int fieldsAmount,
                          TimePrecision precision = TimePrecision::Seconds);

// The same as the localisation wants it: the id of the text and the numbers for its places.
struct TimeText {
    std::string Id;
    std::vector<int> Numbers;
    bool operator==(const TimeText&) const = default;
};
TimeText GetTimeText(Tarvik::TimeDelta time, int fieldsAmount,
                     TimePrecision precision = TimePrecision::Seconds);

}  // namespace Zadodir
