#include <gmock/gmock.h>

#include "engine/platform/Device.h"
#include "engine/platform/FileQueue.h"
#include "framework/events/EventManager.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/configs/Configs.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/PlayerInfoController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/sound/SoundController.h"
#include "game/core/state/GameState.h"
#include "game/core/state/StateData.h"
#include "game/core/state/StateDataComparator.h"
#include "game/core/time/TimeController.h"
#include "game/core/version/VersionController.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/visitors/VisitorsController.h"
#include "game/messages/AccountEvents.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/notifications/NotificationsController.h"
#include "game/meta/rewards/RewardItem.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/room/improvements/ImprovementController.h"
#include "game/room/tasks/TasksController.h"
#include "services/cloud/LocalCloud.h"
#include "services/cloud/local/CloudCall.h"
#include "tests/support/KilledGame.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Engine::Json;
using Engine::Promise;
using enum StateUploadStatus;
using Services::CloudAnswers;
using Services::CloudFolder;
using testing::ElementsAre;

namespace {

// A player whose progress is saved in the cloud, too.
struct Traveller {
    // `count`: the number of levels in the restaurant.
    static void Begin(int count) {
        Engine::Device::Current().IsEditor = false;
        Configs::Use(Configs::Create());
        std::string levels;
        for (int i = 0; i < count; ++i) levels += "<level/>";
        ShipConfig("Main/DefsConfig", "<root><restaurant name='Daybreak'/></root>");
        ShipConfig("Balance/KitchenBalanceConfig_Daybreak",
                   "<root><kitchen name='Daybreak'><levels>" + levels + "</levels></kitchen></root>");
    }
    static GameState& State() { return GameState::Instance(); }
    static PlayerStateController& Saved() { return State().Get<PlayerStateController>(); }
    static void Win(int levels) { State().Get<ProgressController>().Cheat_SetLevel({"Daybreak", levels}); }
    static void Earn(int32_t coins) {
        Saved().CountDeed();
        State().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, coins, "test");
    }
    static int32_t Won() { return State().Get<ProgressController>().FinishedLevelsCount(); }

    static std::string Profile() { return State().Get<CloudController>().UserId(); }
    static Json Copy() { return CloudFolder::Read("entities-State", Profile()); }
    // Changes the cloud's copy like another device.
    static void Change(const std::function<void(Json& data, Json& states)>& change) {
        const CloudFolder::Lock lock;
        Json copy = Copy();
        copy["version"] = copy["version"].AsInteger() + 1;
        change(copy["data"], copy["data"]["body"]["states"]);
        CloudFolder::Write("entities-State", Profile(), copy);
    }
    static void PlayElsewhere(Json& states) {
        static int32_t deeds = 0;
        states["state"]["Deeds"]["another device"] = ++deeds;
    }
    static void WinElsewhere(Json& states, int levels) {
        states["progress"]["Episodes"]["Daybreak"]["LevelIndex"] = levels;
    }
    static int32_t WonElsewhere() {
        return static_cast<int32_t>(
            Services::NumberAt(Copy(), "data.body.states.progress.Episodes.Daybreak.LevelIndex"));
    }
};

struct OfSavedProgress : PlainGame, Traveller, Engine::Referable {
    Services::LocalCloud Cloud;
    std::vector<std::string> Heard;

    void SetUp() override {
        Tarvik::EventManager::Subscribe<State_UploadResult>(this, [this](const State_UploadResult& e) {
            Heard.push_back(e.IsSuccess ? Engine::EnumName(e.UploadStatus) : "failed");
        });
        Begin(20);
        GameState::TryCreate();
        Win(5);
        Run(0.5f);
        Upload();
        Heard.clear();
    }

    // The record that the controller itself uses, not a copy.
    template <class T>
    static std::shared_ptr<T> OwnRecord(const char* controller) {
        StateData present;
        State().Save(false, present);
        return present.Record<T>(controller);
    }
    void Sell(const std::string& name, const std::string& rewards) {
        ShipConfig("Main/PurchasesConfig",
                   Engine::Format("<root><purchases><purchase name='{0}' product_id='it' reward_name='it'/>"
                                  "</purchases><rewards><reward_pack name='it'><rewards>{1}</rewards>"
                                  "</reward_pack></rewards></root>",
                                  name, rewards));
        State().Reload();
        Run(1);
    }
    // Offers a pack of 5 gems that also ends the adverts.
    void SellGems() {
        Sell("Gems",
             "<reward name='Hard' type='Currency' value='5'/><reward name='NoAds' type='NoAds' value='1'/>");
    }
    static void Buy(const char* name, const std::string& transaction) {
        State().Get<PurchasesController>().ProcessPurchase(name, "", {}, false, transaction);
    }
    std::string Upload(float seconds = 0.5f) {
        State().SaveAndUpload(true);
        Run(seconds);
        return Heard.empty() ? "nothing" : Heard.back();
    }
};

