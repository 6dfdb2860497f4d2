/*
 * Checks what a text component draws and when it has to be laid out again. Changes of the text,
 * its font or its material end up in the vertices of `GetGeometry`, four for each quad, and the
 * tests read positions and colours from there. Only `Rebuild` marks a change as dealt with.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/text/Text.h"
#include "engine/text/TextAnimator.h"
#include "tests/support/TestFonts.h"

using namespace Engine;

namespace {

// Latin letters of size 10 are 5 wide.
class OfText : public testing::Test {
protected:
    // Declared before `Words`, so that it is destroyed after it.
    Runtime Game{{.Headless = true}};
    Ref<Text> Words;

    void SetUp() override {
        AddTestFonts({{"Bare.font", "fallbacks=[Main Other]"}});
        Words = &Object::Create("words")->Add<Text>();
        Words->SetSize(10);
    }
    Vec2 Middle() {
        Bounds bounds = Words->WorldBounds();
        return bounds.Center.XY();
    }
};

}  // namespace

TEST_F(OfText, StandsInItsRectangleOrRoundItsPlace) {
    Words->SetText("HHH");
    Words->Owner().SetPosition({100, 50});
    EXPECT_NEAR(Middle().X, 100, 0.2f);
    EXPECT_NEAR(Middle().Y, 50, 0.2f);
    Words->SetAlignment(Alignment::Left);
    // Three letters are 15 wide: they begin at 100, so their middle is 7.5 further right.
    EXPECT_NEAR(Middle().X, 107.5f, 0.2f);

    Words->Owner().MakeRect();
    Words->Owner().SetSize({60, 30});
    // The rectangle reaches from 70 to 130 and from 35 to 65. Left aligned, the middle is at 70 +
    // 7.5; at the top right it is at 130 - 7.5, and half a line of 12 below 65.
    EXPECT_NEAR(Middle().X, 77.5f, 0.2f);
    Words->SetAlignment(Alignment::TopRight);
    EXPECT_NEAR(Middle().X, 122.5f, 0.2f);
    EXPECT_NEAR(Middle().Y, 65 - 6, 0.2f);
}

TEST_F(OfText, DrawsShadowsThenOutlinesThenLetters) {
    auto look = std::make_shared<FontMaterial>();
    look->Outline = 10;
    look->OutlineColor = {1, 0, 0, 1};
    look->Shadow = {0, -10};
    look->ShadowColor = {0, 0, 1, 1};
    look->ShadowSoftness = 5;
    Words->SetMaterial(look);
    Words->SetColor({0, 1, 0, 1});
    Words->SetText("a<color=#ffffff>b</color>");

    const Geometry& geometry = Words->GetGeometry();
    // Two letters in three layers make six quads. Quads 0 and 1 are the shadows, 2 and 3 the
    // outlines, 4 and 5 the letters.
    ASSERT_EQ(geometry.Vertices.size(), 24u);
    EXPECT_EQ(geometry.Parts.size(), 1u);
    // The colour tag reaches only the letter itself; its shadow and outline keep the colours of
    // the material.
    const Color colors[] = {{0, 0, 1, 1}, {0, 0, 1, 1}, {1, 0, 0, 1},
                            {1, 0, 0, 1}, {0, 1, 0, 1}, {1, 1, 1, 1}};
    for (size_t quad = 0; quad < 6; ++quad)
        EXPECT_EQ(geometry.Vertices[quad * 4].Color, PackColor(colors[quad])) << quad;

    const Vertex &shadow = geometry.Vertices[0], &outline = geometry.Vertices[8],
                 &letter = geometry.Vertices[16];
    EXPECT_LT(outline.Edge, letter.Edge);  // the outline reaches further out
    EXPECT_GT(shadow.Softness, 0);
    EXPECT_EQ(letter.Softness, 0);
    auto middle = [&](size_t first) {
        return (geometry.Vertices[first].Position + geometry.Vertices[first + 2].Position) * 0.5f;
    };
    // A shadow of -10 at size 10 lies 1 lower, so the material counts in hundredths of the size.
    EXPECT_EQ(middle(0), middle(16) + Vec2(0, -1));
}

TEST_F(OfText, ChangesOnlyWhenSomethingIsNew) {
    Words->SetText("one");
    Words->Rebuild();
    EXPECT_FALSE(Words->HasChanged());
    Words->SetText("one");
    Words->Owner().SetPosition({5, 5});
    Words->SetColor(Color::Black());
    EXPECT_FALSE(Words->HasChanged());

    const std::function<void()> changes[] = {
        [&] { Words->SetText("two"); },
        [&] { Words->SetSize(12); },
        [&] {
            Words->Owner().MakeRect(), Words->Owner().SetSize({50, 50});
        },
        [&] {
            // By now the text is "two", which contains this letter. The change is made to the
            // font, so the text has to notice it by itself.
            Words->GetFont()->SetGlyphOffset('w', {10, 0});
        },
    };
    for (const auto& change : changes) {
        change();
        EXPECT_TRUE(Words->HasChanged());
        Words->GetGeometry();  // drawing the text doesn't reset `HasChanged`
        EXPECT_TRUE(Words->HasChanged());
        Words->Rebuild();
        EXPECT_FALSE(Words->HasChanged());
    }
}

TEST_F(OfText, KeepsMovedCornersUntilItIsRebuilt) {
    Words->SetText("HHH");
    // `Rebuild` hands out the text's own characters, so the corners are changed in place.
    for (TextCharacter& character : Words->Rebuild())
        for (Vec2& corner : character.Corners) corner.Y += 20;
    Words->ShowMovedCorners();
    EXPECT_NEAR(Middle().Y, 20, 0.2f);
    Words->SetColor(Color::Black());
    EXPECT_NEAR(Middle().Y, 20, 0.2f);
    Words->SetText("HHHH");
    EXPECT_NEAR(Middle().Y, 0, 0.2f);
}

TEST_F(OfText, FollowsTheFallbacksOfItsFont) {
    auto bare = Assets::Current().Find<Font>("Bare");
    Words->SetFont(bare);
    Words->SetText("餐");
    Vec2 before = Words->GetGeometry().Vertices[0].TexCoord;
    bare->SetFallbacks({Assets::Current().Find<Font>("Other")});
    EXPECT_FALSE(Words->GetGeometry().Vertices[0].TexCoord == before);
}

TEST_F(OfText, AnimatesSingleCharacters) {
    Words->SetText("a<size=20>bc</size>");
    // A copy, as the geometry is built anew once the animator has changed something.
    Geometry plain = Words->GetGeometry();
    auto width = [](const Geometry& geometry, size_t quad) {
        return geometry.Vertices[quad * 4 + 1].Position.X - geometry.Vertices[quad * 4].Position.X;
    };
    TextAnimator animator(Words);
    animator.SetAlpha(0, 0);
    animator.SetOffset(1, {0, 5});
    animator.SetScale(2, 2);
    animator.SetScale(7, 2);  // no such character
    EXPECT_EQ(animator.Scale(7), 1);

    // The invisible first letter gives no quad, so quad 0 is now "b" and quad 1 is "c", which were
    // quads 1 and 2.
    const Geometry& moved = Words->GetGeometry();
    ASSERT_EQ(moved.Vertices.size(), 8u);
    EXPECT_FLOAT_EQ(moved.Vertices[0].Position.Y, plain.Vertices[4].Position.Y + 5);
    EXPECT_FLOAT_EQ(width(moved, 1), 2 * width(plain, 2));

    animator.Refresh();
    EXPECT_EQ(animator.Alpha(0), 1);
    EXPECT_EQ(Words->GetGeometry().Vertices.size(), 12u);
}
