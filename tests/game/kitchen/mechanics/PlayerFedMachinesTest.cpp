/*
 * Drives machines that start cooking on a tap, from a single frying pan up to tins that share a
 * shelf. A test sets the foods and recipes it needs, opens one machine with its places, then plays
 * pairs of an action and the whole state expected after it. The state lists the places in the
 * order given to Open, with bars between groups, a dash for an empty place and a plus between
 * foods lying together; a box shows up only with auto_fill=false. Steps build on each other, so a
 * changed step shifts what the later ones expect.
 */
#include "tests/support/MachineKitchen.h"

using PlayerFedMachinesTest = MachineKitchen;

TEST_F(PlayerFedMachinesTest, EggsGoFromTheBoxOverThePanOntoThePlate) {
    // Three pans and three plates are built but the state shows two of each, so the third tap on
    // the box finds no room and changes nothing.
    Open(
        "DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates "
        "addings=[{food=Salt provider=SaltBox}]",
        {Box("Box"), Cookers("Pans", 3), Places("Plates", 3), Box("SaltBox")});
    // A tap that can do nothing has to leave the state alone: salt needs an egg on a plate, a raw
    // egg stays in its pan, and a ready one stays there while both plates are taken. A guest's
    // arrival moves nothing until the dish is tapped. Serving or throwing takes the food and
    // leaves a plain plate, while a burnt egg can only be thrown, even with plates free.
    Play({
        {"tap Box", "Egg_Raw - | Plate Plate"},
        {"tap Pans1", "Egg_Raw - | Plate Plate"},
        {"tap SaltBox", "Egg_Raw - | Plate Plate"},
        {"tap Box", "Egg_Raw Egg_Raw | Plate Plate"},
        {"tap Box", "Egg_Raw Egg_Raw | Plate Plate"},
        {"wait 2.1", "Egg_Ready Egg_Ready | Plate Plate"},
        {"tap Pans1", "- Egg_Ready | Plate+Egg_Ready Plate"},
        {"tap Pans1", "- Egg_Ready | Plate+Egg_Ready Plate"},
        {"tap SaltBox", "- Egg_Ready | Plate+Egg_Ready+Salt Plate"},
        {"tap Plates1", "- Egg_Ready | Plate+Egg_Ready+Salt Plate"},
        {"tap Pans2", "- - | Plate+Egg_Ready+Salt Plate+Egg_Ready"},
        {"tap Box", "Egg_Raw - | Plate+Egg_Ready+Salt Plate+Egg_Ready"},
        {"wait 2.1", "Egg_Ready - | Plate+Egg_Ready+Salt Plate+Egg_Ready"},
        {"tap Pans1", "Egg_Ready - | Plate+Egg_Ready+Salt Plate+Egg_Ready"},
        {"guest Plate+Egg_Ready+Salt", "Egg_Ready - | Plate+Egg_Ready+Salt Plate+Egg_Ready"},
        {"tap Plates1", "Egg_Ready - | Plate Plate+Egg_Ready"},
        {"throw Plates1", "Egg_Ready - | Plate Plate+Egg_Ready"},
        {"throw Plates2", "Egg_Ready - | Plate Plate"},
        {"wait 3.1", "Egg_Burnt - | Plate Plate"},
        {"tap Pans1", "Egg_Burnt - | Plate Plate"},
        {"throw Pans1", "- - | Plate Plate"},
    });
}

