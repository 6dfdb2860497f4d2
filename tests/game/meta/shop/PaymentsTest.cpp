#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/configs/Configs.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/publisher/PayBridgeManager.h"
#include "game/publisher/VelkManager.h"
#include "services/cloud/LocalCloud.h"
#include "services/cloud/local/CloudCall.h"
#include "services/publisher/LocalPublisher.h"
#include "services/signin/LocalSignIn.h"
#include "services/store/LocalStore.h"
#include "tests/support/KilledGame.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Services::LocalPublisher;
using Services::LocalStore;
using Services::PayStatus;
using Services::StandIn;
using Services::StoreMood;

namespace {

// A player whose game can be killed. The next game starts with the files that the killed one has left.
struct OfPayments : testing::Test, Engine::Referable {
    static constexpr int32_t Gems = 100;

    std::vector<std::unique_ptr<TempFolder>> Folders;
    std::optional<Engine::Runtime> Game;
    Engine::ConsoleCapture Console;
    StoreKind Kind = StoreKind::Local;
    bool IsPublisher = false, IsOffline = false, HasAccount = false;
    std::string Limit;  // the purchase's attribute `buy_count`, if it has one
    // Has "bought", or the reason of the failure, for each `Purchase_Finished`.
    std::vector<std::string> Ends;

