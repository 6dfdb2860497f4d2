#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/player/ProgressController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/meta/vanity/VanityItemHandlers.h"
#include "tests/support/WindowsGame.h"

using namespace Zadodir;
using enum VanityItemType;

namespace {

constexpr const char* Catalogue = R"(<root><avatars>
    <avatar name="mirvette"/><avatar name="benvik"/>
    <avatar name="cheap" condition="Premium" value="Soft" price="100"/>
    <avatar name="dear" condition="Premium" value="Hard" price="10"/>
    <avatar name="odd" condition="Premium" value="soft" price="1"/>
    <avatar name="secret" condition="Unique"/>
    <avatar name="fb" type="FbPhoto"/>
    <avatar name="rooster" condition="EpisodeCompletion" value="Daybreak"/>
  </avatars><frames>
    <frame name="empty"/><frame name="gold" condition="Unique"/>
    <frame name="tournament_3" condition="Event" value="Tournament"/>
    <frame name="tournament_x" condition="Event" value="tournament"/>
    <frame name="comet" condition="Event" value="comets"/>
  </frames></root>)";

VanityItemId Face(const std::string& name) {
    return {VanityItemAppearanceType::Default, name, Avatar};
}
VanityItemId Ring(const std::string& name) {
    return {VanityItemAppearanceType::Default, name, Frame};
}

// Calling `Buy` is the player's consent to pay the missing coins in gems.
struct Shop final : CustomizationManager {
    std::function<bool()> Buy;
    std::map<std::string, Engine::Promise<Icon>> Pictures;  // resolved by the tests
    Engine::Promise<Icon> GetImageAvatar(const std::string& name) override { return Pictures[name]; }
    void TryShowItemPurchaseConfirmWindow(int32_t, const std::function<bool()>& buyAction) override {
        Buy = buyAction;
    }
};

struct OfLooks : WindowsGame {
    Engine::ConsoleCapture Console;
    std::string Reports;
    std::vector<Engine::BundleFile> Configs{{"Configs/Main/VanityItemConfig.xml", Catalogue}};

    static std::string Text(const AnalyticsEvent::Value& value) {
        const auto* text = std::get_if<std::string>(&value);
        return text ? *text : Engine::ToText(std::get<int32_t>(value));
    }
    void Report(const AnalyticsEvent& event) {
        if (!event.EventName.starts_with("vanity_")) return;
        Reports += event.EventName;
        for (const auto& [key, value] : event.EventProperties) Reports += " " + Text(value);
        Reports += "\n";
    }
    void SetUp() override {
        WindowsGame::SetUp();
        Tarvik::EventManager::Subscribe<AnalyticsEvent>(this, &OfLooks::Report);
    }
    void Open() {
        Begin({}, Configs);
        Reports.clear();
    }
    static GameState& State() { return GameState::Instance(); }
    static VanityItemsController& Looks() { return State().Get<VanityItemsController>(); }
    template <class T>
    T& Add() {
        return State().ManagerResolver().AddManager(std::make_unique<T>(), this);
    }
    static std::string Names(const VanityItemsController::Items& items) {
        std::string names;
        for (const auto& item : items) names += item->Name + " ";
        return names;
    }
    static std::string Wallet() {
        const CurrencyController& wallet = State().Get<CurrencyController>();
        return std::to_string(wallet.GetCurrencyValue(CurrencyType::Soft)) + " coins, " +
               std::to_string(wallet.GetCurrencyValue(CurrencyType::Hard)) + " gems";
    }
    static void Restart() {
        State().Save(true);
        State().Reload();
    }
};

}  // namespace

