#include "engine/core/Callback.h"

#include <gtest/gtest.h>

using namespace Engine;

TEST(Callback, MayBeReplacedByItsOwnCall) {
    Referable owner;
    auto held = std::make_shared<int>();
    std::weak_ptr<int> seen = held;
    Callback<> onFinish;
    bool wasThere = false;
    onFinish = Callback<>(&owner, [&, held = std::move(held)] {
        onFinish = {};
        wasThere = !seen.expired();
    });
    onFinish();
    EXPECT_TRUE(wasThere);
    EXPECT_TRUE(seen.expired());
}
