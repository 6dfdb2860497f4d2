// Special offers in a room, with their windows and icons.
#include <gmock/gmock.h>

#include "engine/platform/Console.h"
#include "framework/events/EventManager.h"
#include "game/core/time/TimeController.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/SpecialOffersSubManager.h"
#include "game/meta/shop/windows/ShopItem.h"
#include "game/meta/shop/windows/SpecialOfferIcon.h"
#include "game/meta/shop/windows/SpecialOfferWindow.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/windows/WindowController.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

constexpr const char* Window =
    " + WindowController + WindowShowHideAnimation start_anim=NoAnim end_anim=NoAnim + CanvasGroup\n";

struct InRooms : RestaurantGame {
    const Engine::ConsoleCapture Untranslated;
    std::string Page = "RegularSpecialOfferSubWindow DefaultBundleView=Card DefaultTimerView=Timer";

    static std::string Purchase(const std::string& name, const std::string& rewards) {
        return "<purchase name='" + name + "' reward_name='" + rewards +
               "' price_tier='5' buy_count='1'><views><view name='Card'/></views></purchase>";
    }
    static std::string Card(const std::string& name) {
        return "  " + name +
               " + ShopBundleView pack_size=Small PriceText=BuyButton/Price\n"
               "    Rewards + RewardItemViewsHolder ItemView=Item\n"
               "      Item + RewardItemView\n        Picture + Image\n"
               "    BuyButton + Image + Button + ButtonWrapper\n      Price + Text + TextWrapper\n";
    }
    void Open(const std::string& offers, const std::string& shown = "") {
        Configs = {
            {"Configs/Main/PurchasesConfig.xml",
             "<root><purchases>" + Purchase("Sack", "Gems") + Purchase("Peace", "Quiet") +
                 Purchase("Trunk", "Gems") +
                 "</purchases><purchase_views><purchase_view name='Card' "
                 "placement='specialoffer' pack_size='small'/></purchase_views><special_offers>" +
                 offers +
                 "</special_offers><special_offer_views><special_offer_view name='any' "
                 "window='Page_Offer' icon='Page_Icon'/></special_offer_views><rewards><reward_pack "
                 "name='Gems'><rewards><reward name='Hard' type='Currency' value='100'/></rewards>"
                 "</reward_pack><reward_pack name='Quiet'><rewards><reward name='Hard' type='Currency' "
                 "value='50'/>"
                 "<reward name='NoAds' type='NoAds' value='1'/></rewards></reward_pack></rewards></root>"},
            {"Configs/Main/AdsConfig.xml",
             "<root><placements><placement name='interstitial_end_of_level' enabled='true' daily_limit='9' "
             "type='Interstitial'/></placements></root>"},
            {"Configs/Main/DefsConfig.xml",
             "<root><room_icons_scroll><offer_icons><offer min_duration='7d' priority='10'/>"
             "<offer min_duration='1d' priority='20'/><offer min_duration='0s' priority='30'/></offer_icons>"
             "</room_icons_scroll></root>"}};
        CommonWindows = {
            {"SpecialOfferWindow.template", std::string("SpecialOfferWindow size=500 + SpecialOfferWindow") +
                                                Window + "  BackColor\n  LoadingAnim\n"},
            {"OfferClosingConfirmationWindow.template",
             std::string("OfferClosingConfirmationWindow size=500 + OfferClosingConfirmationWindow") +
                 Window +
                 "  ConfirmButton size=100 + Image + Button + ButtonWrapper\n"
                 "  BackButton size=100 at=0,200 + Image + Button + ButtonWrapper\n"}};
        OtherBundles = {{"page_specialoffer",
                         {{"Page_Offer.template",
                           "Page_Offer size=500 + " + Page + "\n" + Card("Card") + Card("Card2") +
                               "  Timer + SpecialOfferTimerView TimerText=Timer + Text + TextWrapper\n"},
                          {"Page_Icon.template",
                           "Page_Icon size=100 + SpecialOfferIcon + Image + Button + ButtonWrapper\n"
                           "  Timer + SpecialOfferTimerView TimerText=Timer + Text + TextWrapper\n"}}}};
        BeginRestaurant();
        Engine::Object::Create("Publisher")->Add<VelkManager>();
        for (std::string_view name : Engine::Split(shown, ' '))
            if (!name.empty()) Offers().OnSpecialOfferShown(Find(std::string(name)));
        OpenRoom("", "Offers size=200,900 + SpecialOffersIconsScrollView + Column");
        Run(2);
    }
    static std::string Offer(const std::string& name, const std::string& rest = "",
                             const std::string& more = "") {
        return "<special_offer view='any' name='" + name + "' " + rest +
               "><purchases><purchase name='Sack'/>" + more + "</purchases></special_offer>";
    }
    // The keys of the publisher's statistics events with this name.
    static std::vector<std::string> Heard(const std::string& event) {
        std::vector<std::string> keys;
        for (const auto& [id, parameters] :
             dynamic_cast<Services::LocalPublisher&>(Services::Publisher::Current()).Statistics)
            for (const auto& [key, value] : parameters)
                if (id == event) keys.push_back(key);
        return keys;
    }
    static SpecialOffersController& Offers() { return GameState::Instance().Get<SpecialOffersController>(); }
    static SharedOffer Find(const std::string& name) { return Offers().GetSpecialOfferOfOfferName(name); }
    static std::string Top() {
        const Engine::Ref<WindowController> top = Windows().CurrentWindow();
        return top ? top->Owner().Name() : "";
    }
    void Close() {
        Windows().CurrentWindow()->CommonHide();
        Run(1);
    }
    // The hours that the icons show, from top to bottom.
    static std::vector<int> Icons() {
        std::vector<int> hours;
        for (const auto& icon : RestaurantGame::Find("Offers")->AllBelow<SpecialOfferIcon>())
            hours.push_back(static_cast<int>(std::lround(icon->TimerView->Time().Hours())));
        return hours;
    }
};

}  // namespace

