/*
 * Checks how a text is broken into lines, shrunk, cut off and placed in a rectangle. The tests set
 * the rules in `Format`, and `Lay` turns the finished layout back into a string, so that line
 * breaks can be compared at a glance. The expected numbers follow from the fixed letter widths of
 * the test fonts.
 */
#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/core/Text.h"
#include "tests/support/TestFonts.h"

using namespace Engine;

namespace {

// At size 10 a Latin letter is 5 wide, a Chinese one 10, and a line 12 high.
class OfTextLayout : public testing::Test {
protected:
    Runtime Game{{.Headless = true}};
    TextFormat Format;
    TextLayout Layout;

    void SetUp() override {
        AddTestFonts();
        Format.Letters = Assets::Current().Find<Font>("Main");
        Format.Size = 10;
    }

    // Returns the text as it is laid out, with "|" between its lines.
    std::string Lay(std::string_view text, float width, float height = 1000) {
        // `Place` works on what `Read` has taken in, so the order matters.
        Layout.Read(text, Format);
        Layout.Place({0, 0, width, height});
        std::string shown;
        int line = 0;
        for (const TextCharacter& character : Layout.Characters()) {
            if (!character.Letter) continue;  // cut off, or a '\n'
            // Adds a bar for each line passed, so an empty line between two others shows as "||".
            for (; line < character.Line; ++line) shown += '|';
            AppendChar(shown, character.Letter->Character);
        }
        return shown;
    }
};

}  // namespace

TEST_F(OfTextLayout, BreaksLinesWhereTheLanguageAllowsIt) {
    // "one two" takes 35 and fits exactly. In "un balai ?" the first eight characters would fit
    // into 45, but the question mark takes its word along. The Korean line has room for one more
    // syllable, yet it breaks at the blank.
    const struct {
        std::string_view Text;
        float Width;
        std::string_view Lines;
    } cases[] = {
        {"one two three", 40, "one two |three"},
        {"one two three", 35, "one two |three"},  // a blank at the end of a line takes no room
        {"one two three", 34, "one |two |three"},
        {"one\ntwo", 100, "one|two"},
        {"well-known x-5", 30, "well-|known |x-5"},
        {"wonderful day", 25, "wonde|rful |day"},  // a word that is longer than the line
        {"хлеб и соль — еда", 60, "хлеб и |соль — |еда"},
        {"un balai ?", 45, "un |balai ?"},
        {"今日特价早餐", 30, "今日特|价早餐"},
        {"今日特价，请稍候", 40, "今日特|价，请稍|候"},  // no comma begins a line
        {"点餐「早餐」吧", 30, "点餐|「早|餐」吧"},      // no opening bracket ends a line
        {"買っちゃった", 30, "買っ|ちゃっ|た"},
        {"맛있는 아침", 45, "맛있는 |아침"},
        {"a <nobr>5 kg</nobr> b", 25, "a |5 kg |b"},
        {"<nobr>wonderful</nobr> day", 25, "wonderful |day"},
    };
    // Centred text is broken by a further rule, which the next test shows.
    Format.Alignment.X = 0;
    for (const auto& each : cases)
        EXPECT_EQ(Lay(each.Text, each.Width), each.Lines) << each.Text << each.Width;
    Format.Wraps = false;
    EXPECT_EQ(Lay("one two three", 10), "one two three");
}

TEST_F(OfTextLayout, LeavesNoWordAloneOnACentredLine) {
    Format.Alignment.X = 0;
    // The whole takes 130. Up to "Shall" it is 110 and fits; centred text still sends "Shall" down
    // to keep "we?" company.
    EXPECT_EQ(Lay("The stove waits. Shall we?", 115), "The stove waits. Shall |we?");
    Format.Alignment.X = 0.5f;
    EXPECT_EQ(Lay("The stove waits. Shall we?", 115), "The stove waits. |Shall we?");
    EXPECT_EQ(Lay("one\ntwo three four", 100), "one|two three four");
}

