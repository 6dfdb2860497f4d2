#include <filesystem>

#include "engine/input/Input.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "game/core/state/SavingWatch.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/windows/KitchenWindowsHelper.h"
#include "game/meta/episodes/EndOfContentWindow.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/windows/BackButtonManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/ExitConfirmationWindow.h"
#include "game/ui/windows/MessageWindow.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/WindowsGame.h"

using namespace Zadodir;

namespace {

const std::string Parts = " + WindowController + WindowShowHideAnimation\n";
const std::string Button = " size=100 + Image + Button + ButtonWrapper\n";
const std::string Words = " + Text + TextWrapper\n";

struct OfDialogs : WindowsGame {
    void SetUp() override {
        WindowsGame::SetUp();
        WriteShippedBundle(
            "common_room_windows",
            {{"EndOfContentWindow.template", "End + EndOfContentWindow" + Parts + "  OkButton" + Button}});
        Begin({{"NoticeWindow.template",
                "NoticeWindow + NoticeWindow" + Parts + "  MainText" + Words + "  OkButton" + Button},
               {"ErrorWindow.template", "ErrorWindow + ErrorWindow" + Parts + "  TitleText" + Words +
                                            "  MainText" + Words + "  OkButton" + Button + "  SupportButton" +
                                            Button + "  TechIssueImage\n  NetworkIssueImage\n"},
               {"ExitConfirmationWindow.template",
                "ExitConfirmationWindow + ExitConfirmationWindow" + Parts + "  ConfirmButton" + Button}},
              {{"Configs/Locales/LocaleConfig_English.xml",
                R"(<root><group name="Windows"><group name="ErrorWindow">
                  <text name="GameError" text="Oh no"/><text name="GameErrorDescription" text="Again"/>
                  <text name="NetworkUnavailable" text="Alone"/>
                  <text name="SavingFailed" text="No room"/><text name="SavingFailedDescription" text="Tidy up"/>
                  <text name="TournamentErrorDescription" text="Nobody to play with"/></group></group></root>)"}});
    }
    static Engine::Ref<Engine::Object> Part(const char* name) {
        return Windows().CurrentWindow()->Owner().FindBelow(name);
    }
    static std::string TextOf(const char* name) { return Part(name)->Get<Engine::Text>()->GetText(); }
    std::string Shown() {
        std::string shown = TextOf("TitleText") + ": " + TextOf("MainText");
        for (const char* part : {"SupportButton", "TechIssueImage", "NetworkIssueImage"})
            if (Part(part)->IsActive()) shown += std::string(" +") + part;
        return shown;
    }
    void Tap(const char* button) {
        Part(button)->Get<Engine::Button>()->Clicked.Fire();
        Run(1);
    }
};

}  // namespace

TEST_F(OfDialogs, AnErrorIsToldInItsOwnWords) {
    int ended = 0;
    auto open = [&](ErrorWindowType type, const char* text, const char* devText, bool support) {
        CommonWindowsHelper::ShowErrorWindow(type, text, devText, support, [&] { ++ended; });
        Run(1);
        std::string shown = Shown();
        EXPECT_EQ(ended, 0) << "not before it has closed";
        Tap("OkButton");
        EXPECT_EQ(std::exchange(ended, 0), 1) << "only for its own opening";
        return shown;
    };
    EXPECT_EQ(open(ErrorWindowType::GameError, "", "No template", false),
              "Oh no: Again\nNo template +TechIssueImage");
    EXPECT_EQ(open(ErrorWindowType::TournamentNoInternet, "", "", true),
              "Alone: Nobody to play with +SupportButton +NetworkIssueImage");
    EXPECT_EQ(open(ErrorWindowType::UserCancelled, "As you like", "", false), "---: As you like");
}

TEST_F(OfDialogs, ADiskThatCannotBeWrittenIsToldOnceEachTimeThatBegins) {
    Engine::ConsoleCapture console;
    KitchenWindowsHelper kitchen;
    kitchen.Init();
    const auto saveAndLook = [&](bool isDiskGood) {
        // While there is a folder of this name, the game can't write "save.json".
        const std::string obstacle = Folder / "player/save.json.tmp";
        std::filesystem::remove(obstacle);
        if (!isDiskGood) std::filesystem::create_directory(obstacle);
        GameState::Instance().Save(true);
        Run(2);
        const std::string shown = Windows().HasWindows() ? Shown() : "";
        if (!shown.empty()) Tap("OkButton");
        return shown;
    };
    EXPECT_EQ(saveAndLook(true), "");
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(saveAndLook(false), "No room: Tidy up +TechIssueImage");
        EXPECT_EQ(saveAndLook(false), "");
        EXPECT_EQ(saveAndLook(true), "");
    }
    kitchen.DeInit();
}

TEST_F(OfDialogs, ALoginThatCannotBeKeptIsToldAsWhatItIs) {
    Engine::ConsoleCapture console;
    Services::LocalPublisher publisher;
    publisher.Answers = Services::LocalPublisher::Mood::Failing;
    SavingWatch::Instance().Note("save.json", false);
    Engine::Object::Create("Publisher")->Add<VelkManager>().Login(false, {});
    Run(1);
    EXPECT_EQ(Shown(), "No room: Tidy up +TechIssueImage");
}

TEST_F(OfDialogs, AWindowThatCannotOpenIsToldOnce) {
    Engine::ConsoleCapture console;
    CommonWindowsHelper::TryShowShopWindow();
    CommonWindowsHelper::TryShowEnergyWindow();
    Run(1);
    EXPECT_EQ(Shown(), "Oh no: Again\nError in window initialization +TechIssueImage");
    Windows().CurrentWindow()->Hide(true);
    Run(1);
    EXPECT_FALSE(Windows().HasWindows());
}

TEST_F(OfDialogs, AWindowThatCannotBeFilledIsToldAndLetsTheKitchenGoOn) {
    Engine::ConsoleCapture console;
    KitchenWindowsHelper kitchen;
    kitchen.Init();
    kitchen.ShowWindow<NoticeWindow>([](NoticeWindow& window) {
        window.Controller()->Show();
        throw Engine::Error("no eggs");
    });
    Run(1);
    EXPECT_EQ(Shown(), "Oh no: Again\nError in window initialization +TechIssueImage");
    EXPECT_FALSE(Windows().HasActiveWindow<NoticeWindow>());
    Windows().CurrentWindow()->Hide(true);
    EXPECT_FALSE(PauseController::Instance()->IsPaused());
    kitchen.DeInit();
}

TEST_F(OfDialogs, AnswersToAnEndMayOpenTheSameWindowAgain) {
    CommonWindowsHelper::TryShowNoticeWindow("First", true,
                                             [] { CommonWindowsHelper::TryShowExitConfirmationWindow(); });
    Run(1);
    Tap("OkButton");
    int opened = 0;
    Windows().CurrentWindow()->Hidden().Then(
        [&] { ++opened, CommonWindowsHelper::TryShowExitConfirmationWindow(); });
    Windows().CurrentWindow()->Hide();
    Run(1);
    EXPECT_EQ(opened, 1);
    EXPECT_FALSE(Engine::Device::Current().IsQuitRequested());
    Tap("ConfirmButton");
    EXPECT_TRUE(Engine::Device::Current().IsQuitRequested()) << "its button still works";
}

TEST_F(OfDialogs, ANoticeHoldsTheClockAndKeepsItsText) {
    CommonWindowsHelper::TryShowNoticeWindow("First", false);
    CommonWindowsHelper::TryShowNoticeWindow("Second", true);
    Run(1);
    EXPECT_EQ(TextOf("MainText"), "First");
    EXPECT_FALSE(Part("OkButton")->IsActive());
    EXPECT_TRUE(PauseController::Instance()->IsPaused());
}

TEST_F(OfDialogs, AKitchenGoesOnWhenItsLastWindowHasHidden) {
    KitchenWindowsHelper kitchen;
    kitchen.Init();
    kitchen.TryShowNoticeWindow("Hot!", true);
    kitchen.TryShowExitConfirmationWindow();
    Run(1);
    for (bool isPaused : {true, false}) {
        Windows().CurrentWindow()->Hide();
        Run(1);
        EXPECT_EQ(PauseController::Instance()->IsPaused(), isPaused);
    }
    kitchen.DeInit();
}

TEST_F(OfDialogs, AWindowThatFindsNothingToShowLetsTheKitchenGoOn) {
    KitchenWindowsHelper kitchen;
    kitchen.Init();
    for (int opening = 0; opening < 2; ++opening) {  // the second opening reuses the window
        kitchen.ShowWindow<EndOfContentWindow>([](EndOfContentWindow&) {});
        Run(0.1f);
        EXPECT_FALSE(PauseController::Instance()->IsPaused()) << opening;
    }
    kitchen.DeInit();
}

TEST_F(OfDialogs, TheBackKeyClosesTheTopWindowAndAsksWhenThereIsNone) {
    GameState::Instance().ManagerResolver().AddManager(std::make_unique<StartBackButtonManager>(), this);
    const auto pressBack = [this] {
        Engine::Input::Current().Back();
        Run(1);
        const Engine::Ref<WindowController> top = Windows().CurrentWindow();
        return top ? top->Window()->GetType().Name : "";
    };
    CommonWindowsHelper::TryShowNoticeWindow("Wait", true);
    Run(1);
    CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::GameError);
    Run(1);
    EXPECT_EQ(pressBack(), "NoticeWindow");
    Windows().CurrentWindow()->SetCanBeHiddenByPlayer(false);
    EXPECT_EQ(pressBack(), "NoticeWindow");
    Windows().CurrentWindow()->SetCanBeHiddenByPlayer(true);
    for (const char* top : {"", "ExitConfirmationWindow", ""}) EXPECT_EQ(pressBack(), top);
    EXPECT_FALSE(Engine::Device::Current().IsQuitRequested());
}
