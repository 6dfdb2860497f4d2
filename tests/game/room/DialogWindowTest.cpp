#include "engine/graphics/pictures/Picture.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Canvas.h"
#include "game/room/dialogs/DialogBubble.h"
#include "game/room/dialogs/DialogCharactersLayout.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/dialogs/DialogWindow.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "tests/support/RestaurantGame.h"
#include "tests/support/TestFonts.h"

using namespace Zadodir;
using Engine::Ref;

namespace {

std::string Bubble(const std::string& name, const std::string& side) {
    return "        " + name + " size=900,200 + DialogBubble side=" + side +
           "\n"
           "          ScaledTransform anchor=" +
           (side == "Left" ? "left pivot=left" : "right pivot=right") +
           " size=500,200\n"
           "            DialogBack + Image + ImageWrapper\n"
           "            DialogCloud + Image + ImageWrapper\n"
           "            ArrowCommon anchor=bottom-" +
           (side == "Left" ? "left at=50,0" : "right at=-50,0") +
           " pivot=center size=20 + Image + ImageWrapper\n"
           "            ArrowCloud + Image + ImageWrapper\n"
           "            CharacterNameBack + Image + ImageWrapper\n"
           "            CharacterName + Text + TextWrapper\n"
           "            DialogText + Text + TextWrapper\n"
           "            IconNext + Image + ImageWrapper\n";
}

std::vector<Engine::BundleFile> Picture(const std::string& name) {
    return {{"art/" + name + "-0.png", Engine::Picture(8, 8).ToPng()},
            {"art/" + name + ".sprites",
             "page " + name + "-0.png 8 8\n" + name + " 0  0 0 8 8  0 0  8 8  0.5 0.5  1 0 0 0 0\n"}};
}

std::vector<Engine::BundleFile> Person(const std::string& name) {
    return {
        {"person.skeleton",
         "bones\n  hips\nslots\n  hips\nskins\n  plain\n  dressed\n"
         "animations\n  say-happy length=1\n  hear-happy length=1\n  say-sad length=1\n  hear-sad "
         "length=1\n"},
        {name + ".template", name + " + DialogCharacter size=300,400 body={width=200} skins=[plain dressed]\n"
                                    "  Figure + Skeleton data=person\n"
                                    "  Happy + DialogCharacterEmotion emotion=Happy\n"
                                    "  Sad + DialogCharacterEmotion emotion=Sad\n"}};
}

struct OfDialogWindows : RestaurantGame {
    std::string Told;

    void SetUp() override {
        const std::string words = "<phrase><character name='Cook' emotion='Happy' position='Left'/></phrase>";
        Configs = {
            {"Configs/Main/DefsConfig.xml", "<root></root>"},
            {"Configs/Room/DialogsConfig_Daybreak.xml",
             "<root><dialogs><dialog name='First'>" + words + words + "</dialog><dialog name='Second'>" +
                 words + "</dialog><dialog name='Visited'>" + words + words +
                 "<phrase><character name='Guest' emotion='Happy' position='Left'/></phrase></dialog>"
                 "<dialog name='Heard'><phrase><character name='Cook' emotion='Happy' position='Left'/>"
                 "<character name='Guest' emotion='Sad' position='Right' active='false'/></phrase>"
                 "<phrase><character name='Guest' emotion='Happy' position='Right'/>"
                 "<character name='Cook' emotion='Happy' position='Left' active='false'/></phrase></dialog>"
                 "<dialog name='Joined'>" +
                 words +
                 "<phrase><character name='Cook' emotion='Sad' position='Left'/>"
                 "<character name='Guest' emotion='Sad' position='Right' active='false'/></phrase></dialog>"
                 "<dialog name='Answered'>" +
                 words +
                 "<phrase><character name='Guest' emotion='Happy' position='Right'/>"
                 "<character name='Cook' emotion='Happy' position='Left' active='false'/></phrase>" +
                 words + "</dialog><dialog name='Painted' custom_back='sunset'>" + words +
                 "</dialog><dialog name='Unpainted' custom_back='sunrise'>" + words +
                 "</dialog></dialogs></root>"}};
        OtherBundles = {{"dialogscharacters_common_cook", Person("Cook")},
                        {"dialogscharacters_common_guest", Person("Guest")},
                        {"dialogs_common_backs", Picture("sunset")}};
        CommonWindows = {
            {"NoticeWindow.template",
             "NoticeWindow + NoticeWindow + WindowController + WindowShowHideAnimation + CanvasGroup\n"
             "  MainText + Text + TextWrapper\n  OkButton + Button + ButtonWrapper\n"},
            {"DialogWindow.template",
             "DialogWindow anchor=stretch + DialogWindow + WindowController + WindowShowHideAnimation "
             "end_anim=ScaleDown"
             " + CanvasGroup\n"
             "  Next anchor=stretch + TouchArea + Button + ButtonWrapper\n"
             "    ScrollRect size=1000,900 + ScrollView content=BubblesRoot\n"
             "      BubblesRoot size=1000,900 + DialogBubblesRoot templates=[LeftBubble RightBubble]\n" +
                 Bubble("LeftBubble", "Left") + Bubble("RightBubble", "Right") +
                 "  CharactersLayout size=1000,900 + DialogCharactersLayout\n"
                 "  FadeBetweenBacks anchor=stretch + Image\n"
                 "  Skip anchor=top-right size=100 + Image + Button + ButtonWrapper\n"}};
        OpenRoom("Sky + Canvas + CustomBackground\n  Background + Image");
    }

