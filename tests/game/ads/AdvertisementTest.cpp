#include "engine/platform/Console.h"
#include "engine/platform/Json.h"
#include "engine/time/Clock.h"
#include "framework/adsystem/IInternalAdSystem.h"
#include "framework/events/EventManager.h"
#include "game/ads/AdSystemShow.h"
#include "game/ads/AdType.h"
#include "game/ads/AdvertisementManager.h"
#include "game/ads/IAdvertisementProvider.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/sound/SoundController.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/boosters/PreLevelAdBoostView.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/ShopEvents.h"
#include "game/publisher/VelkManager.h"
#include "game/room/tasks/TaskAdItem.h"
#include "services/adverts/VideoNetwork.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/framework/adsystem/AdSystemGame.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using enum BoosterType;
using Tarvik::EventManager;

namespace {

constexpr const char* Placements = R"(
<root>
  <pre_level_boost available_targets='like, dish, gold' available_difficulties='Normal' available_level_types='Normal'>
    <level_pools>
      <pool level_type='money'><reward name='Soft' type='Currency' value='1'/></pool>
      <pool level_type='dish'>
        <reward name='InstantCooking' type='Booster' value='1' weight='1000'/>
        <reward name='NoOvercook' type='Booster' value='1'/>
      </pool>
    </level_pools>
  </pre_level_boost>
  <placements>
    <placement name='pre_level_boost' enabled='true' daily_limit='3'/>
    <placement name='double_reward' enabled='true' daily_limit='9'>
      <rewards><pool><reward name='Hard' type='Currency' value='2'/></pool></rewards>
    </placement>
    <placement name='reward_chest' enabled='true' daily_limit='3'>
      <intervals><interval time='5m'/><interval time='10m'/></intervals>
      <rewards>
        <pool><reward name='Soft' type='Currency' value='10'/></pool>
        <pool reward_count='2'><reward name='Soft' type='Currency' value='20'/><reward name='Hard' type='Currency' value='1'/></pool>
      </rewards>
    </placement>
    <placement name='task_window_reward' enabled='true' daily_limit='3'/>
    <placement name='off' daily_limit='3'/>
    <placement name='later' enabled='true' daily_limit='3'><progress_level condition='Greater' value='3'/></placement>
    <placement name='abroad' enabled='true' daily_limit='3' country='DE,US'/>
    <placement name='home' enabled='true' daily_limit='3' country='!DE'/>
    <placement name='spender' enabled='true' daily_limit='3'><player_bookings condition='GreaterEquals' value='5'/></placement>
    <placement name='returner' enabled='true' daily_limit='3'><days_since_last_played condition='Equal' value='0'/></placement>
    <placement name='comeback' enabled='true' daily_limit='3'><days_since_last_played condition='Equal' value='3'/></placement>
    <placement name='end' enabled='true' daily_limit='3' type='Interstitial'/>
  </placements>
</root>)";

struct OfAdverts : RestaurantGame {
    Services::LocalPublisher Publisher;