TEST_F(OfLooks, ANewPlayerWearsAFreeOneAndKeepsWhatIsPutOn) {
    Begin({}, Configs);
    EXPECT_EQ(Reports,
              "vanity_item_received avatar Default;mirvette default\n"
              "vanity_item_received avatar Default;benvik default\n"
              "vanity_item_received frame Default;empty default\n");
    EXPECT_TRUE(Looks().CurrentAvatar() == Face("mirvette") || Looks().CurrentAvatar() == Face("benvik"));
    EXPECT_EQ(Looks().CurrentFrame(), VanityItemId::DefaultFrame);
    EXPECT_TRUE(Looks().HasNewItemsOfType(Avatar)) << "the other one";
    EXPECT_FALSE(Looks().HasNewItemsOfType(Frame));

    Looks().UnlockItem(Ring("gold"), "letter");
    Looks().UnlockItem(Ring("gold"), "letter");
    Looks().SetAsCurrentPlayerItem(Ring("gold"));
    Looks().SetAsCurrentPlayerItem(VanityItemId::Empty);
    const std::string worn = Looks().PlayerAppearance().ToString();
    Reports.clear();
    Restart();
    EXPECT_EQ(Looks().PlayerAppearance().ToString(), worn);
    EXPECT_EQ(Looks().CurrentFrame().ItemType, Frame);
    EXPECT_EQ(Looks().GetUnlockIndex(Ring("gold")), 1);
    EXPECT_EQ(Reports, "") << "nothing comes twice";
}

TEST_F(OfLooks, AreCountedInTheOrderInWhichTheyCame) {
    Open();
    for (const char* name : {"cheap", "dear", "secret"}) Looks().UnlockItem(Face(name));
    Looks().LockItem(Face("dear"));
    Looks().UnlockItem(Face("dear"));
    EXPECT_EQ(Looks().UnlockedAvatars(),
              (std::vector<std::string>{"mirvette", "benvik", "cheap", "secret", "dear"}));
    EXPECT_EQ(Looks().GetUnlockIndex(Face("dear")), 4);
    EXPECT_EQ(Looks().GetUnlockIndex(Face("rooster")), -1);

    Looks().SetItemAsViewed(Face("cheap"));
    Looks().UnlockItem(Face("cheap"));
    EXPECT_TRUE(Looks().IsItemViewed(Face("cheap")));
    EXPECT_FALSE(Looks().IsItemViewed(Face("dear")));
    EXPECT_TRUE(Looks().IsItemUnlocked(VanityItemId::Empty));
}

TEST_F(OfLooks, WhoLosesWhatIsWornGetsAFreeOne) {
    Open();
    std::vector<std::string> told;
    Looks().UnlockItem(Ring("gold"));
    Looks().SetAsCurrentPlayerItem(Ring("gold"));
    Looks().OnPlayerAppearanceChanged.Subscribe(
        this, [&](const PlayerAppearanceInfo& look) { told.push_back(look.Frame.Name); });
    Looks().OnVanityItemLocked.Subscribe(this,
                                         [&](const VanityItemId& item) { told.push_back("-" + item.Name); });
    Looks().LockItem(Ring("gold"));
    Looks().LockItem(Ring("gold"));
    EXPECT_EQ(told, (std::vector<std::string>{"empty", "-gold"}));
}

// Photos are no longer supported.
TEST_F(OfLooks, APhotoIsTakenOffWhenTheGameBegins) {
    Open();
    const VanityItemId photo{VanityItemAppearanceType::FbPhoto, "fb", Avatar};
    Looks().UnlockItem(photo);
    Looks().SetAsCurrentPlayerItem(photo);
    Reports.clear();
    Restart();
    EXPECT_EQ(Looks().CurrentAvatar().Type, VanityItemAppearanceType::Default);
    EXPECT_EQ(Reports, "vanity_item_removed avatar FbPhoto;fb\n");
}