TEST_F(PlayerFedMachinesTest, CharcoalGoesWithTwoTapsAtAnyPace) {
    Open("DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
         {Box("Box"), Cookers("Pans", 1), Places("Plates", 1)});
    // Here touch is used for single presses whose spacing matters. The one on the raw egg is not
    // counted, so after burning it still takes two, and the 4 seconds between them do no harm. A
    // ready egg moves to the plate on one touch, and two touches a second apart do not throw a
    // good dish away.
    Play({
        {"tap Box", "Egg_Raw | Plate"},
        {"touch Pans1", "Egg_Raw | Plate"},
        {"wait 5.2", "Egg_Burnt | Plate"},
        {"touch Pans1", "Egg_Burnt | Plate"},
        {"wait 4", "Egg_Burnt | Plate"},
        {"touch Pans1", "- | Plate"},
        {"tap Box", "Egg_Raw | Plate"},
        {"wait 1.9", "Egg_Raw | Plate"},
        {"touch Pans1", "Egg_Raw | Plate"},
        {"wait 0.5", "Egg_Ready | Plate"},  // a tap before that counts for nothing
        {"touch Pans1", "- | Plate+Egg_Ready"},
        {"touch Plates1", "- | Plate+Egg_Ready"},
        {"wait 1", "- | Plate+Egg_Ready"},
        {"touch Plates1", "- | Plate+Egg_Ready"},
    });
}

TEST_F(PlayerFedMachinesTest, APizzaIsBakedOnceItHasItsCheese) {
    Foods = "Dough_Raw Cheese_Raw Pizza_Ready Pizza_Burnt";
    // The second recipe starts from the result of the first, which is why a pizza left in the oven
    // burns. Dough alone matches neither recipe.
    Cooking =
        "- {before=[Dough_Raw Cheese_Raw] after=[Pizza_Ready]}\n"
        "- {before=[Pizza_Ready] after=[Pizza_Burnt]}";
    Dishes = "- {first={food=Dough_Raw upper=[{food=Cheese_Raw}]}}";
    Aliases = "Pizza_Ready";
    Open(
        "AssembledCookingMechanic base=Dough_Raw needs=Cheese_Raw table=Table oven=Oven ready=Ready "
        "addings=[{food=Cheese_Raw provider=Cheese}]",
        {Places("Table", 2), Cookers("Oven", 2), Places("Ready", 2), Box("Cheese")});
    // The table lays out new dough by itself, so a place is full again as soon as its pizza goes
    // into the oven. Dough without cheese does not leave the table. A ready pizza can't be thrown
    // out of the oven, only from the ready place or once burnt. With a guest waiting, a tap on the
    // oven serves straight from it and the ready place stays empty; the waiter does the same
    // without a tap.
    Play({
        {"tap Table1", "Dough_Raw Dough_Raw | - - | - -"},
        {"tap Cheese", "Dough_Raw+Cheese_Raw Dough_Raw | - - | - -"},
        {"tap Table1", "Dough_Raw Dough_Raw | Dough_Raw+Cheese_Raw - | - -"},
        {"tap Oven1", "Dough_Raw Dough_Raw | Dough_Raw+Cheese_Raw - | - -"},
        {"wait 2.1", "Dough_Raw Dough_Raw | Pizza_Ready - | - -"},
        {"throw Oven1", "Dough_Raw Dough_Raw | Pizza_Ready - | - -"},
        {"tap Oven1", "Dough_Raw Dough_Raw | - - | Pizza_Ready -"},
        {"throw Ready1", "Dough_Raw Dough_Raw | - - | - -"},
        {"tap Cheese", "Dough_Raw+Cheese_Raw Dough_Raw | - - | - -"},
        {"tap Table1", "Dough_Raw Dough_Raw | Dough_Raw+Cheese_Raw - | - -"},
        {"guest Pizza_Ready", "Dough_Raw Dough_Raw | Dough_Raw+Cheese_Raw - | - -"},
        {"wait 2.1", "Dough_Raw Dough_Raw | Pizza_Ready - | - -"},
        {"tap Oven1", "Dough_Raw Dough_Raw | - - | - -"},
        {"tap Cheese", "Dough_Raw+Cheese_Raw Dough_Raw | - - | - -"},
        {"tap Table1", "Dough_Raw Dough_Raw | Dough_Raw+Cheese_Raw - | - -"},
        {"wait 5.2", "Dough_Raw Dough_Raw | Pizza_Burnt - | - -"},
        {"tap Oven1", "Dough_Raw Dough_Raw | Pizza_Burnt - | - -"},
        {"throw Oven1", "Dough_Raw Dough_Raw | - - | - -"},
        {"waiter comes", "Dough_Raw Dough_Raw | - - | - -"},
        {"tap Cheese", "Dough_Raw+Cheese_Raw Dough_Raw | - - | - -"},
        {"tap Table1", "Dough_Raw Dough_Raw | Dough_Raw+Cheese_Raw - | - -"},
        {"wait 2.1", "Dough_Raw Dough_Raw | Pizza_Ready - | - -"},
        {"guest Pizza_Ready", "Dough_Raw Dough_Raw | Pizza_Ready - | - -"},
        {"wait 1.1", "Dough_Raw Dough_Raw | - - | - -"},
    });
}

