/*
 * Runs machines that mostly start and refill without a tap, and checks what sets the next round
 * off. Juice cooks in the very glass it is served from, coffee goes from one pot into several
 * cups, and bacon fills a bowl. A short wait after opening lets a machine start by itself; later
 * steps take food away through a guest, the waiter, a throw or a direct call and look for the new
 * batch.
 */
#include "game/kitchen/level/LevelProcessManager.h"
#include "tests/support/MachineKitchen.h"

struct SelfRunningMachinesTest : MachineKitchen {
    SelfRunningMachinesTest() {
        Foods = "Juice_Raw Juice Juice_Burnt Cup Ice";
        // No recipe leads on from Juice, so it never burns while it waits for a guest.
        Cooking = "- {before=[Juice_Raw] after=[Juice]}";
        // The cup is in the glass from the start, so it has to be allowed on raw juice as well as
        // on ready juice.
        Dishes =
            "- {first={food=Juice_Raw upper=[{food=Cup}]}}\n"
            "- {first={food=Juice upper=[{food=Cup upper=[{food=Ice}]}]}}";
        Aliases = "Juice,Juice Cup,Juice Cup Ice";
    }
};

TEST_F(SelfRunningMachinesTest, AJuicePressRefillsWhatWasServed) {
    Portions = 3;
    Open("SeparatePlacesAutoCooker raw=Juice_Raw places=Glasses", {Cookers("Glasses", 4)});
    // Each glass runs on its own: serving the first puts raw juice there while the others stay
    // ready. The waiter serves one guest as he comes, and the next only after the 1.1 second wait.
    // Plain juice can't be thrown away.
    Play({
        {"wait 0.1", "Juice_Raw Juice_Raw Juice_Raw"},
        {"guest Juice", "Juice_Raw Juice_Raw Juice_Raw"},
        {"tap Glasses", "Juice_Raw Juice_Raw Juice_Raw"},
        {"wait 2.1", "Juice Juice Juice"},
        {"throw Glasses1", "Juice Juice Juice"},
        {"tap Glasses", "Juice_Raw Juice Juice"},
        {"tap Glasses", "Juice_Raw Juice Juice"},
        {"guest Juice", "Juice_Raw Juice Juice"},
        {"waiter comes", "Juice_Raw Juice_Raw Juice"},
        {"guest Juice", "Juice_Raw Juice_Raw Juice"},
        {"wait 1.1", "Juice_Raw Juice_Raw Juice_Raw"},
    });
}

TEST_F(SelfRunningMachinesTest, WhatIsServedAsItGetsReadyCooksAgain) {
    Portions = 1;
    Open("SeparatePlacesAutoCooker raw=Juice_Raw places=Glasses", {Cookers("Glasses", 1)});
    Play({{"waiter comes", "Juice_Raw"}, {"guest Juice", "Juice_Raw"}, {"wait 2.1", "Juice_Raw"}});
    // The state shows raw juice before and after serving, so only this tells a glass that cooks
    // again from one that merely holds raw juice.
    EXPECT_TRUE(Find("Glasses1")->Get<Zadodir::BaseCookingPlace>()->IsCooking());
    Play({{"wait 2.1", "Juice"}});
}

TEST_F(SelfRunningMachinesTest, APressGoesOnAfterALastChance) {
    Portions = 1;
    Open("SeparatePlacesAutoCooker raw=Juice_Raw places=Glasses", {Cookers("Glasses", 1)});
    Play({{"wait 0.1", "Juice_Raw"}});
    // The call is given the glass that is still cooking; it must come out of it neither empty nor
    // stopped, or no juice would be ready 2.1 seconds later.
    Zadodir::LevelProcessManager::Instance()->FixLoseByLimit(Zadodir::LevelLimitType::trash,
                                                             Find("Glasses1")->Get<Zadodir::FoodPlace>());
    Play({{"wait 2.1", "Juice"}});
}