TEST_F(InRooms, AnOfferThatComesOnlyOnceAsksBeforeItIsGone) {
    Open(Offer("once"));
    ASSERT_EQ(Top(), "SpecialOfferWindow");
    Close();
    ASSERT_EQ(Top(), "OfferClosingConfirmationWindow");
    Tap("BackButton");
    Run(1);
    ASSERT_EQ(Top(), "SpecialOfferWindow") << "the player looks at it once more";
    Close();
    Close();
    ASSERT_EQ(Top(), "SpecialOfferWindow") << "to close the question is no answer";
    Close();
    Tap("ConfirmButton");
    Run(1);
    EXPECT_EQ(Top(), "");
    EXPECT_TRUE(Icons().empty());
    const auto offers = PurchaseManager::Instance()->SpecialOffersManager();
    EXPECT_FALSE(offers->ShouldShowSpecialOffer(Find("once"), false)) << "nor does it come at the next start";
}

TEST_F(InRooms, AnOfferThatComesOnlyOnceOutlivesAPaymentThatFailed) {
    Open(Offer("once"));
    const auto end = [&](bool isPaid) {
        Tarvik::EventManager::Fire(
            Purchase_Finished{GameState::Instance().Get<PurchasesController>().FindPurchase("Sack"), isPaid,
                              PurchaseFailReason::UserCancelled, Find("once")});
        Run(1);
    };
    end(false);
    ASSERT_EQ(Top(), "SpecialOfferWindow");
    Close();
    ASSERT_EQ(Top(), "OfferClosingConfirmationWindow") << "it isn't given up unasked";
    Tap("BackButton");
    Run(1);
    ASSERT_EQ(Top(), "SpecialOfferWindow");
    end(true);
    EXPECT_EQ(Top(), "") << "who has it isn't asked";
}

TEST_F(InRooms, AnOfferGoesUnaskedWhenItsGoodsComeFromElsewhere) {
    Open(Offer("one", "priority='9'") + Offer("two", "", "<purchase name='Peace'/>"));
    const auto give = [this](const char* goods) {
        GameState::Instance().Get<PurchasesController>().GiveGift(goods, "");
        Run(1);
    };
    Close();
    ASSERT_EQ(Top(), "OfferClosingConfirmationWindow");
    give("Sack");
    EXPECT_EQ(Top(), "");

    PurchaseManager::Instance()->SpecialOffersManager()->ShowSpecialOfferWindow(Find("two"), true);
    Run(1);
    ASSERT_EQ(Top(), "SpecialOfferWindow");
    give("Peace");
    EXPECT_EQ(Top(), "");
}

TEST_F(InRooms, AnOfferGoesWhenItsTimeIsOver) {
    Open(Offer("short", "duration='1h'"));
    ASSERT_EQ(Top(), "SpecialOfferWindow");
    Close();
    ASSERT_EQ(Icons().size(), 1u);
    EXPECT_THAT(Heard("pop_up_window"), testing::ElementsAre("gift_pop_up_home", "offers_wave"));
    Tap("Page_Icon");
    Run(1);
    EXPECT_THAT(Heard("self_button_click"), testing::ElementsAre("gift_icon_click"));
    ASSERT_EQ(Top(), "SpecialOfferWindow");
    Tarvik::EventManager::Fire(Purchase_Started{"Sack", ""});
    GameState::Instance().Get<TimeController>().AddSeconds(3600);
    Run(2.5f);
    EXPECT_EQ(Top(), "SpecialOfferWindow") << "it tells how the payment ends";
    Tarvik::EventManager::Fire(Purchase_Finished{nullptr, false, PurchaseFailReason::UserCancelled, nullptr});
    Run(2.5f);
    EXPECT_EQ(Top(), "");
    EXPECT_TRUE(Icons().empty());
}

TEST_F(InRooms, WhatEndsSoonStandsOnTop) {
    Open(Offer("days", "duration='3d'") + Offer("weeks", "duration='20d'") + Offer("hours", "duration='2h'") +
             Offer("more_hours", "duration='5h'"),
         "days weeks hours more_hours");
    EXPECT_THAT(Icons(), testing::ElementsAre(5, 2, 72, 480));
}

TEST_F(InRooms, APageShowsWhatItHasCardsFor) {
    Page = "StarterPackOfferSubWindow bundles=[Card Card2] StarsIcon=Stars NoAdsIcon=NoAds\n  Stars\n  NoAds";
    Open(Offer("three", "duration='1d'", "<purchase name='Peace'/><purchase name='Trunk'/>"));
    const auto page = RestaurantGame::Find("Page_Offer")->Get<StarterPackOfferSubWindow>();
    ASSERT_TRUE(page);
    EXPECT_EQ(page->BundleViews[0]->Info()->Name, "Sack");
    EXPECT_EQ(page->BundleViews[1]->Info()->Name, "Peace");
    EXPECT_TRUE(page->NoAdsIcon->IsActive()) << "and not among the things on the card";
    EXPECT_FALSE(page->StarsIcon->IsActive());
    std::string errors;
    for (const Engine::ConsoleLine& line : Untranslated.Lines()) errors += line.Text + "\n";
    EXPECT_THAT(errors, testing::HasSubstr("SpecialOfferSubWindow.Init: bundleView for Trunk not found"));
    Close();
    EXPECT_THAT(Heard("self_button_click"), testing::ElementsAre("gift_pop_up_home_close"));
}