struct IceMachinesTest : MachineKitchen {
    // The test framework builds a new fixture for each test, so these values are set afresh before
    // every Open. In Aliases a comma parts the entries and a space parts the foods within one,
    // which makes two entries here: a cone with ice, and ice alone.
    IceMachinesTest() {
        Foods = "Ice_Raw Ice_Ready Ice_Burnt Cone Cherry";
        Cooking = "- {before=[Ice_Raw] after=[Ice_Ready]}\n- {before=[Ice_Ready] after=[Ice_Burnt]}";
        Dishes = "- {first={food=Cone upper=[{food=Ice_Ready upper=[{food=Cherry}]}]}}";
        Aliases = "Cone Ice_Ready,Ice_Ready";
    }
};

TEST_F(IceMachinesTest, ABatchFillsAllCupsByItself) {
    Open("AutoCookingMechanic raw=Ice_Raw cooker=Freezer ready=Cups provider=Tub",
         {Cooker("Freezer"), Places("Cups", 3), Box("Tub")});
    // One batch fills both cups at once and leaves the freezer by itself. The box starts the
    // freezer just as a tap on it does, but not while a batch is cooking.
    Play({
        {"tap Freezer", "Ice_Raw | - -"},
        {"tap Tub", "Ice_Raw | - -"},
        {"wait 2.1", "- | Ice_Ready Ice_Ready"},
        {"tap Tub", "Ice_Raw | Ice_Ready Ice_Ready"},
        {"wait 2.1", "- | Ice_Ready Ice_Ready"},  // all cups are full, so the batch is lost
        {"tap Cups", "- | Ice_Ready Ice_Ready"},
        {"guest Ice_Ready", "- | Ice_Ready Ice_Ready"},
        {"tap Cups", "- | - Ice_Ready"},
    });
}

TEST_F(IceMachinesTest, ABatchForConesWaitsToBeTaken) {
    // With leaves_by_itself=false the batch stays in the freezer until tapped and can burn there.
    // With starts_when_full=false a tap starts nothing while both cones hold ice; one cone freed
    // by a throw is enough to start again.
    Open(
        "AutoCookingMechanic raw=Ice_Raw cooker=Freezer ready=Cones plate=Cone leaves_by_itself=false "
        "starts_when_full=false addings=[{food=Cherry provider=Cherries}]",
        {Cooker("Freezer"), Places("Cones", 2), Box("Cherries")});
    // A tap on the cherries tops one cone, the first that has ice and no cherry, whereas the tap
    // on the freezer fills both cones.
    Play({
        {"tap Freezer", "Ice_Raw | Cone Cone"},
        {"wait 2.1", "Ice_Ready | Cone Cone"},
        {"tap Freezer", "- | Cone+Ice_Ready Cone+Ice_Ready"},
        {"tap Freezer", "- | Cone+Ice_Ready Cone+Ice_Ready"},
        {"tap Cherries", "- | Cone+Ice_Ready+Cherry Cone+Ice_Ready"},
        {"throw Cones2", "- | Cone+Ice_Ready+Cherry Cone"},
        {"tap Freezer", "Ice_Raw | Cone+Ice_Ready+Cherry Cone"},
        {"wait 5.2", "Ice_Burnt | Cone+Ice_Ready+Cherry Cone"},
        {"tap Freezer", "Ice_Burnt | Cone+Ice_Ready+Cherry Cone"},
        {"throw Freezer", "- | Cone+Ice_Ready+Cherry Cone"},
        {"guest Cone+Ice_Ready+Cherry", "- | Cone+Ice_Ready+Cherry Cone"},
        {"tap Cones1", "- | Cone Cone"},
    });
}

