#include "engine/platform/Console.h"
#include "engine/skeleton/SkeletonState.h"
#include "game/kitchen/balance/AutobalanceManager.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/places/TapListener.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "tests/support/KitchenLevel.h"

using namespace Zadodir;
using Engine::ConsoleCapture;
using Tarvik::EventManager;

namespace {

struct OfGuests : KitchenLevel {
    static void Activate(BoosterType booster, bool active) {
        auto& level = GameState::Instance().Get<LevelController>();
        level.RemoveBooster(booster);
        if (active) level.ActiveBoosters.push_back(booster);
        if (booster == BoosterType::TastyTime)
            EventManager::Fire(Booster_TastyTime{active, false});
        else
            EventManager::Fire(Booster_Waiter{active, false});
    }
};

}  // namespace

// ---- Arrival

TEST_F(OfGuests, TheOrdersOfALevelComeRoundAndRound) {
    std::vector<int> left;
    std::vector<float> times;
    auto note = [&](const LevelOrdersAmountChanged& e) {
        left.push_back(e.OrdersLeft);
        times.push_back(Engine::Clock::Current().Now());
    };
    EventManager::Subscribe<LevelOrdersAmountChanged>(this, note);
    Play({.Orders = {"Egg", "Toast", "Juice"}, .Times = "time='900s' wait='99s' spawn='4s'", .Seats = 5});
    Run(21);
    EXPECT_EQ(left, std::vector<int>({2, 1, 0, 2, 1}));
    for (size_t i = 1; i < times.size(); ++i) EXPECT_NEAR(times[i] - times[i - 1], 4, 0.1f);
    for (int seat = 0; seat < 5; ++seat)
        EXPECT_EQ(SeatAt(seat).Owner().GetBelow<VisitorController>()->Left, seat < 2);
}

TEST_F(OfGuests, WithoutAUsableIntervalTheyComeEveryFiveSeconds) {
    Play({.Times = "time='900s' wait='99s' spawn='0s'", .Seats = 5});
    Hear<LevelOrdersAmountChanged>("next");
    Run(11);
    EXPECT_EQ(Heard, "next next");
}

TEST_F(OfGuests, WhoFindsNoSeatComesAsSoonAsOneIsFree) {
    Play({.Times = "time='900s' wait='900s' spawn='20s'", .Seats = 1});
    SeatGuests(1);
    Spawner().ResumeSpawnVisitor(true);  // one guest is due at once, and another one after 20 s
    Run(21);
    for (bool comes : {true, true, false}) {
        EXPECT_TRUE(Serve({"Egg"}));
        Run(3.2f);
        EXPECT_EQ(SeatAt(0).IsFree(), !comes);
    }
    Run(10);
    EXPECT_FALSE(SeatAt(0).IsFree()) << "the next one by the clock";
}

TEST_F(OfGuests, NoMoreComeThanTheLevelSays) {
    Play({.Orders = {"Egg", "Egg", "Egg"}, .Times = "wait='99s' spawn='0.3s'", .Seats = 5});
    Hear<Visitor_Spawned>("orders");
    Run(6);
    EXPECT_EQ(TakeHeard(), "orders orders orders");
    EventManager::Fire(Booster_Activated{BoosterType::AdVisitor});
    Run(6);
    EXPECT_EQ(TakeHeard(), "orders");
}

TEST_F(OfGuests, NobodyComesWhileTheLevelOrATutorialHoldsThemBack) {
    Play({.Times = "time='900s' wait='900s' spawn='8s'", .Seats = 1});
    SeatGuests(1);
    Spawner().ResumeSpawnVisitor(true);
    Run(9);  // two guests find no seat
    Spawner().PauseSpawnVisitor(false);
    Spawner().PauseSpawnVisitor(true);
    Serve({"Egg"});
    Run(5);
    EXPECT_TRUE(SeatAt(0).IsFree());
    Spawner().ResumeSpawnVisitor(false);
    Run(3);
    EXPECT_TRUE(SeatAt(0).IsFree());
    Spawner().ResumeSpawnVisitor(true);
    EXPECT_FALSE(SeatAt(0).IsFree());
    Run(1.5f);
    Serve({"Egg"});
    Run(3);
    EXPECT_TRUE(SeatAt(0).IsFree()) << "those before the pause are forgotten";
}

