/*
 * Runs a small frying kitchen and checks how food in its pans turns from raw to ready to burnt,
 * and how boosters, pauses, additives and listeners change that. Tests open a kitchen, then give
 * Play pairs of a step and the expected content of the places, one entry for each open pan; Act
 * does a step without comparing. Waits lie just before or after the limits of 2 and 3 seconds, so
 * they must be added up from the moment the food arrived. The last tests look at rows of plates,
 * boxes and the flight of food to a pan.
 */
#include "game/core/time/PauseController.h"
#include "game/kitchen/food/FoodController.h"
#include "game/kitchen/places/CookingTimerView.h"
#include "game/kitchen/places/FoodPlace.h"
#include "game/kitchen/places/FoodProvider.h"
#include "game/messages/KitchenEvents.h"
#include "tests/support/MachineKitchen.h"

using namespace Zadodir;

namespace {

// Two pans. Eggs are ready after 2 seconds and burn after 3 more.
struct OfPans : MachineKitchen {
    Engine::Ref<BaseCookingPlace> First;
    std::string Heard;

    // The kind may carry attributes after the class name. There are no plates, so ready food stays
    // in its pan until it burns or is thrown away.
    void OpenPans(const std::string& kind = "DefaultCookingPlace") {
        Open("DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
             {Box("Box"), Cookers("Pans", 2, kind), Places("Plates", 0)});
        First = Find("Pans1")->Get<BaseCookingPlace>();
        // Listens to the first pan alone; what happens in the second is not in Heard.
        First->OnStateChanged.Subscribe(this, [this](const FoodPlaceState& e) {
            Heard += std::string(Heard.empty() ? "" : " ") + Engine::EnumName(e.State);
        });
    }
};

}  // namespace

TEST_F(OfPans, TellHowFarTheirFoodIs) {
    OpenPans();
    Act("tap Box");
    EXPECT_TRUE(First->IsCooking());
    Play({{"wait 2.1", "Egg_Ready -"}});
    EXPECT_FALSE(First->IsCooking());  // ready food doesn't count as cooking, though it can burn
    Play({{"wait 3.1", "Egg_Burnt -"}, {"throw Pans1", "- -"}, {"tap Box", "Egg_Raw -"}});
    // Emptying the pan must also stop its clock: Heard ends with Raw and Free, with no Ready after
    // them.
    First->Place()->FreePlace(true);
    Play({{"wait 2.1", "- -"}});
    EXPECT_EQ(Heard, "Raw Ready Burnt Free Raw Free");
}

TEST_F(OfPans, FollowTheBoosters) {
    OpenPans();
    Play({{"tap Box", "Egg_Raw -"}});
    UseBooster(BoosterType::InstantCooking);
    // The booster finishes the egg already in the pan and also those that come later.
    Play(
        {{"wait 0.1", "Egg_Ready -"}, {"tap Box", "Egg_Ready Egg_Raw"}, {"wait 0.1", "Egg_Ready Egg_Ready"}});
    Play({{"wait 2", "Egg_Ready Egg_Ready"}});
    UseBooster(BoosterType::InstantCooking);  // the time until ready food burns begins anew
    // The first egg has now been ready for over 4 s, longer than the 3 s it takes to burn, and is
    // saved by the second use of the booster. Counted from there, both burn after 3.1 s.
    Play({{"wait 2", "Egg_Ready Egg_Ready"},
          {"wait 1.1", "Egg_Burnt Egg_Burnt"},
          {"throw Pans1", "- Egg_Burnt"},
          {"tap Box", "Egg_Raw Egg_Burnt"},
          {"wait 0.1", "Egg_Ready Egg_Burnt"}});
    UseBooster(BoosterType::NoOvercook);
    // Burnt food stays burnt, but ready food no longer turns. The new egg needs no more than the
    // 10 s to get ready and doesn't burn either.
    Play({{"wait 10", "Egg_Ready Egg_Burnt"},
          {"throw Pans2", "Egg_Ready -"},
          {"tap Box", "Egg_Ready Egg_Raw"},
          {"wait 10", "Egg_Ready Egg_Ready"}});
}

TEST_F(OfPans, GetASecondChance) {
    OpenPans();
    // The second egg starts 1 s after the first. After 4.1 s more, the first is 5.1 s old and
    // burnt, and the second has been ready for about 2.1 s.
    Play({{"tap Box", "Egg_Raw -"},
          {"wait 1", "Egg_Raw -"},
          {"tap Box", "Egg_Raw Egg_Raw"},
          {"wait 4.1", "Egg_Burnt Egg_Ready"}});
    // A second chance for another limit leaves burnt food where it is, yet gives ready food its
    // full time again: without that, the second egg would burn 0.9 s from now.
    Tarvik::EventManager::Fire(Booster_SecondChance{LevelLimitType::visitor});
    Play({{"wait 2.9", "Egg_Burnt Egg_Ready"}});
    // After a lost burn limit the burnt egg goes too. The ready one starts its 3 s once more, so
    // it lasts 2.9 s and is burnt at 3.1 s.
    Tarvik::EventManager::Fire(Booster_SecondChance{LevelLimitType::burn});
    Play({{"wait 2.9", "- Egg_Ready"}, {"wait 0.2", "- Egg_Burnt"}});
}