// Wins levels in turn on this device and on another one, until the game is killed.
void TravelForEver(KilledGame& seen) {
    Engine::FileQueue disk(Engine::FileQueue::Mode::AtOnce);
    Services::LocalCloud cloud;
    Traveller::Begin(5000);
    Traveller::State().Reload();
    const auto best = [] { return std::max(Traveller::Won(), Traveller::WonElsewhere()); };
    if (best() < seen.Best) seen.Fault = best() + 1;
    const auto run = [] {
        for (int frame = 0; frame < 3 || Traveller::Saved().IsInProgress(); ++frame)
            Engine::Runtime::Current().Frame(0.02f);
    };
    run();
    const auto upload = [run] {
        Traveller::State().SaveAndUpload(true);
        run();
    };
    // The first step depends on `seen.Best`, so that not every start begins with the same one.
    for (int step = seen.Best;; ++step) {
        if (step % 3 == 0) {
            Traveller::Win(best() + 1);
            seen.Best = Traveller::Won();
            upload();
        } else if (step % 3 == 1) {
            Traveller::Change([&](Json&, Json& states) { Traveller::WinElsewhere(states, best() + 1); });
            seen.Best = Traveller::WonElsewhere();
            upload();
        } else {
            Traveller::Saved().TryHandleStateResult();
            upload();  // the other device may have uploaded more after the result that was just handled
            Traveller::Saved().TryHandleStateResult();
            if (Traveller::Won() < seen.Best) seen.Fault = Traveller::Won() + 1;
            run();
        }
        ++seen.Rounds;
    }
}

}  // namespace

TEST_F(OfSavedProgress, TheFurtherCopyStays) {
    struct {
        const char* What;
        int Coins;  // earned on this device since the last upload
        void (*Change)(Json& data, Json& states);
        const char* Outcome;
        int Won;
    } const cases[] = {
        {"nothing else", 0, [](Json&, Json&) {}, "ConflictResolvedByLocal", 5},
        {"fewer levels", 0, [](Json&, Json& states) { WinElsewhere(states, 4); }, "ConflictResolvedByLocal",
         5},
        {"more levels", 9, [](Json&, Json& states) { WinElsewhere(states, 7); }, "ConflictResolvedByRemote",
         7},
        {"more gems", 9,
         [](Json&, Json& states) {
             PlayElsewhere(states);
             states["currency"]["Currencies"]["Hard"] = 900;
         },
         "ConflictResolvedByRemote", 7},
        {"as much", 9, [](Json&, Json&) {}, "ConflictResolvedByLocal", 7},
        {"gems that were spent there while nobody played here", 0,
         [](Json&, Json& states) {
             PlayElsewhere(states);
             states["currency"]["Currencies"]["Hard"] = 100;
         },
         "ConflictResolvedByRemote", 7},
        {"gems that were spent there while somebody played here", 9,
         [](Json&, Json& states) {
             PlayElsewhere(states);
             states["currency"]["Currencies"]["Hard"] = 50;
         },
         "ConflictResolvedByLocal", 7},
        {"a gift, while nobody played anywhere", 0,
         [](Json&, Json& states) { states["rewards"]["GivenCount"] = 1; }, "ConflictResolvedByRemote", 7},
        {"a name that was chosen there", 0,
         [](Json&, Json& states) { states["state"]["Chosen"]["another device"] = 1; },
         "ConflictResolvedByRemote", 7},
        {"a name that was chosen there while somebody played here", 9,
         [](Json&, Json& states) { states["state"]["Chosen"]["another device"] = 2; },
         "ConflictResolvedByLocal", 7},
        {"somebody who helps", 9,
         [](Json& data, Json& states) {
             data["body"]["ext_changed"] = true;
             WinElsewhere(states, 2);
         },
         "ConflictResolvedByRemote", 2},
        {"no levels", 0,
         [](Json&, Json& states) {
             std::erase_if(states.GetMembers(), [](const auto& each) { return each.Key == "progress"; });
         },
         "ConflictResolvedByLocal", 2},
    };
    for (const auto& each : cases) {
        if (each.Coins > 0) Earn(each.Coins);
        Change(each.Change);
        EXPECT_EQ(Upload(), each.Outcome) << each.What;
        const int64_t version = Copy()["version"].AsInteger();
        Saved().TryHandleStateResult();
        EXPECT_EQ(Won(), each.Won) << each.What;
        EXPECT_EQ(Saved().LastUpdatedVersion(), version) << each.What;
        Run(0.5f);
        Heard.clear();
        EXPECT_EQ(Upload(), "Updated") << "both are the same now: " << each.What;
    }
}