TEST_F(OfGuests, TheLastOneToLeaveEndsTheLevelUnlessMoreAreCalled) {
    Play({.Orders = {"Egg", "Egg"}});
    Hear<Visitor_LastVisitorLeft>("empty");
    for (const std::string expected : {"empty", ""}) {
        SeatGuests(2);
        Spawner().StopSpawnVisitor();
        Serve({"Egg"});
        Run(3);
        EXPECT_EQ(Heard, "");
        Serve({"Egg"});
        if (expected.empty()) {
            Spawner().ResumeSpawnVisitor(false);
            Spawner().ResumeSpawnVisitor(true);
        }
        Run(3);
        EXPECT_EQ(TakeHeard(), expected);
        Spawner().ResumeSpawnVisitor(false);
    }
}

TEST_F(OfGuests, WhoIsOnHisWayIsStillToBeServed) {
    Play({.Times = "time='900s' wait='90s' spawn='40s'", .Seats = 1});
    Spawner().ResumeSpawnVisitor(true);
    Spawner().StopSpawnVisitor();
    Run(0.1f);
    ASSERT_TRUE(SeatAt(0).IsFreeOrder());
    EXPECT_TRUE(Spawner().IsAnybodyLeftToServe());
    Run(5);
    EXPECT_TRUE(Spawner().IsAnybodyLeftToServe());
    EXPECT_TRUE(Serve({"Egg"}));
    EXPECT_FALSE(Spawner().IsAnybodyLeftToServe());
}

TEST_F(OfGuests, AnOrderThatNobodyCanCookIsPassedOver) {
    ConsoleCapture console;
    Play({.Orders = {"Egg Nonsense", "Toast"}});
    SeatGuests(1);
    EXPECT_TRUE(console.Has("Can't find alias: Nonsense"));
    EXPECT_TRUE(console.Has("Order IsEmpty"));
    EXPECT_FALSE(Serve({"Egg"}));
    EXPECT_TRUE(Serve({"Bread"}));

    console.Clear();
    GameState::Instance().ManagerResolver().RemoveManager<AutobalanceManager>();
    Spawner().ResumeSpawnVisitor(true);
    Run(10);
    EXPECT_TRUE(SeatAt(0).IsFree());
    EXPECT_EQ(console.Count(Engine::ConsoleLevel::Error), 1) << "a level without orders says so once";
}

// ---- Service and patience

TEST_F(OfGuests, ADishGoesToTheMostImpatientOfThoseWhoWantIt) {
    Play({.Orders = {"Juice", "Egg", "Egg"}, .Seats = 3});
    SeatGuests(3);
    EXPECT_FALSE(Serve({"Bread"}));
    EXPECT_FALSE(Serve({"Egg", "Bread"})) << "a part of the dish is another dish";
    EXPECT_TRUE(Serve({"Egg"}));
    EXPECT_TRUE(SeatAt(1).IsFreeOrder());
    EXPECT_FALSE(SeatAt(2).IsFreeOrder());
    EXPECT_TRUE(Serve({"Egg"}));
    EXPECT_FALSE(Serve({"Egg"}));
}

TEST_F(OfGuests, WhileNobodyGetsImpatientADishGoesToWhomItMakesHappyAndThenInTheirOrder) {
    Play({.Orders = {"Egg Toast", "Egg", "Egg"}, .Seats = 3});
    SeatGuests(1);
    Activate(BoosterType::Waiter, true);
    SeatGuests(3);
    for (const int next : {1, 2, 0}) {
        EXPECT_EQ(Guests().VisitorOrderControllers()[next]->IsFreeOrder(), false);
        const size_t waiting = std::ranges::count_if(Guests().VisitorOrderControllers(),
                                                     [](const auto& seat) { return !seat->IsFreeOrder(); });
        EXPECT_TRUE(Serve({"Egg"}));
        EXPECT_EQ(SeatAt(next).IsFreeOrder(), waiting > 1) << next;
    }
    EXPECT_TRUE(Serve({"Bread"}));
}

