#include "game/core/version/VersionController.h"

#include <gmock/gmock.h>

#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/ui/Button.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/messages/AppEvents.h"
#include "tests/support/WindowsGame.h"

using namespace Zadodir;
using Engine::Scenes;

namespace {

struct OneConfig final : Tarvik::IConfigsLoader {
    std::shared_ptr<VersionConfig> Version = std::make_shared<VersionConfig>();

    void Set(const std::string& text) {
        Version = std::make_shared<VersionConfig>();
        Version->Load(Engine::XmlDocument::Parse(text, "VersionConfig").Root());
        GameState::Instance().TryRefreshConfigs();
    }
    using IConfigsLoader::GetLatest;
    ConfigRef GetLatest(const Engine::Type& config, std::string_view) override {
        return &config == &Engine::TypeOf<VersionConfig>() ? Version : nullptr;
    }
    void SetConfigPreprocessor(Preprocessor) override {}
};

struct OfVersions : WindowsGame {
    Engine::ConsoleCapture Console;
    std::optional<OneConfig> Configs;

    void SetUp() override {
        WindowsGame::SetUp();
        Begin({{"ForceUpdateWindow.template", R"(
ForceUpdateWindow size=800,600 + ForceUpdateWindow + WindowController + WindowShowHideAnimation
  InstallButton + Button + ButtonWrapper
  DismissButton + Button + ButtonWrapper
  LogoutButton + ButtonWrapper
  ResetSaveButton + ButtonWrapper
  ReasonText + TextWrapper
)"}});
        Configs.emplace();  // becomes the game's config loader
    }
    static VersionController& Version() { return GameState::Instance().Get<VersionController>(); }
    void Show(Engine::Callback<> onClose) {
        Version().ShowForceUpdateWindow(std::move(onClose));
        Run(1);
    }
    static void Tap(const char* button) {
        Scenes::Current().FindObject(button)->Get<Engine::Button>()->Clicked.Fire();
    }
    static bool IsShown(const char* button) { return Scenes::Current().FindObject(button)->IsActive(); }
    static bool CanDismiss() { return IsShown("DismissButton"); }
};

}  // namespace

TEST_F(OfVersions, AnotherVersionOfTheConfigsIsAnnouncedOnce) {
    std::vector<std::string> versions;
    Tarvik::EventManager::Subscribe<Config_VersionUpdated>(
        &Version(), [&](const Config_VersionUpdated& e) { versions.push_back(e.NewVersion); });
    for (const char* version : {"7", "7", "8", "8"})
        Configs->Set(Engine::Format("<root><version value='{0}'/></root>", version));
    EXPECT_THAT(versions, testing::ElementsAre("8"));
    EXPECT_FALSE(Version().NeedShowForceUpdateWindow());
}

TEST_F(OfVersions, ARecommendationCanBeClosedAndComesOnce) {
    Configs->Set("<root><info optional_update_recommended='true'/></root>");
    ASSERT_TRUE(Version().NeedShowForceUpdateWindow());
    int closed = 0;
    Show({&Version(), [&] { ++closed; }});
    EXPECT_TRUE(CanDismiss());
    Tap("DismissButton");
    Run(1);
    EXPECT_EQ(closed, 1);
    GameState::Instance().Reload();
    EXPECT_FALSE(Version().NeedShowForceUpdateWindow());
}

TEST_F(OfVersions, WithoutAStoreNoButtonLeadsThere) {
    Configs->Set("<root><info deprecated='true'/></root>");
    Show({});
    EXPECT_FALSE(IsShown("InstallButton"));
}

TEST_F(OfVersions, AnOutdatedGameOnlyLeadsToTheStore) {
    auto defs = std::make_shared<DefsConfig>();
    defs->CommonInfo.StoreLinkGoogle = "https://store/simmerloft";
    GameState::Instance().Get<DefsController>().SetConfig(defs);
    Configs->Set("<root><info deprecated='true' optional_update_recommended='true'/></root>");
    Show({&Version(), [] { FAIL() << "there is no way past it"; }});
    EXPECT_FALSE(CanDismiss());
    Tap("InstallButton");
    EXPECT_THAT(Engine::Device::Current().OpenedLinks, testing::ElementsAre("https://store/simmerloft"));
    EXPECT_TRUE(Version().NeedShowForceUpdateWindow());
}