TEST_F(OfSavedProgress, ACopyOfANewerGameIsLeftAlone) {
    struct {
        const char* What;
        void (*Change)(Json& data);
        bool IsUpdateDue;
    } const cases[] = {
        {"a newer patch", [](Json& data) { data["clientVersion"] = "1.2.6.999"; }, false},
        {"no version", [](Json& data) { data["clientVersion"] = "?"; }, false},
        {"a newer revision", [](Json& data) { data["clientVersion"] = "1.2.7.0"; }, true},
        {"a newer format", [](Json& data) { data["stateVersion"] = 1; }, true},
        {"a newer document", [](Json& data) { data["body"]["client_ver"] = 199000000; }, true},
    };
    Json before = Copy();
    const int64_t version = before["version"].AsInteger();
    for (const auto& each : cases) {
        Json copy = before;
        each.Change(copy["data"]);
        CloudFolder::Write("entities-State", Profile(), copy);
        State().Reload();
        Run(0.5f);  // the login uploads the progress
        EXPECT_EQ(Copy()["version"].AsInteger() > version, !each.IsUpdateDue) << each.What;
        Saved().TryHandleStateResult();
        EXPECT_EQ(State().Get<VersionController>().NeedShowForceUpdateWindow(), each.IsUpdateDue)
            << each.What;
        const Promise<> uploaded = Saved().UploadBeforeLogout();
        Run(0.5f);
        EXPECT_EQ(uploaded.State(), Engine::PromiseState::Resolved) << "it keeps nobody: " << each.What;
    }
}

TEST_F(OfSavedProgress, WhatGoesWrongIsMadeUpForByTheNextUpload) {
    const std::pair<CloudAnswers, float> troubles[] = {
        {CloudAnswers::Failing, 1},
        {CloudAnswers::Away, 15},
        {CloudAnswers::Garbled, 1},
        {CloudAnswers::Lost, PlayerStateController::LongestUpload}};
    int won = 5;
    for (const auto& [trouble, seconds] : troubles) {
        Cloud.Moods["BrainCloudCustomEntity"].Answers = trouble;
        Win(++won);
        EXPECT_EQ(Upload(seconds + 1), "failed") << Engine::EnumName(trouble);
        EXPECT_FALSE(Saved().IsInProgress());
        if (trouble != CloudAnswers::Lost) {
            const Promise<> uploaded = Saved().UploadBeforeLogout();
            Run(seconds + 1);
            EXPECT_EQ(uploaded.State(), Engine::PromiseState::Rejected) << Engine::EnumName(trouble);
        }
        Cloud.Moods.clear();
        Heard.clear();
        EXPECT_THAT(Upload(), testing::AnyOf("Updated", "ConflictResolvedByLocal"))
            << Engine::EnumName(trouble);
        EXPECT_EQ(WonElsewhere(), won);
    }
    Heard.clear();
    State().SaveAndUpload(false);
    Run(1);
    EXPECT_THAT(Heard, ElementsAre()) << "it isn't time yet";
}

TEST_F(OfSavedProgress, ATesterCanGetRidOfANewerGamesCopy) {
    Change([](Json& data, Json&) { data["body"]["client_ver"] = 199000000; });
    State().Reload();
    EXPECT_EQ(Upload(), "failed");
    Saved().ResetRemoteState();
    Run(0.5f);
    EXPECT_EQ(Copy()["data"]["body"]["states"].ToText(), "{}");
    State().Reload();
    Run(0.5f);
    EXPECT_EQ(WonElsewhere(), 5) << "another device brings what it has";
}

