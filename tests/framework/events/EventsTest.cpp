/*
 * Checks how typed events travel through the static EventManager, through separate EventBus
 * objects and through a Subscriptions group that ends its members together. The fixture gives a
 * test its own headless runtime and console capture; the test hires waiters as subscribers, fires,
 * and compares what they noted. The handlers of one waiter share a single list, so its order also
 * shows which handler ran first: a dish leaves its number, a flag 1 or 0, and a call without a
 * value -1.
 */
#include "framework/events/EventManager.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "framework/events/Subscriptions.h"

using namespace Tarvik;
using Engine::Object;

namespace {

struct Dish_Served {
    int Number = 0;
};

struct OfEvents : testing::Test {
    Engine::Runtime Game{{.Headless = true}};
    Engine::ConsoleCapture Console;

    struct Waiter : Engine::Component {
        std::vector<int> Heard;
        // Runs after the number is noted, so a test can leave, fire again or throw from inside a
        // handler and the list still shows that the call arrived.
        std::function<void(const Dish_Served&)> Then;
        void OnServed(const Dish_Served& dish) {
            Heard.push_back(dish.Number);
            if (Then) Then(dish);
        }
        void OnFlag(const bool& flag) { Heard.push_back(flag); }
        void OnQuit() { Heard.push_back(-1); }
    };
    // Puts each waiter on an object of its own, so destroying one owner ends only that waiter.
    Waiter& Hire() { return Object::Create("waiter")->Add<Waiter>(); }
    static void Listen(Waiter& waiter) { EventManager::Subscribe<Dish_Served>(&waiter, &Waiter::OnServed); }
    // The component and method together identify the subscription, so no handle has to be kept
    // between Listen and Leave.
    static void Leave(Waiter& waiter) { EventManager::Unsubscribe<Dish_Served>(&waiter, &Waiter::OnServed); }
};

using Numbers = std::vector<int>;

}  // namespace

TEST_F(OfEvents, EverySubscriberHearsOnceInOrder) {
    Waiter &a = Hire(), &b = Hire();
    Numbers order;
    a.Then = [&](const Dish_Served&) { order.push_back(1); };
    b.Then = [&](const Dish_Served&) { order.push_back(2); };
    // Nobody listens yet, and the record is not kept for later subscribers: the 0 turns up in no
    // list below.
    EventManager::Fire(Dish_Served{0});
    // The second request for `a` is dropped, so it hears 5 once and stays ahead of `b`.
    Listen(a), Listen(b), Listen(a);
    EventManager::Fire(Dish_Served{5});
    EXPECT_EQ(a.Heard, Numbers{5});
    EXPECT_EQ(order, (Numbers{1, 2}));
    Leave(a);
    Listen(a);  // `a` gets its old place in the order back
    EventManager::Fire(Dish_Served{6});
    // The list is not cleared between the two deliveries. Had `a` gone to the end on its return,
    // the second pair would read 2, 1.
    EXPECT_EQ(order, (Numbers{1, 2, 1, 2}));
}

TEST_F(OfEvents, SubscribersMayIgnoreTheRecordButNotChangeIt) {
    Waiter &a = Hire(), &b = Hire();
    Dish_Served dish{5};
    // The closure zeroes the very object that was passed to Fire. `b` comes after it and still
    // hears 5, so later subscribers must not see such a change. The action is kept in a variable
    // because the same one is needed to unsubscribe.
    EventManager::Action<Dish_Served> spill(&a, [&](const Dish_Served&) { dish.Number = 0; });
    EventManager::Subscribe<Dish_Served>(spill);
    EventManager::Subscribe<Dish_Served>(&a, &Waiter::OnQuit);
    Listen(b);
    EventManager::Fire(dish);
    EXPECT_EQ(a.Heard, Numbers{-1});
    EXPECT_EQ(b.Heard, Numbers{5});
    EventManager::Unsubscribe<Dish_Served>(spill);
    // With the closure gone nothing resets the dish, so the 7 outlives the delivery.
    dish.Number = 7;
    EventManager::Fire(dish);
    EXPECT_EQ(dish.Number, 7);
}

