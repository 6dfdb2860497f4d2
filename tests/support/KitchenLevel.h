// A running level at a small counter, with seats, bubbles for three dishes, and the foods that are ordered there.
//
//     TEST_F(KitchenLevel, AGuestGetsWhatHeAskedFor) {
//         Play({.Orders = {"Egg", "Toast Egg"}});  // two guests and their dishes
//         SeatGuests(2);
//         EXPECT_TRUE(Serve({"Egg"}));
//     }
//
// Guests walk for a second before they order.
#pragma once

#include "framework/events/EventManager.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/places/FoodPoolsHolder.h"
#include "game/kitchen/visitors/KitchenVisitorsManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "tests/support/RestaurantGame.h"

class KitchenLevel : public RestaurantGame {
protected:
    struct Plan {
        // The guests' orders. The dishes are Egg, Toast, Juice and EggToast.
        std::vector<std::string> Orders = {"Egg"};
        std::string Times = "time='900s' wait='20s' spawn='2s'";  // without `time`, each order comes once
        std::string Target = "type='dish'";
        std::string Limit;  // what loses the level: visitor, burn or trash
        int Seats = 2;
        std::string World;  // further objects, written like a scene
    };

    void Play(const Plan& plan) {
        Configs.push_back({"Configs/Main/DefsConfig.xml",
                           "<root><balance like_threshold='0.5' serve_wait_restore='0.25'/>"
                           "<combo cooldown='5s'><step money='1'/></combo></root>"});
        Configs.push_back({"Configs/Balance/KitchenBalanceConfig_Daybreak.xml", Kitchen(plan)});
        StarterFields = "KitchenPoolsHolder=KitchenPoolsHolder VisitorsHolder=VisitorsHolder";
        for (const std::string food : {"Egg", "Bread", "Juice"})
            Prefabs.push_back(
                {"Food_" + food + ".template",
                 "Food_" + food + " + FoodController food=" + food +
                     " + MultipleObjectsFoodView levels=[{objects=[Look]}]\n  Look + SpriteRenderer\n"});
        BeginRestaurant();
        AddText("show.skeleton",
                "bones\n  body\nslots\n  body\nanimations\n  action length=1\n  1 length=0.5\n  2 length=2\n"
                "  3 length=2\n");
        AddText("CounterDish.template", Dish);
        AddText("CounterSeat.template", Seat);

        _world = "VisitorsHolder + VisitorsHolder\n  Guests + PoolVisitorView\n";
        for (int i = 1; i <= plan.Seats; ++i) _world += "  Seat" + std::to_string(i) + " : CounterSeat\n";
        _world += "KitchenPoolsHolder + KitchenPoolsHolder\n  Foods + FoodPoolsHolder\n" + plan.World;
        PlayAgain();
    }
    void PlayAgain() {
        Zadodir::GameState::Instance().Get<Zadodir::LevelController>().CurLevelId =
            Zadodir::LevelId("Daybreak", 0);
        OpenKitchen(_world);
    }

    static Zadodir::VisitorsHolder& Guests() {
        return *Engine::Scenes::Current().Get<Zadodir::VisitorsHolder>();
    }
    static Zadodir::KitchenVisitorsManager& Spawner() { return *Zadodir::KitchenVisitorsManager::Instance(); }
    static Zadodir::VisitorOrderController& SeatAt(int index) {
        return *Guests().VisitorOrderControllers().at(index);
    }
    static float Patience(int seat) { return SeatAt(seat).Timer()->TimerState().NormalizedTimeToEnd(); }