TEST_F(OfSavedProgress, ACopyThatIsGoneIsMadeAnew) {
    CloudFolder::Delete("entities-State", Profile());
    EXPECT_EQ(Upload(), "failed");
    EXPECT_EQ(Upload(), "Updated");
    EXPECT_EQ(WonElsewhere(), 5);
}

// The game was closed before the cloud had answered, and the next start has no network. The cloud's copy has
// more gems.
TEST_F(OfSavedProgress, WhatIsSpentStaysSpent) {
    CurrencyController& wallet = State().Get<CurrencyController>();
    wallet.AddCurrency(CurrencyType::Hard, 100, "test");
    State().SaveAndUpload(true);
    Engine::Device::Current().Network = Engine::Reachability::None;
    State().Reload();
    Run(1);
    State().Get<CurrencyController>().SpendCurrency(CurrencyType::Hard, 40, "test");
    Engine::Device::Current().Network = Engine::Reachability::LocalNetwork;
    Heard.clear();
    Run(60);
    EXPECT_THAT(Heard, testing::Contains("ConflictResolvedByLocal"));
    Saved().TryHandleStateResult();
    EXPECT_EQ(State().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Hard), 60);
}

TEST_F(OfSavedProgress, WhoHasNotPlayedSinceTakesWhatTheOtherDeviceHas) {
    auto& boosters = State().Get<BoostersController>();
    auto& blog = State().Get<BlogController>();
    const auto task = std::make_shared<ActiveBlogTaskItem>();
    task->TaskType = BlogTaskType::ServeCustomers;
    task->PoolIndex = 0;
    task->Target = BlogTaskTarget::AnyTarget();
    boosters.AddEndlessBooster(BoosterType::Waiter, Tarvik::TimeDelta::FromHours(1));
    State().Get<CurrencyController>().AddCurrency(CurrencyType::Prestige, 30, "test");
    blog.AddActiveDailyTask(task);
    Upload();
    Change([](Json&, Json& states) {
        PlayElsewhere(states);
        states["currency"]["Currencies"]["Soft"] = 900;
    });
    // These changes can come without playing.
    boosters.CompleteEndlessBooster(BoosterType::Waiter);
    blog.CompleteDailyTask(task, BlogTaskCooldownSkipReason::NotSkipped, 0);
    State().Get<CurrencyController>().SpendCurrency(CurrencyType::Prestige, 30, "test");
    State().Get<RewardsController>().ReceiveRewards({{.Type = RewardItemType::Energy, .Value = 5}}, "test");
    State().Get<TasksController>().AddTaskPoints("Daybreak", 2);
    OwnRecord<ProgressControllerState>("progress")->Episodes["Daybreak"].TotalLevelCount = 60;
    EXPECT_EQ(Upload(), "ConflictResolvedByRemote");
}

// On one of two devices, a gift is credited when the game starts, and nobody plays. On the other one, the
// player has earned coins.
TEST_F(OfSavedProgress, AGiftThatComesByItselfTakesNothingAway) {
    RewardsController& rewards = State().Get<RewardsController>();
    rewards.ReceiveRewards({{.Name = "Soft", .Type = RewardItemType::Currency, .Value = 250}}, "test");
    rewards.ReceiveRewards(false);
    Change([](Json&, Json& states) {
        PlayElsewhere(states);
        states["currency"]["Currencies"]["Soft"] = 3400;
    });
    EXPECT_EQ(Upload(), "ConflictResolvedByRemote");
    Saved().TryHandleStateResult();
    Run(0.5f);

    Earn(100);
    Change([](Json&, Json& states) { states["currency"]["Currencies"]["Soft"] = 3650; });
    EXPECT_EQ(Upload(), "ConflictResolvedByLocal");
    EXPECT_EQ(State().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft), 3500);
}

