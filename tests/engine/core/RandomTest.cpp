#include <gtest/gtest.h>

#include "tests/support/ScriptedRandom.h"

using namespace Engine;

TEST(Random, BothEndsOfARangeAreWhereTheyBelong) {
    ScriptedRandom random{0, 1, 0, 0.999, 1, 0.5, 1};
    EXPECT_EQ(random.Float(-0.1f, 0.7f), -0.1f);
    EXPECT_EQ(random.Float(-0.1f, 0.7f), 0.7f);
    EXPECT_EQ(random.Int(3, 6), 3);
    EXPECT_EQ(random.Int(3, 6), 5);
    EXPECT_EQ(random.Int(3, 6), 5);
    EXPECT_EQ(random.Int(3, 3), 3);
    EXPECT_EQ(random.Int(INT32_MIN, INT32_MAX), INT32_MAX - 1);
}

TEST(Random, ASeedRepeatsAndAllValuesComeEquallyOften) {
    Random a(7), b(7), c(8);
    int counts[5] = {};
    int same = 0;
    for (int i = 0; i < 50'000; i++) {
        int drawn = a.Int(0, 5);
        counts[drawn]++;
        ASSERT_EQ(drawn, b.Int(0, 5));
        same += drawn == c.Int(0, 5);
    }
    for (int count : counts) EXPECT_NEAR(count, 10'000, 500);
    EXPECT_NEAR(same, 10'000, 500);
}