TEST_F(OfEvents, SubscribersMayComeAndGoDuringADelivery) {
    Waiter &a = Hire(), &b = Hire(), &late = Hire();
    Listen(a), Listen(b);
    // During record 1 `a` removes itself and `b`, whose turn has not come, and adds `late`. The
    // running delivery has to honour both changes: `b` hears nothing and `late` hears 1.
    a.Then = [&](const Dish_Served& dish) {
        if (dish.Number == 1) Leave(a), Leave(b), Listen(late);
    };
    EventManager::Fire(Dish_Served{1});
    EXPECT_EQ(b.Heard, Numbers{}) << "left before its turn";
    EXPECT_EQ(late.Heard, Numbers{1}) << "came during the delivery";
    EventManager::Fire(Dish_Served{2});
    EXPECT_EQ(a.Heard, Numbers{1});
}

TEST_F(OfEvents, ANestedDeliverySkipsNobody) {
    Waiter &a = Hire(), &b = Hire(), &c = Hire();
    Listen(a), Listen(b), Listen(c);
    // Record 1 makes `a` leave and fire record 2, which reaches `b` and `c` before the outer
    // delivery goes on, hence 2 before 1. If the clean-up shifted the remaining subscribers under
    // the outer delivery, one of them would miss record 1.
    a.Then = [&](const Dish_Served& dish) {
        if (dish.Number == 1) {
            Leave(a);
            EventManager::Fire(Dish_Served{2});
            EventManager::Instance().CleanUp();  // may also run during a delivery
        }
    };
    EventManager::Fire(Dish_Served{1});
    EXPECT_EQ(b.Heard, (Numbers{2, 1}));
    EXPECT_EQ(c.Heard, (Numbers{2, 1}));
}

TEST_F(OfEvents, AFailureIsLoggedAndDisturbsNobody) {
    Waiter &a = Hire(), &b = Hire();
    Listen(a), Listen(b);
    // The exception must stop neither `b`, which is next in turn, nor the caller of Fire. `a` has
    // its number because it is noted before the throw.
    a.Then = [](const Dish_Served&) { throw Engine::Error("dropped the plate"); };
    EventManager::Fire(Dish_Served{1});
    EventManager::Fire(Dish_Served{2});
    EXPECT_EQ(b.Heard, (Numbers{1, 2}));
    EXPECT_EQ(a.Heard, (Numbers{1, 2})) << "it stays subscribed";
    EXPECT_TRUE(Console.Has("Failed to call event callback for Dish_Served"));
    EXPECT_TRUE(Console.Has("dropped the plate"));
}

TEST_F(OfEvents, ASubscriptionEndsWithItsSubscriber) {
    Waiter& a = Hire();
    Listen(a);
    // No Unsubscribe is called; the destroyed owner alone keeps record 1 away from the waiter.
    a.Owner().Destroy();
    EventManager::Fire(Dish_Served{1});
    EXPECT_EQ(a.Heard, Numbers{});  // `a` can still be read, because its memory is freed when the frame ends
}

TEST_F(OfEvents, BusesKeepToThemselvesAndLeaveTheRegistryWhenNobodyListens) {
    EXPECT_FALSE(EventBusManager::HasInstance());
    EventBus<bool> pause;
    auto quit = std::make_unique<EventBus<>>();
    pause.Fire(true);
    EXPECT_FALSE(EventBusManager::HasInstance()) << "firing makes no registry";

    Waiter& a = Hire();
    // A bus enters the registry when it gets a subscriber, so the count is 2 once both have one.
    pause.Subscribe(&a, &Waiter::OnFlag);
    quit->Subscribe(&a, &Waiter::OnQuit);
    pause.Fire(true);
    quit->Fire();
    EXPECT_EQ(a.Heard, (Numbers{1, -1}));
    EXPECT_EQ(EventBusManager::Instance().Count(), 2u);

    // One bus is destroyed and the other loses its only subscriber, yet both entries stay until a
    // sweep.
    quit.reset();
    pause.Unsubscribe(&a, &Waiter::OnFlag);
    // Twenty frames of 0.25 s add up to exactly 5 s, without rounding, because 0.25 is exact in
    // binary. The sweep needs more than that, so the next frame, at 5.25 s, clears both entries.
    for (int i = 0; i < 20; ++i) Game.Frame(0.25f);
    EXPECT_EQ(EventBusManager::Instance().Count(), 2u) << "exactly 5 s sweep nothing";
    Game.Frame(0.25f);
    EXPECT_EQ(EventBusManager::Instance().Count(), 0u);
    EXPECT_EQ(pause.ToString(), "bool");
}

