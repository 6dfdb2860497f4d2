#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/pictures/Picture.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/skeleton/Skeleton.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/places/CookingTimerView.h"
#include "game/kitchen/places/FoodProvider.h"
#include "game/kitchen/views/ComplexPouringAnimation.h"
#include "game/kitchen/views/FoodProviderView.h"
#include "tests/support/MachineKitchen.h"

using namespace Zadodir;
using Engine::Ref;

namespace {

std::string SkeletonOf(const std::vector<std::string>& animations) {
    std::string text = "bones\n  root\nslots\n  root show=none\nanimations\n";
    for (const std::string& animation : animations) text += "  " + animation + "\n    root turn=[0:0 1:90]\n";
    return text;
}

// Eggs are ready after 2 seconds and burn after 3 more.
struct OfMachineViews : MachineKitchen {
    static constexpr const char* Heat =
        "  Heat + CookingTimerParticles effects=[{effect=Smoke lasts=true made_for=1 starts_at=0.5}]\n"
        "    Smoke + ParticleEffect data=smoke play_on_start=false\n";
    void OpenPan() {
        Cooking =
            "- {before=[Egg_Raw] after=[Egg_Ready]}\n- {before=[Egg_Ready] after=[Egg_Burnt] timer=Burning}";
        CommonPrefabs.push_back({"clock.skeleton", SkeletonOf({"run length=1.5"})});
        for (const std::string type : {"Regular", "Burning"})
            CommonPrefabs.push_back(
                {type + ".template", type + " + CookingTimerView end_time=1 type=" + type +
                                         " + Skeleton data=clock animation=run loop=false + "
                                         "SceneSkeletonWrapper\n" +
                                         (type == "Burning" ? Heat : "")});
        CommonPrefabs.push_back({"art/puff-0.png", Engine::Picture(8, 8).ToPng()});
        CommonPrefabs.push_back(
            {"art/puff.sprites", "page puff-0.png 8 8\npuff 0  0 0 8 8  0 0  8 8  0.5 0.5  1  0 0 0 0\n"});
        CommonPrefabs.push_back({"smoke.particles", "smoke sprites=[puff] length=1 rate=10\n"});
        Open("DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
             {Box("Box"),
              {"Pans",
               "Pans + CookingPlaceGroup places=[Pan]\n"
               "  Pan + FoodPlace + TapListener + DefaultCookingPlace\n"
               "    Clock + CookingTimerHolder\n"
               "    Below + CookingObjectView objects=[Fire]\n"
               "      Fire\n"
               "    Lid + CookingAnimation adaptive=true delay=0.5 + Skeleton data=clock animation=run "
               "loop=false + SceneSkeletonWrapper\n"},
              Places("Plates", 1)});
    }
    static Ref<CookingTimerView> Clock() { return Engine::Scenes::Current().Get<CookingTimerView>(); }
    static float TimeOf(Engine::Component& view) {
        return view.Owner().GetBelow<Engine::Skeleton>()->State()->Current()->Time();
    }
};

}  // namespace

