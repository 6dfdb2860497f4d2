/*
 * Plays a two-pan egg machine through text actions and compares what lies in its pans and on its
 * plates after each one. It covers the waiter's pace, also across a pause, the level from which
 * the machine opens, and the capacity and time its upgrade gives.
 */
#include "game/core/time/PauseController.h"
#include "tests/support/MachineKitchen.h"

struct KitchenMechanicTest : MachineKitchen {
    void OpenFrying() {
        Open("DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
             {Box("Box"), Cookers("Pans", 2), Places("Plates", 2)});
    }
};

TEST_F(KitchenMechanicTest, TheWaiterCarriesOneDishASecond) {
    OpenFrying();
    for (const char* action : {"tap Box", "tap Box", "wait 2.1", "tap Pans1", "tap Pans2"}) Act(action);
    const std::string dish = "Plate+Egg_Ready", both = "- - | " + dish + " " + dish;
    Play({{"waiter comes", both}, {"waiter comes", both}, {"waiter comes", both}});
    // Three guests for two dishes: the third keeps waiting for the egg fried later on.
    for (int i = 0; i < 3; ++i) Act("guest " + dish);

    Zadodir::PauseController::Instance()->PauseBy(*this);
    Play({{"wait 2.1", both}, {"waiter comes", both}});
    Zadodir::PauseController::Instance()->UnpauseBy(*this);
    // Coming three times does not triple the pace: 1.1 seconds take one dish, 2.1 seconds both.
    Play({{"wait 1.1", "- - | Plate " + dish},
          {"tap Box", "Egg_Raw - | Plate " + dish},
          {"wait 1", "Egg_Raw - | Plate Plate"},
          {"wait 1.1", "Egg_Ready - | Plate Plate"},
          {"tap Pans1", "- - | Plate Plate"},  // the waiter serves the egg as soon as it is on the plate
          {"waiter goes", "- - | Plate Plate"}});
    // One leaving ends all three arrivals, so this dish stays although a guest wants it.
    for (const char* action : {"guest Plate+Egg_Ready", "tap Box", "wait 2.1", "tap Pans1"}) Act(action);
    Play({{"wait 2.1", "- - | " + dish + " Plate"}});
}

TEST_F(KitchenMechanicTest, AMachineIsThereFromItsLevelOn) {
    OpenLevel = 1;
    OpenFrying();
    EXPECT_FALSE(Machine()->IsMachineUnlocked());
    EXPECT_FALSE(Machine()->Owner().IsActive());
    Act("tap Box");
    EXPECT_TRUE(Find("Pans1")->Get<Zadodir::FoodPlace>()->IsEmpty());
}

TEST_F(KitchenMechanicTest, ItsUpgradeSaysHowMuchAndHowFast) {
    OpenFrying();
    EXPECT_EQ(Machine()->CookingCapacity(), 2);
    EXPECT_EQ(Machine()->MinimumCookingTime(), 2);
}