TEST_F(IceMachinesTest, OneTapTargetServesCooksAndHandsOut) {
    Open("UnitedCookingMechanic raw=Ice_Raw cooker=Freezer ready=Cups leaves_by_itself=false",
         {Cooker("Freezer"), Places("Cups", 2)});
    // The same tap means something else in each state: it starts an empty freezer, fills the cups
    // from a ready one, and serves a cup when a guest waits. After the first guest one cup is
    // still full, so the next tap does nothing; a new batch starts only once both cups are empty.
    Play({
        {"tap Freezer", "Ice_Raw | - -"},
        {"tap Freezer", "Ice_Raw | - -"},
        {"wait 2.1", "Ice_Ready | - -"},
        {"tap Freezer", "- | Ice_Ready Ice_Ready"},
        {"tap Freezer", "- | Ice_Ready Ice_Ready"},
        {"guest Ice_Ready", "- | Ice_Ready Ice_Ready"},
        {"tap Freezer", "- | - Ice_Ready"},
        {"tap Freezer", "- | - Ice_Ready"},
        {"guest Ice_Ready", "- | - Ice_Ready"},
        {"tap Freezer", "- | - -"},
        {"tap Freezer", "Ice_Raw | - -"},
        {"wait 5.2", "Ice_Burnt | - -"},
        {"throw Freezer", "- | - -"},
    });
}

TEST_F(PlayerFedMachinesTest, EachTapPoursItsOwnDrink) {
    Foods = "Cola_Raw Cola Tea_Raw Tea";
    Cooking = "- {before=[Cola_Raw] after=[Cola]}\n- {before=[Tea_Raw] after=[Tea]}";
    Aliases = "Cola,Tea";
    Open(
        "MultipleDrinksMechanic glasses=Glasses ready=Tray "
        "drinks=[{raw=Cola_Raw provider=ColaTap} {raw=Tea_Raw provider=TeaTap}]",
        {Box("ColaTap"), Box("TeaTap", "auto_fill=false"), Cookers("Glasses", 2), Places("Tray", 2)});
    // A ready drink goes to the tray when nobody wants it, but straight to a waiting guest
    // otherwise, even with the same drink already on the tray. In the last step the waiter empties
    // both glasses for two guests as he comes, with no wait in between.
    Play({
        {"tap TeaTap", "- | - - | - -"},  // the box is empty
        {"tap ColaTap", "- | Cola_Raw - | - -"},
        {"tap Glasses1", "- | Cola_Raw - | - -"},
        {"tap ColaTap", "- | Cola_Raw Cola_Raw | - -"},
        {"tap ColaTap", "- | Cola_Raw Cola_Raw | - -"},
        {"wait 2.1", "- | Cola Cola | - -"},
        {"tap Glasses2", "- | Cola - | Cola -"},
        {"guest Cola", "- | Cola - | Cola -"},
        {"tap Glasses1", "- | - - | Cola -"},
        {"tap ColaTap", "- | Cola_Raw - | Cola -"},
        {"wait 2.1", "- | Cola - | Cola -"},
        {"throw Glasses1", "- | - - | Cola -"},
        {"guest Cola", "- | - - | Cola -"},
        {"tap Tray1", "- | - - | - -"},
        {"tap ColaTap", "- | Cola_Raw - | - -"},
        {"tap ColaTap", "- | Cola_Raw Cola_Raw | - -"},
        {"wait 2.1", "- | Cola Cola | - -"},
        {"guest Cola", "- | Cola Cola | - -"},
        {"guest Cola", "- | Cola Cola | - -"},
        {"waiter comes", "- | - - | - -"},
    });
}