TEST_F(OfMachineViews, KeepTimeWithTheCooking) {
    OpenPan();
    Ref<Engine::Object> fire = Find("Fire"), lid = Find("Lid");
    EXPECT_FALSE(fire->IsActive());
    Act("tap Box");
    Run(1);
    ASSERT_TRUE(Clock());
    EXPECT_EQ(Clock()->Type, TimerType::Regular);
    EXPECT_NEAR(TimeOf(*Clock()), 0.5f, 0.04f);
    EXPECT_NEAR(TimeOf(*lid->Get<CookingAnimation>()), 0.5f, 0.06f) << "all of it in what the delay leaves";
    EXPECT_TRUE(fire->IsActive());

    PauseController::Instance()->PauseBy(*this);
    Run(3);
    EXPECT_NEAR(TimeOf(*Clock()), 0.5f, 0.04f);
    PauseController::Instance()->UnpauseBy(*this);
    Run(1.1f + 1.5f);
    ASSERT_TRUE(Clock());
    EXPECT_EQ(Clock()->Type, TimerType::Burning);
    EXPECT_NEAR(TimeOf(*Clock()), 0.5f, 0.06f);
    EXPECT_FALSE(fire->IsActive());
    EXPECT_EQ(TimeOf(*lid->Get<CookingAnimation>()), 0);

    const Ref<CallbackTimer> burning = Find("Pan")->Get<BaseCookingPlace>()->Timer();
    burning->PauseTimer();
    Run(1);
    EXPECT_NEAR(TimeOf(*Clock()), 0.5f, 0.06f) << "this pan alone is held";
    burning->PlayTimer();

    Act("throw Pan");
    EXPECT_EQ(Kitchen(), "Egg_Ready | Plate");
    Find("Pan")->Get<FoodPlace>()->FreePlace(true);
    EXPECT_FALSE(Clock()) << "nothing is left to burn";
    UseBooster(BoosterType::InstantCooking);
    Act("tap Box");
    EXPECT_FALSE(Clock()) << "what takes no time needs no clock";
}

TEST_F(OfMachineViews, SmokeRisesOnceSomethingIsAboutToBurn) {
    OpenPan();
    const auto smokes = [] { return Clock()->Owner().GetBelow<Engine::ParticleEffect>()->IsPlaying(); };
    Act("tap Box");
    Run(2.1f + 1);
    EXPECT_FALSE(smokes());
    PauseController::Instance()->PauseBy(*this);
    Run(3);
    EXPECT_FALSE(smokes()) << "nothing gets hotter meanwhile";
    PauseController::Instance()->UnpauseBy(*this);
    Run(1);
    EXPECT_TRUE(smokes());

    // The next egg reuses the clock.
    Find("Pan")->Get<FoodPlace>()->FreePlace(true);
    Act("tap Box");
    Run(2.1f + 1);
    EXPECT_FALSE(smokes());
}

TEST_F(OfMachineViews, BoxesShowTheirLevelAndWhatIsLeft) {
    BeginRestaurant();
    Engine::Assets& assets = Engine::Assets::Current();
    Engine::AssetFiles::AddText(assets, "art/f-0.png", Engine::Picture(8, 8).ToPng());
    Engine::AssetFiles::AddText(assets, "art/f.sprites",
                                "page f-0.png 8 8\nfew 0  0 0 8 8  0 0  8 8  0.5 0.5  1  0 0 0 0\n"
                                "many 0  0 0 8 8  0 0  8 8  0.5 0.5  1  0 0 0 0\n");
    Engine::AssetFiles::AddText(assets, "basket.skeleton",
                                SkeletonOf({"none length=1", "one length=1", "two length=1"}));
    OpenKitchen(
        "Box + FoodProvider view=Look auto_fill=false\n"
        "  Look + SpriteRenderer + SpriteFoodProviderView sprites=[few many] child_view=Left\n"
        "  Left + Skeleton data=basket + SceneSkeletonWrapper + AnimationFoodProviderPortionsView "
        "levels=[{animations=[none one two]}]\n");
    Ref<FoodProvider> box = Find("Box")->Get<FoodProvider>();
    Find("Look")->Get<FoodProviderView>()->Setup(true, *box);
    EXPECT_EQ(Find("Look")->Get<Engine::SpriteRenderer>()->GetSprite()->Name, "few");

    auto left = [] {
        auto played = Find("Left")->Get<Engine::Skeleton>()->State()->Current();
        return played->Name() + (played->Time() < played->End() ? " begins" : " ended");
    };
    EXPECT_EQ(left(), "none ended");
    const FoodModel egg("Egg");
    box->ReceiveFood({egg, egg, egg, egg});
    EXPECT_EQ(left(), "two begins") << "more than it can show";
    for (const char* then : {"two begins", "two begins", "one begins", "none begins"}) {
        box->RemoveProvidedFood();
        EXPECT_EQ(left(), then);
        Run(0.1f);
    }
}