TEST_F(OfPans, StandStillWithTheGame) {
    OpenPans();
    Act("tap Box");
    PauseController::Instance()->PauseBy(*this);
    Play({{"wait 10", "Egg_Raw -"}});
    PauseController::Instance()->UnpauseBy(*this);
    // The 10 s of the pause count for nothing: the egg still needs its whole 2 s.
    Play({{"wait 1.9", "Egg_Raw -"}, {"wait 0.2", "Egg_Ready -"}});
}

TEST_F(OfPans, TakeMoreWhileTheyCook) {
    // The salted egg must be a known dish before the kitchen opens, or the pan would have nothing
    // to combine the salt into.
    Dishes = "- {first={food=Egg_Raw upper=[{food=Salt}]}}";
    OpenPans("SeparatedCookingPlace allow_additives_during_cooking=true");
    auto pan = First->Place();
    Play({{"tap Box", "Egg_Raw -"}, {"wait 1.5", "Egg_Raw -"}});
    EXPECT_TRUE(pan->TryCombine(FoodModel("Salt")));
    // Salt added at 1.5 s doesn't restart the clock. The egg is ready at 2.1 s, still good at 4.9
    // s and burnt at 5.2 s.
    Play({{"wait 0.6", "Egg_Ready+Salt -"},
          {"wait 2.8", "Egg_Ready+Salt -"},
          {"wait 0.3", "Egg_Burnt+Salt -"}});
    pan->FreePlace(true);
    pan->ReceiveFoods({FoodModel("Egg_Raw"), FoodModel("Salt")}, false);
    Play({{"wait 2.1", "Egg_Ready+Salt -"}});

    pan->FreePlace(true);
    Act("tap Box");
    // Brings the clock to exactly 2 s. Salt added there, with no frame after it, must end up on a
    // ready egg.
    for (int i = 0; i < 4; ++i) Game.Frame(0.5f);
    EXPECT_TRUE(pan->TryCombine(FoodModel("Salt")));
    EXPECT_EQ(Kitchen(), "Egg_Ready+Salt -") << "at the very last moment";
}

TEST_F(OfPans, EndOnlyWhenTheirTimeIsExceeded) {
    OpenPans();
    Act("tap Box");
    // Halves add up without rounding, so this is exactly 2 s, and the egg is still raw. It takes
    // one more frame to go past the limit.
    for (int i = 0; i < 4; ++i) Game.Frame(0.5f);
    EXPECT_EQ(Kitchen(), "Egg_Raw -");
    Game.Frame(0.5f);
    EXPECT_EQ(Kitchen(), "Egg_Ready -");
}

TEST_F(OfPans, CanBeEmptiedAndFilledByWhoHearsThem) {
    OpenPans();
    Engine::Ref<FoodPlace> pan = First->Place();
    bool takes = true;
    // Empties the pan while it is still announcing that cooking has begun. That egg's Raw is never
    // reported, so Heard starts with Free.
    First->OnCookingStarted.Subscribe(this, [&](const Engine::Ref<BaseCookingPlace>&) {
        if (std::exchange(takes, false)) pan->FreePlace(true);
    });
    Act("tap Box");
    Play({{"wait 0.1", "- -"}, {"wait 2", "- -"}});
    First->OnStateChanged.Subscribe(this, [&](const FoodPlaceState& e) {
        // Emptying and refilling below raise Free and Raw, which come back to this handler.
        // Letting Ready alone through ends the recursion.
        if (e.State != CookingState::Ready) return;
        pan->FreePlace(true);
        pan->ReceiveFood(FoodModel("Egg_Raw"), false);
    });
    // The egg put in by the handler starts from zero. At 3.9 s after the tap it is not yet 2 s
    // old, so it is still raw.
    Play({{"tap Box", "Egg_Raw -"}, {"wait 2.1", "Egg_Raw -"}, {"wait 1.8", "Egg_Raw -"}});
    EXPECT_TRUE(First->IsCooking());
    EXPECT_EQ(Heard, "Free Raw Ready Free Raw");
}

TEST_F(OfPans, StandStillWhenTheLevelIsOver) {
    OpenPans();
    Act("tap Box");
    Tarvik::EventManager::Fire(LevelFinished{});
    Play({{"wait 10", "Egg_Raw -"}});
    // Switching the pan off must take its timer along, even though the level has already ended.
    First->Owner().SetActive(false);
    EXPECT_FALSE(First->Timer()->IsActive());
}