    void SetUp() override {
        Configs = {
            {"Configs/Main/DefsConfig.xml",
             "<root><features advertisement='true'/><restaurant name='Daybreak'/>"
             "<unlocks><unlock unlocked_after='0'><episode value='FrostBar'/></unlock></unlocks><boosters>"
             "<booster type='NoOvercook'/><booster type='InstantCooking' open_level='9'/></boosters></root>"},
            {"Configs/Main/AdsConfig.xml", Placements}};
        AdSystemGame::AddEmbeddedPicture();
        AdSystemGame::AddAsset("AdSystem/adconfig.json", R"({"Interstitials": [
            {"Id": "open", "AppId": "FrostBar", "Image": "house.png"},
            {"Id": "closed", "AppId": "Daybreak", "Image": "house.png"}]})");
        OpenRoom("Chair",
                 "Offer size=300,100 + Image + Button + ButtonWrapper + PreLevelAdBoostView "
                 "GetBoostButton=Offer BoostButtonText=Words\n  Words + Text + TextWrapper\n"
                 "Gift at=0,500 + TaskAdItem AdButton=Watch RewardItemView=Prize Count=Left\n"
                 "  Watch size=300,100 + Image + Button + ButtonWrapper\n"
                 "  Prize + RewardItemView Picture=Icon\n    Icon + Image + ImageWrapper\n"
                 "  Left + Text + TextWrapper");
        Run(0.1f);
    }

    static AdvertisementController& Rules() { return GameState::Instance().Get<AdvertisementController>(); }
    static AdvertisementManager& Adverts() { return *AdvertisementManager::Instance(); }
    static BoostersController& Boosters() { return GameState::Instance().Get<BoostersController>(); }
    static int32_t Money(CurrencyType type) {
        return GameState::Instance().Get<CurrencyController>().GetCurrencyValue(type);
    }
    void Wait(int minutes) {
        GameState::Instance().Get<TimeController>().AddMinutes(minutes);
        Game.Frame(0.02f);
    }
    static void Watch(const char* placement, AdType type = AdType::Rewarded,
                      const char* impression = R"({"network":"ours","type":"other"})") {
        EventManager::Fire(AdvertisementWatched{placement, type, Engine::Json::Parse(impression), false});
    }
};

// A network whose videos end as the test says.
struct ScriptedNetwork final : Services::VideoNetwork {
    bool HasVideo = false;
    Engine::Ref<Viewer> Who;

    void Init(const std::string&, const Engine::Callback<>& initialized) override { initialized(); }
    void Destroy() override {}
    bool IsInitialized() const override { return true; }
    void Load(const std::string&) override { HasVideo = true; }
    bool IsReady(const std::string&) const override { return HasVideo; }
    void Play(const std::string&, Engine::Ref<Viewer> viewer) override { Who = viewer; }
    void OnAppPause(bool) override {}
};

}  // namespace

TEST_F(OfAdverts, AreOfferedToWhomTheyAreFor) {
    for (const auto& [name, isOffered] : {std::pair("reward_chest", true),
                                          {"off", false},
                                          {"later", false},
                                          {"abroad", false},
                                          {"home", true},
                                          {"spender", false},
                                          {"returner", true},
                                          {"unheard of", false},
                                          {"", false}})
        EXPECT_EQ(Rules().IsPlacementAvailable(name), isOffered) << name;
    EXPECT_TRUE(Rules().GetPlacementReward("off", -1).empty());
    Rules().UseProvider(nullptr);
    EXPECT_FALSE(Rules().IsPlacementAvailable("home")) << "nobody shows any";
}

TEST_F(OfAdverts, TakeLongerEachTimeUntilTheNextDay) {
    constexpr auto chest = AdPlacementType::SponsorChest;
    const auto canShow = [] { return Rules().CanShowAd(AdType::Rewarded, "reward_chest"); };
    const auto minutes = [] { return std::lround(Adverts().GetRemainingCooldown(chest).Minutes()); };
    EXPECT_TRUE(canShow());
    EXPECT_EQ(minutes(), 0);
    EXPECT_EQ(Adverts().GetPlaceReward(chest).size(), 1u);

    Watch("reward_chest");
    EXPECT_EQ(minutes(), 5);
    EXPECT_EQ(Adverts().GetPlaceReward(chest).size(), 2u);
    Wait(4);
    EXPECT_FALSE(canShow());
    Wait(2);
    EXPECT_TRUE(canShow());
    Watch("reward_chest"), Watch("reward_chest");
    EXPECT_EQ(Adverts().GetRemainingAdCount(chest), 0);
    Wait(60);
    EXPECT_FALSE(canShow());
    EXPECT_EQ(minutes(), 24 * 60 - 66);

    GameState::Instance().Save(true);
    GameState::Instance().Reload();
    Rules().TryCreateAdvertisementProvider();
    Game.Frame(0.02f);
    EXPECT_FALSE(canShow()) << "the game was closed and opened again";
    Wait(24 * 60);
    Rules().UpdateState();
    EXPECT_TRUE(canShow());
    EXPECT_EQ(Rules().GetPlacementDailyWatchCount("reward_chest"), 0);
    EXPECT_EQ(Rules().GetPlacementTotalWatchCount("reward_chest"), 3);
}

