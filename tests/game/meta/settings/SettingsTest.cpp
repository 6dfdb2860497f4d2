#include <gtest/gtest.h>

#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "game/core/device/VibrationController.h"
#include "game/core/player/PlayerInfoController.h"
#include "game/core/sound/SoundController.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/meta/notifications/NotificationsController.h"
#include "game/meta/settings/SettingsWindow.h"
#include "game/publisher/PayBridgeManager.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "services/cloud/LocalCloud.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

// ---- Names -------------------------------------------------------------------------------------------

struct OfNames : WindowsGame {
    void SetUp() override {
        WindowsGame::SetUp();
        Begin({}, {{"Configs/Locales/LocaleConfig_English.xml",
                    "<root><group name='Social'><group name='Names'><text name='first12' text='Captain'/>"
                    "<text name='second3' text='Toast'/></group></group></root>"}});
    }
    static PlayerInfoController& Names() { return GameState::Instance().Get<PlayerInfoController>(); }
};

TEST_F(OfNames, OnlyWholeCodesAreTranslated) {
    const std::pair<const char*, const char*> cases[] = {{"stdname_12_3", "Captain Toast"},
                                                         {"stdname_12", "stdname_12"},
                                                         {"Anna_12_3", "Anna_12_3"},
                                                         {"", ""}};
    for (const auto& [raw, shown] : cases) EXPECT_EQ(Names().GetName(raw), shown) << raw;
}

TEST_F(OfNames, ANewPlayerHasOneAndTheNextOnesDiffer) {
    EXPECT_TRUE(NameGenerator::IsNameCode(Names().GetRawName()));
    NameGenerator generator;
    std::set<std::string> names;
    for (size_t i = 0; i < NameGenerator::HistoryLength; ++i) names.insert(generator.GetNewNameCode());
    EXPECT_EQ(names.size(), NameGenerator::HistoryLength);
}

TEST_F(OfNames, OneIsTakenWhenOthersMayReadIt) {
    std::vector<std::string> answers;
    const auto ask = [&](const std::string& name) {
        Names().SetNewNameUserInput(name, [&](const std::string& clean, bool passed) {
            answers.push_back(clean + (passed ? " passed" : " refused"));
        });
    };
    {
        Engine::ConsoleCapture console;  // removed characters are logged
        ask("Anna\x01");
    }
    Run(2);
    EXPECT_EQ(Names().GetRawName(), "Anna");
    ask("fuckup");
    Run(2);
    ask("Berta");  // replaced by the next name before the answer
    ask("Carla");
    Run(2);
    ask("stdname_1_2");  // would be read as a generated name
    Run(2);
    EXPECT_EQ(answers, (std::vector<std::string>{"Anna passed", "fuckup refused", "Carla passed",
                                                 "stdname_1_2 refused"}));
    EXPECT_EQ(Names().GetRawName(), "Carla");
}

TEST_F(OfNames, TheCloudsSilenceRefusesOne) {
    Services::LocalCloud cloud;
    BraincloudProfanityChecker checker;
    std::vector<bool> answers;
    const auto ask = [&](const char* name) {
        checker.CheckString(name, [&](bool clean) { answers.push_back(clean); });
        Run(2);
    };
    ask("Anna");  // fails without a login
    cloud.Call("BrainCloudWrapper", "AuthenticateAnonymous", {}, [](auto&) {}, {});
    Run(1);
    ask("Anna");
    ask("Fuckup");
    cloud.Mood.Answers = Services::CloudAnswers::Failing;
    ask("Anna");
    EXPECT_EQ(answers, (std::vector<bool>{false, true, false, false}));
}

// ---- Switches ----------------------------------------------------------------------------------------

constexpr const char* Window =
    "SettingsWindow size=1000 + SettingsWindow NameText=Any ProfileIdText=Id VersionText=Any "
    "PlayerAppearance=Any NameEditButton=Edit AvatarEditButton=Edit PolicyButton=Edit "
    "UserAgreementButton=Edit LoginButton=Edit UserFeedbackButton=Edit SupportButton=Edit "
    "OrderButton=Edit Tips=Id TipsImage=Any + WindowController + WindowShowHideAnimation + "
    "CanvasGroup\n"
    "  Any + Image + TextWrapper + PlayerAppearance Avatar=Any Frame=Any + AvatarView Image=Any + "
    "AvatarFrameView Image=Any\n"
    "  Id + Text + TextWrapper\n"
    "  NewAvatarPip\n"
    "  Edit + Image + Button + ButtonWrapper\n"
    "  OrderInput + TextField Label=Id\n"
    "  IdCopyButton at=0,-400 size=80 + Image + Button + ButtonWrapper\n";

struct OfSettings : RestaurantGame {
    Engine::ConsoleCapture Console;
    static constexpr const char* Switches[] = {"MusicToggle", "SoundToggle", "TripleTapToggle",
                                               "NotificationToggle", "VibrationToggle"};