TEST_F(OfPans, ShowATimerWhileTheyCook) {
    // The view's prefab and the Clock that holds it have to be in place before Open builds the
    // scene.
    CommonPrefabs.push_back({"Timer.template", "Timer + CookingTimerView\n"});
    Part pans = Cookers("Pans", 1);
    pans.Lines += "    Clock + CookingTimerHolder\n";
    Open("DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
         {Box("Box"), pans, Places("Plates", 0)});
    Engine::Ref<Engine::Object> clock = Find("Clock");
    // Skips inactive objects, so a view that is merely hidden counts as not shown.
    auto isShown = [&] { return bool(clock->GetBelow<CookingTimerView>(Engine::Inactive::Skip)); };
    EXPECT_FALSE(isShown());
    for (const char* action : {"tap Box", "wait 0.1"}) Act(action);
    EXPECT_TRUE(isShown());
    Find("Pans1")->Get<FoodPlace>()->FreePlace(true);
    EXPECT_FALSE(isShown());
    for (const char* action : {"tap Box", "wait 2.2"}) Act(action);
    EXPECT_TRUE(isShown()) << "it burns";
    // A ready egg that can't burn has nothing left to count, so the timer goes at once, without a
    // frame in between.
    UseBooster(BoosterType::NoOvercook);
    EXPECT_FALSE(isShown());
}

// ---- Rows of places, and boxes

TEST_F(MachineKitchen, ARowIsAsLongAsItsUpgradeSays) {
    // One portion opens one place of each row, though there are two pans and three plates in the
    // scene.
    Portions = 1;
    Open("DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
         {Box("Box"), Cookers("Pans", 2), Places("Plates", 3)});
    EXPECT_EQ(Kitchen(), "- | Plate");
    EXPECT_FALSE(Find("Plates")->Child(1)->IsActive());

    Engine::Ref<FoodPlace> plate = Find("Plates1")->Get<FoodPlace>();
    EXPECT_FALSE(plate->TryCombine(FoodModel("Plate")));
    EXPECT_TRUE(plate->TryCombine(FoodModel("Egg_Ready")));
    EXPECT_FALSE(plate->TryServe()) << "nobody wants it";
    // Puts a new plate down from inside the event that reports the place as freed. The rest of
    // FreePlace must not wipe it out.
    auto refill = [plate](const PlaceBase_PlaceFreed&) { plate->ReceiveFood(FoodModel("Plate"), false); };
    Tarvik::EventManager::Subscribe<PlaceBase_PlaceFreed>(this, refill);
    plate->FreePlace(true);
    EXPECT_EQ(Kitchen(), "- | Plate");
}

TEST_F(MachineKitchen, ABoxGivesWhatItHolds) {
    Open(
        "DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
        {Box("Box"), Cookers("Pans", 1), Places("Plates", 1), Box("Rest", "auto_fill=false"), Box("Closed")});
    Engine::Ref<FoodProvider> rest = Find("Rest")->Get<FoodProvider>(),
                              closed = Find("Closed")->Get<FoodProvider>();
    int asked = 0;
    rest->OnFoodProvideAttempted.Subscribe(this, [&](const Engine::Ref<FoodProvider>&) { ++asked; });
    rest->Setup("Salt", "");
    EXPECT_TRUE(rest->GetFood().IsEmpty());
    // Food comes out in the order it went in. GetFood just looks at the first one;
    // RemoveProvidedFood makes way for the next.
    rest->ReceiveFood({FoodModel("Salt"), FoodModel("Plate")});
    EXPECT_EQ(rest->GetFood().Name, "Salt");
    EXPECT_EQ(rest->GetFood().Name, "Salt") << "nobody has taken it yet";
    rest->RemoveProvidedFood();
    EXPECT_EQ(rest->GetFood().Name, "Plate");
    EXPECT_EQ(asked, 3);

    closed->Setup("Salt", "Later");
    EXPECT_FALSE(closed->Owner().IsActive());
}

TEST_F(OfPans, WhatATapBringsFliesInFromThere) {
    OpenPans();
    Find("Box")->SetPosition({-600, 0, 0});
    const auto tap = [] { Find("Box")->Get<TapListener>()->PointerReleased({}); };
    const auto egg = [](const char* pan) {
        return Find(pan)->GetBelow<FoodController>()->Owner().Position().X;
    };
    // No frame has run since the tap, so the egg is still where the box stands.
    tap();
    EXPECT_EQ(egg("Pans1"), -600);
    // The flight goes on during a pause, unlike the cooking.
    PauseController::Instance()->PauseBy(*this);
    Run(0.3f);
    EXPECT_EQ(egg("Pans1"), 0) << "a lesson may halt the kitchen to point at it";
    PauseController::Instance()->UnpauseBy(*this);
    tap();
    Run(0.1f);
    // The broken-off flight must not hold on to the pan: the next egg still lands in its middle.
    Find("Pans2")->Get<FoodPlace>()->FreePlace(true);  // the egg is taken away while it flies to the pan
    Act("tap Box");
    Run(0.3f);
    EXPECT_EQ(egg("Pans2"), 0);
}
