#include <gtest/gtest.h>

#include "engine/platform/Device.h"
#include "game/core/configs/Configs.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/account/RateDialog.h"
#include "game/meta/account/RateDialogController.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;

namespace {

RateDialogController& Rating() {
    return GameState::Instance().Get<RateDialogController>();
}

struct OfRating : PlainGame, Engine::Referable {
    void SetUp() override {
        GameState::TryCreate();
        Offer(true);
        for (const char* episode : {"Daybreak", "Harbour"})
            ShipKitchen(episode, "<levels><level wait='30s' spawn='5s'/></levels>");
        GoTo("Daybreak");
    }
    static void Offer(bool isOn) {
        ShipConfig(
            "Main/DefsConfig",
            std::string(
                "<root><restaurant name='Daybreak'/><restaurant name='Harbour'/><features rate_dialog='") +
                (isOn ? "true" : "false") +
                "'/><common store_link_microsoft='https://example.org/store'/><rate_dialog "
                "min_win_streak='3' max_decline_count='2'/></root>");
        GameState::Instance().Get<DefsController>().TryRefreshConfig();
        Rating().TryRefreshConfig();
    }
    static bool AsksAfter(const char* levels) {  // "+" is a won level, "-" a lost one
        for (; *levels; ++levels) Tarvik::EventManager::Fire(LevelFinished{.Win = *levels == '+'});
        return Rating().CanShowRateDialog();
    }
    static void GoTo(const char* episode) {
        GameState::Instance().Get<ProgressController>().Cheat_UnlockEpisode(episode);
    }
};

}  // namespace

TEST_F(OfRating, OnlyWhoWinsInARowIsAsked) {
    EXPECT_FALSE(AsksAfter("++-++"));
    EXPECT_TRUE(AsksAfter("+"));
    EXPECT_FALSE(AsksAfter("-"));
    Offer(false);
    EXPECT_FALSE(AsksAfter("+++"));
    Offer(true);
    EXPECT_FALSE(Rating().CanShowRateDialog()) << "nobody counted meanwhile";
}

TEST_F(OfRating, WhoeverDeclinesIsAskedAgainElsewhereAndThenNoMore) {
    EXPECT_TRUE(AsksAfter("+++"));
    Rating().OnDeclinePressed();
    EXPECT_FALSE(AsksAfter("+++"));
    const auto startAgain = [] {
        ASSERT_TRUE(GameState::Instance().Save(true));
        GameState::Instance().Reload();
    };
    startAgain();
    EXPECT_FALSE(AsksAfter("+++")) << "not in the same restaurant";
    GoTo("Harbour");
    EXPECT_TRUE(AsksAfter("+++"));
    Rating().OnDeclinePressed();
    startAgain();
    GoTo("Daybreak");
    EXPECT_FALSE(AsksAfter("+++")) << "twice is enough";
}

TEST_F(OfRating, EachAnswerLeadsSomewhereAndIsTold) {
    Engine::Device::Current().Platform = Engine::DevicePlatform::WindowsStore;
    ConfigSettings settings = Configs::Create();
    settings.HelpshiftDesktopUrl = "https://example.org/help";
    Configs::Use(settings);
    std::string told;
    Tarvik::EventManager::Subscribe<AnalyticsEvent>(this, [&](const AnalyticsEvent& e) {
        told += e.EventName;
        for (const auto& [key, value] : e.EventProperties) told += " " + key + "=" + Tarvik::ToText(value);
        told += "\n";
    });
    BaseRateDialogManager::OnDialogDeclinedAction();
    EXPECT_TRUE(Engine::Device::Current().OpenedLinks.empty());
    BaseRateDialogManager::OnTechSupportPressed();
    BaseRateDialogManager::OnRatePressedAction();
    EXPECT_EQ(Engine::Device::Current().OpenedLinks,
              (std::vector<std::string>{"https://example.org/help", "https://example.org/store"}));
    EXPECT_EQ(told,
              "rate_window native=False rating=Close\n"
              "rate_window native=False rating=Problem\n"
              "rate_window native=False rating=Rate\n");
}
