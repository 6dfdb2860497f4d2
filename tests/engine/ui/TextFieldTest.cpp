/*
 * Checks a text field from the player's side: a tap opens it, letters and keys reach it through
 * Finger, and another tap, a key or the loss of the field closes it. Open builds the field from a
 * template, with the test's own settings added to its line, and records the field's events in
 * Heard in the order they come. Write and Type run frames before they return the text, so their
 * result already includes the input.
 */
#include "engine/ui/TextField.h"

#include "engine/assets/AssetFiles.h"
#include "engine/assets/Template.h"
#include "engine/text/Text.h"
#include "tests/support/TestFonts.h"
#include "tests/support/UiScreen.h"

using namespace Engine;

namespace {

// The field's letters are 50 wide and begin 300 to the left of the middle.
struct OfTextField : UiScreen {
    Ref<TextField> Field;
    std::string Heard;

    void Open(const std::string& fields) {
        AddTestFonts();
        AssetFiles::AddText(
            Assets::Current(), "Field.template",
            "Field size=600,100 + Image + TextField " + fields +
                "\n"
                "  Hint size=600,100 + Text text=Name\n"
                "  Label size=600,100 + Text size=100 wraps=false alignment=left reads_tags=false\n"
                "    Caret size=4,90\n");
        Field = Assets::Current().Find<Template>("Field")->Copy(&Sheet->Owner())->Get<TextField>();
        Field->Started.Add({Field.Get(), [this] { Heard += "started "; }});
        Field->Changed.Add({Field.Get(), [this] { Heard += "changed "; }});
        Field->Ended.Add({Field.Get(), [this] { Heard += "ended "; }});
        Frames();
    }
    std::string Write(std::string_view text) {
        Finger.Write(text);
        Frames();
        return Field->GetText();
    }
    std::string Type(Key key) {
        // Pressed and released before the next frame, as a quick tap on a key is; the field must
        // not miss it.
        Finger.PressKey(key);
        Finger.ReleaseKey(key);
        Frames();
        return Field->GetText();
    }
    bool IsSeen(const char* part) { return Field->Owner().FindBelow(part)->IsActive(); }
};

}  // namespace

TEST_F(OfTextField, ATapLetsThePlayerWrite) {
    Open("");
    EXPECT_EQ(Write("nobody asked"), "");
    EXPECT_TRUE(IsSeen("Hint") && !IsSeen("Caret"));
    Tap({0, 0});
    EXPECT_TRUE(IsSeen("Caret") && !IsSeen("Hint"));
    // The line break is dropped, while the tag stays as plain letters, which the three erasures
    // then take away one by one.
    EXPECT_EQ(Write("Zoë<b>\n"), "Zoë<b>");
    EXPECT_EQ(Field->Owner().FindBelow("Label")->Get<Text>()->GetText(), "Zoë<b>");
    for (int i = 0; i < 3; ++i) Type(Key::Erase);
    // The caret moves by letters and not by bytes: ë takes two bytes in UTF-8, and a caret between
    // them would split it when é is put in.
    EXPECT_EQ(Type(Key::Left), "Zoë");
    EXPECT_EQ(Write("é"), "Zoéë");
    EXPECT_EQ(Type(Key::EraseNext), "Zoé");
    // At 60 from the start the nearest gap is the one at 50, between the first and second letters,
    // so the 2 goes there.
    Tap({-300 + 60, 0});  // a place behind the first letter
    EXPECT_EQ(Write("2"), "Z2oé");

    Tap({0, 500});
    EXPECT_FALSE(Field->IsWriting());
    EXPECT_TRUE(Heard.starts_with("started changed ") && Heard.ends_with(" changed ended ")) << Heard;
    EXPECT_EQ(Write("late"), "Z2oé");
}

TEST_F(OfTextField, OnlyWhatIsAllowedComesIn) {
    // The ranges are 0 to 9 and A to C, then a single X; the last dash has nothing after it and
    // stands for itself. The limit holds for the text from the template too.
    Open("allowed=\"0-9A-CX-\" limit=5 text=123456");
    EXPECT_EQ(Field->GetText(), "12345");
    Field->SetText("");
    // Text set from code is not reported as a change.
    EXPECT_EQ(Heard, "");
    Tap({0, 0});
    EXPECT_EQ(Write("aD 4X-\x01é"), "4X-");
    // B and C fill the two free places, D is not allowed, and the nines come too late.
    EXPECT_EQ(Write("BCD999"), "4X-BC");
    Type(Key::Home);
    // A full field refuses the letter even at the front, instead of pushing out the last one.
    EXPECT_EQ(Write("7"), "4X-BC") << "it is full";
}

TEST_F(OfTextField, TheKeyboardClosesWithItsField) {
    Open("");
    Tap({0, 0});
    Type(Key::Back);
    EXPECT_FALSE(Field->IsWriting() || Finger.IsBackReleased()) << "the key was meant for the keyboard";
    Tap({0, 0});
    Type(Key::Enter);
    EXPECT_FALSE(Field->IsWriting());

    Tap({0, 0});
    // Losing the right to be used must end the writing as well, or the keyboard would go on
    // sending letters to this field.
    Field->SetInteractable(false);
    Frames();
    EXPECT_FALSE(Finger.CurrentWriter());
    Field->SetInteractable(true);
    Tap({0, 0});
    Field->Owner().Destroy();
    Frames();
    EXPECT_FALSE(Finger.CurrentWriter());
    // There is nothing to compare here: the test passes if letters without a receiver do no harm
    // after the field is destroyed.
    Finger.Write("to nobody");
    Frames();
}
