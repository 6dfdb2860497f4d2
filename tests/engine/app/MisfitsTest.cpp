#include "engine/app/Misfits.h"

#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture.h"
#include "engine/text/Text.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TouchArea.h"
#include "tests/support/TestFonts.h"
#include "tests/support/UiScreen.h"

using namespace Engine;

namespace {

// A button with "Kaufen" on it, which fits: letters of size 60 are 30 wide.
class OfMisfits : public UiScreen {
protected:
    Ref<Button> Buy;
    Ref<Text> Label;

    void SetUp() override {
        UiScreen::SetUp();
        AddTestFonts();
        Buy = PlaceButton("Buy", {}, {}, {400, 160});
        Label = Write("Label", &Buy->Owner(), {}, {340, 100}, "Kaufen");
    }
    Ref<Text> Write(std::string_view name, Ref<Object> parent, Vec2 place, Vec2 size,
                    std::string_view words) {
        Text& text = Place(name, parent, place, size)->Add<Text>();
        text.SetSize(60);
        text.SetText(words);
        return &text;
    }
    // The first fault. If a text has the fault, the text's name and words are left out.
    std::string Fault() {
        Frames();
        const std::vector<std::string> all = FindMisfits();
        if (all.empty()) return "";
        const size_t end = all[0].rfind("\" ");
        return end == std::string::npos ? all[0] : all[0].substr(end + 2);
    }
};

}  // namespace

TEST_F(OfMisfits, NameATextThatIsTooLongForItsButton) {
    EXPECT_EQ(Fault(), "");
    constexpr const char* German = "Geschwindigkeitsbegrenzung";
    Label->SetText(German);
    Label->SetWraps(false);
    Frames();
    EXPECT_EQ(
        FindMisfits(),
        (std::vector<std::string>{"canvas/Buy/Label \"Geschwindigkeitsbegrenzung\" leaves its rectangle"}));
    Label->SetLeastSize(20);
    EXPECT_EQ(Fault(), "has letters of 26, and 44 is the least");
    Label->SetLeastSize(0);
    for (const Overflow way : {Overflow::Ellipsis, Overflow::Hide}) {
        Label->SetOverflow(way);
        EXPECT_EQ(Fault(), "is cut off");
    }
    Label->SetOverflow(Overflow::Show);
    Label->SetWraps(true);
    EXPECT_EQ(Fault(), "tears a word");
    Label->SetWraps(false);
    Label->Owner().SetSize({900, 100});
    EXPECT_EQ(Fault(), "leaves Buy");
}

TEST_F(OfMisfits, AreTextsOnEachOtherButNotBehindAWindow) {
    Write("Price", &Buy->Owner(), {60, 10}, {300, 100}, "120");
    EXPECT_EQ(Fault(), "lies on canvas/Buy/Label \"Kaufen\"");
    PlaceImage("Dark", {}, {}, {2731, 1536})->SetTakesTouches(true);
    EXPECT_EQ(Fault(), "");
}

TEST_F(OfMisfits, AreWordsAndButtonsBehindOthers) {
    const Ref<Button> info = PlaceButton("Info", {}, {120, 0}, {120, 120});
    EXPECT_EQ(Fault(), "") << "which is no panel";
    auto panel = std::make_shared<Sprite>();
    panel->Picture = Texture::Create("panel", 16, 16, Texture::Format::Color);
    panel->Size = {16, 16};
    panel->Pixels = {0, 0, 16, 16};
    panel->Slices = {4, 4, 4, 4};
    info->Get<Image>()->SetSprite(panel);
    EXPECT_EQ(Fault(), "lies under canvas/Info");
    info->Owner().SetSize({420, 180});
    info->Owner().SetAnchoredPosition({});
    EXPECT_EQ(Fault(), "canvas/Buy is covered by canvas/Info");
    info->Owner().Destroy();
    EXPECT_EQ(Fault(), "");
    Place("Column", {}, {}, {100, 800})->Add<TouchArea>();
    EXPECT_EQ(Fault(), "canvas/Buy is covered by canvas/Column") << "which nobody sees";
}

TEST_F(OfMisfits, AreWhatTheScreenTakesAway) {
    const auto moveTo = [&](float x) { Buy->Owner().SetAnchoredPosition({x, 0}); };
    moveTo(-1150);
    EXPECT_EQ(Fault(), "");
    Screen::Current().SetSafeArea({110, 0, 2621, 1536});
    EXPECT_EQ(Fault(), "canvas/Buy lies under the camera hole");
    moveTo(-1300);
    EXPECT_EQ(Fault(), "canvas/Buy leaves the screen");
    moveTo(-2000);
    EXPECT_EQ(Fault(), "") << "it waits outside";
}

TEST_F(OfMisfits, AreNotWhatAListBringsWhenItMoves) {
    const Ref<Object> list = Place("List", {}, {}, {340, 300});
    list->Add<RectMask>();
    Buy->Owner().SetParent(list);
    Buy->Owner().SetAnchoredPosition({0, 150});
    EXPECT_EQ(Fault(), "is cut off by List");
    list->Add<ScrollView>().SetContent(&Buy->Owner());
    Buy->Owner().SetAnchoredPosition({0, 150});
    EXPECT_EQ(Fault(), "");

    // A text at the list's edge may reach beyond the panel behind the list.
    list->SetParent(&PlaceImage("Panel", {}, {}, {340, 300})->Owner());
    Write("Next", list, {0, -140}, {340, 100}, "Lampen");
    EXPECT_EQ(Fault(), "");
}