// Otherwise, a device that is only started would take away what was done on this one.
TEST_F(OfSavedProgress, WhatThePlayerDoesCounts) {
    const std::pair<const char*, void (*)()> deeds[] = {
        {"spends a coin",
         [] { State().Get<CurrencyController>().SpendCurrency(CurrencyType::Soft, 1, "test"); }},
        {"chooses a name", [] { State().Get<PlayerInfoController>().SetNewName("Ann"); }},
        {"chooses a face",
         [] {
             CustomizationManager().SetNewPlayerItem(
                 VanityItemId::FromString(VanityItemType::Avatar, "Default;odo"));
         }},
        {"sends a guest away",
         [] {
             State().Get<VisitorsController>().UnlockVisitor("baker");
             State().Get<VisitorsController>().SetVisitorSelection("baker", false);
         }},
        {"chooses a look",
         [] {
             for (const char* look : {"first", "second"})
                 State().Get<ImprovementController>().SetupImprovementState("Daybreak", "Sofa", look);
         }},
        {"completes a task",
         [] { State().Get<TasksController>().CompleteTask("Daybreak", {.Name = "task"}); }},
        {"loses a level", [] {
             LevelController& levels = State().Get<LevelController>();
             levels.CurLevelId = LevelId("Daybreak", 5);
             levels.FinishLevel(false, {}, LevelFinishReason::PlayerLeft, LevelLimitType::nonLimit);
         }}};
    const auto copy = [] { return StateData::CreateFromJson(State().GetStateString(), false, false); };
    State().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, 9, "test");
    for (const auto& [what, act] : deeds) {
        const auto before = copy();
        act();
        EXPECT_EQ(StateDataComparator::Compare(*before, *copy()), StateCompareResult::Remote) << what;
    }
}

// Otherwise, each device would go on with its own choice, and undo the other one's at each start.
TEST_F(OfSavedProgress, OfTwoChoicesOneStays) {
    Change([](Json&, Json& states) { states["state"]["Chosen"]["another device"] = 1; });
    State().Get<PlayerInfoController>().SetNewName("Ann");
    EXPECT_EQ(Upload(), "ConflictResolvedByLocal");
    EXPECT_EQ(Services::NumberAt(Copy(), "data.body.states.state.Chosen.another device"), 1)
        << "the other device sees that this copy came later";
}

// A purchase on another device is kept, but doesn't count as progress.
TEST_F(OfSavedProgress, APurchaseElsewhereIsNoProgress) {
    Earn(9);
    Change([&](Json&, Json& states) {
        Json payment;
        payment["PurchaseName"] = "Gems";
        payment["Price"] = 5;
        payment["TransactionId"] = "there";
        states["purchases"]["PlayerInfo"]["Purchases"].Add(payment);
    });
    EXPECT_EQ(Upload(), "ConflictResolvedByLocal");
    EXPECT_TRUE(State().Get<PurchasesController>().IsGranted("there"));
}

// Gems are bought and partly spent, first on the other device and then on this one. Each time, the progress
// of the device that bought them is given up, but the gems that are left are kept.
TEST_F(OfSavedProgress, WhatIsLeftOfPurchasesStaysWhicheverCopyGoesOn) {
    SellGems();
    const auto gems = [] { return State().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Hard); };
    const auto collect = [] {
        std::string goods;
        for (const auto& item : State().Get<RewardsController>().ReceiveRewards(true))
            goods += Engine::Format("{0} {1} ", item->Name(), item->Value());
        return goods;
    };
    const auto isGranted = [](const char* id) { return State().Get<PurchasesController>().IsGranted(id); };

    Change([&](Json&, Json& states) {
        WinElsewhere(states, 4);
        states["currency"]["Currencies"]["Hard"] = 7;
        for (const char* id : {"there 1", "there 2"}) {
            Json payment;
            payment["PurchaseName"] = "Gems";
            payment["TransactionId"] = id;
            states["purchases"]["PlayerInfo"]["Purchases"].Add(payment);
        }
    });
    EXPECT_EQ(Upload(), "ConflictResolvedByLocal");
    EXPECT_THAT(Copy().ToText(), testing::HasSubstr("there 2")) << "in the same step";
    EXPECT_EQ(collect(), "Hard 7 NoAds 2 ");
    EXPECT_EQ(Upload(), "Updated");

    Cloud.Moods["BrainCloudCustomEntity"].Answers = CloudAnswers::Failing;
    for (const char* id : {"here 1", "here 2"}) Buy("Gems", id);
    collect();
    State().Get<CurrencyController>().SpendCurrency(CurrencyType::Hard, 14, "test");
    EXPECT_EQ(gems(), 3);
    Run(0.5f);
    Cloud.Moods.clear();
    Change([&](Json&, Json& states) { WinElsewhere(states, 7); });
    EXPECT_EQ(Upload(), "ConflictResolvedByRemote");
    Saved().TryHandleStateResult();
    EXPECT_EQ(gems(), 7);
    EXPECT_EQ(collect(), "Hard 3 NoAds 2 ");
    EXPECT_TRUE(isGranted("there 2") && isGranted("here 2"));
}

