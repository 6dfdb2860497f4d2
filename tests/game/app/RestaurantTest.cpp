/*
 * Opens a kitchen and then a room through RestaurantGame and looks at what stands in the scene. A
 * small component records in one string which setup calls reach it and whether InitFinished was
 * set by then. SetUp has to add it under the name "Bell" before a scene is opened, because the
 * scene's objects name their components as text.
 */
#include "engine/ui/Button.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/room/RoomStarter.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

struct Bell final : BaseKitchenComponent {
    std::string Heard;
    void Init(KitchenStarter& starter) override { Heard += starter.RestaurantName(); }
    // InitFinished must still be false during PostInit and true once the kitchen is open.
    void PostInit(KitchenStarter&) override { Heard += InitFinished ? " too late" : " opens"; }
};

struct OfRestaurant : RestaurantGame {
    void SetUp() override { Engine::Types::Add<Bell>("Bell"); }
};

}  // namespace

TEST_F(OfRestaurant, AKitchenSetsItsPartsUpAndRuns) {
    OpenKitchen("Bell at=200,0 + Bell", "Help at=0,-400 size=100 + Image + Button");
    Engine::Ref<Bell> bell = Find("Bell")->Get<Bell>();
    EXPECT_EQ(bell->Heard, "Daybreak opens");
    EXPECT_TRUE(bell->InitFinished);
    EXPECT_TRUE(CurrencyManager::Instance());
    EXPECT_FALSE(PauseController::Instance()->IsPaused());

    int taps = 0;
    auto count = [&taps] { ++taps; };
    Find("Help")->Get<Engine::Button>()->Clicked.Add({this, count});
    Tap("Help");
    EXPECT_EQ(taps, 1);
}

TEST_F(OfRestaurant, FromTheKitchenThePlayerComesBackIntoTheRoom) {
    OpenRoom("Table");
    EXPECT_EQ(Find("Table")->GetScene()->Name(), "Room_Daybreak");
    OpenKitchen("Stove");
    OpenRoom("Table");
    // The stove belongs to the kitchen's scene, which the room has replaced.
    EXPECT_FALSE(Engine::Scenes::Current().FindObject("Stove"));
    EXPECT_EQ(Engine::Scenes::Current().Get<RoomStarter>()->SceneInfo().RestaurantName, "Daybreak");
}
