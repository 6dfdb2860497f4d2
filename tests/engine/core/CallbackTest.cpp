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

namespace {

struct Dish : Referable {
    int Served = 0;
    void Serve() { ++Served; }
    virtual void Cool() { Served = -1; }
};
struct Soup : Dish {
    int Stirred = 0;
    void Stir() { ++Stirred; }
    void Cool() override { Served += 10; }
};

}  // namespace

TEST(Listeners, KnowAMethodByWhicheverClassNamesIt) {
    Soup soup;
    Dish& dish = soup;
    Listeners<> listeners;
    listeners.Add({&soup, &Soup::Serve});
    listeners.Add({&dish, &Dish::Serve});
    listeners.Add({&dish, &Dish::Cool});
    listeners.Add({&soup, &Soup::Cool});
    listeners.Add({&soup, &Soup::Stir});
    listeners.Fire();
    EXPECT_EQ(soup.Served, 11);
    EXPECT_EQ(soup.Stirred, 1);
    listeners.Remove({&dish, &Dish::Serve});
    listeners.Remove({&dish, &Dish::Cool});
    listeners.Fire();
    EXPECT_EQ(soup.Served, 11);
    EXPECT_EQ(soup.Stirred, 2);
}

TEST(Listeners, MayBeChangedByWhatASweepFrees) {
    Listeners<> listeners;
    Dish stays;
    Referable first, second;
    auto unsubscribe = [&](void*) {
        listeners.Remove({&stays, &Dish::Serve});
        for (int i = 0; i < 20; ++i) listeners.Add(Callback<>([&] { stays.Served += 100; }));
    };
    Callback<> held(&first, [gone = std::shared_ptr<void>(&first, unsubscribe)] {});
    listeners.Add(held);
    listeners.Add({&stays, &Dish::Serve});
    listeners.Remove(held);
    held = {};
    EXPECT_EQ(listeners.Sweep(), 0u);
    listeners.Fire();
    EXPECT_EQ(stays.Served, 2000);
}
