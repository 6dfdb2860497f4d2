#include <gmock/gmock.h>

#include "game/core/configs/DefsConfig.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/meta/shop/CatalogueCheck.h"
#include "game/meta/shop/PurchasesController.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Texts = std::vector<std::string>;

Texts NamesOf(const std::vector<SharedPurchase>& purchases) {
    Texts names;
    for (const SharedPurchase& each : purchases) names.push_back(each ? each->Name : "");
    return names;
}

struct OfCatalogues : PlainGame {
    // `content` may begin with a blank and attributes of the root element.
    PurchasesController& Open(const std::string& content) {
        ShipConfig("Main/PurchasesConfig",
                   "<root" + std::string(content.starts_with(" ") ? "" : ">") + content +
                       "<purchase_views><purchase_view name='Card'/>"
                       "<purchase_view name='Hidden' disabled='true'/></purchase_views>"
                       "<rewards><reward_pack name='Gems'><rewards>"
                       "<reward name='Hard' type='Currency' value='100'/>"
                       "<reward name='Hard' type='Currency' value='50'/>"
                       "</rewards></reward_pack></rewards></root>");
        ShipConfig("Main/DefsConfig", "<root><restaurant name='Daybreak'/></root>");
        GameState::TryCreate();
        return GameState::Instance().Get<PurchasesController>();
    }
    static std::string Purchase(const std::string& name, const std::string& price,
                                const std::string& rest = "", const std::string& inner = "") {
        return "<purchase name='" + name + "' product_id='" + name + ".id' reward_name='Gems' price_tier='" +
               price + "' " + rest + "><views><view name='Card'/></views>" + inner + "</purchase>";
    }
    static void Pay(PurchasesController& shop, const std::string& name, float price) {
        shop.Record().PlayerInfo.AddPurchase(
            {name + ".id", name, price, GameState::Instance().Get<TimeController>().InterpolatedTime()});
        shop.UpdatePurchases();
    }
};

}  // namespace

TEST_F(OfCatalogues, AreReadAndLookedUp) {
    const PurchasesController& shop = Open(
        "<tiers><tier min_price='0' max_price='5'/><tier min_price='5' max_price='10'/>"
        "<tier min_price='10' max_price='20'/></tiers>"
        "<purchases><purchase name='Sack' product_id='a' pack_type='bundle'/>"
        "<purchase name='Box' product_id='b'/><purchase name='Sack' product_id='c'/></purchases>"
        "<special_offers><special_offer name='low' priority='1'/>"
        "<offers_wave name='wave' disabled='true'><user_segments><user_segment name='new'/></user_segments>"
        "<special_offer name='first'><user_segments><user_segment "
        "name='new'/></user_segments></special_offer>"
        "<special_offer name='second' start_time='2026-01-02 03-04' duration='2d 3h'/></offers_wave>"
        "<special_offer name='high' priority='5' start_time='2026/01/02' duration='soon'/></special_offers>"
        "<event_offers><event_offer name='feast' event='nonsense'/><event_offer name='stars' event=''/>"
        "</event_offers>");
    const PurchasesConfig& all = *shop.Config();
    EXPECT_THAT(all.GetPurchaseNames(), ElementsAre("Sack", "Box"));
    EXPECT_EQ(all.FindPurchasesWithName("Sack").size(), 2u);
    EXPECT_EQ(all.FindPurchasesInfoWithName("Sack")->PackType, PackType::Bundle);
    EXPECT_EQ(all.FindPurchasesWithProductId("c")[0]->Name, "Sack");
    EXPECT_EQ(all.FindPurchasesInfoWithName(""), nullptr);
    EXPECT_EQ(all.FindRewardPackWithName("Gems")->HardCurrencyCount(), 100);
    EXPECT_EQ(all.FindRewardPackWithName("Gems")->SoftCurrencyCount(), 0);
    EXPECT_TRUE(all.FindRewardPackWithName("Gems")->Rewards[1].Purchased);
    EXPECT_EQ(all.GetTierByPrice(5)->Index, 1);
    EXPECT_EQ(all.GetTierByPrice(25), nullptr);
    EXPECT_EQ(all.GetTierByIndex(-3)->Index, 0);
    EXPECT_EQ(all.GetTierByIndex(7)->Index, 2);

    Texts offers;
    for (const SpecialOfferInfo* offer : all.SpecialOffers()) offers.push_back(offer->Name);
    EXPECT_THAT(offers, ElementsAre("high", "low", "first", "second", "feast", "stars"));
    const SpecialOfferInfo &high = *all.SpecialOffers()[0], &first = *all.SpecialOffers()[2],
                           &second = *all.SpecialOffers()[3];
    EXPECT_EQ(high.StartTime, Engine::DateTime());
    EXPECT_TRUE(high.Duration.IsZero() && high.IsOneTimeOffer());
    EXPECT_TRUE(first.Disabled);
    EXPECT_EQ(first.UserSegments.size(), 1u);
    EXPECT_EQ(second.UserSegments.size(), 1u);
    EXPECT_EQ(second.WaveName, "wave");
    EXPECT_EQ(second.StartTime.ToText("yyyy-MM-dd HH:mm"), "2026-01-02 03:04");
    EXPECT_EQ(second.Duration, Tarvik::TimeDelta::FromHours(51));
    EXPECT_EQ(all.EventOffers[0].Event, EventType::Unknown);
}