    static DialogManager& Dialogs() { return *DialogManager::Instance(); }
    static Ref<DialogWindow> Window() { return Windows().ActiveWindow<DialogWindow>(); }
    DialogManager::OnFinish Tell(const std::string& name) {
        return [this, name] { Told += name + " "; };
    }
    size_t BubbleCount() const { return Window()->BubblesRoot->Owner().AllBelow<DialogBubble>().size(); }
};

TEST_F(OfDialogWindows, GoOnTapByTapAndTellAllWhoWait) {
    Dialogs().ShowDialog("Daybreak", "First", Tell("first"));
    Run(0.5f);
    ASSERT_TRUE(Window());
    const Ref<DialogBubble> words = Window()->BubblesRoot->Owner().GetBelow<DialogBubble>();
    EXPECT_NEAR(words->ArrowCommon->Owner().Position().X, words->Owner().Position().X - 500 + 250, 1)
        << "at the inner edge of who speaks: 150 to their middle, and half of their body";

    // The second dialog takes the place of the first one in the open window.
    Dialogs().ShowDialog("Daybreak", "Second", Tell("second"));
    Run(3);
    EXPECT_EQ(Told, "");
    EXPECT_EQ(BubbleCount(), 1u);
    Tap("DialogWindow/Next");
    Run(1);
    EXPECT_FALSE(Window());
    EXPECT_EQ(Told, "first second ");
    EXPECT_FALSE(Dialogs().ShowDialog("Daybreak", "First")) << "each is seen once";
}

TEST_F(OfDialogWindows, LetPeopleTalkAsLongAsTheWordsCome) {
    AddTestFonts();
    Dialogs().ShowDialog("Daybreak", "Heard");
    while (!Window()) Game.Frame(0.02f);
    const auto doing = [](const std::string& person) -> std::string {
        const Ref<Engine::Object> found = Window()->CharactersLayout->Owner().Find(person);
        const auto figure = found ? found->GetBelow<Engine::Skeleton>() : nullptr;
        return figure && figure->State()->Current() ? figure->State()->Current()->Name() : "";
    };
    const auto waitUntil = [&](const std::string& person, const std::string& animation) {
        for (int i = 0; i < 100 && doing(person) != animation; ++i) Game.Frame(0.02f);
        return doing(person);
    };
    EXPECT_EQ(waitUntil("Cook", "say-happy"), "say-happy");
    EXPECT_EQ(doing("Guest"), "hear-sad");
    EXPECT_EQ(waitUntil("Cook", "hear-happy"), "hear-happy") << "all is said";

    Run(0.1f);
    Tap("DialogWindow/Next");
    EXPECT_EQ(waitUntil("Guest", "say-happy"), "say-happy") << "in the mood of this phrase";
    EXPECT_EQ(doing("Cook"), "hear-happy");
    EXPECT_TRUE(Window()->BubblesRoot->Owner().GetBelow<DialogBubble>()->StopAnimation());
    EXPECT_EQ(doing("Guest"), "hear-happy") << "the player wanted the whole text at once";
}

TEST_F(OfDialogWindows, LetNobodyMoveWhileOthersAreOnTheWay) {
    Dialogs().ShowDialog("Daybreak", "Joined");
    Run(2);
    const Ref<Engine::Object> stage = &Window()->CharactersLayout->Owner();
    const Ref<Engine::Object> cook = &stage->Find("Cook")->GetBelow<Engine::Skeleton>()->Owner();
    const float place = cook->Position().X;
    EXPECT_LT(place, stage->Position().X);
    Tap("DialogWindow/Next");
    for (int i = 0; i < 50; ++i, Game.Frame(0.02f)) EXPECT_EQ(cook->Position().X, place);
    EXPECT_TRUE(stage->Find("Guest"));
}

TEST_F(OfDialogWindows, TakeTheWordsOfWhoLeavesAway) {
    Dialogs().ShowDialog("Daybreak", "Visited");
    const auto seen = [this](float seconds) {
        Run(seconds);
        const auto all = Window()->BubblesRoot->Owner().AllBelow<DialogBubble>();
        return std::ranges::count_if(all, [](const auto& each) { return each->Owner().IsActive(); });
    };
    EXPECT_EQ(seen(3), 1);
    Tap("DialogWindow/Next");
    EXPECT_EQ(seen(3), 2);
    const Ref<DialogBubble> past = Window()->BubblesRoot->Owner().AllBelow<DialogBubble>().back();
    EXPECT_EQ(past->ScaledTransform->GetAnchors().Position.X, 250) << "their head doesn't cover it";
    Tap("DialogWindow/Next");
    EXPECT_EQ(seen(3), 1) << "the guest stands where the cook stood";
    Tap("DialogWindow/Skip");
    Run(2);

    Dialogs().ShowDialog("Daybreak", "Answered");
    for (const int shown : {1, 2}) {
        EXPECT_EQ(seen(3), shown);
        Tap("DialogWindow/Next");
    }
    EXPECT_EQ(seen(3), 1) << "without the answer, what came before it would seem to be the last";
}

TEST_F(OfDialogWindows, OpenAgainForWhoSpeaksUpAtTheEnd) {
    Dialogs().ShowDialog("Daybreak", "First",
                         [this] { Dialogs().ShowDialog("Daybreak", "Second", Tell("second")); });
    Run(1);
    Tap("DialogWindow/Skip");
    Run(2);
    ASSERT_TRUE(Window());
    EXPECT_EQ(BubbleCount(), 1u);
    Tap("DialogWindow/Skip");
    Run(1);
    EXPECT_EQ(Told, "second ");
}

TEST_F(OfDialogWindows, TalkWithoutAPictureThatIsMissing) {
    Dialogs().ShowDialog("Daybreak", "Unpainted");
    Run(0.5f);
    EXPECT_EQ(BubbleCount(), 1u);
}

TEST_F(OfDialogWindows, LeaveNothingBehindWhenTheyAreSkippedInTheDark) {
    const Ref<CustomBackground> sky = Find("Sky")->Get<CustomBackground>();
    Dialogs().ShowDialog("Daybreak", "Painted", Tell("painted"));
    Run(2);
    EXPECT_TRUE(sky->IsActive());
    EXPECT_EQ(BubbleCount(), 0u) << "nobody talks before it can be seen";
    Tap("DialogWindow/Skip");
    Run(0.5f);
    EXPECT_FALSE(Window());
    EXPECT_FALSE(sky->IsActive());
    EXPECT_EQ(Told, "painted ");

    Dialogs().ShowDialog("Daybreak", "First");
    Run(3);
    Tap("DialogWindow/Next");
    Run(0.5f);
    EXPECT_EQ(BubbleCount(), 2u);
}

TEST_F(OfDialogWindows, TakeTheirPictureAlongWhoeverClosesThem) {
    const Ref<CustomBackground> sky = Find("Sky")->Get<CustomBackground>();
    for (const float seconds : {2.f, 6.f}) {  // before the first phrase appears, and after that
        Dialogs().Cheat_ShowDialogByName("Painted");
        Run(seconds);
        EXPECT_TRUE(sky->IsActive());
        CommonWindowsHelper::TryToHideAllWindows();
        Run(3);
        EXPECT_FALSE(Windows().HasWindows());
        EXPECT_FALSE(sky->IsActive()) << "after " << seconds << " s";
    }
}

TEST_F(OfDialogWindows, EndAlsoUnderAnotherWindow) {
    Dialogs().ShowDialog("Daybreak", "Painted", Tell("painted"));
    Run(6);
    Tap("DialogWindow/Next");
    Run(1);
    CommonWindowsHelper::TryShowNoticeWindow("Leaving already?", true);
    Run(4);
    Windows().TryToHideByBackButton();
    Run(1);
    EXPECT_FALSE(Windows().HasWindows());
    EXPECT_EQ(Told, "painted ");
}

TEST_F(OfDialogWindows, ForgetWhoComesTooLate) {
    Dialogs().ShowDialog("Daybreak", "First");
    while (!Window()) Game.Frame(0.02f);
    DialogCharactersLayout& stage = *Window()->CharactersLayout;
    const auto dialog = GameState::Instance().Get<DialogsController>().GetDialogInfo("Daybreak", "First");
    int answers = 0;
    const auto count = [&](const DialogCharactersLayout::Characters& shown) {
        ++answers;
        EXPECT_EQ(shown.size(), 1u);
    };
    stage.LoadAndShowCharacters(dialog, dialog->Phrases[0]).Then(count);
    stage.LoadAndShowCharacters(dialog, dialog->Phrases[1]).Then(count);
    EXPECT_EQ(answers, 0) << "the cook is still on the way";
    Run(0.5f);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(BubbleCount(), 0u) << "the window's own phrase was overtaken, too";
}

}  // namespace
