#include "engine/core/Hash.h"

#include <gtest/gtest.h>

using namespace Engine;

// Players' saves hold results of HashOf.
TEST(Hash, StaysWhatItWasInEveryVersion) {
    EXPECT_EQ(HashOf(""), 0xcbf29ce484222325u);
    EXPECT_EQ(HashOf("foobar"), 0x85944171f73967e8u);
    EXPECT_EQ(HashOf("bar", HashOf("foo")), HashOf("foobar"));
    EXPECT_EQ(HashOf("\xC3\xA4"), 0x0ac21207b7181582u);
}