    // Lets guests come until `count` of them wait for their dishes. Leaves the spawning paused.
    void SeatGuests(int count) {
        if (!Spawner().SpawnActive()) Spawner().ResumeSpawnVisitor(true);
        for (int i = 0; i < 3000; ++i, Game.Frame(0.02f)) {
            int waiting = 0, coming = 0;
            for (const auto& seat : Guests().VisitorOrderControllers()) {
                waiting += !seat->IsFreeOrder();
                coming += !seat->IsFreeOrder() ||
                          seat->Owner()
                              .GetBelow<Zadodir::VisitorController>(Engine::Inactive::Include)
                              ->SpawnPromise.IsPending();
            }
            if (coming >= count) Spawner().PauseSpawnVisitor(true);
            if (waiting >= count) return;
        }
        throw Engine::Error("The guests don't come");
    }
    // Serves a dish of these foods. Returns true if a guest takes it.
    bool Serve(const std::vector<std::string>& foods, Engine::Ref<Zadodir::IOrderItemCompleter> sender = {}) {
        auto larder = Engine::Scenes::Current().Get<Zadodir::FoodPoolsHolder>();
        Zadodir::FoodsItem dish{larder->GetFoods(foods, &Guests().Owner())};
        const bool taken = Guests().TryCompleteOrderItem(dish, sender);
        Zadodir::FoodPoolGetterBase::ReturnToPool(dish.Foods);
        return taken;
    }
    template <class E>
    void Hear(const std::string& word) {
        auto note = [this, word](const E&) { Heard += Heard.empty() ? word : " " + word; };
        Tarvik::EventManager::Subscribe<E>(this, note);
    }
    std::string Heard;
    std::string TakeHeard() { return std::exchange(Heard, ""); }

    void Pause() { Zadodir::PauseController::Instance()->PauseBy(*this); }
    void Unpause() { Zadodir::PauseController::Instance()->UnpauseBy(*this); }

private:
    std::string _world;

    static constexpr const char* Seat = R"(CounterSeat + VisitorOrderController
  Figure + VisitorController walk_duration=1
  Bubble + OrderController + OrderView + CanvasGroup
    Guest + TapListener
    Patience + Slider + OrderSlider content=Bar frame=Warning
      Bar + Image + ImageWrapper
      Warning + Image + AlphaAnimationImageWrapper
    LikeBar + Slider + SliderWrapper
    Like + OrderLike frame=Lost
      Heart + Image + ImageWrapper
      Lost + Image + AlphaAnimationImageWrapper
    Item1 : CounterDish
    Item2 : CounterDish
    Item3 : CounterDish
  Tips + TipsView animation=Coins
    Coins + Skeleton data=show + UiSkeletonWrapper
)";
    static constexpr const char* Dish =
        R"(CounterDish + OrderItemController + OrderItemView complete_image=Tick tasty_time_image=Joker complete_animation=Coins
  Tick + Image + ImageWrapper
  Joker active=false + Image + ImageWrapper
  Holder
    Coins + Skeleton data=show + UiSkeletonWrapper
)";

    static void AddText(const std::string& name, const std::string& text) {
        Engine::AssetFiles::AddText(Engine::Assets::Current(), name, text);
    }
    static std::string Kitchen(const Plan& plan) {
        std::string orders;
        for (const std::string& order : plan.Orders) {
            orders += "<order>";
            for (std::string_view dish : Engine::Split(order, ' '))
                orders += "<alias value='" + std::string(dish) + "'/>";
            orders += "</order>";
        }
        const std::string limit = plan.Limit.empty() ? "" : "<limit type='" + plan.Limit + "'/>";
        std::string upgrades, foods;
        for (const std::string food : {"Egg", "Bread", "Juice"}) {
            upgrades += "<upgrade name='" + food + "'><level food_price='10'/></upgrade>";
            foods += "<food name='" + food + "' upgrade='" + food + "'/>";
        }
        return "<root><kitchen name='Daybreak'><upgrades>" + upgrades + "</upgrades><foods>" + foods +
               "</foods><aliases>"
               "<alias name='Egg'><food name='Egg'/></alias>"
               "<alias name='Toast'><food name='Bread'/></alias>"
               "<alias name='Juice'><food name='Juice'/></alias>"
               "<alias name='EggToast'><food name='Bread'/><food name='Egg'/></alias></aliases>"
               "<levels><level " +
               plan.Times + "><target count='99' " + plan.Target + ">" + limit + "</target><orders>" +
               orders + "</orders></level></levels></kitchen></root>";
    }
};