TEST_F(OfCatalogues, SellWhatFitsThePlayer) {
    PurchasesController& shop = Open(
        "<segments><segment name='spender'><total_money_spent condition='Greater' value='19'/></segment>"
        "<segment name='starter'><days_since_starter_pack condition='GreaterEquals' value='0'/></segment>"
        "<segment name='abroad' country='US'/></segments><purchases>" +
        Purchase("Sack", "1", "disabled='true'") +
        Purchase("Sack", "2", "", "<user_segments><user_segment name='spender'/></user_segments>") +
        Purchase("Sack", "3") + Purchase("Once", "5", "buy_count='1'") +
        Purchase("Trial", "1", "", "<block_purchases><block_purchase name='Once'/></block_purchases>") +
        Purchase("Late", "1", "", "<user_segments><user_segment name='starter'/></user_segments>") +
        Purchase("Far", "1", "",
                 "<user_segments><user_segment name='abroad'/><user_segment name='none'/></user_segments>") +
        "<purchase name='Faceless'/><purchase name='Hidden'><views><view name='Hidden'/></views></purchase>"
        "</purchases>");
    const auto onSale = [&] { return NamesOf(shop.GetPurchaseInfosByType(PackType::HardPack)); };
    EXPECT_THAT(onSale(), ElementsAre("Sack", "Once", "Trial", "Hidden"));
    EXPECT_EQ(shop.GetPurchaseInfo("Sack")->PriceTier, 3);
    EXPECT_EQ(shop.GetFirstViewForPurchase(shop.GetPurchaseInfo("Hidden")), nullptr);
    Pay(shop, "Once", 19.99f);
    EXPECT_THAT(onSale(), ElementsAre("Sack", "Hidden"));
    EXPECT_EQ(shop.GetPurchaseInfo("Sack")->PriceTier, 3) << "19.99 is not above 19";
    Pay(shop, "Sack", 1);
    EXPECT_EQ(shop.GetPurchaseInfo("Sack")->PriceTier, 2);
}

TEST_F(OfCatalogues, RememberOnlyTheLastAdvertOfEachPack) {
    PurchasesController& shop = Open("");
    for (int day = 0; day < 3; ++day) {
        Pay(shop, "Sack", 1);
        Pay(shop, "Gems_ad", 0);
        Pay(shop, "Coins_ad", 0);
    }
    EXPECT_EQ(shop.Record().PlayerInfo.Purchases.size(), 5u);
    EXPECT_EQ(shop.Record().PlayerInfo.GetPurchaseCount("Sack"), 3);
}

TEST_F(OfCatalogues, FindThePlayersPriceLevel) {
    PurchasesController& shop = Open(
        "<tiers><tier min_price='0' max_price='5'/><tier min_price='5' max_price='10'/>"
        "<tier min_price='10' max_price='100'/></tiers><purchases>" +
        Purchase("A", "1.99") + Purchase("B", "4.99") + Purchase("C", "9.99") + "</purchases>");
    const PurchaseGroup group{"sizes", {{"A"}, {"B"}, {"C"}}};
    const TierInfo middle{5, 10}, high{20, 30};
    EXPECT_EQ(shop.GetCurrentPlayerTier(0)->Index, 0);
    Pay(shop, "A", 6);
    EXPECT_EQ(shop.GetPurchaseFromGroup(&group, &middle)->Name, "C");
    EXPECT_EQ(shop.GetPurchaseFromGroup(&group, &high)->Name, "B") << "the nearest to what was paid";
    Pay(shop, "C", 9.99f);
    EXPECT_EQ(shop.GetCurrentPlayerTier(0)->Index, 1);
    EXPECT_EQ(shop.GetCurrentPlayerTier(1)->Index, 2);
    EXPECT_EQ(shop.GetCurrentPlayerTier(5)->Index, 2);
    Pay(shop, "C", 150);
    EXPECT_EQ(shop.GetCurrentPlayerTier(1), nullptr);
}

