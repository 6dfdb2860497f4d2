/*
 * Checks how a level id is read from text, written back, judged valid and stored in JSON. Reading
 * is lenient and puts defaults in place of bad parts, while writing gives "Unknown" for an id that
 * names no real level. The same text form serves as the key of saved maps, so reading and writing
 * have to agree.
 */
#include "game/core/basics/LevelId.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/data/JsonRecord.h"
#include "engine/platform/Console.h"
#include "framework/serializer/ConfigValue.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;
using enum LevelHandlerType;

// The third part may be a name or a number: both "prestige" and 2 are understood, whereas "odd"
// falls back to the default type. A fourth part is ignored and an unreadable number becomes 0.
// Without a comma the whole id is empty. A negative number or a missing name is kept when read but
// written as "Unknown".
TEST(LevelIds, AreReadFromWhateverIsThere) {
    struct {
        const char* Text;
        LevelId Level;
        const char* Written;
    } cases[] = {{"Daybreak,3", {"Daybreak", 3}, "Daybreak,3"},
                 {"Daybreak,3,prestige,x", {"Daybreak", 3, Prestige}, "Daybreak,3,Prestige"},
                 {"Daybreak,+3,2", {"Daybreak", 3, Strike}, "Daybreak,3,Strike"},
                 {"Daybreak, 3 ,odd", {"Daybreak", 3}, "Daybreak,3"},
                 {"Daybreak,x", {"Daybreak", 0}, "Daybreak,0"},
                 {"k,-3", {"k", -3}, "Unknown"},
                 {",5", {"", 5}, "Unknown"},
                 {"Daybreak", LevelId::Empty, "Unknown"},
                 {"", LevelId::Empty, "Unknown"}};
    for (const auto& [text, level, written] : cases) {
        EXPECT_EQ(Tarvik::ParseValue<LevelId>(text), level) << text;
        EXPECT_EQ(level.ToString(), written) << text;
    }
    // Levels count from 0 in the id and from 1 for the player.
    EXPECT_EQ(LevelId("k", 0).ToStartLevelString(), "Scene 1");
    EXPECT_EQ(LevelId("k", -1).RestaurantName(), "");
}

// The flag decides only whether an invalid id is reported, not what is returned. Level 0 is valid
// and -1 is not.
TEST(LevelIds, ComplainOnlyWhenAsked) {
    TempFolder folder;
    Engine::Runtime game{{.Headless = true, .DataFolder = folder.Path}};
    Engine::ConsoleCapture console;
    EXPECT_TRUE(LevelId::CheckLevelValid({"k", 0}, true));
    EXPECT_FALSE(LevelId::CheckLevelValid({"k", -1}, false));
    EXPECT_TRUE(console.Lines().empty());
    EXPECT_FALSE(LevelId::CheckLevelValid({"k", -1}, true));
    EXPECT_TRUE(console.Has("level id \"Unknown\" is null or invalid"));
}

TEST(LevelIds, AreKeysAndMembersOfSavedStates) {
    struct Saved {
        LevelId Last;
        KitchenId Kitchen;
        Engine::OrderedMap<LevelId, int32_t> Attempts;
        static void Describe(Engine::Fields<Saved>& f) {
            f.Value("last", &Saved::Last);
            f.Value("kitchen", &Saved::Kitchen);
            f.Value("attempts", &Saved::Attempts);
        }
    };
    // As a member, a level id becomes an object with the field "level", but as a map key it is the
    // plain text. The type is part of the key, so "k,2" and "k,2,Prestige" count their attempts
    // separately.
    Saved saved{{"k", 2, Prestige}, {"k"}, {}}, read;
    saved.Attempts[{"k", 2}] = 1;
    saved.Attempts[{"k", 2, Prestige}] = 4;
    Engine::Json json = Engine::WriteJson(saved);
    EXPECT_EQ(json.ToText(),
              R"({"last":{"level":"k,2,Prestige"},"kitchen":"k","attempts":{"k,2":1,"k,2,Prestige":4}})");
    Engine::ReadJson(json, read);
    EXPECT_EQ(read.Last, saved.Last);
    EXPECT_EQ(*read.Attempts.Find({"k", 2, Prestige}), 4);
}
