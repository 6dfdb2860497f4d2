/*
 * Values are turned from config text into enumerations and vanity items and back, with PlainGame's
 * console showing which inputs are reported. Expect runs the same checks for each enumeration and
 * leaves the console empty for the next. The second test covers item ids and player looks, both as
 * joined text and as JSON.
 */
#include <gtest/gtest.h>

#include "engine/data/JsonRecord.h"
#include "framework/serializer/ConfigValue.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/meta/events/tournaments/TournamentTarget.h"
#include "game/meta/shop/ShopTypes.h"
#include "game/meta/vanity/VanityItemId.h"
#include "game/room/RoomTypes.h"
#include "tests/support/PlainGame.h"

using namespace Zadodir;

namespace {

struct ConfigTexts : PlainGame {
    // Checks how a known name, an unknown one and an empty text are read, and how the known value is written.
    template <class E>
    void Expect(std::string_view text, E value, E unknown, E empty, std::string_view written) {
        // The known and the empty text must be read silently, so they come before the unknown one,
        // which has to add exactly one line.
        EXPECT_EQ(Tarvik::ParseValue<E>(text), value) << text;
        EXPECT_EQ(Tarvik::ParseValue<E>(""), empty) << text;
        EXPECT_EQ(Tarvik::SerializeValue(value), written);
        EXPECT_TRUE(Console.Lines().empty()) << text;
        EXPECT_EQ(Tarvik::ParseValue<E>("odd"), unknown) << text;
        EXPECT_EQ(Console.Lines().size(), 1u) << text;
        Console.Clear();
    }
};

}  // namespace

TEST_F(ConfigTexts, OfEnumerationsHaveTheirOwnDefaults) {
    // Reading ignores case, while writing uses the one spelling set for the value.
    Expect("visitors", LevelType::Visitors, LevelType::Time, LevelType::Time, "Visitors");
    Expect("hard", DifficultyGrade::Hard, DifficultyGrade::Easy, DifficultyGrade::Normal, "Hard");
    // Unknown and empty texts can have different defaults: here an odd name gives Unknown, but a
    // missing one gives burn.
    Expect("Trash", LevelLimitType::trash, LevelLimitType::Unknown, LevelLimitType::burn, "trash");
    Expect("right", CharacterPosition::Right, CharacterPosition::None, CharacterPosition::Left, "Right");
    Expect("combo", TournamentTarget::Combo, TournamentTarget::Unknown, TournamentTarget::Unknown, "combo");
    // ReadEnum gives the same fallback but must not write to the console, because the next Expect
    // requires it to be empty.
    EXPECT_EQ(Engine::ReadEnum<TournamentTarget>("odd"), TournamentTarget::Unknown);
    Expect("Best", LabelType::Best, LabelType::Nothing, LabelType::Nothing, "best");
    Expect("tournaments", EventType::Tournaments, EventType::Unknown, EventType::StarTournament,
           "tournaments");
    Expect("Burnt", CookingState::Burnt, CookingState::Raw, CookingState::Raw, "Burnt");
}

TEST_F(ConfigTexts, NameAvatarsFramesAndLooks) {
    using enum VanityItemAppearanceType;
    VanityItemId cook{Animated, "cook", VanityItemType::Frame};
    EXPECT_EQ(Tarvik::SerializeValue(cook), "Animated;cook");
    // Parts after the second are ignored. The ids compare equal although one is a Frame and the
    // other an Avatar, so ItemType doesn't count in the comparison.
    VanityItemId read = Tarvik::ParseValue<VanityItemId>("animated;cook;more");
    EXPECT_EQ(read, cook);
    EXPECT_EQ(read.ItemType, VanityItemType::Avatar) << "the text doesn't say it";
    // No text, no separator and no name after the separator each give an invalid id, without a
    // report.
    for (const char* text : {"", "mirvette", "Default;"})
        EXPECT_FALSE(Tarvik::ParseValue<VanityItemId>(text).IsValid());
    EXPECT_TRUE(Console.Lines().empty());
    // With a name but no type the id is still usable as Default, though this is reported.
    EXPECT_EQ(Tarvik::ParseValue<VanityItemId>(";cook"), (VanityItemId{Default, "cook"}));
    EXPECT_EQ(Console.Lines().size(), 1u);

    PlayerAppearanceInfo look{{FbPhoto, "https://a/b"}, VanityItemId::DefaultFrame};
    // Avatar and frame are joined by two semicolons, and a photo is written as its bare address.
    // When read, a missing frame becomes the default one and anything after the frame is dropped.
    EXPECT_EQ(look.ToString(), "https://a/b;;Default;empty");
    for (const char* text : {"https://a/b;;Default;empty", "https://a/b", "https://a/b;;Default;empty;;x"}) {
        EXPECT_EQ(PlayerAppearanceInfo::FromString(text).Avatar, look.Avatar) << text;
        EXPECT_EQ(PlayerAppearanceInfo::FromString(text).Frame, look.Frame) << text;
    }

    Engine::Json json = Engine::WriteJson(look);
    // Unlike the text form, JSON keeps the ItemType.
    EXPECT_EQ(json.Find("Frame")->ToText(), R"({"Type":"Default","Name":"empty","ItemType":"Frame"})");
    PlayerAppearanceInfo loaded;
    Engine::ReadJson(json, loaded);
    EXPECT_EQ(loaded.Avatar, look.Avatar);
}
