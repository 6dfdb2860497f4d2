#include "game/core/locale/TimeTexts.h"

#include <gtest/gtest.h>

using namespace Zadodir;
using Tarvik::TimeDelta;

TEST(TimeTexts, ShowTheLargestPartsThatCount) {
    using enum TimePrecision;
    struct {
        TimeDelta Time;
        int Fields;
        TimePrecision Precision;
        TimeText Text;
    } cases[] = {
        {TimeDelta::FromValues(1, 5, 30, 0), 2, Seconds, {"UI.Time.HoursDays", {1, 5}}},
        {TimeDelta::FromValues(1, 0, 30, 0), 2, Seconds, {"UI.Time.Days", {1}}},
        {TimeDelta::FromValues(0, 0, 45, 10), 2, Seconds, {"UI.Time.SecondsMinutes", {45, 10}}},
        {TimeDelta::FromValues(0, 2, 59, 59.9f), 1, Seconds, {"UI.Time.Hours", {2}}},
        {TimeDelta::FromValues(0, 0, 3, 20), 2, Hours, {"UI.Time.Minutes", {3}}},
        {TimeDelta::FromValues(1, 2, 3, 4), 4, Minutes, {"UI.Time.MinutesHoursDays", {1, 2, 3}}},
        {TimeDelta::FromValues(1, 2, 3, 4), 4, Seconds, {"UI.Time.SecondsMinutesHoursDays", {1, 2, 3, 4}}},
        {TimeDelta::Zero, 2, Seconds, {"UI.Time.Seconds", {0}}},
        {TimeDelta::FromSec(-90), 2, Seconds, {"UI.Time.Seconds", {-30}}}};
    for (const auto& [time, fields, precision, text] : cases) {
        TimeText given = GetTimeText(time, fields, precision);
        EXPECT_EQ(given.Id, text.Id);
        EXPECT_EQ(given.Numbers, text.Numbers) << text.Id;
    }
}