    static void ShipShop(const std::string& limit = "") {
        ShipConfig("Main/DefsConfig",
                   "<root><restaurant name='Daybreak'/><features facebook_login='true'/></root>");
        ShipConfig("Balance/KitchenBalanceConfig_Daybreak",
                   "<root><kitchen name='Daybreak'><levels><level/><level/><level/><level/><level/><level/>"
                   "<level/><level/><level/></levels></kitchen></root>");
        ShipConfig(
            "Main/PurchasesConfig",
            "<root><purchases><purchase name='Sack' product_id='sack' reward_name='Gems' price_tier='5' " +
                limit +
                "><views><view name='Card'/></views></purchase></purchases>"
                "<purchase_views><purchase_view name='Card'/></purchase_views>"
                "<special_offers><special_offer name='sale' end_time='2020-01-01'><purchases>"
                "<purchase name='Sack'/></purchases></special_offer></special_offers>"
                "<rewards><reward_pack name='Gems'><rewards><reward name='Hard' type='Currency' value='100'/>"
                "</rewards></reward_pack></rewards></root>");
    }
    void Begin() {
        if (Folders.empty()) Folders.push_back(std::make_unique<TempFolder>());
        Game.emplace(Engine::RuntimeOptions{.Headless = true, .DataFolder = Folders.back()->Path});
        Engine::Device::Current().IsEditor = false;
        if (IsOffline) Engine::Device::Current().Network = Engine::Reachability::None;
        if (HasAccount) {
            Engine::Device::Current().Platform = Engine::DevicePlatform::WindowsStore;
            auto& signIn = Tarvik::SingleInstance<Services::LocalSignIn>::Instance();
            signIn.Users[Services::SignInKind::Facebook] = "anna";
        }
        ConfigSettings settings = Configs::Create();
        settings.Store = Kind;
        Configs::Use(settings);
        ShipShop(Limit);
        Engine::AssetFiles::AddText(
            Engine::Assets::Current(), "feedata_ali.xml",
            "<fees><feeinfo><ID>1</ID><price>600</price><desc>Sack</desc><giftId>7</giftId><giftNum>1</"
            "giftNum>"
            "<giftType/><payId>1001</payId><productName>Sack</productName><tokenType>1</tokenType>"
            "<hardAdd>20</hardAdd></feeinfo></fees>");
        Engine::Object& bridge = *Engine::Object::Create("Publisher");
        bridge.Add<VelkManager>();
        Publisher().ChannelName = IsPublisher ? "oppo" : "common";
        bridge.Add<PayBridgeManager>();
        GameState::TryCreate();
        Tarvik::EventManager::Subscribe<Purchase_Finished>(this, [this](const Purchase_Finished& e) {
            Ends.push_back(e.Result ? "bought" : Engine::EnumName(e.FailReason));
        });
        Run(0.5f);
    }
    // Kills the game and starts it again. `bookOfPayee`, unless it is empty, replaces the record of payments
    // that the store or the publisher keeps.
    void KillAndBegin(const std::string& bookOfPayee = "") {
        auto left = std::make_unique<TempFolder>();
        std::filesystem::copy(
            Folders.back()->Path, left->Path,
            std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
        Game.reset();
        if (!bookOfPayee.empty()) std::ofstream(left->Path + "/" + BookName()) << bookOfPayee;
        Folders.push_back(std::move(left));
        Begin();
    }
    const char* BookName() const { return IsPublisher ? "orders.json" : "store.json"; }
    std::string BookOfPayee() const {
        const std::string path = Folders.back()->Path + "/" + BookName();
        return std::filesystem::exists(path) ? Engine::ReadFile(path) : "";
    }
    void Run(float seconds) {
        for (int frames = static_cast<int>(seconds * 20); frames > 0; --frames) Game->Frame(0.05f);
    }

    static LocalStore& Store() { return Tarvik::SingleInstance<LocalStore>::Instance(); }
    static LocalPublisher& Publisher() {
        return dynamic_cast<LocalPublisher&>(Services::Publisher::Current());
    }
    StandIn& Payee() { return IsPublisher ? static_cast<StandIn&>(Publisher()) : Store(); }
    static PurchasesController& Shop() { return GameState::Instance().Get<PurchasesController>(); }

    bool Tap(const SharedOffer& offer = nullptr) {
        return Shop().TryStartPurchase(Shop().FindPurchase("Sack"), PlacementType::Shop, offer);
    }
    size_t CountPaid() { return IsPublisher ? LocalPublisher::CountPaid() : Store().CountSold(); }
    size_t CountOwed() {
        return IsPublisher ? LocalPublisher::CountUnconfirmed() : Store().CountUnconfirmed();
    }
    // The count of packs that the player has got. Credits those that are still due.
    static int32_t CountGranted() {
        GameState::Instance().Get<RewardsController>().ReceiveRewards(true);
        return GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Hard) / Gems;
    }
};

struct Trouble {
    const char* What;
    bool IsPublisher;
    size_t Payments;  // how many payments are granted in the end
    std::function<void(OfPayments&)> Before, After;
};

const std::function<void(OfPayments&)> Nothing = [](OfPayments&) {};
void TapAgain(OfPayments& player) {
    player.Tap();
}
void Reload(OfPayments&) {
    GameState::Instance().Reload();
}
std::function<void(OfPayments&)> InStore(StoreMood mood) {
    return [mood](OfPayments& player) { player.Store().Payments = mood; };
}
std::function<void(OfPayments&)> ThroughPublisher(PayStatus status) {
    return [status](OfPayments& player) { player.Publisher().Payments = status; };
}
std::function<void(OfPayments&)> Answers(StandIn::Mood mood, float delay = 0, int32_t count = 1) {
    return [=](OfPayments& player) {
        player.Payee().Answers = mood;
        player.Payee().Delay = delay;
        player.Payee().AnswerCount = count;
    };
}

using enum StandIn::Mood;
const Trouble Troubles[] = {
    {"nothing", false, 1, Nothing, Nothing},
    {"two taps", false, 1, Nothing, &TapAgain},
    {"two answers", false, 1, Answers(Fine, 0, 2), Nothing},
    {"a late answer", false, 1, Answers(Fine, 2), &TapAgain},
    {"no answer", false, 1, Answers(Silent), &TapAgain},
    {"a store out of order", false, 0, Answers(Failing), Nothing},
    {"a change of mind", false, 0, InStore(StoreMood::Cancelled), Nothing},
    {"no money", false, 0, InStore(StoreMood::Declined), Nothing},
    {"an earlier purchase", false, 1, InStore(StoreMood::Pending), Nothing},
    {"a receipt of somebody else", false, 1, InStore(StoreMood::Forged), Nothing},
    {"another profile meanwhile", false, 1, Answers(Fine, 1), &Reload},
    {"nothing", true, 1, Nothing, Nothing},
    {"two taps", true, 1, Nothing, &TapAgain},
    {"two answers", true, 1, Answers(Fine, 0, 2), Nothing},
    {"a late answer", true, 1, Answers(Fine, 2), &TapAgain},
    {"no answer", true, 1, Answers(Silent), &TapAgain},
    {"no network", true, 0, Answers(Failing), Nothing},
    {"a change of mind", true, 0, ThroughPublisher(PayStatus::PayCancel), Nothing},
    {"no money", true, 0, ThroughPublisher(PayStatus::PayFail), Nothing},
    {"another profile meanwhile", true, 1, Answers(Fine, 1), &Reload},
};

}  // namespace