TEST_F(OfEvents, ABusMayLoseItsSubscribersOrItselfWhileItFires) {
    auto click = std::make_unique<EventBus<>>();
    Waiter& a = Hire();
    std::function<void()> then = [&] { click->RemoveAll(); };
    // Calls through `then`, so the second round can change what happens without making a new
    // action.
    EventBus<>::Action act(&a, [&] { then(); });
    // In the first round the action removes all subscribers, in the second it destroys the bus.
    // Both times OnQuit, which is next in turn, must still be called, adding one -1 per round. The
    // second Fire of round one finds nobody; in round two there is no bus left to fire.
    for (Numbers heard : {Numbers{-1}, Numbers{-1, -1}}) {
        click->Subscribe(act);
        click->Subscribe(&a, &Waiter::OnQuit);
        click->Fire();
        EXPECT_EQ(a.Heard, heard) << "the delivery under way reaches everybody";
        if (click) click->Fire();
        EXPECT_EQ(a.Heard, heard);
        then = [&] { click.reset(); };
    }
}

TEST_F(OfEvents, EverySubscriberOfABusHearsTheSame) {
    bool isPaused = true;
    EventBus<bool> pause;
    Waiter& a = Hire();
    // Changes the variable that was passed to Fire. OnFlag runs afterwards and must still hear
    // true, noted as 1.
    pause.Subscribe(&a, [&](bool) { isPaused = false; });
    pause.Subscribe(&a, &Waiter::OnFlag);
    pause.Fire(isPaused);
    EXPECT_EQ(a.Heard, Numbers{true});
}

TEST_F(OfEvents, FailuresNameWhatTravels) {
    EventBus<> quit;
    EventBus<Engine::Ref<Waiter>> tap;
    Waiter& a = Hire();
    // A bus without a value has no type to name in the log, so a fixed word stands there; a bus of
    // references is named after the type referred to.
    quit.Subscribe(&a, [] { throw Engine::Error("tired"); });
    tap.Subscribe(&a, [](const Engine::Ref<Waiter>&) { throw Engine::Error("busy"); });
    quit.Fire();
    EXPECT_TRUE(Console.Has("Failed to call event callback for UntypedHandler"));
    tap.Fire(&a);
    EXPECT_TRUE(Console.Has("Failed to call event callback for Waiter"));
    EXPECT_EQ(quit.ToString() + " " + tap.ToString(), "Untyped Waiter");
}

TEST_F(OfEvents, SweepsLetGoOfWhatSubscribersHeld) {
    // The use count tells whether a closure is still held somewhere: 2 while a copy lives, 1 when
    // only this variable is left.
    auto recipe = std::make_shared<int>();
    Waiter& a = Hire();
    EventBus<> open;
    open.Subscribe(&a, [recipe] {});
    // Destroying the subscriber ends its calls but does not release the closure, which is still
    // held a frame later. The scene event below makes the sweep happen.
    a.Owner().Destroy();
    Game.Frame(1);
    EXPECT_EQ(recipe.use_count(), 2);
    Engine::Scenes& scenes = Engine::Scenes::Current();
    scenes.Loaded.Fire(scenes.Create("kitchen"), Engine::LoadMode::Single);
    EXPECT_EQ(recipe.use_count(), 1);

    EventManager::Action<Dish_Served> serve(&Hire(), [recipe](const Dish_Served&) {});
    EventManager::Subscribe<Dish_Served>(serve);
    EventManager::Unsubscribe<Dish_Served>(serve);
    // The local action holds a copy of the closure too. Without this line the count could not fall
    // to 1, whatever the manager released.
    serve = {};
    Game.Frame(10);
    Game.Frame(1);
    EXPECT_EQ(recipe.use_count(), 2) << "exactly 10 s sweep nothing";
    Game.Frame(1);
    EXPECT_EQ(recipe.use_count(), 1);
}