TEST(AdvertRules, CountLevelsAndAttempts) {
    AdSessionInfo day;
    EXPECT_TRUE(day.CheckLevelsPerImpression("end", 0, 2));
    day.LastWatchLevel.Set("end", 10);
    EXPECT_FALSE(day.CheckLevelsPerImpression("end", 12, 2));
    EXPECT_TRUE(day.CheckLevelsPerImpression("end", 13, 2));
    EXPECT_TRUE(day.CheckLevelsPerImpression("end", 10, 0));
}

TEST_F(OfAdverts, AreReportedWithWhatTheyHaveEarned) {
    std::string told;
    const auto hear = [&told](const AnalyticsEvent& e) {
        const auto tell = [&told](const AnalyticsEvent::Properties& properties) {
            for (const auto& [key, value] : properties) told += " " + key + "=" + Tarvik::ToText(value);
        };
        told += e.EventName;
        tell(e.EventProperties);
        for (const RewardItemInfo& reward : e.Rewards) told += " " + std::to_string(reward.Value);
        tell(e.PropertiesAfterRewards);
        told += "; ";
    };
    EventManager::Subscribe<AnalyticsEvent>(this, hear);
    const auto hearMore = [&told](const AnalyticsUserProperty& e) {
        told += e.Name + "=" + std::to_string(std::get<int32_t>(e.Value)) + "; ";
    };
    EventManager::Subscribe<AnalyticsUserProperty>(this, hearMore);
    Watch("reward_chest", AdType::Rewarded, R"({"network":"ours","auction":1765432109876})");
    Watch("end", AdType::Interstitial, "{}");
    EXPECT_EQ(
        told,
        "ad_watched=1; ad_interstitial_watched=0; "
        "ad_rewarded_video type=Rewarded daily_watch_count=1 10 network=ours auction=1765432109876; "
        "ad_watched=2; ad_interstitial_watched=1; ad_interstitial type=Interstitial daily_watch_count=1; ");
}

// A network may report that the video was watched and closed in any order, and more than once.
TEST_F(OfAdverts, OfANetworkEndOnceWhateverItSaysFirst) {
    using Viewer = Services::VideoNetwork::Viewer;
    ScriptedNetwork network;
    Rules().CreateAdProvider(false);
    std::string told;
    const auto finish = [&told](const std::string& name, bool watched) {
        told += name + (watched ? " watched" : " left");
    };
    const struct {
        std::vector<void (Viewer::*)()> Calls;
        const char* Told;
        int Watched;
    } cases[] = {
        {{&Viewer::OnClosed}, "", 0},
        {{&Viewer::OnClosed, &Viewer::OnRewarded, &Viewer::OnClosed}, "double_reward watched", 1},
        {{&Viewer::OnFail, &Viewer::OnClosed}, "double_reward left", 1},
    };
    for (const auto& c : cases) {
        told.clear();
        ASSERT_TRUE(Rules().TryShowAd("double_reward", finish));
        for (const auto call : c.Calls) (*network.Who.*call)();
        EXPECT_EQ(told, c.Told);
        EXPECT_EQ(Rules().GetPlacementTotalWatchCount("double_reward"), c.Watched);
    }
    told.clear();
    ASSERT_TRUE(Rules().TryShowAd("double_reward", finish));
    Rules().ResetAdCallbacks();  // as when the scene changes
    network.Who->OnRewarded();
    network.Who->OnClosed();
    EXPECT_EQ(told, "");
    EXPECT_EQ(Rules().GetPlacementTotalWatchCount("double_reward"), 2);

    network.HasVideo = false;
    EXPECT_TRUE(Rules().TryShowAd("double_reward", finish));
    EXPECT_EQ(told, "double_reward left") << "there is no other";
}