TEST_F(OfCatalogues, ListTheBestFirst) {
    PurchasesController& shop =
        Open(" hide_cheaper_offers='true'><purchases>" + Purchase("A", "2.99", "pack_type='bundle'") +
             Purchase("B", "4.99", "pack_type='bundle'") + Purchase("C", "9.99", "pack_type='bundle'") +
             Purchase("D", "19.99", "pack_type='bundle'") + "</purchases>");
    Pay(shop, "B", 4.99f);
    const auto best = [&](int hard, int least, int most) {
        return NamesOf(shop.GetBestPurchases(PackType::Bundle, hard, least, most));
    };
    EXPECT_THAT(best(0, 3, 4), ElementsAre("C", "D", "B"));
    EXPECT_THAT(best(0, 0, 1), ElementsAre("C"));
    EXPECT_THAT(best(0, 0, 0), IsEmpty());
    EXPECT_THAT(best(101, 3, 4), IsEmpty()) << "no pack holds so many gems";
}

TEST_F(OfCatalogues, TellWhatIsMissingInThem) {
    const PurchasesController& shop = Open(
        "<purchases>" + Purchase("Good", "1") + Purchase("Free", "0") + Purchase("Sponsored_ad", "0") +
        "<purchase name='Lost' reward_name='Gone' price_tier='1'><views><view "
        "name='None'/></views></purchase>"
        "</purchases><purchase_groups><purchase_group name='group'><purchase name='Best'/></purchase_group>"
        "</purchase_groups><segments><segment name='cooks'><level condition='GreaterEquals' "
        "value='10'/></segment>"
        "</segments><special_offers><special_offer name='sale' view='plain'><purchases>"
        "<purchase name='Good'/><purchase group='groups'/></purchases><user_segments><user_segment "
        "name='cooks'/></user_segments><block_special_offers><block_special_offer name='sail'/>"
        "</block_special_offers></special_offer><special_offer name='sale2' view='plain'/></special_offers>");
    EXPECT_THAT(
        MistakesInCatalogue(*shop.Config(), {}),
        ElementsAre("Free must have a price, or \"_ad\" in its name",
                    "Lost: there is no reward pack \"Gone\"", "Lost: there is no view \"None\"",
                    "group: there is no purchase \"Best\"", "sale: there is no view \"plain\"",
                    "sale: there is no offer \"sail\"", "sale: there is no group \"groups\"",
                    "sale2: there is no view \"plain\"", "sale2 comes in the first minutes of the game"));
}

TEST_F(OfCatalogues, PromiseNoMoreThanTheyHold) {
    const auto pack = [](const char* name, const char* goods) {
        return Engine::Format("<reward_pack name='{0}'><rewards>{1}</rewards></reward_pack>", name, goods);
    };
    const auto purchase = [](const char* name, const char* price, const char* type, const char* views) {
        return Engine::Format(
            "<purchase name='{0}' reward_name='{0}' price_tier='{1}' pack_type='{2}'>"
            "<views>{3}</views></purchase>",
            name, price, type, views);
    };
    PurchasesConfig catalogue;
    catalogue.Load(Engine::XmlDocument::Parse(
                       "<root><purchases>" + purchase("Few", "1", "hardpack", "") +
                       purchase("More", "5", "hardpack", "<view name='Best'/>") +
                       purchase("Most", "10", "hardpack", "") +
                       purchase("Mix", "0.75", "bundle", "<view name='Half'/><view name='Boast'/>") +
                       "</purchases><purchase_views><purchase_view name='Best' badge='best'/>"
                       "<purchase_view name='Half' discount='50'/><purchase_view name='Boast' discount='60'/>"
                       "</purchase_views><rewards>" +
                       pack("Few", "<reward name='Hard' type='Currency' value='100'/>") +
                       pack("More", "<reward name='Hard' type='Currency' value='600'/>") +
                       pack("Most", "<reward name='Hard' type='Currency' value='1500'/>") +
                       pack("Mix",
                            "<reward name='Hard' type='Currency' value='100'/>"
                            "<reward name='Waiter' type='Booster' value='9'/>"
                            "<reward type='EndlessEnergy' value='100'/>") +
                       "</rewards><special_offer_views>"
                       "<special_offer_view name='Day' character='Ann' phrase_type='buy'/>"
                       "<special_offer_view name='Night' character='Ann' phrase_type='sleep'/>"
                       "<special_offer_view name='Noon' character='Ann' phrase_type='buy'/>"
                       "</special_offer_views></root>")
                       .Root());
    DefsConfig defs;
    defs.BoosterInfos = {{.Type = BoosterType::Waiter, .PartsCount = 3, .PackCount = 3, .BoosterPrice = 30}};
    defs.EnergyInfo.AddEnergyTime = Tarvik::TimeDelta::FromMin(10);
    defs.EnergyInfo.EnergyPackages = {{.EnergyAmount = 10, .Price = 20}};
    EXPECT_THAT(MistakesInCatalogue(catalogue, defs),
                ElementsAre("Best: Most is of better value", "Boast: its discount is 50 %, not 60 %",
                            "Noon: Day has the same person with the same words"));
}