// The copy that is given up has a paid day of endless energy, and the other copy has an hour.
TEST_F(OfSavedProgress, PaidEnergyComesAlong) {
    Sell("Energy", "<reward type='EndlessEnergy' value='1440'/>");
    const auto energy = []() -> EnergyController& { return State().Get<EnergyController>(); };
    const auto lendElsewhere = [&](Json& states, int hours) {
        const Engine::DateTime now = State().Get<TimeController>().InterpolatedTime();
        states["energy"]["EndlessEnergyTime"] = (now + hours * Engine::TicksPerHour).ToIso();
    };
    const auto meet = [&](const char* outcome) {
        EXPECT_EQ(Upload(), outcome);
        Saved().TryHandleStateResult();
        State().Get<RewardsController>().ReceiveRewards(true);
        return std::lround(energy().GetEndlessEnergyDelta().Hours());
    };
    energy().AddEndlessEnergy(Tarvik::TimeDelta::FromHours(1));
    Change([&](Json&, Json& states) {
        WinElsewhere(states, Won() - 1);
        lendElsewhere(states, 24);
        Json payment;
        payment["PurchaseName"] = "Energy";
        payment["TransactionId"] = "there";
        states["purchases"]["PlayerInfo"]["Purchases"].Add(payment);
    });
    EXPECT_EQ(meet("ConflictResolvedByLocal"), 25);

    *OwnRecord<EnergyControllerState>("energy") = {};
    Upload();
    Cloud.Moods["BrainCloudCustomEntity"].Answers = CloudAnswers::Failing;
    Buy("Energy", "here");
    State().Get<RewardsController>().ReceiveRewards(true);
    Run(0.5f);
    Cloud.Moods.clear();
    Change([&](Json&, Json& states) {
        WinElsewhere(states, Won() + 1);
        lendElsewhere(states, 1);
    });
    EXPECT_EQ(meet("ConflictResolvedByRemote"), 25);
}

// Gems are bought while the uploads wait for their answers. In the second round, the other device is played
// meanwhile.
TEST_F(OfSavedProgress, ALogoutWaitsUntilTheCloudHasAllThatWasPaidFor) {
    SellGems();
    for (const int wonElsewhere : {0, 9}) {
        if (wonElsewhere > 0) Change([&](Json&, Json& states) { WinElsewhere(states, wonElsewhere); });
        Cloud.Moods["BrainCloudCustomEntity"].Delay = 1;
        const Promise<> uploaded = Saved().UploadBeforeLogout();
        for (int i = 0; i < 3; ++i) {
            Buy("Gems", Engine::Format("{0} of {1}", i, wonElsewhere));
            Run(1.5f);
            if (i == 1 && wonElsewhere > 0)
                Change([&](Json&, Json& states) { WinElsewhere(states, wonElsewhere + 1); });
        }
        Run(20);
        EXPECT_EQ(uploaded.State(), Engine::PromiseState::Resolved);
        EXPECT_EQ(WonElsewhere(), wonElsewhere > 0 ? wonElsewhere + 1 : 5);
        for (int i = 0; i < 3; ++i)
            EXPECT_THAT(Copy().ToText(),
                        testing::HasSubstr(Engine::Format("\"{0} of {1}\"", i, wonElsewhere)));
    }
}

// A device that has written or loaded the player's copy before can replace a damaged one. Any other device
// leaves the damaged copy alone, as it may be all that is left of the player's progress.
TEST_F(OfSavedProgress, ABrokenCopyGivesWayToWhatItWasMadeFrom) {
    void (*const faults[])(Json & data, Json & states) = {
        [](Json& data, Json&) { data["body"] = "nonsense"; },
        [](Json&, Json& states) { states["progress"]["__type"] = "Nonsense"; },
        [](Json&, Json& states) { states["progress"]["Episodes"] = 5; },
    };
    for (const auto& fault : faults) {
        Change(fault);
        EXPECT_EQ(Upload(), "ConflictResolvedByLocal");
        EXPECT_EQ(WonElsewhere(), 5);
    }
    Change(faults[0]);
    const std::string broken = Copy().ToText();
    State().ResetGame(false);
    EXPECT_EQ(Upload(), "failed");
    EXPECT_EQ(Copy().ToText(), broken);
}

