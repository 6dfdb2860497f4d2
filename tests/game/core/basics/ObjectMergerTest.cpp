/*
 * Checks that two objects of one type merge field by field: a value set in the second replaces
 * that of the first, and an unset one leaves it alone. The fields are found through Describe, and
 * the outcome can also be printed as a table.
 */
#include "game/core/basics/ObjectMerger.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "framework/utils/TimeDelta.h"

using namespace Zadodir;

namespace {

// Each default but that of the flag is a value that means "unset", so zero remains an ordinary
// value: the zeros in "all" replace the 1 and 2 of "main".
struct Tuning {
    float Speed = NAN;
    int32_t Count = INT32_MIN;
    std::string Name;
    Tarvik::TimeDelta Time = Tarvik::TimeDelta::FromSpan(INT64_MIN);
    bool IsOn = false;

    static void Describe(Engine::Fields<Tuning>& f) {
        f.Value("speed", &Tuning::Speed);
        f.Value("count", &Tuning::Count);
        f.Value("name", &Tuning::Name);
        f.Value("time", &Tuning::Time);
        f.Value("is_on", &Tuning::IsOn);
    }
};

}  // namespace

TEST(ObjectMergerTest, WhatTheSecondSetsCounts) {
    Engine::Runtime game{{.Headless = true}};
    Engine::ConsoleCapture console;
    Tuning main{1, 2, "main", Tarvik::TimeDelta::FromSec(3), true}, none,
        all{0, 0, "own", Tarvik::TimeDelta::Zero, false};
    // Infinity must count as unset just like NaN, so the speed of "main" stays.
    none.Speed = INFINITY;
    const Tuning same = *ObjectMerger<Tuning>(&main, &none).Result;
    EXPECT_EQ(std::tie(same.Speed, same.Count, same.Name, same.Time),
              std::tie(main.Speed, main.Count, main.Name, main.Time));
    const Tuning own = *ObjectMerger<Tuning>(&main, &all).Result;
    EXPECT_EQ(std::tie(own.Speed, own.Count, own.Name, own.Time),
              std::tie(all.Speed, all.Count, all.Name, all.Time));
    EXPECT_TRUE(own.IsOn) << "flags can't say that they are unset";

    EXPECT_TRUE(console.Has("unsupported type"));

    // Without a main object there is no result, even if the second one is complete.
    EXPECT_FALSE(ObjectMerger<Tuning>(nullptr, &all).Result);
    const std::string table = ObjectMerger<Tuning>(&main, &none).ToString();
    // In the row for count the 2 appears twice, and a dash marks the object that leaves it unset.
    EXPECT_NE(table.find("count                          2          2          -         \n"), table.npos)
        << table;
}
