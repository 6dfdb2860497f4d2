#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyController.h"
#include "game/events/RoomEvents.h"
#include "game/room/improvements/ImprovementManager.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

struct OfImprovements : RestaurantGame {
    std::string Told;

    void SetUp() override {
        Configs = {{"Configs/Main/DefsConfig.xml", "<root></root>"},
                   {"Configs/Room/ImprovementsConfig_Daybreak.xml",
                    "<root><improvements><improvement name='Sofa' location_name='Corner'>"
                    "<variant name='default_0'/><variant name='premium_0' price='20'/></improvement>"
                    "<improvement name='Rug' hide_on_end='false'><variant name='default_0'/></improvement>"
                    "</improvements></root>"}};
        OpenRoom("Follower + DependedImprovement improvement=Sofa runs=Rug");
        EventManager::Subscribe<ImprovementChanged>(this, &OfImprovements::OnChanged);
    }
    void OnChanged(const ImprovementChanged& e) {
        Told += e.Name + "=" + e.Variant + (e.FirstChanged ? "! " : " ");
    }
    static ImprovementManager& Room() { return *GameState::TryGetManager<ImprovementManager>(); }
};

TEST_F(OfImprovements, AreSetUpKeptAndFollowed) {
    EXPECT_FALSE(Room().IsImprovementOpened("Sofa"));
    Room().SetupImprovement("Sofa", "default_0", false);
    EXPECT_FALSE(Room().IsImprovementOpened("Sofa")) << "only looked at";
    EXPECT_EQ(Told, "");
    Room().SetupImprovement("Sofa", "default_0", true);
    EXPECT_EQ(Room().GetImprovementState("Sofa")->ToString(), "Sofa default_0");
    Room().SetupImprovement("Sofa", "premium_0", true);
    EXPECT_EQ(Told, "Rug=default_0! Sofa=default_0! Rug=default_0 Sofa=premium_0 ");
    EXPECT_EQ(Room().GetImprovementsToHide(), std::vector<std::string>{"Sofa"});
}

TEST_F(OfImprovements, SellALookOnce) {
    const auto sofa = Room().GetImprovementInfo("Sofa");
    const ImprovementVariant& golden = sofa->ImprovementVariants[1];
    CurrencyController& wallet = GameState::Instance().Get<CurrencyController>();
    const int32_t gems = wallet.GetCurrencyValue(CurrencyType::Hard);
    int32_t missing = 0;
    EXPECT_FALSE(Room().TryBuyPremiumItem(golden, missing));
    EXPECT_EQ(missing, 20 - gems);
    wallet.AddCurrency(CurrencyType::Hard, 50, "test");
    EXPECT_TRUE(Room().TryBuyPremiumItem(golden, missing));
    EXPECT_FALSE(Room().TryBuyPremiumItem(golden, missing)) << "it is the player's already";
    EXPECT_EQ(wallet.GetCurrencyValue(CurrencyType::Hard), gems + 30);
    EXPECT_TRUE(Room().IsPremiumImprovementBought(golden));
}

}  // namespace