TEST_F(OfSavedProgress, ADeviceKeepsItsSettings) {
    State().Get<LocaleController>().SetCurrentLocale(Engine::SystemLanguage::German);
    State().Get<SoundController>().SetMusicEnabled(false);
    State().Get<NotificationsController>().SetNotificationsState(false);
    Change([](Json&, Json& states) { WinElsewhere(states, 7); });
    Upload();
    Saved().TryHandleStateResult();
    EXPECT_EQ(Won(), 7);
    EXPECT_EQ(LocaleController::CurrentLanguage(), Engine::SystemLanguage::German);
    EXPECT_FALSE(State().Get<SoundController>().MusicEnabled());
    EXPECT_TRUE(State().Get<SoundController>().SoundsEnabled());
    EXPECT_FALSE(State().Get<NotificationsController>().IsNotificationsLocallyEnabled());
}

// The player gets gems while the game reads the cloud's copy, and the answer to the upload is lost.
TEST_F(OfSavedProgress, WhatIsSentIsKnownAgain) {
    Services::CloudMood& mood = Cloud.Moods["BrainCloudCustomEntity"];
    mood.Delay = 2;
    State().Reload();
    Run(1);
    State().Get<CurrencyController>().AddCurrency(CurrencyType::Hard, 100, "test");
    mood.Answers = CloudAnswers::Lost;
    Run(3);
    State().Get<CurrencyController>().SpendCurrency(CurrencyType::Hard, 80, "test");
    Run(PlayerStateController::LongestUpload);
    mood = {};
    EXPECT_EQ(Upload(), "ConflictResolvedByLocal");
}

// The other account's copy has the version number that this device has last seen in the player's own account.
TEST_F(OfSavedProgress, AnotherAccountIsLookedAtBeforeItIsWrittenTo) {
    const std::string own = Profile();
    Json account = CloudFolder::Read("accounts", own), copy = Copy();
    account["keys"] = Json::NewList();
    account["keys"].Add("key");
    CloudFolder::Write("accounts", "77", account);
    WinElsewhere(copy["data"]["body"]["states"], 9);
    CloudFolder::Write("entities-State", "77", copy);

    Cloud.Mood.Delay = 0.5f;
    Win(6);
    Change([](Json&, Json&) {});
    State().SaveAndUpload(true);  // still under way at the next login
    State().Get<CloudController>().ReLogin("77", "key");
    Run(5);
    EXPECT_EQ(Profile(), "77");
    EXPECT_EQ(Copy().ToText(), copy.ToText());
    EXPECT_EQ(Heard.back(), "ConflictResolvedByRemote");
    Saved().TryHandleStateResult();
    EXPECT_EQ(Won(), 9);
}

TEST_F(OfSavedProgress, TheOtherCopyIsTakenHoweverSlowTheNetworkIs) {
    Change([](Json&, Json& states) { WinElsewhere(states, 7); });
    EXPECT_EQ(Upload(), "ConflictResolvedByRemote");
    State().SaveAndUpload(true);  // as every room does
    Saved().TryHandleStateResult();
    EXPECT_EQ(Won(), 7);
}

// The result of an upload is applied later, such as in the next room.
TEST_F(OfSavedProgress, WhatIsWonBeforeTheOtherCopyIsTakenCounts) {
    Change([](Json&, Json& states) { WinElsewhere(states, 7); });
    EXPECT_EQ(Upload(), "ConflictResolvedByRemote");
    Win(8);
    Saved().TryHandleStateResult();
    EXPECT_EQ(Won(), 8);
    Run(1);
    EXPECT_EQ(Heard.back(), "ConflictResolvedByLocal");
}

TEST(AKilledGame, LeavesTheFurthestProgressOnTheDeviceOrInTheCloud) {
    TempFolder folder;
    KilledGame::Repeat(40, folder.Path, TravelForEver);
}