TEST_F(SelfRunningMachinesTest, OnlyJuiceWithIceIsThrownAway) {
    Open(
        "SeparatePlacesAutoCooker raw=Juice_Raw places=Glasses needs_plate=true plate=Cup "
        "addings=[{food=Ice provider=Cooler}]",
        {Cookers("Glasses", 2, "SeparatedCookingPlace"), Box("Cooler")});
    // A throw works only once ice is in, and the glass then starts over with its cup in place. The
    // tap_past action leaves the guest waiting; the tap on the second glass serves.
    Play({
        {"wait 2.1", "Juice+Cup Juice+Cup"},
        {"throw Glasses1", "Juice+Cup Juice+Cup"},
        {"tap Cooler", "Juice+Cup+Ice Juice+Cup"},
        {"throw Glasses1", "Juice_Raw+Cup Juice+Cup"},
        {"guest Juice+Cup", "Juice_Raw+Cup Juice+Cup"},
        {"tap_past Glasses", "Juice_Raw+Cup Juice+Cup"},
        {"tap Glasses2", "Juice_Raw+Cup Juice_Raw+Cup"},
    });
}

TEST_F(SelfRunningMachinesTest, ACoffeeMachineBrewsAgainWhoeverServes) {
    Portions = 3;
    Open("DefaultDrinkMechanic raw=Juice_Raw cooker=Pot ready=Cups", {Cooker("Pot"), Places("Cups", 3)});
    // The pot brews again as soon as one cup is gone, and that batch of three only fills the one
    // gap.
    Play({
        {"wait 0.1", "Juice_Raw | - - -"},
        {"wait 2.1", "- | Juice Juice Juice"},
        {"tap Pot", "- | Juice Juice Juice"},
        {"tap Cups", "- | Juice Juice Juice"},
        {"guest Juice", "- | Juice Juice Juice"},
        {"tap Cups", "Juice_Raw | - Juice Juice"},
        {"wait 2.1", "- | Juice Juice Juice"},
        {"guest Juice", "- | Juice Juice Juice"},
        {"waiter comes", "Juice_Raw | - Juice Juice"},
        {"guest Juice", "Juice_Raw | - Juice Juice"},
        {"guest Juice", "Juice_Raw | - Juice Juice"},
        {"guest Juice", "Juice_Raw | - Juice Juice"},
        // The waiter has taken one cup while the others were still being filled.
        {"wait 2.1", "Juice_Raw | - Juice Juice"},
    });
    EXPECT_EQ(Machine()->CookingCapacity(), 3);
}

struct BaconTest : MachineKitchen {
    BaconTest() {
        Foods = "Bacon_Raw Bacon";
        Cooking = "- {before=[Bacon_Raw] after=[Bacon]}";
        Portions = 3;
    }
    // Takes one piece straight out of the bowl without a played step, so the next Play is what
    // shows the effect. Needs an opened machine, as it looks the bowl up by name.
    static void Take() { Find("Bowl")->Get<Zadodir::FoodProvider>()->RemoveProvidedFood(); }
};

TEST_F(BaconTest, ABatchFillsTheBowlUp) {
    Open("AddingDefaultCooker raw=Bacon_Raw cooker=Pan provider=Bowl",
         {Cooker("Pan"), Box("Bowl", "auto_fill=false")});
    Play({{"wait 0.1", "- | -"}, {"tap Pan", "Bacon_Raw | -"}, {"wait 2.1", "- | Bacon+Bacon+Bacon"}});
    Take();
    // A batch tops the bowl up to three and the rest is lost: two pieces plus three give three.
    // Even a full bowl doesn't stop a tap from starting the pan.
    Play({{"tap Pan", "Bacon_Raw | Bacon+Bacon"},
          {"wait 2.1", "- | Bacon+Bacon+Bacon"},
          {"tap Pan", "Bacon_Raw | Bacon+Bacon+Bacon"},
          {"wait 2.1", "- | Bacon+Bacon+Bacon"}});
}

TEST_F(BaconTest, AnEmptyBowlIsFilledByItself) {
    Open("AddingAutoCooker raw=Bacon_Raw cooker=Pan provider=Bowl",
         {Cooker("Pan"), Box("Bowl", "auto_fill=false")});
    Play({{"wait 0.1", "Bacon_Raw | -"}, {"wait 2.1", "- | Bacon+Bacon+Bacon"}});
    Take(), Take();
    // One piece left is enough to hold the pan back, even against a tap; it starts only when the
    // bowl is empty.
    Play({{"wait 0.1", "- | Bacon"}, {"tap Pan", "- | Bacon"}});
    Take();
    Play({{"wait 0.1", "Bacon_Raw | -"}, {"wait 2.1", "- | Bacon+Bacon+Bacon"}});
}