TEST_F(OfGuests, EachDishGivesPatienceBackAndQuickServiceIsLiked) {
    struct {
        float Waits;
        const char* Heard;
    } cases[] = {{9, "liked done"}, {16, "done"}};
    Play({.Orders = {"Egg Toast"}, .Seats = 1});
    Hear<Visitor_LikeReceived>("liked");
    auto done = [this](const Visitor_ItemCompleted& e) {
        if (e.IsLastDish) Heard += Heard.empty() ? "done" : " done";
    };
    EventManager::Subscribe<Visitor_ItemCompleted>(this, done);
    for (const auto& each : cases) {
        SeatGuests(1);
        Run(each.Waits);
        const float before = Patience(0);
        EXPECT_TRUE(Serve({"Egg"}));
        EXPECT_NEAR(Patience(0), before + 0.25f, 0.01f);
        EXPECT_TRUE(Serve({"Bread"}));
        EXPECT_EQ(TakeHeard(), each.Heard);
    }
}

TEST_F(OfGuests, TheirFacesTellHowLongTheyHaveWaited) {
    Play({.Orders = {"Egg Toast"}, .Seats = 1});
    SeatGuests(1);
    auto face = [this] {
        Run(0.1f);
        return SeatAt(0).Owner().GetBelow<SceneSkeletonWrapper>()->PlaybackState()->Current()->Name();
    };
    EXPECT_EQ(face(), "idle");
    Run(11);
    EXPECT_EQ(face(), "wait");
    Run(5);
    EXPECT_EQ(face(), "angry");
    Serve({"Egg"});
    EXPECT_EQ(face(), "wait");
    Serve({"Bread"});
    EXPECT_EQ(face(), "happy");
}

TEST_F(OfGuests, WhoeverMustNotLeaveStaysForASecondChance) {
    Play({.Times = "time='900s' wait='5s' spawn='2s'", .Limit = "visitor", .Seats = 1});
    Hear<Visitor_LeavingLimit>("leaving");
    SeatGuests(1);
    Run(8);
    EXPECT_EQ(Heard, "leaving");
    EXPECT_FALSE(SeatAt(0).IsFreeOrder());
    EXPECT_FALSE(Serve({"Egg"})) << "he takes nothing any more";
    EventManager::Fire(Booster_SecondChance{LevelLimitType::burn});
    EXPECT_FALSE(Serve({"Egg"}));
    EventManager::Fire(Booster_SecondChance{LevelLimitType::visitor});
    EXPECT_NEAR(Patience(0), 1, 0.01f);
    EXPECT_TRUE(Serve({"Egg"}));
}

TEST_F(OfGuests, WhoeverIsTappedShowsAgainWhatHeWants) {
    Play({.Seats = 1});
    SeatGuests(1);
    Run(1);
    const Engine::Object& bubble = SeatAt(0).Order()->Owner();
    const Engine::Vec3 place = bubble.LocalPosition();
    Find("Bubble/Guest")->Get<TapListener>()->PointerReleased({});
    Run(0.06f);
    EXPECT_NE(bubble.LocalPosition().Y, place.Y);
    Run(1);
    EXPECT_EQ(bubble.LocalPosition(), place);
    EXPECT_TRUE(Serve({"Egg"}));
}

TEST_F(OfGuests, BoostersFillPatienceUpAndHoldIt) {
    Play({.Orders = {"Juice", "Egg"}});
    SeatGuests(2);
    Run(10);
    Activate(BoosterType::Waiter, true);
    Activate(BoosterType::TastyTime, true);
    Run(15);
    Spawner().PauseVisitors();  // a tutorial does this while it explains the booster
    Spawner().ResumeVisitors();
    Run(15);
    Activate(BoosterType::Waiter, false);
    EXPECT_NEAR(Patience(0), 1, 0.01f) << "one of them still holds";
    Activate(BoosterType::TastyTime, false);
    Run(5);
    EXPECT_NEAR(Patience(0), 0.75f, 0.02f);

    Activate(BoosterType::TastyTime, true);
    EXPECT_TRUE(Serve({"Bread", "Egg"})) << "any dish will do";
    EXPECT_FALSE(Serve({"Juice", "Egg"})) << "this is none";
    EXPECT_TRUE(Serve({"Juice"}));
}

// ---- Leaving

