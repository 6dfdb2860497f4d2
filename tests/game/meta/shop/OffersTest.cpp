#include <gmock/gmock.h>

#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/SpecialOffersController.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Engine::DateTime;
using Tarvik::TimeDelta;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct OfOffers : PlainGame {
    void Open(const std::string& offers, const std::string& events = "") {
        DateTime noon;
        DateTime::TryParse("2026-03-01 12:00", "yyyy-MM-dd HH:mm", noon);
        Engine::Clock::Current().SetUtc(noon.Ticks());
        ShipConfig(
            "Main/PurchasesConfig",
            "<root><purchases><purchase name='Gems' reward_name='Gems' price_tier='1'><views>"
            "<view name='Card'/></views></purchase><purchase name='Box' reward_name='Gems' price_tier='5'>"
            "<views><view name='Card'/></views></purchase></purchases>"
            "<purchase_views><purchase_view name='Card'/></purchase_views><purchase_groups>"
            "<purchase_group name='sizes'><purchase name='Gems'/><purchase name='Box'/></purchase_group>"
            "</purchase_groups><special_offers>" +
                offers + "</special_offers><event_offers>" + events + "</event_offers></root>");
        ShipConfig("Main/DefsConfig", "<root><restaurant name='Daybreak'/></root>");
        GameState::TryCreate();
        Game.Frame(0.02f);
    }
    static std::string Offer(const std::string& name, const std::string& rest = "",
                             const std::string& inner = "", const std::string& link = "name='Gems'") {
        return "<special_offer name='" + name + "' " + rest + "><purchases><purchase " + link +
               "/></purchases>" + inner + "</special_offer>";
    }
    static SpecialOffersController& Offers() { return GameState::Instance().Get<SpecialOffersController>(); }
    static PurchasesControllerState& Record() {
        return GameState::Instance().Get<PurchasesController>().Record();
    }
    static SharedOffer Find(const std::string& name) { return Offers().GetSpecialOfferOfOfferName(name); }
    static void Show(const std::string& name) { Offers().OnSpecialOfferShown(Find(name)); }
    void Pass(float hours) {
        GameState::Instance().Get<TimeController>().AddSeconds(static_cast<int>(hours * 3600));
        Game.Frame(0.02f);
    }
    static std::vector<std::string> Active() {
        std::vector<std::string> names;
        for (const SharedOffer& offer : Offers().GetActiveSpecialOffers()) names.push_back(offer->Name);
        return names;
    }
};

}  // namespace

TEST_F(OfOffers, LastAsLongAsTheySay) {
    Open(Offer("cut", "duration='2d' end_time='2026-03-01 22-00'") +
         Offer("late", "end_time='2026-03-01 12-30'") +
         Offer("soon", "start_time='2026-03-01 13-00' duration='1h'") + Offer("once") +
         Offer("endless", "endless_offer='true'") + Offer("next", "duration='1d' previous_name='cut'") +
         Offer("empty", "", "", "name='Nothing'") + Offer("off", "disabled='true'"));
    EXPECT_THAT(Active(), ElementsAre("cut", "once", "endless", "next"));
    Show("cut");
    EXPECT_NEAR(Offers().GetSpecialOfferDuration(Find("cut")).Hours(), 10, 0.001f);
    EXPECT_EQ(Offers().GetSpecialOfferDuration(Find("once")), TimeDelta::FromSec(0.5f));
    EXPECT_TRUE(Offers().GetSpecialOfferDuration(Find("endless")).IsZero());
    EXPECT_EQ(Offers().GetSpecialOfferShowDate(Find("next")), Offers().GetSpecialOfferShowDate(Find("cut")));
    EXPECT_FALSE(Offers().ShouldShowSpecialOffer(Find("cut"), true)) << "by itself only once";
    EXPECT_TRUE(Offers().ShouldShowSpecialOffer(Find("cut"), false));
    Pass(9.75f);
    EXPECT_THAT(Active(), ElementsAre("cut", "soon", "once", "endless", "next"));
    Pass(0.5f);
    EXPECT_THAT(Active(), ElementsAre("soon", "once", "endless", "next"));
}

TEST_F(OfOffers, ComeAgainAfterTheirPause) {
    Open(Offer("daily", "duration='2h' loop='1d'", "", "group='sizes' tier_offset='1'"));
    Show("daily");
    Offers().GetPurchasesForSpecialOffer(Find("daily"), true);
    Record().PurchasesInOfferCount["daily"] = 1;
    EXPECT_THAT(Active(), IsEmpty()) << "it is bought";
    Pass(25);
    Offers().RefreshOffers();
    EXPECT_THAT(Active(), IsEmpty());
    Pass(1);
    Offers().RefreshOffers();
    EXPECT_THAT(Active(), ElementsAre("daily"));
    EXPECT_TRUE(Record().OfferPurchases.empty());
}

TEST_F(OfOffers, OfAWaveFollowEachOther) {
    Open("<offers_wave name='wave' interval='2h' daily_limit='2'>" + Offer("a", "duration='5h'") +
         Offer("missing", "", "", "name='Nothing'") + Offer("b", "duration='5h'") +
         Offer("c", "duration='5h'") + "</offers_wave>");
    EXPECT_THAT(Active(), ElementsAre("a"));
    Show("a");
    Pass(1.9f);
    EXPECT_THAT(Active(), ElementsAre("a"));
    Pass(0.2f);
    EXPECT_THAT(Active(), ElementsAre("a", "b"));
    Show("b");
    Pass(8);
    EXPECT_THAT(Active(), IsEmpty()) << "two a day, and none goes back";
    Pass(13);
    EXPECT_THAT(Active(), IsEmpty()) << "the day isn't over";
    Pass(1);
    EXPECT_THAT(Active(), ElementsAre("c"));
}

TEST_F(OfOffers, CountForTheDayOnWhichTheyAreShown) {
    Open("<offers_wave name='wave' daily_limit='1'>" + Offer("a", "duration='1h'") +
         Offer("b", "duration='1h'") + Offer("c", "duration='1h'") + "</offers_wave>");
    Show("a");
    Pass(25);
    Show("b");
    Pass(2);
    Offers().RefreshOffers();
    EXPECT_THAT(Active(), IsEmpty()) << "the scene was as old as yesterday";
}

TEST_F(OfOffers, GiveWayToOthers) {
    const auto block = [](const std::string& name) {
        return "<block_special_offers><block_special_offer name='" + name + "'/></block_special_offers>";
    };
    Open(Offer("first", "priority='3'") + Offer("second", "priority='2'", block("first")) +
         Offer("left", "", block("right")) + Offer("right", "", block("left")) + "<offers_wave name='wave'>" +
         Offer("wavy", "duration='5h'", block("first")) + "</offers_wave>");
    EXPECT_THAT(Active(), ElementsAre("first")) << "and it comes to an end";
    Record().PurchasesInOfferCount["first"] = 1;
    EXPECT_THAT(Active(), ElementsAre("second", "wavy"));
}

TEST_F(OfOffers, BeginNowWhenADamagedSaveSaysLater) {
    Open(Offer("a", "duration='5h'"));
    Record().OfferShowTimes["a"] = DateTime({.Year = 9999, .Month = 12, .Day = 31, .Hour = 23});
    const DateTime now = GameState::Instance().Get<TimeController>().InterpolatedTime();
    EXPECT_EQ(Offers().GetSpecialOfferCompleteTime(Find("a")), now + 5 * Engine::TicksPerHour);
}