TEST_F(OfLooks, ATournamentsFrameGoesWithItsPlace) {
    Open();
    EXPECT_TRUE(Console.Has("item Default;tournament_x is not from tournament!"));
    EXPECT_TRUE(Console.Has("conditionValue = \"comets\" are not supported"));
    const VanityItemId third = Ring("tournament_3");
    State().Get<TournamentsController>().SetVanityRank(3);
    Restart();
    EXPECT_TRUE(Looks().IsItemUnlocked(third));
    EXPECT_EQ(Reports, "vanity_item_received frame Default;tournament_3 tournament_won\n");
    Looks().SetAsCurrentPlayerItem(third);
    Restart();

    auto change = [] {
        State().Get<TournamentsController>().OnEventStateChanged.Fire(TournamentStateEnum::Completed);
    };
    change();
    EXPECT_TRUE(Looks().IsItemUnlocked(third));
    State().Get<TournamentsController>().SetVanityRank(1);
    change();
    EXPECT_FALSE(Looks().IsItemUnlocked(third));
    EXPECT_EQ(Looks().CurrentFrame(), VanityItemId::DefaultFrame);
    Restart();
    EXPECT_FALSE(Looks().IsItemUnlocked(third));
}

// At its start, the game also unlocks the avatar of a finished restaurant.
TEST_F(OfLooks, ComeAsRewardsBeforeThereIsAScene) {
    Configs.push_back({"Configs/Main/DefsConfig.xml", "<root><restaurant name='Daybreak'/></root>"});
    Configs.push_back(
        {"Configs/Room/TasksConfig_Daybreak.xml",
         "<root><task_rewards><task_reward reward_name='end' count_completed_tasks='0'>"
         "<reward type='Avatar' name='Default;rooster'/><reward type='Currency' name='Soft' "
         "value='5'/></task_reward><task_reward reward_name='picture'/></task_rewards></root>"});
    Configs.push_back({"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
                       "<root><kitchen name='Daybreak'><levels><level/></levels></kitchen></root>"});
    Open();
    State().Get<RewardsController>().ReceiveRewards(
        {{"Default;secret", RewardItemType::Avatar}, {"Default;gold", RewardItemType::AvatarFrame}}, "test");
    EXPECT_EQ(State().Get<RewardsController>().ReceiveRewards(false).size(), 2u);
    EXPECT_FALSE(State().Get<RewardsController>().HasUncollectedRewards(false));
    EXPECT_TRUE(Looks().IsItemUnlocked(Face("secret")) && Looks().IsItemUnlocked(Ring("gold")));

    ProgressController& progress = State().Get<ProgressController>();
    progress.Cheat_UnlockEpisode("Daybreak");
    Restart();
    EXPECT_FALSE(Looks().IsItemUnlocked(Face("rooster")));
    State().Get<ProgressController>().Cheat_CompleteEpisode("Daybreak");
    Restart();
    EXPECT_TRUE(Looks().IsItemUnlocked(Face("rooster")));
}

TEST_F(OfLooks, OnlyShowWhatThePlayerMayKnow) {
    Open();
    auto& manager = Add<Shop>();
    EXPECT_EQ(Names(manager.GetVisibleAvatarsInfo()), "mirvette benvik cheap dear odd rooster ");
    EXPECT_EQ(Names(manager.GetVisibleFramesInfo()), "empty ");
    EXPECT_EQ(Names(manager.GetLockedAvatars(2)), "cheap dear ");
    Looks().UnlockItem(Face("secret"));
    EXPECT_EQ(Names(manager.GetVisibleAvatarsInfo()), "mirvette benvik cheap dear odd secret rooster ");
    EXPECT_EQ(Names(manager.GetUnlockedAvatarsInfo(2)), "secret benvik ");
    EXPECT_EQ(manager.GetCurrentPlayerItem(static_cast<VanityItemType>(7)), VanityItemId::Empty);
    EXPECT_TRUE(Console.Has("CustomizationManager.GetCurrentPlayerItem(): VanityItemType \"7\""));
}

// ---- Buying, and late pictures -----------------------------------------------------------------------

