#include "engine/graphics/pictures/Picture.h"
#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyController.h"
#include "game/messages/RoomEvents.h"
#include "game/room/improvements/ImprovementManager.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

struct OfImprovements : RestaurantGame {
    std::string Told, Seen;

    void SetUp() override {
        Configs = {{"Configs/Main/DefsConfig.xml", "<root></root>"},
                   {"Configs/Room/ImprovementsConfig_Daybreak.xml",
                    "<root><improvements><improvement name='Sofa' location_name='Corner'>"
                    "<variant name='default_0'/><variant name='premium_0' price='20'/></improvement>"
                    "<improvement name='Rug' hide_on_end='false'><variant name='default_0'/></improvement>"
                    "</improvements></root>"}};
        const std::string look =
            " + Image + Button + ImprovementVariantButton base_back=card selected_back=card "
            "premium_back=card\n"
            "    BackImage + Image + ImageWrapper\n    PremiumGlow\n    Icon + Image + ImageWrapper\n"
            "    Price\n      PriceText + Text + TextWrapper\n";
        RoomWindows = {
            {"art/card-0.png", Engine::Picture(8, 8).ToPng()},
            {"art/card.sprites", "page card-0.png 8 8\ncard 0  0 0 8 8  0 0  8 8  0.5 0.5  1 0 0 0 0\n"},
            {"ImprovementWindow.template",
             "ImprovementWindow + ImprovementWindow + WindowController + WindowShowHideAnimation\n"
             "  Accept at=400,0 size=99 + Image + Button + ButtonWrapper\n"
             "    Choose\n    Buy + Image + ImageWrapper + HardPriceButtonView Image=Buy\n      Cost + Text "
             "+ TextWrapper\n"
             "  Cancel at=-400,0 size=99 + Image + Button + ButtonWrapper\n"
             "  Look1 size=99" +
                 look + "  Look2 at=200,0 size=99" + look}};
        OpenRoom("Follower + DependedImprovement improvement=Sofa runs=Rug");
        EventManager::Subscribe<ImprovementChanged>(this, &OfImprovements::OnChanged);
        EventManager::Subscribe<Improvement_SetupImprovement>(this, &OfImprovements::OnLook);
        EventManager::Subscribe<Improvement_ReturnRoomItemsToState>(this, &OfImprovements::OnReturn);
    }
    void OnLook(const Improvement_SetupImprovement& e) {
        if (e.Name == "Sofa") Seen = e.Variant;
    }
    void OnReturn() { Seen = Room().GetImprovementState("Sofa")->SelectedVariant; }
    void OnChanged(const ImprovementChanged& e) {
        Told += e.Name + "=" + e.Variant + (e.FirstChanged ? "! " : " ");
    }
    static ImprovementManager& Room() { return *ImprovementManager::Instance(); }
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

TEST_F(OfImprovements, FollowInARoomThatWasSavedBeforeTheyDid) {
    Find("Follower")->Destroy();
    Game.Frame(0.02f);
    Room().SetupImprovement("Sofa", "premium_0", true);
    ASSERT_FALSE(Room().IsImprovementOpened("Rug"));
    OpenRoom("Follower + DependedImprovement improvement=Sofa runs=Rug");
    ASSERT_TRUE(Room().IsImprovementOpened("Rug"));
    EXPECT_EQ(Room().GetImprovementState("Rug")->ToString(), "Rug default_0");
}

TEST_F(OfImprovements, AreOnlyTriedOutUntilSomebodyAccepts) {
    Room().SetupImprovement("Sofa", "default_0", true);
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Hard, 50, "test");
    const std::tuple<const char*, const char*> ends[] = {
        {"Cancel", "default_0"}, {nullptr, "default_0"}, {"Accept", "premium_0"}};
    for (const auto& [button, seen] : ends) {
        Room().ShowImprovementWindow("Sofa");
        Run(1);
        Tap("Look2");
        EXPECT_EQ(Seen, "premium_0");
        button ? Tap(button) : Windows().TryToHideByBackButton();
        Run(1);
        EXPECT_EQ(Seen, seen) << (button ? button : "the way back");
        EXPECT_EQ(Room().GetImprovementState("Sofa")->SelectedVariant, seen);
    }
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
