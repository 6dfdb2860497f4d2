#include "services/ServerClock.h"

#include <cmath>

#include "engine/time/Clock.h"
#include "tests/support/PlainGame.h"

using Engine::DateTime;
using Engine::TicksPerHour;

namespace {

const DateTime Begin({.Year = 2026, .Month = 6, .Day = 9, .Hour = 10});
constexpr int Year1970 = -494434;  // hours after Begin

int HoursAt(Services::ServerClock& clock) {
    return static_cast<int>(std::lround(static_cast<double>(clock.Now() - Begin) / TicksPerHour));
}

}  // namespace

TEST(AServerClock, NeverGoesBackWhateverTheDeviceSays) {
    struct Start {
        int Device, Servers;  // hours after Begin
    };
    struct Course {
        const char* What;
        std::vector<Start> Starts;  // each game runs for an hour
    };
    for (const Course& course : {
             Course{"right all the time", {{0, 0}, {1, 1}, {24, 24}}},
             {"a day ahead for one start", {{0, 0}, {24, 24}, {2, 25}, {5, 28}, {30, 30}}},
             {"a year ahead for two", {{0, 0}, {8760, 8760}, {8770, 8770}, {2, 8771}, {50, 8819}}},
             {"a day back for one", {{0, 0}, {-24, 1}, {3, 3}}},
             {"a day back for good", {{0, 0}, {-24, 1}, {-20, 5}, {0, 25}}},
             {"an empty battery", {{0, 0}, {Year1970, 1}, {Year1970, 2}, {5, 5}}},
             {"ahead, empty, back and right", {{0, 0}, {100, 100}, {Year1970, 101}, {-9, 102}, {3, 114}}},
             {"some hours ahead, years back and right", {{0, 0}, {9, 9}, {-40000, 10}, {4, 11}, {5, 12}}},
         }) {
        const TempFolder folder;
        for (const Start& start : course.Starts) {
            Engine::Runtime game({.Headless = true,
                                  .UtcStartTicks = (Begin + start.Device * TicksPerHour).Ticks(),
                                  .DataFolder = folder.Path});
            Services::ServerClock clock;
            EXPECT_EQ(HoursAt(clock), start.Servers) << course.What << ", " << start.Device;
            game.Frame(3600);
            EXPECT_EQ(HoursAt(clock), start.Servers + 1) << course.What << ", " << start.Device;
        }
    }
}

using OfServerClocks = PlainGame;

TEST_F(OfServerClocks, ShareTheTimeAndIgnoreChangesOfTheDate) {
    Services::ServerClock anna, ben;
    const int start = HoursAt(anna);
    EXPECT_EQ(HoursAt(ben), start);
    anna.Pass(5 * 3600);
    EXPECT_EQ(HoursAt(ben), start + 5);
    for (const int days : {300, -600}) {
        Engine::Clock::Current().SetUtc(Engine::Clock::Current().UtcTicks() + days * Engine::TicksPerDay);
        EXPECT_EQ(HoursAt(anna), start + 5);
    }
    Game.Frame(3600);
    EXPECT_EQ(HoursAt(ben), start + 6);
}

TEST_F(OfServerClocks, IgnoreTheDateAtANewStartToo) {
    Engine::Clock real;  // isn't scripted, unlike the game's
    const DateTime start = Services::ServerClock().Now();
    for (const int days : {300, -600}) {
        real.SetUtc(real.UtcTicks() + days * Engine::TicksPerDay);
        EXPECT_NEAR(static_cast<double>(Services::ServerClock().Now() - start), 0, Engine::TicksPerMinute);
    }
}
