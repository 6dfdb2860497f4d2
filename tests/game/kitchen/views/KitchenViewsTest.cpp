#include "engine/graphics/SpriteRenderer.h"
#include "engine/platform/Console.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Canvas.h"
#include "framework/events/EventManager.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/hud/LevelLimitView.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/views/KitchenBack.h"
#include "game/kitchen/views/LimitHoleView.h"
#include "game/kitchen/views/WaiterHandHandler.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/events/strike/StrikeLevelProcessor.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

struct OfKitchenViews : RestaurantGame {
    int Hidden = 0;
    void Hide() { ++Hidden; }

    static void AddSkeleton(const std::string& name, const std::string& animation) {
        Engine::AssetFiles::AddText(Engine::Assets::Current(), name + ".skeleton",
                                    "bones\n  root\nslots\n  root show=none\nanimations\n  " + animation +
                                        " length=1\n    root turn=[0:0 1:90]\n");
    }
    static void SayClosed(bool closed) { EventManager::Fire(LevelTypeProgress{"", 60, 4, true, closed}); }
};

}  // namespace

// ---- The room behind the counter

TEST_F(OfKitchenViews, TheKitchenShowsTheRoomAsItWasLeft) {
    OpenRoom("Eye + Camera + KitchenBackSnapshot");
    EventManager::Subscribe<Before_Snapshot>(this, &OfKitchenViews::Hide);
    EventManager::Fire(KitchenBack_Snapshot{});
    std::weak_ptr<const Engine::Sprite> first = Snapshot::CurrentSprite;
    ASSERT_FALSE(first.expired());
    const char* kitchen =
        "Wall\nOpening size=100,5000\n  Back + Image + ImageWrapper + KitchenBack Covers=Wall";
    OpenKitchen(kitchen);
    EXPECT_EQ(Hidden, 2);
    EXPECT_TRUE(first.expired()) << "nobody shows it any more";
    EXPECT_EQ(Snapshot::CurrentSprite->Size, Engine::Vec2(1663, 768));
    EXPECT_EQ(Find("Back")->Get<Engine::Image>()->GetSprite(), Snapshot::CurrentSprite);
    EXPECT_FALSE(Find("Wall")->IsActive()) << "nobody sees it";
    Engine::Camera::Main()->Size = 2600;
    EventManager::Fire(Camera_HasChanged{});
    EXPECT_TRUE(Find("Wall")->IsActive()) << "above the opening";

    Snapshot::Clear();
    OpenKitchen(kitchen);
    EXPECT_FALSE(Find("Back")->IsActive()) << "without a picture there is nothing to show";
    EXPECT_TRUE(Find("Wall")->IsActive());
}

TEST_F(OfKitchenViews, NothingIsSeenBeyondTheEndsOfTheRoom) {
    OpenRoom(
        "Player\n  Eye + Camera + KitchenBackSnapshot\n"
        "Room size=4326,1536 + CameraScrollController content=Room");
    for (const auto& [stands, sees] : {std::pair{100.f, 100.f}, {900.f, 500.f}, {-900.f, -500.f}}) {
        Find("Player")->SetPosition({stands, 150, 0});  // the height must not matter
        EventManager::Fire(KitchenBack_Snapshot{});
        EXPECT_NEAR(Find("Player/Eye")->Position().X, sees, 1);
        EXPECT_NEAR(Find("Player/Eye")->Position().Y, 0, 1);
    }
}

// ---- The closed sign

TEST_F(OfKitchenViews, TheClosedSignComesAndGoesWithTheLastGuests) {
    OpenKitchen(
        "Order at=0,100 size=200,100 active=false + OrderView\n"
        "Low at=500,160 size=100,40 + Canvas camera=none sorting=Kitchen/Front + RestaurantClosedSign\n"
        "High at=500,180 size=100,40 + Canvas camera=none sorting=Kitchen/Front + RestaurantClosedSign "
        "top_order=7");
    Engine::Ref<Engine::Object> low = Find("Low"), high = Find("High");
    EXPECT_EQ(low->Position().X, 500);
    EXPECT_EQ(high->Position(), Engine::Vec3(-53, 180)) << "above the orders";
    EXPECT_EQ(high->Get<Engine::Canvas>()->GetSorting(),
              (Engine::Sorting{Engine::SortingLayers::Find("UI/Front"), 7}));

    EXPECT_FALSE(low->IsActive());
    for (int frame = 0; frame < 30; ++frame) {
        SayClosed(true);  // a timed level fires this in every frame
        Game.Frame(0.02f);
    }
    EXPECT_TRUE(low->IsActive());
    EXPECT_EQ(low->LocalScale().X, 1);
    SayClosed(false);
    EXPECT_FALSE(low->IsActive()) << "there is time again";
    Run(0.4f);
    SayClosed(true);
    Run(0.1f);
    const float half = low->LocalScale().X;
    EXPECT_GT(half, 0);
    EXPECT_LT(half, 1);
    Run(0.4f);
    EventManager::Fire(LevelFinished{});
    Run(0.4f);
    EXPECT_EQ(low->LocalScale().X, 0);
}

// ---- The lost level