TEST_F(OfPayments, AreGrantedOnceWhereverTheGameIsKilled) {
    for (const Trouble& trouble : Troubles)
        for (const float killedAfter : {0.f, 0.05f, 0.1f, 4.f}) {
            SCOPED_TRACE(std::string(trouble.IsPublisher ? "publisher, " : "store, ") + trouble.What +
                         ", killed after " + std::to_string(killedAfter));
            IsPublisher = trouble.IsPublisher;
            Folders.clear();
            Begin();
            trouble.Before(*this);
            EXPECT_TRUE(Tap());
            const std::string book = BookOfPayee();
            trouble.After(*this);
            Run(killedAfter);
            KillAndBegin();
            Run(1);
            EXPECT_EQ(CountPaid(), trouble.Payments);
            EXPECT_EQ(CountGranted(), static_cast<int32_t>(trouble.Payments));
            EXPECT_EQ(Shop().Record().PlayerInfo.Purchases.size(), trouble.Payments);
            EXPECT_EQ(CountOwed(), 0u);
            KillAndBegin(book);
            Run(1);
            EXPECT_EQ(CountGranted(), static_cast<int32_t>(trouble.Payments)) << "and not once more";
            EXPECT_EQ(CountOwed(), 0u);
            Game.reset();
        }
}

// A directory in the place of the payee's record makes the request fail.
TEST_F(OfPayments, CanBeginAnewWhenThePayeeCouldNotEvenBeAsked) {
    for (const bool isPublisher : {false, true}) {
        IsPublisher = isPublisher;
        Ends.clear();
        Game.reset();
        Folders.clear();
        Begin();
        const std::string book = Folders.back()->Path + "/" + BookName();
        std::filesystem::create_directory(book);
        EXPECT_TRUE(Tap());
        std::filesystem::remove(book);
        Run(1);
        EXPECT_TRUE(Tap());
        Run(1);
        EXPECT_EQ(Ends,
                  (std::vector<std::string>{isPublisher ? "Unknown" : "PurchasingUnavailable", "bought"}));
        EXPECT_EQ(CountPaid() + CountOwed(), 1u);
    }
}

// If a payment arrives after its purchase has been reported as failed, "bought" is reported, too.
TEST_F(OfPayments, EndOnceForWhoeverWaits) {
    const std::tuple<bool, std::function<void(OfPayments&)>, std::vector<std::string>> cases[] = {
        {false, Nothing, {"bought"}},
        {false, Answers(Fine, 0, 2), {"bought"}},
        {false, InStore(StoreMood::Cancelled), {"UserCancelled"}},
        {false, InStore(StoreMood::Declined), {"PaymentDeclined"}},
        {false, InStore(StoreMood::Forged), {"SignatureInvalid"}},
        {false, InStore(StoreMood::Deferred), {"PurchaseDeferred"}},
        {false, InStore(StoreMood::Pending), {"ExistingPurchasePending", "bought"}},
        {false, Answers(Silent), {"PurchaseDeferred"}},
        {false, Answers(Fine, 70), {"PurchaseDeferred", "bought"}},
        {true, Answers(Fine, 0, 2), {"bought"}},
        {true, ThroughPublisher(PayStatus::PayCancel), {"UserCancelled"}},
        {true, ThroughPublisher(PayStatus::PayFail), {"PaymentDeclined"}},
        {true, Answers(Failing), {"Unknown"}},
        {true, Answers(Silent), {"PurchaseDeferred"}},
        {true, Answers(Fine, 70), {"PurchaseDeferred", "bought"}},
    };
    for (const auto& [isPublisher, before, ends] : cases) {
        IsPublisher = isPublisher;
        Folders.clear();
        Begin();
        before(*this);
        EXPECT_TRUE(Tap() && Tap());
        Run(80);
        EXPECT_EQ(Ends, ends);
        Ends.clear();
        before(*this);
        EXPECT_TRUE(Tap()) << "the next one can begin";
        Run(1);
        Game.reset();
        Ends.clear();
    }
}

