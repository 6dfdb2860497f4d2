#include "engine/platform/Console.h"
#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/messages/AnalyticsEvent.h"
#include "tests/support/Expect.h"
#include "tests/support/WindowsGame.h"

using namespace Zadodir;
using Names = std::vector<std::string>;

namespace {

struct OfRoster : WindowsGame {
    Engine::ConsoleCapture Console;
    std::string BundleList;

    static Engine::BundleFile Roster(int places, const Names& crowd = {}) {
        std::string many;
        for (const std::string& name : crowd) many += "<visitor name='" + name + "'/>";
        return {
            "Configs/Main/VisitorsConfig.xml",
            "<root><visitors><visitor name='Ann' type='Special'/><visitor name='Bob' type='PremiumExternal'/>"
            "<visitor name='Cid'/><visitor name='Fay' type='Premium' price='60'/></visitors>"
            "<restaurants_visitors max_visitors_per_restaurant='" +
                std::to_string(places) +
                "'><restaurant name='Daybreak'><visitor name='Cid'/><visitor name='Dora'/>"
                "<visitor name='Emil'/></restaurant><restaurant name='Crowd'>" +
                many + "</restaurant></restaurants_visitors></root>"};
    }
    void Ship(const std::string& bundle, const std::vector<Engine::BundleFile>& files) {
        BundleList += "<bundle name='" + bundle + "'/>";
        WriteShippedBundle(bundle, files);
    }
    void BeginWith(const Engine::BundleFile& roster) {
        Begin({}, {roster, {"Configs/Main/BundleConfig.xml", "<root>" + BundleList + "</root>"}});
    }
    static VisitorsController& Visitors() { return GameState::Instance().Get<VisitorsController>(); }
    template <class T>
    Engine::Promise<T> Settled(Engine::Promise<T> promise) {
        for (int i = 0; i < 100 && promise.IsPending(); ++i) Game.Frame(0.02f);
        return promise;
    }
};

}  // namespace

TEST_F(OfRoster, ChosenVisitorsComeFirstAndTheOthersFillThePlaces) {
    const struct {
        int Places;
        Names Chosen, Expected;
    } cases[] = {{3, {"Ann", "Bob"}, {"Ann", "Bob", "Cid"}},
                 {6, {"Ann", "Bob"}, {"Ann", "Bob", "Cid", "Dora", "Emil"}},
                 {2, {"Ann", "Bob"}, {"Ann", "Bob"}},
                 {4, {"OfALaterGame", "Ann"}, {"Ann", "Cid", "Dora", "Emil"}}};
    BeginWith(Roster(3));
    for (const auto& [places, chosen, expected] : cases) {
        Engine::AssetFiles::AddText(Engine::Assets::Current(), Roster(places).Path, Roster(places).Bytes);
        BrothwickContext::Instance().ConfigsLoader().ClearEmbeddedConfigs();
        Visitors().TryRefreshConfig();
        for (const std::string& name : chosen) {
            Visitors().UnlockVisitor(name);
            Visitors().SetVisitorSelection(name, true);
        }
        EXPECT_EQ(Visitors().GetRestaurantVisitorNames("Daybreak", true), expected) << places;
        for (const std::string& name : chosen) Visitors().LockVisitor(name);
    }
    EXPECT_EQ(Visitors().GetRestaurantVisitorNames("Harbour", true), Names());
    EXPECT_TRUE(Console.Has("visitors for restaurant \"Harbour\" not found"));
}

TEST_F(OfRoster, TheCollectionIsKept) {
    BeginWith(Roster(2));
    for (const char* name : {"Ann", "Bob", "Fay", "Ann"}) Visitors().UnlockVisitor(name);
    for (const char* name : {"Ann", "Bob", "Fay", "Cid"}) Visitors().SetVisitorSelection(name, true);
    EXPECT_FALSE(Visitors().IsVisitorSelected("Fay")) << "there is no room for a third";
    EXPECT_FALSE(Visitors().HasNewVisitors());
    Visitors().LockVisitor("Bob");
    Visitors().UnlockVisitor("Bob");
    Visitors().SetVisitorSelection("Cid", true);
    EXPECT_FALSE(Visitors().IsVisitorSelected("Cid")) << "the player doesn't have him";

    GameState::Instance().Save(true);
    GameState::Instance().Reload();
    EXPECT_EQ(Visitors().GetFirstUnlockedVisitor(), "Ann");
    EXPECT_EQ(Visitors().GetVisitorUnlockIndex("Fay"), 1);
    EXPECT_EQ(Visitors().GetVisitorUnlockIndex("Bob"), 2);
    EXPECT_EQ(Visitors().GetSelectedVisitorsAmount(), 1);
    EXPECT_TRUE(Visitors().IsVisitorSelected("Ann"));
    EXPECT_FALSE(Visitors().IsVisitorViewed("Bob"));
}