namespace {

struct OfLimitHole : OfKitchenViews {
    void SetUp() override {
        AddSkeleton("ring", "circles_1");
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "icons.data", "LevelLimitAssetsHolder\n");
        OpenKitchen("Pan at=300,-200",
                    "Spotlight anchor=stretch + LimitHoleView CircleRoot=Circle\n"
                    "  Dark anchor=stretch + Image + HoleScreenView\n"
                    "  Circle\n"
                    "    Ring + Skeleton data=ring + UiSkeletonWrapper\n"
                    "    Icon + Image + LevelLimitView assets_holder=icons");
    }
    void Lose() {
        Engine::ConsoleCapture noIcons;
        EventManager::Fire(LevelAttempt_LimitViolated{LevelLimitType::burn, nullptr, Find("Pan")});
    }
    static bool IsPaused() { return PauseController::Instance()->IsPaused(); }
};

}  // namespace

TEST_F(OfLimitHole, StopsTheGameAndPointsAtThePlace) {
    Engine::Ref<Engine::Object> spotlight = &LimitHoleView::Instance()->Owner();
    EXPECT_FALSE(spotlight->IsActive());
    Lose();
    EXPECT_TRUE(IsPaused());
    EXPECT_TRUE(spotlight->IsActive());
    EXPECT_NEAR(Find("Circle")->AnchoredPosition().X, 300, 1);
    EXPECT_NEAR(Find("Circle")->AnchoredPosition().Y, -200, 1);
    Run(0.7f);
    Lose();  // losing again meanwhile restarts the view
    Run(0.7f);
    EXPECT_TRUE(IsPaused());
    // The view also ends when there is no manager that could offer a last chance.
    Engine::Ref<KitchenStarter> starter = Engine::Scenes::Current().Get<KitchenStarter>();
    GameState::Instance().ManagerResolver().UnregSceneScopedManagers(starter.Get());
    Run(0.4f);
    EXPECT_FALSE(IsPaused());
    EXPECT_FALSE(spotlight->IsActive());
}

TEST_F(OfLimitHole, MakesWayForAWindow) {
    Engine::ConsoleCapture withoutPictures;
    Engine::Ref<Engine::Object> spotlight = &LimitHoleView::Instance()->Owner();
    Lose();
    Run(0.5f);
    LevelProcessManager::Instance()->ShowPauseWindow();
    Run(2);
    EXPECT_FALSE(spotlight->IsActive());
    Windows().TryToHideByBackButton();
    Run(0.5f);
    EXPECT_TRUE(spotlight->IsActive());
    EXPECT_TRUE(IsPaused());
    Run(2);
    EXPECT_FALSE(spotlight->IsActive());
}

TEST_F(OfLimitHole, EndsWithTheLevel) {
    for (const bool isShow : {false, true}) {
        SCOPED_TRACE(isShow);
        Lose();
        Run(0.5f);
        LevelProcessManager::Instance()->ShowPauseWindow();
        Run(1);
        const LevelFinished end{.FinishReason = LevelFinishReason::PlayerLeft};
        isShow ? EventManager::Fire(StrikeLevelLost{end}) : EventManager::Fire(end);
        Windows().TryToHideByBackButton();
        Run(1);
        EXPECT_FALSE(LimitHoleView::Instance()->Owner().IsActive());
        EXPECT_FALSE(IsPaused());
    }
}

TEST_F(OfLimitHole, KeepsQuietWhenATutorialExplainsIt) {
    LimitHoleView::Instance()->ShowWhenLimitViolated = false;
    Lose();
    EXPECT_FALSE(IsPaused());
    EXPECT_FALSE(LimitHoleView::Instance()->Owner().IsActive());
}

// ---- The waiter's hand

TEST_F(OfKitchenViews, TheWaitersHandMovesAnewForEachDish) {
    AddSkeleton("hand", "carry");
    OpenKitchen(
        "Hand + Skeleton data=hand + UiSkeletonWrapper + WaiterHandHandler animation=carry hide_on_end=true");
    Engine::Ref<WaiterHandHandler> hand = Find("Hand")->Get<WaiterHandHandler>();
    auto time = [] { return Find("Hand")->Get<Engine::Skeleton>()->State()->Current()->Time(); };
    for (int dish = 0; dish < 2; ++dish) {
        hand->Init();
        EXPECT_TRUE(hand->ActiveInHierarchy());
        EXPECT_EQ(time(), 0);
        Run(0.5f);
        PauseController::Instance()->PauseBy(*this);
        Run(1);
        EXPECT_NEAR(time(), 0.5f, 0.03f);
        PauseController::Instance()->UnpauseBy(*this);
        Run(0.6f);
        EXPECT_FALSE(hand->ActiveInHierarchy());
    }
}

TEST_F(OfKitchenViews, EmbersGlowAgainAndAgain) {
    OpenKitchen("Ember + SpriteRenderer + EmbersSpriteEffect interval=0.5 Sprite=Ember");
    Engine::Ref<Engine::SpriteRenderer> ember = Find("Ember")->Get<Engine::SpriteRenderer>();
    float least = 1, most = 0;
    for (int frame = 0; frame < 50; ++frame) {
        Game.Frame(0.02f);
        const float alpha = ember->GetColor().A;
        least = std::min(least, alpha), most = std::max(most, alpha);
    }
    EXPECT_LT(least, 0.1f);
    EXPECT_GT(most, 0.9f);
}
