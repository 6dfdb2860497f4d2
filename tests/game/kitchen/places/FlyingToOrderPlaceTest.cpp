/*
 * Sends a dish from a plate to a guest through the pool of flying orders, and checks its path, its
 * timing and the waiter's hand. SetUp builds a pool with one inactive flight as its template; Send
 * takes a copy from the pool, and Flying finds it while it is active.
 */
#include "game/kitchen/places/FlyingToOrderPlace.h"

#include "game/core/time/PauseController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/places/KitchenPoolsHolder.h"
#include "game/kitchen/places/TapListener.h"
#include "game/kitchen/views/WaiterHandHandler.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

struct OfFlights : RestaurantGame {
    void SetUp() override {
        OpenKitchen(
            "KitchenPoolsHolder + KitchenPoolsHolder\n"
            "  Flights + FlyingOrdersPool\n"
            "    Flight active=false + FlyingToOrderPlace waiter_hand=Hand + FlyingPlacePoolItem\n"
            "      Hand active=false + WaiterHandHandler\n"
            "Plate at=100,-300 + TapListener\n"
            "Guest at=-400,300");
        KitchenStarter& starter = *Engine::Scenes::Current().Get<KitchenStarter>();
        // Init gets this starter, so the pool has to be set on it first.
        starter.FlyingOrdersPool = Pool();
        // `KitchenStarter` calls `Init` twice, too.
        for (int i = 0; i < 2; ++i) Find("KitchenPoolsHolder")->Get<KitchenPoolsHolder>()->Init(starter);
    }
    static Engine::Ref<FlyingOrdersPool> Pool() {
        return Find("KitchenPoolsHolder")->GetBelow<FlyingOrdersPool>();
    }
    // The search passes over inactive objects, so an empty result means that nothing is in the
    // air.
    static Engine::Ref<FlyingToOrderPlace> Flying() { return Pool()->Owner().GetBelow<FlyingToOrderPlace>(); }
    static void Send() { Pool()->Fly(*Find("Plate")->Get<TapListener>(), {}, Find("Guest")); }
};

}  // namespace

TEST_F(OfFlights, TakeADishToItsGuestAndComeBack) {
    // The copies made in advance, plus the template itself. Calling Init twice must not double
    // them.
    EXPECT_EQ(Pool()->Owner().AllBelow<FlyingPlacePoolItem>(Engine::Inactive::Include).size(),
              FlyingOrdersPool::PreheatCount + 1u);
    EXPECT_FALSE(Flying());
    Send();
    ASSERT_TRUE(Flying());
    EXPECT_EQ(Flying()->Owner().Position(), Engine::Vec3(100, -300));
    EXPECT_FALSE(Flying()->WaiterHand->ActiveInHierarchy());
    Run(0.3f);
    const Engine::Vec3 place = Flying()->Owner().Position();
    EXPECT_GT(place.Y, -300);
    PauseController::Instance()->PauseBy(*this);
    Run(2);
    EXPECT_EQ(Flying()->Owner().Position(), place);
    PauseController::Instance()->UnpauseBy(*this);
    // 0.74 s of flight without the pause, enough to reach the guest; 0.1 s later the item is back
    // in the pool.
    Run(0.44f);
    EXPECT_EQ(Flying()->Owner().Position().Y, 300);
    Run(0.1f);
    EXPECT_FALSE(Flying());
}

TEST_F(OfFlights, TheWaiterLendsAHand) {
    // Must be set before Send; the hand is checked right after it, without a frame.
    GameState::Instance().Get<LevelController>().ActiveBoosters = {BoosterType::Waiter};
    Send();
    EXPECT_TRUE(Flying()->WaiterHand->ActiveInHierarchy());
}