TEST_F(OfRoster, AVisitorIsPaidForOnce) {
    BeginWith(Roster(2));
    GameState& state = GameState::Instance();
    state.ManagerResolver().AddManager(std::make_unique<CurrencyManager>(), this);
    CommonVisitorsManager& manager =
        state.ManagerResolver().AddManager(std::make_unique<CommonVisitorsManager>(), this);
    std::string bought;
    auto note = [&bought](const std::string& name) { bought += name; };
    manager.OnVisitorPurchased.Subscribe({this, note});
    Tarvik::EventManager::Subscribe<AnalyticsEvent>(&manager, [&bought](const AnalyticsEvent& e) {
        if (e.EventName == "visitor_purchased")
            bought += "for " + std::to_string(std::get<int32_t>(e.EventProperties.back().second)) + ": ";
    });
    auto gems = [&] { return state.Get<CurrencyController>().GetCurrencyValue(CurrencyType::Hard); };

    state.Get<CurrencyController>().SpendCurrency(CurrencyType::Hard, gems(), "test");
    EXPECT_FALSE(manager.TryBuyVisitor("Fay"));
    EXPECT_FALSE(Visitors().IsVisitorUnlocked("Fay"));
    state.Get<CurrencyController>().AddCurrency(CurrencyType::Hard, 200, "test");
    for (const char* other : {"Ann", "Bob", "Cid", "Nobody"})
        EXPECT_FALSE(manager.TryBuyVisitor(other)) << other;
    EXPECT_TRUE(manager.TryBuyVisitor("Fay"));
    EXPECT_FALSE(manager.TryBuyVisitor("Fay"));
    EXPECT_EQ(gems(), 140);
    EXPECT_EQ(bought, "for 60: Fay");
    EXPECT_TRUE(Visitors().IsVisitorSelected("Fay"));
    EXPECT_EQ(manager.GetWindowVisitorNames(true), Names{"Fay"});
}

TEST_F(OfRoster, AKitchenOpensWhenEnoughVisitorsCanCome) {
    const auto view = [](const std::string& name) {
        return Engine::BundleFile{"Visitor_" + name + ".template", name + " + VisitorViewPoolItem\n"};
    };
    Names many;
    for (const char* name : {"A", "B", "C", "D", "E", "F", "G", "H"}) {
        const bool isThere = many.size() < 6;
        Ship("visitor_" + Engine::ToLower(name),
             {isThere ? view(name) : Engine::BundleFile{"Other.txt", ""}});
        many.push_back(name);
    }
    Ship("visitor_cid", {view("Cid")});
    Ship("visitor_dora", {view("Dora")});
    Ship("visitor_emil", {{"Visitor_Emil.template", "Emil\n"}});
    many.push_back("../../save");
    BeginWith(Roster(20, many));

    EXPECT_EQ(Settled(Visitors().CacheRestaurantVisitors("Crowd", false)).State(),
              Engine::PromiseState::Resolved);
    EXPECT_TRUE(Console.Has("This game has no visitor '../../save'"));
    many.resize(6);
    VisitorsController::Views views = Visitors().GetVisitors(many);
    ASSERT_EQ(views.size(), 6u);
    EXPECT_EQ(views[5]->VisitorName, "F");

    Visitors().ClearVisitorCache();
    ExpectError([&] { Settled(Visitors().CacheRestaurantVisitors("Daybreak", false)).Result(); },
                "Could not load enough visitors");
    ExpectError([&] { Settled(Visitors().CacheRestaurantVisitors("Harbour", false)).Result(); },
                "Nobody visits Harbour");
    EXPECT_EQ(Settled(Visitors().CacheRestaurantVisitors("Harbour", true)).State(),
              Engine::PromiseState::Resolved);
}

TEST_F(OfRoster, AnIconThatCannotBeHadIsNone) {
    BeginWith(Roster(2));
    CommonVisitorsManager manager;
    EXPECT_FALSE(Settled(manager.GetVisitorIcon("Ann")).Result());
    EXPECT_TRUE(Console.Has("LoadAvatarSpriteSetup failed"));
    Console.Clear();
    WriteShippedBundle("visitors_common", {{"VisitorsAssetsHolder.data", "VisitorsAssetsHolder\n"}});
    EXPECT_FALSE(Settled(manager.GetVisitorIcon("Ann")).Result());
    EXPECT_FALSE(Console.Has("failed")) << "it is tried again";
}
