// The window in which players confirm their identity.
#include <gtest/gtest.h>

#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "game/core/player/CurrencyController.h"
#include "game/publisher/AuthCertifyWindow.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowController.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

struct OfRealNames : RestaurantGame {
    const Engine::ConsoleCapture Untranslated;

    static Services::LocalPublisher& Publisher() {
        return dynamic_cast<Services::LocalPublisher&>(Services::Publisher::Current());
    }
    void Open(const std::string& channel) {
        const std::string button = " size=100 + Image + Button + ButtonWrapper\n";
        const std::string field = " size=100 + Image + TextField\n    Label + Text\n";
        CommonWindows = {
            {"AuthCertifyWindow.template",
             "AuthCertifyWindow size=500 + AuthCertifyWindow + WindowController HideButton=CloseButton + "
             "WindowShowHideAnimation start_anim=NoAnim end_anim=NoAnim + CanvasGroup\n"
             "  RewardPanel\n  AuthCertifyPanel\n  ErrorPanel\n  ErrorText + Text + TextWrapper\n"
             "  RegeditButton" +
                 button + "  AuthCertifyButton" + button + "  CloseButton" + button + "  ErrorCloseButton" +
                 button + "  NameInputField" + field + "  IdInputField" + field}};
        BeginRestaurant();
        Engine::Object::Create("Publisher")->Add<VelkManager>();
        Publisher().ChannelName = channel;
        Publisher().HasCertification = true;
        OpenRoom("");
        Run(1);
    }
    static Engine::Ref<AuthCertifyWindow> Window() { return Windows().ActiveWindow<AuthCertifyWindow>(); }
    void Submit(const std::string& name, const std::string& card) {
        Window()->NameInputField->SetText(name);
        Window()->IdInputField->SetText(card);
        const Engine::Ref<ButtonWrapper> submit = Window()->AuthCertifyButton;
        submit->Get<Engine::Button>()->Clicked.Fire();
        submit->Get<Engine::Button>()->Clicked.Fire();
        Run(3);
    }
    static int32_t Gems() {
        return GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Hard);
    }
};

}  // namespace

TEST_F(OfRealNames, ThePlayerGetsOnePresent) {
    Open("oppo");
    ASSERT_TRUE(Window());
    Submit("", "110101199003074477");
    Submit("Anna", "12");
    ASSERT_TRUE(Window());
    EXPECT_TRUE(Window()->ErrorPanel->IsActive());
    EXPECT_EQ(Gems(), 0);
    Submit("Anna", "110101199003074477");
    EXPECT_FALSE(Window());
    EXPECT_FALSE(Windows().HasWindows());
    EXPECT_EQ(Gems(), 5);
    EXPECT_FALSE(AuthCertifyWindow::IsDue());
    std::vector<std::string> heard;
    for (const auto& [id, parameters] : Publisher().Statistics)
        if (id.starts_with("app_realname") && parameters == VelkManager::Parameters{{"", ""}})
            heard.push_back(id);
    EXPECT_EQ(heard, (std::vector<std::string>{"app_realname_pop", "app_realname_auth_fail",
                                               "app_realname_auth_succ"}));
}

TEST_F(OfRealNames, TheCrossEndsTheGame) {
    Open("oppo");
    ASSERT_TRUE(Window());
    EXPECT_FALSE(Engine::Device::Current().IsQuitRequested());
    Window()->CloseButton->Get<Engine::Button>()->Clicked.Fire();
    EXPECT_TRUE(Engine::Device::Current().IsQuitRequested());
}

TEST_F(OfRealNames, NobodyIsAskedWhereNoPublisherIs) {
    Open("common");
    EXPECT_FALSE(Windows().HasWindows());
}
