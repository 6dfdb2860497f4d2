/*
 * Plays small levels and checks what a guest's order does when dishes are served, patience runs
 * out, the game pauses or a booster changes. Each test starts with Play, which sets the orders and
 * times, and then moves the game on with Serve and Run. Results are read from the scene below the
 * first seat, or from the words that Hear collects as events fire. The time spent in Run adds up
 * over a test, so a later check depends on the steps before it.
 */
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Slider.h"
#include "game/kitchen/orders/TipsView.h"
#include "tests/support/KitchenLevel.h"

using namespace Zadodir;
using Engine::Ref;
using Tarvik::EventManager;

namespace {

struct OfOrders : KitchenLevel {
    Ref<Engine::Object> Part(const std::string& path) { return SeatAt(0).Owner().Find(path); }
    // Takes the booster off the list before adding it, so that activating it twice doesn't list it
    // twice.
    static void Activate(BoosterType booster, bool active) {
        auto& level = GameState::Instance().Get<LevelController>();
        level.RemoveBooster(booster);
        if (active) level.ActiveBoosters.push_back(booster);
    }
    // The list changes before the event fires, so a listener that looks at ActiveBoosters finds
    // the new state.
    void TastyTime(bool active) {
        Activate(BoosterType::TastyTime, active);
        EventManager::Fire(Booster_TastyTime{active, false});
    }
};

struct HastyCook final : Engine::Referable, IOrderItemCompleter {
    std::function<void()> ServeMore;
    void OnOrderComplete(Ref<Engine::Object>) override {
        // ServeMore is emptied before the call, so a completion that comes back here meanwhile
        // finds nothing to run.
        if (auto serve = std::exchange(ServeMore, {})) serve();
    }
};

}  // namespace

TEST_F(OfOrders, WhatIsLeftFailsWhenPatienceEnds) {
    Play({.Orders = {"Egg Toast Juice"}, .Times = "time='900s' wait='8s' spawn='2s'", .Seats = 1});
    SeatGuests(1);
    Hear<Order_CompleteOrderItem>("served");
    Hear<Order_FailedOrderItem>("failed");
    Hear<Visitor_LikeReceived>("liked");
    Run(7.5f);
    // The egg comes after 7.5 s of an 8 s wait. Nothing has failed 2.2 s later, so a served dish
    // gives some patience back.
    Serve({"Egg"});
    Run(2.2f);
    EXPECT_EQ(Heard, "served");
    Run(0.6f);
    // One failure for each of the two dishes left, and no like from a guest whose order failed.
    EXPECT_EQ(Heard, "served failed failed");
    Run(0.5f);
    EXPECT_FALSE(Part("Bubble")->IsActive());
    EXPECT_TRUE(SeatAt(0).IsFree());
}

TEST_F(OfOrders, OneDishIsServedOnceHoweverHastyTheCook) {
    Play({.Orders = {"Egg Toast"}});
    SeatGuests(2);
    Hear<Order_CompleteOrderItem>("served");
    Hear<Order_Free>("gone");
    HastyCook cook;
    bool more = false;
    // Runs while the first egg is still being completed, so that egg's order item must already
    // count as taken.
    cook.ServeMore = [&] { more = Serve({"Egg"}); };
    EXPECT_TRUE(Serve({"Egg"}, &cook));
    EXPECT_TRUE(more) << "the other guest gets it";
    EXPECT_FALSE(Serve({"Egg"}));
    EXPECT_EQ(TakeHeard(), "served served");

    // Sends all guests away from inside the event that reports the bread. Each of the two orders
    // must still be freed exactly once.
    auto close = [this](const Order_CompleteOrderItem&) { Spawner().FinishVisitors(false); };
    EventManager::Subscribe<Order_CompleteOrderItem>(this, close);
    EXPECT_TRUE(Serve({"Bread"}));
    Run(4);
    EXPECT_EQ(TakeHeard(), "served gone gone");
    EXPECT_TRUE(SeatAt(0).IsFree() && SeatAt(1).IsFree());
}

TEST_F(OfOrders, TheBubbleAndItsDishesStandStillInAPause) {
    Play({.Orders = {"Egg Toast"}, .Seats = 1});
    SeatGuests(1);
    Run(1);
    Serve({"Egg"});
    Run(0.2f);
    // Taken 0.2 s after serving, while the tick may still be growing; the pause must hold this
    // very value.
    const float tick = Part("Bubble/Item1/Tick")->LocalScale().X, patience = Patience(0);
    EXPECT_GT(tick, 0);
    Pause();
    Run(5);
    EXPECT_EQ(Patience(0), patience);
    // Switching the booster during the pause must not restart the tick of the served dish, while
    // the unserved one still loses its Joker.
    TastyTime(true);
    TastyTime(false);
    Run(1);
    EXPECT_EQ(Part("Bubble/Item1/Tick")->LocalScale().X, tick);
    EXPECT_FALSE(Part("Bubble/Item2/Joker")->IsActive()) << "this one moves on";
    Unpause();
    Run(2);
    EXPECT_FALSE(Part("Bubble/Item1")->IsActive());
}

