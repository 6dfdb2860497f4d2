#include "game/events/KitchenEvents.h"
#include "game/kitchen/level/PauseController.h"
#include "tests/support/MachineKitchen.h"

using namespace Zadodir;

namespace {

// Two pans. Eggs are ready after 2 seconds and burnt after 3 more.
struct OfPans : MachineKitchen {
    Engine::Ref<BaseCookingPlace> First;
    std::string Heard;  // the states of the first pan

    void OpenPans(const std::string& kind = "DefaultCookingPlace") {
        Open("DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
             {Box("Box"), Cookers("Pans", 2, kind), Places("Plates", 0)});
        First = Find("Pans1")->Get<BaseCookingPlace>();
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
    EXPECT_FALSE(First->IsCooking());  // it burns, but can be taken
    Play({{"wait 3.1", "Egg_Burnt -"}, {"throw Pans1", "- -"}, {"tap Box", "Egg_Raw -"}});
    First->Place()->FreePlace(true);
    Play({{"wait 2.1", "- -"}});
    EXPECT_EQ(Heard, "Raw Ready Burnt Free Raw Free");
}

TEST_F(OfPans, FollowTheBoosters) {
    OpenPans();
    Play({{"tap Box", "Egg_Raw -"}});
    UseBooster(BoosterType::InstantCooking);
    Play(
        {{"wait 0.1", "Egg_Ready -"}, {"tap Box", "Egg_Ready Egg_Raw"}, {"wait 0.1", "Egg_Ready Egg_Ready"}});
    Play({{"wait 2", "Egg_Ready Egg_Ready"}});
    UseBooster(BoosterType::InstantCooking);  // what burns begins anew
    Play({{"wait 2", "Egg_Ready Egg_Ready"},
          {"wait 1.1", "Egg_Burnt Egg_Burnt"},
          {"throw Pans1", "- Egg_Burnt"},
          {"tap Box", "Egg_Raw Egg_Burnt"},
          {"wait 0.1", "Egg_Ready Egg_Burnt"}});
    UseBooster(BoosterType::NoOvercook);
    Play({{"wait 10", "Egg_Ready Egg_Burnt"},
          {"throw Pans2", "Egg_Ready -"},
          {"tap Box", "Egg_Ready Egg_Raw"},
          {"wait 10", "Egg_Ready Egg_Ready"}});
}

TEST_F(OfPans, GetASecondChance) {
    OpenPans();
    Play({{"tap Box", "Egg_Raw -"},
          {"wait 1", "Egg_Raw -"},
          {"tap Box", "Egg_Raw Egg_Raw"},
          {"wait 4.1", "Egg_Burnt Egg_Ready"}});
    Tarvik::EventManager::Fire(Booster_SecondChance{LevelLimitType::visitor});
    Play({{"wait 2.9", "Egg_Burnt Egg_Ready"}});
    Tarvik::EventManager::Fire(Booster_SecondChance{LevelLimitType::burn});
    Play({{"wait 2.9", "- Egg_Ready"}, {"wait 0.2", "- Egg_Burnt"}});
}

TEST_F(OfPans, StandStillWithTheGame) {
    OpenPans();
    Act("tap Box");
    PauseController::Instance()->PauseBy(*this);
    Play({{"wait 10", "Egg_Raw -"}});
    PauseController::Instance()->UnpauseBy(*this);
    Play({{"wait 1.9", "Egg_Raw -"}, {"wait 0.2", "Egg_Ready -"}});
}

TEST_F(OfPans, TakeMoreWhileTheyCook) {
    Dishes = "- {first={food=Egg_Raw upper=[{food=Salt}]}}";
    OpenPans("SeparatedCookingPlace allowAdditivesDuringCooking=true");
    auto pan = First->Place();
    Play({{"tap Box", "Egg_Raw -"}, {"wait 1.5", "Egg_Raw -"}});
    EXPECT_TRUE(pan->TryCombine(FoodModel("Salt")));
    Play({{"wait 0.6", "Egg_Ready+Salt -"},
          {"wait 2.8", "Egg_Ready+Salt -"},
          {"wait 0.3", "Egg_Burnt+Salt -"}});
    pan->FreePlace(true);
    pan->ReceiveFoods({FoodModel("Egg_Raw"), FoodModel("Salt")}, false);
    Play({{"wait 2.1", "Egg_Ready+Salt -"}});
}