TEST_F(OfAdverts, ComeToWhoWasAwayForSomeDays) {
    EXPECT_FALSE(Rules().IsPlacementAvailable("comeback"));
    GameState::Instance().Save(true);
    Engine::Clock::Current().SetUtc(Engine::Clock::Current().UtcTicks() + 3 * Engine::TicksPerDay);
    GameState::Instance().Reload();
    Rules().TryCreateAdvertisementProvider();
    EXPECT_TRUE(Rules().IsPlacementAvailable("comeback"));
    EXPECT_FALSE(Rules().IsPlacementAvailable("returner"));
}

TEST_F(OfAdverts, PayTheCoinsTogetherWithWhatThePlacementAdds) {
    bool isDone = false;
    Adverts().TryRequestAd_DoubleReward(70, {this, [&isDone](bool success) { isDone = success; }});
    EXPECT_TRUE(isDone);
    EXPECT_EQ(Money(CurrencyType::Soft), 70);
    EXPECT_EQ(Money(CurrencyType::Hard), 2);
}

TEST_F(OfAdverts, TheTasksGiftDrawsAttentionAndIsRemembered) {
    using enum TaskRewardItemState;
    auto gift = Adverts().GetPlacementHandler<TaskWindowRewardPlacementHandler>();
    EXPECT_TRUE(gift->IsPreAttention());
    int changes = 0;
    gift->OnChangeTaskRewardItemState.Subscribe(this, [&changes](auto&) { ++changes; });
    gift->OnTaskCardAdItemSetup();
    gift->OnTaskCardAdItemSetup();
    Run(1.5f);
    EXPECT_TRUE(gift->IsAttention());
    EXPECT_EQ(changes, 1);
    gift->ChangeTaskRewardItemState(None);
    Run(1.1f);
    EXPECT_TRUE(gift->IsPreAttention()) << "the next one";
}

TEST_F(OfAdverts, GiveTheLikelierBoosterBeforeALevelAndAnotherOneBeforeTheNext) {
    const LevelId level("Daybreak", 0);
    Boosters().UnlockAllBoosters();
    for (const BoosterType expected : {InstantCooking, NoOvercook}) {
        EXPECT_TRUE(Adverts().TryShowPreLevelAdBoost(level, [](bool) {}));
        EXPECT_EQ(Boosters().AvailablePreLevelAdBooster(), expected);
        Boosters().SetPreLevelAdBooster(None, LevelId::Empty);  // as when the level starts
    }
}

TEST_F(OfAdverts, GiveOneBoosterThatThePlayerKnows) {
    {
        Engine::ConsoleCapture withoutFirstScene;
        Engine::Object::Create("Publisher")->Add<VelkManager>();
        Run(0.1f);
    }
    const LevelId level("Daybreak", 0);
    auto offer = Find("Offer")->Get<PreLevelAdBoostView>();
    int earned = 0;
    const auto setup = [&] {
        offer->Setup(level, {this, [&earned] { ++earned; }});
        Run(0.1f);
    };
    setup();
    EXPECT_FALSE(offer->ActiveInHierarchy()) << "the player has no use for any booster yet";

    Boosters().UpdateUnlocks();
    setup();
    ASSERT_TRUE(offer->ActiveInHierarchy());
    Publisher.Answers = Services::LocalPublisher::Mood::Failing;
    Tap("Offer");
    Run(0.1f);
    EXPECT_EQ(earned, 0);

    Publisher.Answers = Services::LocalPublisher::Mood::Fine;
    Publisher.AnswerCount = 2;
    Publisher.Delay = 0.5f;
    Tap("Offer"), Tap("Offer");
    Run(1);
    EXPECT_EQ(earned, 1);
    EXPECT_EQ(Boosters().AvailablePreLevelAdBooster(), NoOvercook);
    EXPECT_TRUE(Adverts().HasEarnedPreLevelAdBoost(level));
    EXPECT_FALSE(offer->ActiveInHierarchy());
    EXPECT_EQ(VelkManager::Instance()->BrainCloudData.RandomAdBoostAdCount, 2);
    EXPECT_EQ(Rules().GetPlacementDailyWatchCount("pre_level_boost"), 2) << "both were watched";
}