TEST_F(PlayerFedMachinesTest, EveryStationFlavoursTheSameBase) {
    Foods = "Corn_Raw Corn_Ready Corn_Burnt Sugar Butter";
    Cooking = "- {before=[Corn_Raw] after=[Corn_Ready]}\n- {before=[Corn_Ready] after=[Corn_Burnt]}";
    Dishes = "- {first={food=Corn_Ready upper=[{food=Sugar} {food=Butter}]}}";
    Aliases = "Corn_Ready Sugar,Corn_Ready Butter";
    Open(
        "MultipleFlavorsFoodMechanic raw=Corn_Raw cooker=Kettle ready=Bags stations=["
        "{flavor=Sugar tap_listener=Sweet places=Sweet} {flavor=Butter tap_listener=Salty places=Salty}]",
        {Cooker("Kettle"), Places("Sweet", 2), Places("Salty", 2), Places("Bags", 2)});
    const std::string sweet = "Corn_Ready+Sugar", salty = "Corn_Ready+Butter";
    const std::string bothSweet = sweet + " " + sweet, bothSalty = salty + " " + salty;
    // One kettle fills all four station places, and each station adds its own flavour there. Bags
    // fill from the left whichever station is tapped, so sweet lands in the first and salty in the
    // second; with both taken, a further tap moves nothing. The kettle starts again although the
    // stations still hold a portion each.
    Play({
        {"tap Kettle", "Corn_Raw | - - | - - | - -"},
        {"tap Kettle", "Corn_Raw | - - | - - | - -"},
        {"wait 2.1", "Corn_Ready | - - | - - | - -"},
        {"tap Kettle", "- | " + bothSweet + " | " + bothSalty + " | - -"},
        {"tap Sweet", "- | " + sweet + " - | " + bothSalty + " | " + sweet + " -"},
        {"tap Salty", "- | " + sweet + " - | " + salty + " - | " + sweet + " " + salty},
        {"tap Salty", "- | " + sweet + " - | " + salty + " - | " + sweet + " " + salty},
        {"guest " + salty, "- | " + sweet + " - | " + salty + " - | " + sweet + " " + salty},
        {"tap Bags2", "- | " + sweet + " - | " + salty + " - | " + sweet + " -"},
        {"throw Bags1", "- | " + sweet + " - | " + salty + " - | - -"},
        {"tap Kettle", "Corn_Raw | " + sweet + " - | " + salty + " - | - -"},
        {"wait 5.2", "Corn_Burnt | " + sweet + " - | " + salty + " - | - -"},
        {"tap Kettle", "Corn_Burnt | " + sweet + " - | " + salty + " - | - -"},
        {"throw Kettle", "- | " + sweet + " - | " + salty + " - | - -"},
    });
}

TEST_F(PlayerFedMachinesTest, OneFoodAtATimeComesFromAMachineForMany) {
    Foods = "Bun_Raw Bun Cake_Raw Cake";
    Cooking = "- {before=[Bun_Raw] after=[Bun]}\n- {before=[Cake_Raw] after=[Cake]}";
    Aliases = "Bun,Cake";
    // This opens three places on the shelf, one more than the two portions a tin yields, so the
    // second batch meets a shelf with a single free place.
    Portions = 3;
    Open(
        "MultipleFoodsMechanic ready=Shelf starts_when_full=false "
        "foods=[{raw=Bun_Raw cooker=BunTin portions=2} {raw=Cake_Raw cooker=CakeTin portions=2}]",
        {Cooker("BunTin"), Cooker("CakeTin"), Places("Shelf", 3)});
    // While the buns bake, a tap on the other tin is ignored. Two buns leave one place, so only
    // one cake of its two portions appears. The full shelf then blocks a new start until places
    // are free again.
    Play({
        {"tap BunTin", "Bun_Raw | - | - - -"},
        {"tap CakeTin", "Bun_Raw | - | - - -"},
        {"wait 2.1", "- | - | Bun Bun -"},
        {"tap CakeTin", "- | Cake_Raw | Bun Bun -"},
        {"wait 2.1", "- | - | Bun Bun Cake"},
        {"tap CakeTin", "- | - | Bun Bun Cake"},
        {"throw Shelf1", "- | - | - Bun Cake"},
        {"guest Cake", "- | - | - Bun Cake"},
        {"tap Shelf3", "- | - | - Bun -"},
        {"tap CakeTin", "- | Cake_Raw | - Bun -"},
    });
}