// ---- Food in machines

TEST_F(OfMachineViews, ShowTheirOwnFoodsAndMoveWithWhatLiesOnThem) {
    CommonPrefabs.push_back({"lid.skeleton", SkeletonOf({"rest length=1", "fry length=1"})});
    const std::string lid = " + Skeleton data=lid animation=rest loop=false + SceneSkeletonWrapper\n";
    Open("DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
         {Box("Box"),
          {"Pans",
           "Pans + CookingPlaceGroup places=[Pan]\n"
           "  Pan + FoodPlace custom_view=Own + TapListener + DefaultCookingPlace\n"
           "    Own + CustomPlaceViewGroup views=[Off On]\n"
           "      Off active=false + CustomPlaceView\n"
           "        Old + FoodController food=Egg_Raw + EmptyFoodView\n"
           "      On + CustomPlaceView\n"
           "        New + FoodController food=Egg_Raw + ObjectFoodView objects=[Seen]\n"
           "          Seen active=false\n"
           "  Depends + CookingAnimationDependingFoods places=[Pan] "
           "variants=[{foods=[Salt] animations=[rest]} {foods=[Egg_Raw] animations=[fry]}]" +
               lid +
               "  Switches + CookingSwitchAnimation places=[Pan] "
               "variants=[{animations=[fry]} {animations=[rest]}]" +
               lid + "  Fills + PlaceFillAnimation places=[Pan]" + lid},
          Places("Plates", 1)});
    auto state = [](const char* name) {
        auto played = Find(name)->Get<Engine::Skeleton>()->State()->Current();
        return played->Name() + (played->Time() > 0 ? " moves" : " waits");
    };
    EXPECT_EQ(state("Depends"), "rest waits");
    EXPECT_EQ(state("Fills"), "rest waits");
    Act("tap Box");
    Run(0.5f);
    EXPECT_TRUE(Find("Seen")->IsActive());
    EXPECT_EQ(state("Depends"), "fry moves");
    EXPECT_EQ(state("Switches"), "fry moves");
    EXPECT_EQ(state("Fills"), "rest moves");
    Run(0.7f);
    EXPECT_EQ(state("Fills"), "rest waits") << "for the next food";
    Find("Pan")->Get<FoodPlace>()->FreePlace(true);
    Run(0.1f);
    EXPECT_FALSE(Find("Seen")->IsActiveSelf());
    EXPECT_EQ(state("Depends"), "fry waits");
    EXPECT_EQ(state("Switches"), "rest moves");
}

TEST_F(OfMachineViews, AnExtraIngredientIsPouredInFrontOfItsCup) {
    CommonPrefabs.push_back(
        {"jug.skeleton", SkeletonOf({"up length=0.4", "pour length=1", "down length=0.4"})});
    const std::string cup =
        " + ComplexDrinkCupAnimation + Skeleton data=jug animation=pour loop=false + SceneSkeletonWrapper\n";
    Part plates = Places("Plates", 2);
    plates.Lines += "  Cup1" + cup + "  Cup2" + cup +
                    "  Salting + ComplexAddingPouringAnimation places=Plates food=Salt behaviour=Jug order=1 "
                    "pouring_order=9 cup_orders=[5 6] raise_time=0.2 lower_time=0.2\n"
                    "    Jug + ComplexPouringAnimationBehaviour cups=[Cup1 Cup2] "
                    "levels=[{raise=up pour=pour lower=down}] + Skeleton data=jug + SceneSkeletonWrapper\n";
    Open("DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
         {Box("Box"), Cookers("Pans", 1), plates});
    auto order = [this](float after) {
        Run(after);
        return Find("Jug")->Get<Engine::Skeleton>()->GetSorting().Order;
    };
    Find("Plates2")->Get<FoodPlace>()->ReceiveFood(FoodModel("Salt"), false);
    EXPECT_EQ(order(0.1f), 1);
    EXPECT_EQ(order(0.2f), 9);
    EXPECT_EQ(order(0.3f), 6) << "that of the second cup";
    Find("Plates2")->Get<FoodPlace>()->FreePlace(true);
    EXPECT_EQ(order(0.1f), 9) << "the cup is gone";
    EXPECT_EQ(order(0.4f), 1);
}