TEST_F(OfOrders, WhileAnythingTastesGoodNoDishIsShown) {
    Play({.Orders = {"Egg Toast"}, .Times = "time='900s' wait='9s' spawn='2s'", .Seats = 1});
    auto isShown = [this](const std::string& item) {
        return Part("Bubble/" + item)->GetBelow<FoodController>()->Owner().Find("Look")->IsActiveSelf();
    };
    SeatGuests(1);
    TastyTime(true);
    for (const std::string item : {"Item1", "Item2"}) {
        EXPECT_TRUE(Part("Bubble/" + item + "/Joker")->IsActive());
        EXPECT_FALSE(isShown(item));
    }
    // The guest leaves while the booster is on, and it ends with nobody seated. The next guest
    // gets the same bubble, which must have been reset by then.
    Spawner().FinishVisitors(true);
    Run(2);
    TastyTime(false);
    SeatGuests(1);
    for (const std::string item : {"Item1", "Item2"}) {
        EXPECT_FALSE(Part("Bubble/" + item + "/Joker")->IsActive()) << "left over from the guest before";
        EXPECT_TRUE(isShown(item));
    }
}

TEST_F(OfOrders, ServedDishesGetATickOrCoins) {
    Play({.Orders = {"Egg Toast"}, .Seats = 1});
    SeatGuests(1);
    Hear<Kitchen_StartCompleteOrderItem>("tick");
    Serve({"Egg"});
    EXPECT_TRUE(Part("Bubble/Item1/Tick")->IsActive());
    EXPECT_FALSE(Part("Bubble/Item1/Holder/Coins")->IsActive());
    // The booster counts at the moment of serving: the egg before it got a tick, the bread after
    // it gets coins and sends no tick event.
    Activate(BoosterType::DoubleIncome, true);
    Serve({"Bread"});
    EXPECT_FALSE(Part("Bubble/Item2/Tick")->IsActive());
    EXPECT_TRUE(Part("Bubble/Item2/Holder/Coins")->IsActive());
    EXPECT_EQ(Heard, "tick");
    Run(1.5f);
    EXPECT_FALSE(SeatAt(0).IsFree());
    Run(1);
    EXPECT_TRUE(SeatAt(0).IsFree());
}

TEST_F(OfOrders, ThePatienceBarWarns) {
    Play({.Seats = 1});
    Ref<OrderSlider> bar = SeatAt(0).Order()->Slider();
    bar->FullColor = {0, 1, 0};
    bar->LowColor = {1, 0, 0};
    // Green follows (Left - 0.1) / 0.25, kept within 0 and 1: 0.3 gives 0.8 and 0.2 gives 0.4. The
    // rows share one bar, so the last one also shows that a warning ends when patience returns.
    struct {
        float Left, Green;
        bool Warns;
    } cases[] = {{1, 1, false},      {0.35f, 1, false}, {0.3f, 0.8f, false},
                 {0.2f, 0.4f, true}, {0.05f, 0, true},  {0.9f, 1, false}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Left);
        bar->SetSliderValue(each.Left);
        EXPECT_NEAR(bar->Content->Color().G, each.Green, 0.01f);
        EXPECT_EQ(bar->Frame->Owner().IsActiveSelf(), each.Warns);
    }
}

TEST_F(OfOrders, TheHeartIsLostHalfwayAndComesBackWithPatience) {
    Play({.Orders = {"Egg Toast"}, .Target = "type='like'", .Seats = 1});
    SeatGuests(1);
    Ref<OrderLike> heart = Part("Bubble/Like")->Get<OrderLike>();
    Run(8);
    // The bar has lost 0.8 in 8 s. At that pace it is empty after 10 s, between this check and the
    // one at 11 s.
    EXPECT_NEAR(Part("Bubble/LikeBar")->Get<Engine::Slider>()->Value(), 0.2f, 0.02f);
    EXPECT_TRUE(heart->IsLikeActive());
    Run(3);
    EXPECT_FALSE(heart->IsLikeActive());
    EXPECT_NEAR(Part("Bubble/Like/Heart")->Get<ImageWrapper>()->Color().A, 0, 0.01f);
    Serve({"Egg"});
    EXPECT_TRUE(heart->IsLikeActive());
    EXPECT_EQ(Part("Bubble/Like/Heart")->Get<ImageWrapper>()->Color().A, 1);
}

TEST_F(OfOrders, TheBetterTheComboTheLongerTheTips) {
    Play({.Seats = 1});
    Ref<TipsView> tips = Part("Tips")->Get<TipsView>();
    Ref<Engine::Object> coins = Part("Tips/Coins");
    // Step 99 lasts as long as step 3, and -1 as long as step 0, so steps outside the range are
    // clamped.
    struct {
        int Step;
        float Seconds;
    } cases[] = {{3, 0.1f + 4.5f + 1.1f}, {0, 0.1f + 0.5f + 1.1f}, {99, 5.7f}, {-1, 1.7f}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Step);
        TipsView::ComboStepIndex = each.Step;
        tips->ShowTips();
        EXPECT_EQ(TipsView::ComboStepIndex, 0);
        // The two parts add up to 0.2 s less than the full time: for step 0 that is 0.3 + 1.2 =
        // 1.5 of 1.7 s. The pauses of 3 s in between must not count, and 0.4 s more goes past the
        // end.
        for (const float part : {0.3f, each.Seconds - 0.5f}) {
            Run(part);
            Pause();
            Run(3);
            Unpause();
        }
        EXPECT_TRUE(coins->IsActive());
        Run(0.4f);
        EXPECT_FALSE(coins->IsActive());
    }
}