TEST_F(OfAdverts, ArePaidForWhenNobodyIsThereAnyMoreWhoAskedForThem) {
    {
        Engine::ConsoleCapture withoutFirstScene;
        Engine::Object::Create("Publisher")->Add<VelkManager>();
        Run(0.1f);
    }
    const LevelId level("Daybreak", 0);
    Boosters().UpdateUnlocks();
    Find("Offer")->Get<PreLevelAdBoostView>()->Setup(level, {});
    Run(0.1f);
    Publisher.Delay = 0.5f;
    Tap("Offer");
    Find("Offer")->Destroy();
    Run(1);
    EXPECT_TRUE(Adverts().HasEarnedPreLevelAdBoost(level));
    EXPECT_EQ(VelkManager::Instance()->BrainCloudData.RandomAdBoostAdCount, 2);
}

TEST_F(OfAdverts, AreNotOfferedForNothing) {
    {
        Engine::ConsoleCapture withoutFirstSceneAndGift;
        Engine::Object::Create("Publisher")->Add<VelkManager>();
        Run(0.1f);
        VelkManager::Instance()->BrainCloudData.TaskAdCount = 3;
        Find("Gift")->Get<TaskAdItem>()->Setup();
        Run(0.1f);
    }
    EXPECT_TRUE(Find("Gift/Left")->IsActive());
    EXPECT_FALSE(Find("Gift/Watch")->IsActive());
}

TEST_F(OfAdverts, OfTheHouseAreRememberedForEachPlayer) {
    const auto watched = [] { return Rules().AdSystem().TotalAdRewardedWatchedCount(); };
    Rules().AdSystem().TrackThirdPartyRewardedWatched("reward_chest");
    GameState::Instance().Reload();
    EXPECT_EQ(watched(), 1);
    GameState::Instance().ResetProfile();
    GameState::Instance().Reload();
    EXPECT_EQ(watched(), 0);
}

TEST_F(OfAdverts, OfTheHouseAreMuteWithTheGame) {
    const auto& house = dynamic_cast<const Tarvik::IInternalAdSystem&>(Rules().AdSystem());
    EXPECT_FALSE(house.IsSoundOff());
    GameState::Instance().Get<SoundController>().SetSoundsEnabled(false);
    EXPECT_TRUE(house.IsSoundOff());
}

TEST_F(OfAdverts, OfTheHouseAreForRestaurantsThatAreStillClosed) {
    for (const auto& unit : Rules().AdSystem().CollectDebugInfo().AdUnits)
        EXPECT_EQ(unit.ShouldBeNext, unit.Id == "closed") << unit.Id;
}

TEST_F(AdSystemGame, AHastySecondTapDoesNotTakeTheFirstOnesAnswer) {
    AddEmbeddedPicture();
    Start(R"({"Interstitials": [{"Id": "picture", "Image": "house.png"}]})");
    AdSystemShow show(*Ads);
    std::string told;
    const auto start = [&](const char* name) {
        return show.TryStart(AdType::Interstitial, "level", true, {}, [&told, name](bool) { told += name; });
    };
    EXPECT_TRUE(start("first"));
    EXPECT_FALSE(start("second"));
    Window().Close(true);
    EXPECT_EQ(told, "first");
}
