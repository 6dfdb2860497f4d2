#include "game/core/time/StoredTime.h"

#include <gtest/gtest.h>

using Engine::DateTime;

TEST(AStoredTime, BeginsNowAtTheLatestAndKeepsItsLength) {
    const DateTime now({.Year = 2026}), future({.Year = 9999, .Month = 12, .Day = 31});
    DateTime begun = future, end = future + Engine::TicksPerHour;
    EXPECT_TRUE(Zadodir::KeepWithinTime(now, begun, end));
    EXPECT_EQ(begun, now);
    EXPECT_EQ(end, now + Engine::TicksPerHour);
    EXPECT_FALSE(Zadodir::KeepWithinTime(now, begun, end));

    begun = future, end = DateTime({.Year = 2025});
    EXPECT_TRUE(Zadodir::KeepWithinTime(now, begun, end));
    EXPECT_EQ(end, now) << "it is over";
}
