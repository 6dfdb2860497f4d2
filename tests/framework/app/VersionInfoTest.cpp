/*
 * Checks that version texts, packed numbers and ordering agree with each other.
 */
#include "framework/app/VersionInfo.h"

#include <gtest/gtest.h>

using Tarvik::VersionInfo;

TEST(VersionInfo, IsReadFromTextsAndNumbers) {
    for (auto [text, number] : {std::pair("1.2.6.5", 102006005),
                                {"1.2.6", 102006000},
                                {"1.2.6.x", 102006000},
                                {"1.2.6.5.4", 102006000}}) {
        ASSERT_TRUE(VersionInfo::FromString(text)) << text;
        EXPECT_EQ(VersionInfo::FromString(text)->ClientUniqueVer(), number) << text;
    }
    // The first three parts are required and must be numbers.
    for (const char* none : {"", "1.2", "1.x.6", "1..6.5"})
        EXPECT_FALSE(VersionInfo::FromString(none)) << none;

    VersionInfo version = VersionInfo::FromUniqueVersion(102006005);
    EXPECT_EQ(version.NextClientVerString(), "1.2.6.5");
    EXPECT_EQ(version.ClientShortVerString(), "1.2.6");
    EXPECT_EQ(version.ToUniqueVersion(true, true, false, false), 102000000);
    EXPECT_LT(version, VersionInfo(1, 2, 6, 6));
}
