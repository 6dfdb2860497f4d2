#include "engine/core/DateTime.h"

#include <gtest/gtest.h>

#include "tests/support/Expect.h"

using namespace Engine;

TEST(DateTime, PartsAndTicksAgreeOverTheCalendar) {
    struct Row {
        DateParts Parts;
        int64_t Ticks;
        int DayOfWeek;
    };
    for (const Row& row : {Row{{1, 1, 1}, 0, 1},
                           {{1970, 1, 1}, 621'355'968'000'000'000, 4},
                           {{2000, 2, 29, 23, 59, 59, 9'999'999}, 630'874'655'999'999'999, 2},
                           {{9999, 12, 31, 23, 59, 59, 9'999'999}, 3'155'378'975'999'999'999, 5}}) {
        DateTime date(row.Parts);
        EXPECT_EQ(date.Ticks(), row.Ticks);
        EXPECT_EQ(DateTime(row.Ticks).Parts(), row.Parts);
        EXPECT_EQ(date.DayOfWeek(), row.DayOfWeek);
    }
    for (DateParts bad :
         {DateParts{2001, 2, 29}, {2001, 13, 1}, {0, 1, 1}, {2001, 1, 1, 24}, {10000, 1, 1}}) {
        ExpectError([&] { DateTime date(bad); }, "no date");
    }
}

TEST(DateTime, LeavingTheCalendarThrows) {
    DateTime last = DateTime({9999, 12, 31});
    EXPECT_EQ((last - TicksPerDay).Parts().Day, 30);
    EXPECT_THROW(last + TicksPerDay, Error);
    EXPECT_THROW(last + INT64_MAX, Error);
    EXPECT_THROW(DateTime() - 1, Error);
    EXPECT_THROW(DateTime::FromUnix(INT64_MAX), Error);
}

TEST(DateTime, UnixTimeRoundsDown) {
    EXPECT_EQ(DateTime::FromUnix(1'576'785'600), DateTime({2019, 12, 19, 20}));
    EXPECT_EQ((DateTime::FromUnix(0) - 1).ToUnix(), -1);
}

TEST(DateTime, PatternsWriteAndReadExactly) {
    DateTime date({2019, 2, 9, 20, 5, 0, 1'230'000});
    EXPECT_EQ(date.ToText("yyyy-MM-dd HH-mm"), "2019-02-09 20-05");
    EXPECT_EQ(date.ToText("d/M/yyyy H:mm:ss.fff"), "9/2/2019 20:05:00.123");

    DateTime read;
    EXPECT_TRUE(DateTime::TryParse("2019-02-09 20-05", "yyyy-MM-dd HH-mm", read));
    EXPECT_EQ(read, DateTime({2019, 2, 9, 20, 5}));
    EXPECT_TRUE(DateTime::TryParse("9/12/2019", "d/M/yyyy", read));
    for (const char* bad :
         {"2019-02-09 20:05", "2019-2-09 20-05", "2019-02-09 20-05 ", "2019-02-30 20-05", ""}) {
        EXPECT_FALSE(DateTime::TryParse(bad, "yyyy-MM-dd HH-mm", read)) << bad;
    }
}

TEST(DateTime, IsoTextsComeBackInUtc) {
    DateTime date({2026, 3, 8, 9, 5, 3, 2'500'000});
    EXPECT_EQ(date.ToIso(), "2026-03-08T09:05:03.25Z");
    EXPECT_EQ(DateTime({2026, 3, 8}).ToIso(), "2026-03-08T00:00:00Z");
    for (const char* text : {"2026-03-08T09:05:03.25Z", "2026-03-08T12:05:03.250+03:00",
                             "2026-03-08T04:35:03.25-0430", "2026-03-08T09:05:03.25000009"}) {
        DateTime read;
        EXPECT_TRUE(DateTime::TryParseIso(text, read)) << text;
        EXPECT_EQ(read, date) << text;
    }
    DateTime read;
    for (const char* bad :
         {"2026-03-08", "2026-03-08T09:05:03.Z", "2026-03-08T09:05:03Zx", "0001-01-01T00:00:00+01:00"}) {
        EXPECT_FALSE(DateTime::TryParseIso(bad, read)) << bad;
    }
}