namespace {

struct OfPouring : OfMachineViews {
    Ref<ComplexPouringAnimationBehaviour> Tap;
    std::string Steps;
    float LoweredAfter = 0;

    void Begin(float duration) {
        BeginRestaurant();
        Engine::Assets& assets = Engine::Assets::Current();
        Engine::AssetFiles::AddText(assets, "tap.skeleton",
                                    SkeletonOf({"up length=0.5", "pour length=1", "down length=0.4"}));
        const std::string cup =
            " + ComplexDrinkCupAnimation + Skeleton data=tap animation=pour loop=false + "
            "SceneSkeletonWrapper\n";
        OpenKitchen(
            "Tap at=0,50 + ComplexPouringAnimationBehaviour adaptive=true cups=[Cup1 Cup2] "
            "levels=[{raise=up pour=pour lower=down}] + Skeleton data=tap + SceneSkeletonWrapper\n"
            "Cup1 at=100,0" +
            cup + "Cup2 at=200,0" + cup);
        Tap = Find("Tap")->Get<ComplexPouringAnimationBehaviour>();
        Tap->Init(duration);
        Tap->OnAnimationStepChanged.Subscribe(this, [this](const PouringAnimationStepInfo& step) {
            static constexpr const char* Words[] = {"up", "on", "pour", "down"};
            Steps += (Steps.empty() ? "" : " ") + std::string(Words[static_cast<int>(step.Type)]);
            if (step.Type == PouringAnimationType::PourDrink) Steps += std::to_string(step.CupIndex);
            if (step.Type == PouringAnimationType::TeapotDown) LoweredAfter = Engine::Clock::Current().Now();
        });
    }
};

}  // namespace

TEST_F(OfPouring, OneVesselFillsAllCupsInTimeAndReturns) {
    Begin(2);
    Tap->AddCupToFill(0);
    Run(0.1f);
    Tap->AddCupToFill(1);
    const float begin = Engine::Clock::Current().Now();
    Run(3);
    EXPECT_EQ(Steps, "up pour0 on pour1 down");
    EXPECT_NEAR(LoweredAfter - begin, 2, 0.15f);
    EXPECT_EQ(Tap->Owner().Position(), Engine::Vec3(0, 50));
}

TEST_F(OfPouring, CupsCanGoAtAnyMoment) {
    struct {
        float After;
        int Cup;
        const char* Steps;
    } const rows[] = {
        {0.1f, 1, "up pour0 down"},        // cup 1 is still queued
        {0.1f, 0, "up on pour1 down"},     // cup 0 is not being filled yet
        {1, 0, "up pour0 on pour1 down"},  // cup 0 is being filled
        {1, 1, "up pour0 down"},           // cup 1 would be next
        {5, 0, "up pour0 on pour1 down"},  // both cups are full
    };
    Begin(2);
    for (const auto& row : rows) {
        Steps.clear();
        Tap->AddCupToFill(0);
        Tap->AddCupToFill(1);
        Run(row.After);
        Tap->RemoveCupToFill(row.Cup);
        Run(4);
        EXPECT_EQ(Steps, row.Steps) << row.After << " " << row.Cup;
    }
    Steps.clear();
    Tap->AddCupToFill(0);
    Run(1);
    Tap->StopPouring();
    Run(1);
    Tap->StopPouring();
    EXPECT_EQ(Steps, "up pour0 down");
}