// A purchase that is limited to one isn't sold again while an earlier payment may still arrive, even after a
// restart.
TEST_F(OfPayments, AreNotTakenTwiceForWhatCanBeHadOnce) {
    Limit = "buy_count='1'";
    for (const bool isPublisher : {false, true}) {
        IsPublisher = isPublisher;
        Folders.clear();
        Begin();
        Payee().Answers = Silent;
        EXPECT_TRUE(Tap());
        Run(61);
        Payee().Answers = Fine;
        if (isPublisher) Reload(*this);  // replaces the controller that has started the order
        Run(1);
        EXPECT_TRUE(Tap());
        Run(1);
        EXPECT_EQ(Ends, (std::vector<std::string>{"PurchaseDeferred", "ExistingPurchasePending"}));
        KillAndBegin();
        Run(1);
        EXPECT_FALSE(Tap());
        EXPECT_EQ(CountPaid(), 1u);
        EXPECT_EQ(CountGranted(), 1);
        Game.reset();
        Ends.clear();
    }
    IsPublisher = false;
    Folders.clear();
    Begin();
    Store().Payments = StoreMood::Deferred;
    EXPECT_TRUE(Tap());
    Run(1);
    KillAndBegin();
    EXPECT_TRUE(Tap());
    Store().AllowDeferred();
    Run(1);
    EXPECT_EQ(Ends, (std::vector<std::string>{"PurchaseDeferred", "ExistingPurchasePending", "bought"}));
    EXPECT_EQ(CountPaid(), 1u);
}

// The purchase "Box" is blocked by "Sack", even while "Sack" is still being paid.
TEST_F(OfPayments, AreNotTakenForWhatComesWithAnotherPurchase) {
    Begin();
    const std::string rest = "' reward_name='Gems'><views><view name='Card'/></views>";
    ShipConfig("Main/PurchasesConfig",
               "<root><purchases><purchase name='Sack' product_id='sack" + rest +
                   "</purchase><purchase name='Box' product_id='box" + rest +
                   "<block_purchases><block_purchase name='Sack'/></block_purchases></purchase></purchases>"
                   "<purchase_views><purchase_view name='Card'/></purchase_views><rewards>"
                   "<reward_pack name='Gems'><rewards><reward name='Hard' type='Currency' value='100'/>"
                   "</rewards></reward_pack></rewards></root>");
    GameState::Instance().Reload();
    Run(0.5f);
    const auto tapBox = [] {
        return Shop().TryStartPurchase(Shop().FindPurchase("Box"), PlacementType::Shop, nullptr);
    };
    Payee().Answers = Silent;
    EXPECT_TRUE(Tap());
    for (const float wait : {1.f, 61.f}) {
        Run(wait);
        EXPECT_TRUE(tapBox());
        EXPECT_EQ(CountPaid(), 1u);
    }
    EXPECT_THAT(
        Ends, testing::ElementsAre("ExistingPurchasePending", "PurchaseDeferred", "ExistingPurchasePending"));
}

// The game is killed before the order is answered. The publisher delivers the order two starts later, or
// never.
TEST_F(OfPayments, AreNotTakenWhileAnEarlierStartMayStillHavePaid) {
    static const std::string nothingPaid = "{}";
    Limit = "buy_count='1'";
    IsPublisher = true;
    for (const bool isPaidAfterAll : {true, false}) {
        Folders.clear();
        Begin();
        Payee().Answers = Silent;
        EXPECT_TRUE(Tap());
        const std::string paid = BookOfPayee();
        KillAndBegin(nothingPaid);
        EXPECT_TRUE(Tap());
        Run(1);
        EXPECT_EQ(Ends, std::vector<std::string>{"ExistingPurchasePending"});
        EXPECT_EQ(CountPaid(), 0u);
        KillAndBegin(isPaidAfterAll ? paid : nothingPaid);
        Engine::Clock::Current().SetUtc(Engine::Clock::Current().UtcTicks() + Engine::TicksPerDay);
        Run(1);
        EXPECT_EQ(Tap(), !isPaidAfterAll);
        Run(1);
        EXPECT_EQ(CountPaid(), 1u);
        EXPECT_EQ(CountGranted(), 1);
        Game.reset();
        Ends.clear();
    }
}

