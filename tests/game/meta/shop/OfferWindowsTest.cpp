// Special offers in a room: when they show, how they end, and where their icons stand.
#include <gmock/gmock.h>

#include "engine/platform/Console.h"
#include "game/core/time/TimeController.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/SpecialOfferIcon.h"
#include "game/meta/shop/SpecialOfferWindow.h"
#include "game/meta/shop/SpecialOffersSubManager.h"
#include "game/ui/windows/WindowController.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

constexpr const char* Window =
    " + WindowController + WindowShowHideAnimation StartAnim=NoAnim EndAnim=NoAnim + CanvasGroup\n";

struct InRooms : RestaurantGame {
    const Engine::ConsoleCapture Untranslated;

    void Open(const std::string& offers, const std::string& shown = "") {
        Configs = {
            {"Configs/Main/PurchasesConfig.xml",
             "<root><purchases><purchase name='Sack' reward_name='Gems' price_tier='5'><views>"
             "<view name='Card'/></views></purchase></purchases><purchase_views><purchase_view name='Card' "
             "placement='specialoffer' pack_size='small'/></purchase_views><special_offers>" +
                 offers +
                 "</special_offers><special_offer_views><special_offer_view name='any' "
                 "window='Page_Offer' icon='Page_Icon'/></special_offer_views><rewards><reward_pack "
                 "name='Gems'><rewards><reward name='Hard' type='Currency' value='100'/></rewards>"
                 "</reward_pack></rewards></root>"},
            {"Configs/Main/DefsConfig.xml",
             "<root><room_icons_scroll><offer_icons><offer min_duration='7d' priority='10'/>"
             "<offer min_duration='1d' priority='20'/><offer min_duration='0s' priority='30'/></offer_icons>"
             "</room_icons_scroll></root>"}};
        CommonWindows = {
            {"SpecialOfferWindow.template", std::string("SpecialOfferWindow size=500 + SpecialOfferWindow") +
                                                Window + "  BackColor\n  LoadingAnim\n"},
            {"OfferClosingConfirmationWindow.template",
             std::string("OfferClosingConfirmationWindow size=500 + OfferClosingConfirmationWindow") +
                 Window + "  ConfirmButton size=100 + Image + Button + ButtonWrapper\n"}};
        OtherBundles = {
            {"page_specialoffer",
             {{"Page_Offer.template",
               "Page_Offer size=500 + RegularSpecialOfferSubWindow DefaultBundleView=Card "
               "DefaultTimerView=Timer\n"
               "  Card + ShopBundleView PriceText=BuyButton/Price\n"
               "    Rewards + RewardItemViewsHolder ItemView=Item\n"
               "      Item + RewardItemView\n        Picture + Image\n"
               "    BuyButton + Image + Button + ButtonWrapper\n      Price + Text + TextWrapper\n"
               "  Timer + SpecialOfferTimerView TimerText=Timer + Text + TextWrapper\n"},
              {"Page_Icon.template",
               "Page_Icon size=100 + SpecialOfferIcon + Image + Button + ButtonWrapper\n"
               "  Timer + SpecialOfferTimerView TimerText=Timer + Text + TextWrapper\n"}}}};
        BeginRestaurant();
        for (std::string_view name : Engine::Split(shown, ' '))
            if (!name.empty()) Offers().OnSpecialOfferShown(Find(std::string(name)));
        OpenRoom("", "Offers size=200,900 + SpecialOffersIconsScrollView + Column");
        Run(2);
    }
    static std::string Offer(const std::string& name, const std::string& rest = "") {
        return "<special_offer view='any' name='" + name + "' " + rest +
               "><purchases><purchase name='Sack'/></purchases></special_offer>";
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
    // From top to bottom, by the hours that they show.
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
    Close();
    ASSERT_EQ(Top(), "SpecialOfferWindow") << "it wasn't given up";
    Close();
    Tap("ConfirmButton");
    Run(1);
    EXPECT_EQ(Top(), "");
    EXPECT_TRUE(Icons().empty());
}

TEST_F(InRooms, AnOfferGoesWhenItsTimeIsOver) {
    Open(Offer("short", "duration='1h'"));
    ASSERT_EQ(Top(), "SpecialOfferWindow");
    Close();
    ASSERT_EQ(Icons().size(), 1u);
    Tap("Page_Icon");
    Run(1);
    ASSERT_EQ(Top(), "SpecialOfferWindow");
    GameState::Instance().Get<TimeController>().AddSeconds(3600);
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
