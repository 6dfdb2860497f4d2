/*
 * Checks that following a told date sets the server clock to it, and that saved dates move back
 * with it but not forward.
 */
#include "game/tools/ToldDate.h"

#include "engine/platform/Files.h"
#include "engine/time/Clock.h"
#include "services/ServerClock.h"
#include "services/cloud/local/CloudFolder.h"
#include "tests/support/PlainGame.h"

using Engine::DateTime;
using OfToldDates = PlainGame;

TEST_F(OfToldDates, ASaveMovesBackWithTheDateAndNeverAhead) {
    const std::string path = Folder / "save.json", never = R"("Never":"0001-01-01T00:00:00Z","Name":"Anna")";
    const DateTime last({.Year = 2026, .Month = 12, .Day = 26}), day({.Year = 2026, .Month = 12, .Day = 9}),
        year({.Year = 2027, .Month = 6, .Day = 1});
    Engine::Json clock;
    clock["last"] = last.Ticks();
    Services::CloudFolder::Write("clock", "servers", clock);
    Engine::FileSystem& files = Engine::FileSystem::Current();
    files.Write(path, R"({"Due":["2026-12-26T01:00:00Z"],)" + never + R"(,"checksum":5})");
    // The stored time is 26 December, so the first round goes back 17 days and takes the due date
    // with it. The second round reads the file the first one left, so the order counts.
    for (const DateTime told : {day, year}) {
        Engine::Clock::Current().SetUtc(told.Ticks());
        Zadodir::FollowToldDate();
        EXPECT_EQ(Services::ServerClock().Now(), told);
        EXPECT_EQ(files.Read(path), R"({"Due":["2026-12-09T01:00:00Z"],)" + never + "}");
    }
}