TEST_F(OfPayments, AreNotTakenBeforeThePriceIsKnown) {
    IsOffline = true;
    Begin();
    EXPECT_EQ(Shop().GetPriceString("Sack"), "");
    EXPECT_FALSE(Tap());
    Engine::Device::Current().Network = Engine::Reachability::LocalNetwork;
    Run(15);
    EXPECT_NE(Shop().GetPriceString("Sack"), "") << "the store was asked again";
    EXPECT_TRUE(Tap());
}

TEST_F(OfPayments, AreNotTakenForWhatThePlayerHas) {
    Begin();
    ShipConfig("Main/AdsConfig", "<root/>");
    ShipConfig("Main/PurchasesConfig",
               "<root><purchases><purchase name='Sack' product_id='sack' reward_name='Peace'>"
               "<views><view name='Card'/></views></purchase></purchases>"
               "<purchase_views><purchase_view name='Card'/></purchase_views><rewards>"
               "<reward_pack name='Peace'><rewards><reward name='NoAds' type='NoAds' value='1'/></rewards>"
               "</reward_pack></rewards></root>");
    GameState::Instance().Reload();
    Run(0.5f);
    EXPECT_TRUE(Tap());
    Run(1);
    CountGranted();
    EXPECT_FALSE(Tap());
}

// A new catalogue may be loaded during the payment and lack the goods.
TEST_F(OfPayments, AreOnlySaidToBeGoodWhenThePlayerHasTheGoods) {
    for (const bool isPublisher : {false, true}) {
        IsPublisher = isPublisher;
        Folders.clear();
        Begin();
        EXPECT_TRUE(Tap());
        ShipConfig("Main/PurchasesConfig",
                   "<root><purchases><purchase name='Sack' product_id='sack'/></purchases></root>");
        Shop().TryRefreshConfig();
        Run(1);
        EXPECT_EQ(Ends, std::vector<std::string>{"PurchaseDeferred"}) << "they come later";
        EXPECT_EQ(CountOwed(), 1u);
        KillAndBegin();
        Run(1);
        EXPECT_EQ(CountGranted(), 1);
        EXPECT_EQ(CountOwed(), 0u);
        Game.reset();
        Ends.clear();
    }
}

namespace {

// A player with an account, who may also play on another device.
struct OfPaymentsAtHome : OfPayments {
    static PlayerStateController& Saved() { return GameState::Instance().Get<PlayerStateController>(); }
    static CloudController& Cloud() { return GameState::Instance().Get<CloudController>(); }
    static Services::LocalCloud& Server() { return Tarvik::SingleInstance<Services::LocalCloud>::Instance(); }

    OfPaymentsAtHome() { HasAccount = true; }
    ~OfPaymentsAtHome() override { Services::CloudFolder::Use(""); }
    // Applies the results of uploads, as in a room.
    void RunInRoom(float seconds) {
        for (; seconds > 0; seconds -= 0.25f) {
            Run(0.25f);
            if (!Saved().IsInProgress()) Saved().TryHandleStateResult();
        }
    }
    void SignIn() {
        Cloud().PerformAuthorizedLogin("facebook");
        RunInRoom(3);
        ASSERT_TRUE(Cloud().IsAuthorizedLoggedIn());
    }
    static void WinElsewhere(int levels) {
        const Services::CloudFolder::Lock lock;
        Engine::Json copy = Services::CloudFolder::Read("entities-State", Cloud().UserId());
        copy["version"] = copy["version"].AsInteger() + 1;
        copy["data"]["body"]["states"]["progress"]["Episodes"]["Daybreak"]["LevelIndex"] = levels;
        Services::CloudFolder::Write("entities-State", Cloud().UserId(), copy);
    }