    void SetUp() override {
        RestaurantGame::SetUp();
        std::string window = Window;
        int y = 300;
        for (const char* name : Switches)
            window += Engine::Format(
                "  {0} at=0,{1} size=80 + Image + Button + ToggleSwitch Button={0} Graphic={0} "
                "on_sprite=white off_sprite=white\n",
                name, y -= 100);
        CommonWindows = {{"SettingsWindow.template", window}};
        OpenRoom("");
    }
};

TEST_F(OfSettings, EachSwitchMovesItsOwnSetting) {
    Engine::Object::Create("Publisher")->Add<VelkManager>();
    const GameState& state = GameState::Instance();
    const auto all = [&] {
        return std::vector<bool>{state.Get<SoundController>().MusicEnabled(),
                                 state.Get<SoundController>().SoundsEnabled(),
                                 state.Get<TripleTapController>().Enabled(),
                                 state.Get<NotificationsController>().IsNotificationsLocallyEnabled(),
                                 state.Get<VibrationController>().Enabled()};
    };
    CommonWindowsHelper::TryShowSettingsWindow();
    Run(1);
    std::vector<bool> expected = all();
    for (size_t i = 0; i < std::size(Switches); ++i) {
        Tap(std::string("SettingsWindow/") + Switches[i]);
        expected[i].flip();
        EXPECT_EQ(all(), expected) << Switches[i];
    }
    EXPECT_FALSE(VelkManager::Instance()->LoadOrSaveData("Vibrate").empty());
}

// The title screen has its own switch, which doesn't change the publisher's vibration.
TEST_F(OfSettings, VibrationIsShownAsThePublisherHasIt) {
    VelkManager& publisher = Engine::Object::Create("Publisher")->Add<VelkManager>();
    VibrationController& vibration = GameState::Instance().Get<VibrationController>();
    publisher.LoadOrSaveData("Vibrate", "1");
    CommonWindowsHelper::TryShowSettingsWindow();
    Run(1);
    Tap("SettingsWindow/VibrationToggle");
    EXPECT_TRUE(publisher.Vibrate());
    vibration.SetEnabled(false);
    WindowManager::Current().CurrentWindow()->Hide(true);
    CommonWindowsHelper::TryShowSettingsWindow();
    Run(1);
    Tap("SettingsWindow/VibrationToggle");
    EXPECT_FALSE(publisher.Vibrate());
    EXPECT_FALSE(vibration.Enabled());
}

TEST_F(OfSettings, TheNumberCanBeCopied) {
    Engine::Object::Create("Publisher")->Add<VelkManager>().SetLoginId("guest-7");
    CommonWindowsHelper::TryShowSettingsWindow();
    Run(1);
    Tap("SettingsWindow/IdCopyButton");
    EXPECT_EQ(Engine::Device::Current().Clipboard, "guest-7");

    // The note that the number was copied goes away again, even if the player taps twice or closes the
    // window.
    const auto said = [] {
        return Engine::Scenes::Current().FindObject("SettingsWindow")->FindBelow("Id")->Get<Engine::Text>();
    };
    Run(0.3f);
    EXPECT_GT(said()->GetColor().A, 0.5f);
    Tap("SettingsWindow/IdCopyButton");
    Run(3);
    EXPECT_EQ(said()->GetColor().A, 0);
    Tap("SettingsWindow/IdCopyButton");
    Run(0.3f);
    WindowManager::Current().CurrentWindow()->Hide(true);
    CommonWindowsHelper::TryShowSettingsWindow();
    Run(1);
    EXPECT_EQ(said()->GetColor().A, 0);
}

// The first code is refused at once, the second one gets no answer.
TEST_F(OfSettings, NoGiftCodeIsSentWhileAnotherOneIsUnderWay) {
    Services::LocalPublisher publisher;
    publisher.GiftCodes["HELLO"] = 1;
    Engine::Object& bridge = *Engine::Object::Create("Publisher");
    bridge.Add<VelkManager>().SetLoginId("guest-7");
    bridge.Add<PayBridgeManager>();
    CommonWindowsHelper::TryShowSettingsWindow();
    Run(1);
    const auto window = Engine::Scenes::Current().FindObject("SettingsWindow")->Get<SettingsWindow>();
    const auto isFree = [&] { return window->OrderButton->Button()->IsInteractable(); };
    for (const auto answers :
         {Services::LocalPublisher::Mood::Fine, Services::LocalPublisher::Mood::Silent}) {
        publisher.Answers = answers;
        window->OrderInput->SetText("HULLO");
        window->OrderInput->Entered.Fire();
        EXPECT_FALSE(isFree());
        Run(1);
    }
    Run(3.5f);
    EXPECT_FALSE(isFree()) << "the wait for the first one has ended";
    Run(1);
    EXPECT_TRUE(isFree());
}

}  // namespace