TEST_F(OfEvents, SubscriptionsEndTogetherAndEvenWhileTheyAreHeard) {
    Waiter &a = Hire(), &guest = Hire();
    auto bell = std::make_unique<EventBus<bool>>();
    auto shift = std::make_unique<Subscriptions>();
    // Fires on both channels and empties the list while returning it, so each expectation sees one
    // delivery only. The check is needed because the bell is destroyed near the end.
    const auto fire = [&](int number) {
        EventManager::Fire(Dish_Served{number});
        if (bell) bell->Fire(true);
        return std::exchange(a.Heard, {});
    };
    // Leads to 5, -1, 1 for dish 5: the method and the closure hear the dish first, and the bell
    // rings after that. A doubled subscription would show as a second 5.
    const auto begin = [&] {
        shift->When<Dish_Served>(&a, &Waiter::OnServed);
        // a second subscription of the same method changes nothing
        shift->When<Dish_Served>(&a, &Waiter::OnServed);
        shift->When(*bell, &a, &Waiter::OnFlag);
        shift->When<Dish_Served>(&a, [&] { a.OnQuit(); });
    };
    Listen(guest);  // this subscription stays
    begin();
    EXPECT_EQ(fire(5), (Numbers{5, -1, 1}));
    shift->End();
    EXPECT_EQ(fire(6), Numbers{});
    begin();
    EXPECT_EQ(fire(7), (Numbers{7, -1, 1})) << "it can be used again";

    // OnServed notes 8 and then ends the group, so the closure that is next in the same delivery,
    // and the bell after it, stay silent.
    a.Then = [&](const Dish_Served&) { shift->End(); };
    EXPECT_EQ(fire(8), Numbers{8});
    // The same, but now the group itself is destroyed while one of its subscriptions is being
    // called.
    a.Then = [&](const Dish_Served&) { shift.reset(); };
    begin();
    EXPECT_EQ(fire(9), Numbers{9});
    a.Then = nullptr;

    shift = std::make_unique<Subscriptions>();
    begin();
    bell.reset();  // destroyed before its subscribers
    // The group must cope with a bus that no longer exists and still end its other subscriptions,
    // so that only the guest hears 10.
    shift.reset();
    EXPECT_EQ(fire(10), Numbers{});
    EXPECT_EQ(guest.Heard, (Numbers{5, 6, 7, 8, 9, 10}));
}

TEST_F(OfEvents, AClosureThatAnswersTrueHasHeardEnough) {
    Waiter& a = Hire();
    auto shift = std::make_unique<Subscriptions>();
    EventBus<> bell;
    // The comma notes the dish first and then answers. Dish 1 gives false and keeps the
    // subscription, dish 2 gives true and ends it, so dish 3 is not heard.
    const auto serve = [&](const Dish_Served& dish) { return a.OnServed(dish), dish.Number >= 2; };
    shift->When<Dish_Served>(&a, serve);
    // The closure destroys the group it belongs to and then goes on using what it captured, so it
    // has to stay alive until its call returns. The second ring adds nothing.
    shift->When(bell, &a, [&] { return shift.reset(), a.OnQuit(), true; });
    for (int number : {1, 2, 3}) EventManager::Fire(Dish_Served{number});
    EXPECT_EQ(a.Heard, (Numbers{1, 2}));
    bell.Fire();
    bell.Fire();
    EXPECT_EQ(a.Heard, (Numbers{1, 2, -1}));
}