TEST_F(OfLooks, AreBoughtWhollyOrNotAtAll) {
    // `AsksFirst`: the game asks whether to pay the missing coins in gems.
    const struct {
        const char* Item;
        int32_t Coins, Gems;
        bool AsksFirst, IsBought;
        const char *Left, *Reported;
    } cases[] = {{"cheap", 100, 0, false, true, "0 coins, 0 gems", "100 0"},
                 {"cheap", 70, 20, true, true, "0 coins, 17 gems", "70 3"},
                 {"cheap", 70, 2, true, false, "70 coins, 2 gems", ""},
                 {"dear", 500, 10, false, true, "500 coins, 0 gems", "0 10"},
                 {"dear", 500, 9, false, false, "500 coins, 9 gems", ""},
                 {"odd", 500, 500, false, false, "500 coins, 500 gems", ""},
                 {"rooster", 500, 500, false, false, "500 coins, 500 gems", ""}};
    Configs.push_back({"Configs/Main/DefsConfig.xml", "<root><common soft_to_hard_coef='0.1'/></root>"});
    Open();
    Add<CurrencyManager>();
    auto& shop = Add<Shop>();
    bool isTogether = true;  // true if the payment and the item are saved together
    Tarvik::EventManager::Subscribe<CurrencyChanged>(this, [&](const CurrencyChanged& change) {
        if (change.Reason == "decor") isTogether &= State().IsUnsaveMode();
    });
    Looks().OnVanityItemUnlocked.Subscribe(
        this, [&](const VanityItemId&) { isTogether &= State().IsUnsaveMode(); });
    for (const auto& each : cases) {
        SCOPED_TRACE(std::string(each.Item) + " with " + std::to_string(each.Coins) + " coins");
        CurrencyController& wallet = State().Get<CurrencyController>();
        for (CurrencyType type : {CurrencyType::Soft, CurrencyType::Hard})
            wallet.SpendCurrency(type, wallet.GetCurrencyValue(type), "test");
        wallet.AddCurrency(CurrencyType::Soft, each.Coins, "test");
        wallet.AddCurrency(CurrencyType::Hard, each.Gems, "test");
        Looks().LockItem(Face(each.Item));
        Reports.clear();
        shop.Buy = nullptr;

        const bool isBoughtAtOnce = shop.TryBuyItem(Face(each.Item));
        EXPECT_EQ(isBoughtAtOnce, each.IsBought && !each.AsksFirst);
        ASSERT_EQ(shop.Buy != nullptr, each.AsksFirst);
        for (int i = 0; i < 2 && shop.Buy; ++i) EXPECT_EQ(shop.Buy(), each.IsBought) << "tap " << i;
        EXPECT_EQ(Wallet(), each.Left);
        EXPECT_EQ(Looks().IsItemUnlocked(Face(each.Item)), each.IsBought);
        EXPECT_EQ(Looks().CurrentAvatar() == Face(each.Item), each.IsBought);
        if (each.IsBought)
            EXPECT_TRUE(Reports.ends_with(std::string("vanity_item_purchased avatar ") + each.Item + " " +
                                          each.Reported + "\n"))
                << Reports;
        else
            EXPECT_EQ(Reports, "");
    }
    EXPECT_TRUE(isTogether);
}

// A cell may be reused for another item while its picture is still loading.
TEST_F(OfLooks, ALatePictureNeverShowsOnSomebodyElse) {
    Open();
    auto& shop = Add<Shop>();
    const Engine::Ref<Engine::Object> cell = Engine::Object::Create("Cell");
    auto& image = cell->Add<Engine::Image>();
    auto& view = cell->Add<AvatarView>();
    view.Image = &image;
    view.Setup(Face("cheap"));
    view.Setup(Face("dear"));
    const auto dear = std::make_shared<Engine::Sprite>(), cheap = std::make_shared<Engine::Sprite>();
    shop.Pictures["dear"].Resolve(dear);
    shop.Pictures["cheap"].Resolve(cheap);
    EXPECT_EQ(image.GetSprite(), dear);
}
