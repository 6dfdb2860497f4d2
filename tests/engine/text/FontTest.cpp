/*
 * Checks how fonts are loaded from their files, how a missing character is looked for in the
 * fallbacks, and how a distance field measures shapes. The font tests register small font files
 * with a headless runtime and then fetch the fonts by name from its assets. The distance field
 * needs no runtime, as it is drawn from plain contours.
 */
#include "engine/text/Font.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "engine/text/DistanceField.h"
#include "tests/support/TestFonts.h"

using namespace Engine;

TEST(Font, DamagedAndMissingFilesLeaveTheRestAtWork) {
    Runtime game{{.Headless = true}};
    ConsoleCapture lines;
    AddTestFonts({{"broken.woff", "wOFFnonsense"},
                  {"Patched.font", "files=[broken letters] face=7"},
                  {"Wrong.font", "files=[leters] fallbacks=[Main] size=3"}});

    auto patched = Assets::Current().Find<Font>("Patched");
    EXPECT_FLOAT_EQ(patched->Find('a').Advance, 0.5f);
    // A second lookup in the same font must not report the broken file again: the count below is
    // still one.
    patched->Find('b');
    ASSERT_EQ(lines.Count(ConsoleLevel::Error), 1);
    EXPECT_TRUE(lines.Has("broken"));

    lines.Clear();
    auto wrong = Assets::Current().Find<Font>("Wrong");
    EXPECT_TRUE(lines.Has("there is no font file \"leters\"; did you mean \"letters\"?"));
    EXPECT_TRUE(lines.Has("size"));
    EXPECT_FLOAT_EQ(wrong->Find('a').Advance, 0.5f);  // the glyph comes from the fallback
    EXPECT_FALSE(wrong->Has('a'));
}

TEST(Font, FirstFallbackThatHasACharacterGivesIt) {
    Runtime game{{.Headless = true}};
    AddTestFonts({{"Bare.font", "fallbacks=[Main Other]"}});
    auto main = Assets::Current().Find<Font>("Main"), other = Assets::Current().Find<Font>("Other");
    auto bare = Assets::Current().Find<Font>("Bare");
    // Equal addresses show which font the glyph was taken from; `Main` stands first in the list.
    EXPECT_EQ(&bare->Find(U'餐'), &main->Find(U'餐'));

    Font::List order = bare->Fallbacks();
    std::reverse(order.begin(), order.end());
    uint32_t changes = Font::Changes();
    bare->SetFallbacks(order);
    EXPECT_NE(Font::Changes(), changes);
    EXPECT_EQ(&bare->Find(U'餐'), &other->Find(U'餐'));
    EXPECT_EQ(bare->Find(0x10FFFF).Character, 0u);  // no font has it: a box
}

TEST(Font, FallbacksOutliveACleanUp) {
    Runtime game{{.Headless = true}};
    AddTestFonts({{"Bare.font", "fallbacks=[Other]"}});
    auto bare = Assets::Current().Find<Font>("Bare");
    EXPECT_EQ(bare->Find(U'餐').Character, U'餐');
    Assets::Current().FreeUnused();
    EXPECT_EQ(bare->Find(U'餐').Character, U'餐') << "nobody else holds the other font";
}

TEST(Font, CorrectedPlacesCanBeUndone) {
    Runtime game{{.Headless = true}};
    AddTestFonts();
    auto font = Assets::Current().Find<Font>("Main");
    // Offsets are given in hundredths of the font size: 10 comes back as 0.1.
    font->SetGlyphOffset('a', {10, -5});
    EXPECT_EQ(font->Find('a').Offset, Vec2(0.1f, -0.05f));
    font->ClearGlyphOffsets();
    EXPECT_EQ(font->Find('a').Offset, Vec2());
}

TEST(DistanceField, CountsFromTheOuterEdgeOfOverlappingShapes) {
    auto box = [](float left, float bottom, float right, float top) {
        return Contour{{left, bottom}, {right, bottom}, {right, top}, {left, top}};
    };
    Contour hole = box(44, 24, 56, 36);
    // The boxes run counterclockwise; running the other way is what makes this one a hole.
    std::reverse(hole.begin(), hole.end());
    std::vector<uint8_t> field =
        DistanceField::Draw({box(20, 20, 40, 40), box(30, 20, 60, 40), box(22, 22, 34, 38), hole}, 80, 60);
    auto at = [&](int x, int y) { return field[y * 80 + x]; };
    auto value = [](float distance) {
        return static_cast<uint8_t>(DistanceField::ValueAt(distance) * 255 + 0.5f);
    };

    // Distances are measured from the middle of a pixel: row 21 lies at 21.5, so 1.5 above the
    // edge at 20.
    EXPECT_EQ(at(30, 21), value(1.5f));  // edges that lie inside another shape don't count
    // The top edge is only 9.5 away, so the byte must be the same for 9.5 and for 20.
    EXPECT_EQ(at(30, 30), value(20));
    EXPECT_EQ(at(17, 30), value(-2.5f));
    EXPECT_EQ(at(10, 30), value(-9.5f));
    EXPECT_EQ(at(50, 30), value(-5.5f));  // the place lies in the hole
    EXPECT_EQ(at(62, 42), value(-std::sqrt(2 * 2.5f * 2.5f)));
    EXPECT_EQ(at(79, 59), 0);
}