    void PayAndSignOut(bool isPublisher, bool isFurtherElsewhere, float answer,
                       std::optional<float> killedAfter) {
        SCOPED_TRACE(Engine::Format(
            "{0}{1}, paid after {2}, killed after {3}", isPublisher ? "publisher" : "store",
            isFurtherElsewhere ? ", further elsewhere" : "", answer, killedAfter.value_or(-1)));
        IsPublisher = isPublisher;
        Folders.clear();
        const TempFolder cloud;
        Services::CloudFolder::Use(cloud.Path);
        Begin();
        GameState::Instance().Get<ProgressController>().Cheat_SetLevel({"Daybreak", 3});
        SignIn();
        if (isFurtherElsewhere) WinElsewhere(7);
        Server().Mood.Delay = 0.1f;
        Payee().Delay = answer;
        EXPECT_TRUE(Tap());
        Cloud().PerformAuthorizedLogout();
        if (killedAfter) {
            Run(*killedAfter);
            KillAndBegin();
        }
        RunInRoom(4);
        if (!Cloud().IsAuthorizedLoggedIn()) SignIn();
        EXPECT_EQ(CountGranted(), 1);
        EXPECT_EQ(CountOwed(), 0u);
        EXPECT_EQ(GameState::Instance().Get<ProgressController>().FinishedLevelsCount(),
                  isFurtherElsewhere ? 7 : 3);
        Game.reset();
    }
};

}  // namespace

// A player who logs out during a payment has the goods after the next login.
TEST_F(OfPaymentsAtHome, OutliveSigningOut) {
    for (const bool isPublisher : {false, true})
        for (const bool isFurtherElsewhere : {false, true})
            for (const float answer : {0.f, 0.15f, 0.3f, 0.45f, 0.6f, 0.9f, 3.f})
                PayAndSignOut(isPublisher, isFurtherElsewhere, answer, {});
}
TEST_F(OfPaymentsAtHome, OutliveAKillWhileSomebodySignsOut) {
    for (float killedAfter = 0; killedAfter < 1.2f; killedAfter += 0.05f)
        PayAndSignOut(false, true, 0.15f, killedAfter);
}

TEST_F(OfPayments, GoWhereTheBuildSays) {
    Kind = StoreKind::Free;
    Begin();
    EXPECT_EQ(Shop().GetPriceString("Sack"), "5$");
    EXPECT_TRUE(Tap() && Tap());
    Run(0.9f);
    EXPECT_EQ(CountGranted(), 0);
    Run(0.2f);
    EXPECT_EQ(CountGranted(), 1);
    Tap();
    Shop().Store().DeInit();
    EXPECT_EQ(Ends, (std::vector<std::string>{"bought", "UserCancelled"}));

    Kind = StoreKind::Platform;  // as in released games, on a device without a store
    Game.reset();
    Begin();
    EXPECT_FALSE(Tap());
}

// Buys again and again. No purchase may be confirmed before it is saved.
static void BuyForEver(KilledGame& seen) {
    OfPayments::ShipShop();
    GameState::Instance().Reload();
    const auto run = [](int frames) {
        for (; frames > 0; --frames) Engine::Runtime::Current().Frame(0.05f);
    };
    const auto& shop = GameState::Instance().Get<PurchasesController>();
    const auto& store = Tarvik::SingleInstance<LocalStore>::Instance();
    while (true) {
        run(4);
        const size_t granted = shop.Record().PlayerInfo.Purchases.size();
        if (granted != store.CountSold()) seen.Fault = 1;
        ++seen.Rounds;
        GameState::Instance().Get<PurchasesController>().TryStartPurchase(shop.FindPurchase("Sack"),
                                                                          PlacementType::Shop, nullptr);
        if (seen.Rounds % 3 == 0) run(1);
    }
}

TEST(AKilledGame, OwesThePlayerNothing) {
    TempFolder folder;
    KilledGame::Repeat(15, folder.Path, BuyForEver);
}