TEST_F(OfTextLayout, ShrinksUntilTheWordsFit) {
    Format.LeastSize = 4;
    EXPECT_EQ(Lay("wonderful", 45), "wonderful");
    EXPECT_FLOAT_EQ(Layout.Size(), 10);
    EXPECT_EQ(Lay("wonderful", 36), "wonderful");  // the text shrinks rather than break the word
    // The word is 45 wide at size 10, so a width of 36 allows a size of 10 * 36 / 45 = 8.
    EXPECT_NEAR(Layout.Size(), 8, 0.05f);
    // On one line the words are 90 wide at size 10, so they need a size of about 5.6.
    EXPECT_EQ(Lay("one two three four", 50, 12), "one two three four");
    EXPECT_LE(Layout.Lines()[0].Right - Layout.Lines()[0].Left, 50);
    EXPECT_EQ(Lay("one two three four", 50, 22), "one two |three four");
    EXPECT_FLOAT_EQ(Layout.Size(), 10);
    // Fitting would take a size of about 2.2, but `LeastSize` is the limit.
    Lay("wonderful", 10);
    EXPECT_FLOAT_EQ(Layout.Size(), 4);
}

TEST_F(OfTextLayout, CutsOffWhatFindsNoRoom) {
    Format.Beyond = Overflow::Ellipsis;
    EXPECT_EQ(Lay("one two three four", 50, 22), "one two |three four");
    // "three four" fills the 50 already, so letters give way to the ellipsis.
    EXPECT_EQ(Lay("one two three four five", 50, 22), "one two |three fo…");
    EXPECT_EQ(Lay("今日特价早餐", 30, 12), "今日…");
    Format.Wraps = false;
    EXPECT_EQ(Lay("one two three", 45), "one two…");
    Format.Beyond = Overflow::Hide;
    EXPECT_EQ(Lay("one two three", 45), "one two t");
}

TEST_F(OfTextLayout, SaysWhereLinesAndLettersStand) {
    Format.Alignment = {1, 1};
    Lay("one\n<size=20>X</size> three \n", 100, 50);
    ASSERT_EQ(Layout.Lines().size(), 3u);
    const TextLine &first = Layout.Lines()[0], &second = Layout.Lines()[1], &third = Layout.Lines()[2];
    EXPECT_FLOAT_EQ(first.Top, 50);
    EXPECT_FLOAT_EQ(first.Bottom, 38);
    EXPECT_FLOAT_EQ(first.Left, 85);
    EXPECT_FLOAT_EQ(first.Right, 100);
    EXPECT_FLOAT_EQ(second.Bottom, 38 - 24);
    // The large letter takes 10 and " three" six times 5; the blank at the end takes no room.
    EXPECT_FLOAT_EQ(second.Left, 100 - 10 - 6 * 5);
    EXPECT_FLOAT_EQ(second.Right, 100);
    EXPECT_FLOAT_EQ(third.Bottom, 14 - 12);
    EXPECT_EQ(third.Count, 0);

    // Tags don't count but the '\n' does, so the large letter has index 4.
    const TextCharacter& letter = Layout.Characters()[4];
    EXPECT_EQ(letter.Line, 1);
    Vec2 middle = (letter.Corners[0] + letter.Corners[2]) * 0.5f;
    EXPECT_NEAR(middle.X, second.Left + 5, 0.2f);
    EXPECT_NEAR(middle.Y, (second.Top + second.Bottom) / 2, 0.2f);  // capitals are centred in height

    Layout.Read("今日特价\n早餐", Format);
    EXPECT_FLOAT_EQ(Layout.PreferredWidth(), 40);
    EXPECT_FLOAT_EQ(Layout.PreferredHeight(40), 24);
    // Three lines of two characters each.
    EXPECT_FLOAT_EQ(Layout.PreferredHeight(20), 36);
}