TEST_F(OfGuests, AtTheEndEverybodyLeavesWhereverHeIs) {
    Play({.Orders = {"Egg Toast Juice", "Egg"}, .Times = "time='900s' wait='90s' spawn='4s'"});
    SeatGuests(1);
    Serve({"Egg"});
    Spawner().ResumeSpawnVisitor(true);  // the second guest is on his way
    Run(0.5f);
    Hear<Visitor_Spawned>("ordered");
    Hear<Order_FailedOrderItem>("failed");
    Hear<Order_Free>("gone");
    bool empty = false;
    Spawner().FinishVisitors(false).Then([&] { empty = true; });
    EXPECT_EQ(TakeHeard(), "failed failed ordered failed");
    EXPECT_FALSE(empty);
    Run(3);
    EXPECT_EQ(TakeHeard(), "gone gone");
    EXPECT_TRUE(empty);
    EXPECT_TRUE(Guests().OpenOrders().empty());
    Run(10);
    EXPECT_EQ(Heard, "") << "the walk that was cut short brings nobody";
}

TEST_F(OfGuests, ATutorialSeatsItsOwnGuest) {
    Play({});
    Spawner().PauseSpawnVisitor(true);
    EXPECT_TRUE(Spawner().SpawnSpecialOrderVisitor(true, true, &SeatAt(1), {"Juice"}));
    Run(30);
    EXPECT_TRUE(SeatAt(1).IsSpecial());
    EXPECT_NEAR(Patience(1), 1, 0.01f);
    {
        ConsoleCapture console;
        EXPECT_FALSE(Spawner().SpawnSpecialOrderVisitor(true, true, &SeatAt(1), {"Egg"})) << "he sits there";
        EXPECT_FALSE(Spawner().SpawnSpecialOrderVisitor(true, true, &SeatAt(0), {}));
    }
    EXPECT_FALSE(Spawner().SpawnSpecialOrderVisitor(true, true, {}, {"Egg"}));
    EXPECT_TRUE(Serve({"Juice"}));
}

TEST_F(OfGuests, WhoeverHearsOfThemMayActAtOnce) {
    Play({.Times = "time='900s' wait='5s' spawn='2s'", .Limit = "visitor", .Seats = 1});
    SeatGuests(1);
    int chances = 2;
    auto forgive = [&](const Visitor_LeavingLimit&) {
        if (chances-- > 0) EventManager::Fire(Booster_SecondChance{LevelLimitType::visitor});
    };
    EventManager::Subscribe<Visitor_LeavingLimit>(this, forgive);
    Run(14);
    EXPECT_EQ(chances, 0);
    EXPECT_NEAR(Patience(0), 0.25f, 0.06f);

    auto seatNext = [this](const Order_Free&) {
        if (Heard.empty()) Spawner().SpawnSpecialOrderVisitor(true, false, &SeatAt(0), {"Juice"});
        Heard += "free ";
    };
    EventManager::Subscribe<Order_Free>(this, seatNext);
    Serve({"Egg"});
    Run(3);
    EXPECT_EQ(Heard, "free ");
    EXPECT_TRUE(SeatAt(0).Order()->Owner().IsActive());
    EXPECT_NEAR(SeatAt(0).Order()->Owner().LocalScale().X, 1, 0.01f);

    Serve({"Juice"});
    Run(3);
    auto close = [this](const Visitor_Spawned&) { Spawner().FinishVisitors(false); };
    EventManager::Subscribe<Visitor_Spawned>(this, close);
    Spawner().ResumeSpawnVisitor(true);
    Run(3);
    EXPECT_EQ(Heard, "free free free ");
    EXPECT_TRUE(SeatAt(0).IsFree());
    EXPECT_TRUE(Guests().OpenOrders().empty());
}

TEST_F(OfGuests, TheSceneMayCloseAtAnyMoment) {
    Play({.Orders = {"Egg Toast"}});
    struct Moment {
        const char* What;
        std::function<void()> Reach;
    } moments[] = {
        {"walking in", [this] { Run(2.5f); }},
        {"celebrating a dish", [this] { SeatGuests(1), Serve({"Egg"}), Run(0.3f); }},
        {"hiding the bubble", [this] { SeatGuests(1), Spawner().FinishVisitors(false), Run(0.1f); }},
        {"walking out", [this] { SeatGuests(1), Spawner().FinishVisitors(false), Run(1); }},
    };
    for (const Moment& moment : moments) {
        SCOPED_TRACE(moment.What);
        moment.Reach();
        OpenRoom("Table");
        Run(3);
        PlayAgain();
    }
}
