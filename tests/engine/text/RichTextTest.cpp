#include "engine/text/RichText.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/Console.h"

using namespace Engine;

namespace {

// The text without its tags. Each change of look is marked in braces: "{2x}" for the size, "{#rrggbb}" for
// the colour, "{~}" for words that stay together. A sprite is "[name]".
std::string Shown(std::string_view text, bool readsTags = true) {
    RichText rich;
    rich.Read(text, 100, readsTags);
    std::string shown, before;
    for (const RichText::Character& character : rich.Characters) {
        const RichText::Style& style = rich.Styles[character.Style];
        std::string look;
        if (style.Scale != 1) look += ToText(style.Scale) + "x";
        if (style.Color) look += TextForm<Color>::Write(*style.Color, {});
        if (style.StaysTogether) look += "~";
        if (look != before) shown += "{" + look + "}";
        before = look;
        if (style.Icon)
            shown += "[" + style.Icon->Name + "]";
        else
            AppendChar(shown, character.Code);
    }
    return shown;
}

class OfRichText : public testing::Test {
protected:
    Runtime Game{{.Headless = true}};
    ConsoleCapture Lines;

    void SetUp() override {
        for (std::string_view name : {"coin", "lock", "lock-2"}) {
            auto sprite = std::make_shared<Sprite>();
            sprite->Name = name;
            Assets::Current().Add(sprite);
        }
    }
};

}  // namespace

TEST_F(OfRichText, ReadsTagsInEveryForm) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"a<size=50>b</size>c", "a{0.5x}b{}c"},
        // a size that isn't closed lasts to the end of the text
        {"a<size=80%>b<size=200>c</size>d", "a{0.8x}b{2x}c{0.8x}d"},
        {"<COLOR=#FF8000>A</COLOR>", "{#ff8000}A"},
        {"< color = \"#ff8000\" >a</ Color >b", "{#ff8000}a{}b"},
        {"<color=#f80>a</color><color=#f8000>b", "{#ff8800}a{}<color=#f8000>b"},
        {"<color=#ff0000>a<size=50>b</color>c", "{#ff0000}a{0.5x#ff0000}b{0.5x}c"},
        {"a <nobr>5 kg</nobr> b", "a {~}5 kg{} b"},
        {"</size>a</color>", "a"},  // nothing to close
        // Unknown and broken tags are text.
        {"1 < 2 > 0 <b>x</b> <3", "1 < 2 > 0 <b>x</b> <3"},
        {"<size=big>a<color=#12>b<size", "<size=big>a<color=#12>b<size"},
        {"<color=#ff8000", "<color=#ff8000"},
        {"Ёж<size=50>餐", "Ёж{0.5x}餐"},
        // This character stands for an icon, so a text can't contain it.
        {"\uFFFC<size=50>\uFFFC", "\uFFFD{0.5x}\uFFFD"},
    };
    for (auto [text, shown] : cases) EXPECT_EQ(Shown(text), shown);
    EXPECT_EQ(Shown("<size=50>b", false), "<size=50>b");
}

TEST_F(OfRichText, ShowsSpritesAmongTheLetters) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"5 <sprite=\"icons\"  name=\"coin\">!", "5 [coin]!"},
        // a text that was changed to capitals still finds the sprite
        {"<SPRITE=\"COIN\" NAME=\"COIN\">", "[coin]"},
        {"<sprite=\"lock\" index=0><sprite=\"lock\" index=\"2\">", "[lock][lock-2]"},
    };
    for (auto [text, shown] : cases) EXPECT_EQ(Shown(text), shown);
    EXPECT_EQ(Lines.Count(ConsoleLevel::Error), 0);

    EXPECT_EQ(Shown("a<sprite=\"icons\" name=\"gem\">b"), "ab");
    EXPECT_TRUE(Lines.Has("gem"));
}
