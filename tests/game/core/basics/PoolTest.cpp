/*
 * Exercises the pools that lend out kitchen objects: food, visitors, timers and flying dishes. A
 * pool makes copies of a template ahead of time, hands them out under a given place, takes them
 * back and grows when it runs out. The tests follow items through this cycle, including items
 * destroyed while on loan. The holders are then checked for building one pool for each food or
 * timer and finding the right one on request.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "game/kitchen/food/FoodInfo.h"
#include "game/kitchen/orders/OrderItemModel.h"
#include "game/kitchen/places/FlyingToOrderPlace.h"
#include "game/kitchen/places/FoodPoolsHolder.h"
#include "game/kitchen/places/TimerPoolsHolder.h"
#include "game/kitchen/visitors/VisitorView.h"
#include "tests/support/ScriptedRandom.h"

using namespace Zadodir;
using Engine::Object;
using Engine::Ref;

namespace {

struct OfPool : testing::Test {
    Engine::Runtime Game{{.Headless = true}};
    Engine::ConsoleCapture Console;
    Object& Place = *Object::Create("place");

    // Makes a template whose object and food share one name, since the pools and lookups below go
    // by that name.
    Ref<FoodController> Food(const char* name) {
        FoodController& food = Object::Create(name)->Add<FoodController>();
        food.Food = FoodModel(name);
        return &food;
    }
};

}  // namespace

TEST_F(OfPool, TheLastOneBackIsTheFirstOut) {
    PoolFoodController& pool = Object::Create("pool")->Add<PoolFoodController>();
    EXPECT_FALSE(pool.GetItem()) << "there is no template";
    pool.Initialize(Food("Egg"), 2);
    Place.SetPosition({50, 60});
    // The pool was made with two eggs, so the third has to be created on demand.
    Ref<FoodController> a = pool.GetItem(&Place), b = pool.GetItem(&Place), c = pool.GetItem(&Place);
    EXPECT_TRUE(a && b && c) << "it grows";
    EXPECT_TRUE(a->Owner().IsActive());
    EXPECT_EQ(a->Owner().Position(), Engine::Vec3(50, 60));
    // The order of return matters: b goes back first and a last, so a must come out first.
    b->ReturnToPool();
    a->Owner().SetLocalScale({3, 3, 3});
    a->ReturnToPool();
    EXPECT_FALSE(a->Owner().IsActive());
    EXPECT_EQ(a->Owner().Parent().Get(), &pool.Owner());

    // The second return is reported and otherwise ignored. If it put the egg in again, the pool
    // would lend a to two places, and the last check would get a instead of b.
    a->ReturnToPool();
    EXPECT_TRUE(Console.Has("Egg was returned to its pool twice"));
    EXPECT_EQ(pool.GetItem(&Place), a);
    // The scale of 3 set before the return is gone, so the next user gets the egg in its normal
    // size.
    EXPECT_EQ(a->Owner().LocalScale(), Engine::Vec3(1, 1, 1));
    EXPECT_EQ(pool.GetItem(&Place), b);
}

TEST_F(OfPool, WhatGoesWithItsPlaceIsLostToThePool) {
    struct Guest final : PoolItemBase<Guest> {
        // Goes back to its pool in the middle of its own destruction, when it can no longer be
        // lent out.
        void Destroyed() override { ReturnToPool(); }
    };
    Pool<Guest>& guests = Object::Create("guests")->Add<Pool<Guest>>();
    guests.Initialize(&Object::Create("guest")->Add<Guest>(), 2);
    ASSERT_TRUE(guests.GetItem(&Place));
    guests.Owner().DestroyChildren();  // destroys the unused guest in the pool
    Place.Destroy();
    // One guest went with its place and the other with the pool's children, so this one has to be
    // made anew.
    EXPECT_TRUE(guests.GetItem());

    PoolFoodController& pool = Object::Create("pool")->Add<PoolFoodController>();
    pool.Initialize(Food("Egg"), 2);
    IFoodPool::Foods foods{pool.GetItem(), pool.GetItem()};
    foods[0]->Owner().Destroy();
    // The list still refers to the destroyed egg. It must be skipped, and the living one must
    // return all the same.
    FoodPoolGetterBase::ReturnToPool(foods);
    EXPECT_EQ(pool.GetItem(), foods[1]);
}

TEST_F(OfPool, AnyVisitorMayComeNext) {
    PoolVisitorView& pool = Object::Create("pool")->Add<PoolVisitorView>();
    std::vector<Ref<VisitorViewPoolItem>> views;
    for (const char* name : {"cook", "farmer", "singer"}) {
        views.push_back(&Object::Create(name)->Add<VisitorViewPoolItem>());
        views.back()->VisitorName = name;
    }
    pool.AddFromList(views);
    // The first draw picks among three: 0.1 * 3 = 0.3 gives index 0, the cook. The second picks
    // from the farmer and the singer: 0.9 * 2 = 1.8 gives index 1, the singer.
    ScriptedRandom chance{0.1, 0.9};  // the last visitor needs no draw
    std::string came;
    for (int i = 0; i < 3; ++i) came += pool.GetItem(&Place, true)->VisitorName + " ";
    EXPECT_EQ(came, "cook singer farmer ");
}

TEST_F(OfPool, AKitchenHasEnoughOfEachFood) {
    FoodPoolsHolder& foods = Object::Create("foods")->Add<FoodPoolsHolder>();
    // The function gives the upgrade level for a name, here 4 for all, and the foods must pass it
    // on when asked. A template named None gets a complaint.
    foods.InitByObjects({Food("Egg_Raw"), Food("Egg_Ready"), Food("None"), Food("Plate")},
                        [](const std::string&) { return 4; });
    EXPECT_TRUE(Console.Has("None have no foodModel"));
    const auto made = [&](const char* pool) { return foods.Owner().Find(pool)->ChildCount(); };
    // Raw food gets a smaller supply than food that is ready or a plate.
    EXPECT_EQ(made("FoodPool_Egg_Raw"), 3u);
    EXPECT_EQ(made("FoodPool_Egg_Ready"), 10u);
    EXPECT_EQ(made("FoodPool_Plate"), 10u);

    const std::vector<std::string> names{"Plate", "Egg_Ready"};
    AliasInfo omelette{"Omelette", {{"Plate"}, {"Egg_Ready"}}};
    OrderItemModel order{foods.FoodModels(&omelette), nullptr};
    // Foods can be requested by names, by the models of an order or by foods already taken. All
    // three must keep the order, so the egg is at index 1 each time.
    IFoodPool::Foods taken = foods.GetFoods(names, &Place);
    for (const IFoodPool::Foods& dish :
         {taken, foods.GetFoods(order.Foods, &Place), foods.GetFoods(taken, &Place)}) {
        ASSERT_EQ(dish.size(), 2u);
        EXPECT_EQ(dish[1]->Food.Name, "Egg_Ready");
    }
    EXPECT_EQ(taken[1]->GetUpgradeLevel("pan"), 4);

    AliasInfo breakfast{"Breakfast", {{"Egg_Ready"}, {"Soup"}}};
    auto models = foods.FoodModels(&breakfast);
    ASSERT_EQ(models.size(), 2u);
    EXPECT_EQ(models[0], FoodModel("Egg_Ready"));
    // An unknown part leaves an empty model in its place, so the list stays as long as the alias.
    EXPECT_TRUE(models[1].IsEmpty());
    EXPECT_TRUE(Console.Has("Soup have no foodModel"));
    EXPECT_TRUE(foods.FoodModels(nullptr).empty());
    foods.GetFood(std::string("Soup"), &Place)->ShowFood({});
    EXPECT_FALSE(Console.Has("Can't display food")) << "a food without a template has no picture";
    EXPECT_THROW(foods.InitByObjects({Food("Plate")}, {}), Engine::Error);
}

TEST_F(OfPool, TimersAndFlyingDishesAreMadeAhead) {
    TimerPoolsHolder& timers = Object::Create("timers")->Add<TimerPoolsHolder>();
    CookingTimerView& regular = Object::Create("Regular")->Add<CookingTimerView>();
    CookingTimerView& burning = Object::Create("Burning")->Add<CookingTimerView>();
    burning.Type = TimerType::Burning;
    // Only Regular has a count. Burning has a template but no timers in stock, so its first one is
    // made when GetTimer asks for it. Freezing has no template, which is an error.
    timers.InitByObjects({{TimerType::Regular, 2}}, {&regular, &burning});
    EXPECT_EQ(timers.Owner().Find("TimerPool_Regular")->ChildCount(), 6u);
    EXPECT_EQ(timers.Owner().Find("TimerPool_Burning")->ChildCount(), 0u);
    EXPECT_EQ(timers.GetTimer(TimerType::Burning, &Place)->Type, TimerType::Burning);
    EXPECT_THROW(timers.GetTimer(TimerType::Freezing, &Place), Engine::Error);

    FlyingOrdersPool& dishes = Object::Create("dishes")->Add<FlyingOrdersPool>();
    Ref<Object> dish = Object::Create("dish", &dishes.Owner());
    dish->Add<FlyingToOrderPlace>();
    dish->Add<FlyingPlacePoolItem>();
    dishes.Init(&Object::Create("kitchen")->Add<KitchenStarter>());
    // The template is itself a child of the pool, so 12 of the 13 children are copies.
    EXPECT_EQ(dishes.Owner().ChildCount(), 13u) << "with the template";
    Ref<FlyingPlacePoolItem> flying = dishes.GetItem(&Place);
    // The copy must point to its own pool item. A link left on the template's would send the wrong
    // dish back.
    EXPECT_EQ(flying->FlyingPlace()->PoolItem, flying);
}
