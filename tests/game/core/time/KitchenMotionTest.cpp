#include "game/core/time/KitchenMotion.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/tween/Targets.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;
using Engine::Object;
using Engine::Ref;

namespace {

struct OfKitchenMotion : testing::Test, Engine::Referable {
    TempFolder Folder;
    Engine::Runtime Game{{.Headless = true, .DataFolder = Folder.Path}};
    Ref<Object> Plate;
    std::unique_ptr<KitchenMotion> Motion;

    void SetUp() override {
        GameState::TryCreate();
        Plate = Object::Create("Plate");
        Motion = std::make_unique<KitchenMotion>();
    }
    static PauseController& Pause() { return *PauseController::Instance(); }
    Engine::Tween Slide() { return Engine::MoveLocalXTo(Plate, 100, 1).Ease(Engine::Ease::Linear); }
    float After(float seconds) {
        for (float time = 0; time < seconds - 0.01f; time += 0.05f) Game.Frame(0.05f);
        return Plate->LocalPosition().X;
    }
};

}  // namespace

TEST_F(OfKitchenMotion, TweensStandStillWhileAnybodyPausesTheGame) {
    Motion->Hold(Slide(), 2);
    EXPECT_NEAR(After(0.25f), 50, 1);
    Pause().PauseBy(*this);
    Pause().PauseBy(*Plate);
    EXPECT_NEAR(After(1), 50, 1);
    Pause().UnpauseBy(*this);
    EXPECT_NEAR(After(1), 50, 1) << "the other one still holds the game";
    Pause().UnpauseBy(*Plate);
    EXPECT_NEAR(After(0.15f), 80, 1) << "it goes on at its own speed";
}

TEST_F(OfKitchenMotion, WhatIsBegunDuringAPauseWaitsForItsEnd) {
    Pause().PauseBy(*this);
    Motion->Hold(Slide());
    KitchenMotion late;
    EXPECT_TRUE(late.IsPaused());
    EXPECT_EQ(After(0.5f), 0);
    Pause().UnpauseBy(*this);
    EXPECT_FALSE(late.IsPaused());
    EXPECT_NEAR(After(0.5f), 50, 1);
}

TEST_F(OfKitchenMotion, ForgottenPausesEndWithTheNextScene) {
    Motion->Hold(Slide());
    Pause().PauseBy(*this);
    EXPECT_EQ(After(0.5f), 0);
    Pause().Clear();
    EXPECT_NEAR(After(0.5f), 50, 1);
}

TEST_F(OfKitchenMotion, WhatIsLetGoRunsThroughPauses) {
    Motion->Hold(Slide());
    Pause().PauseBy(*this);
    Motion->LetGo();
    EXPECT_NEAR(After(0.5f), 50, 1);
}

TEST_F(OfKitchenMotion, FiguresAndSparksStandStillAsWell) {
    auto spark = std::make_shared<Engine::Sprite>();
    spark->Name = "spark";
    spark->Picture = Engine::Texture::Create("spark", 8, 8, Engine::Texture::Format::Color);
    spark->Size = {8, 8};
    spark->Pixels = {0, 0, 8, 8};
    Engine::Assets& assets = Engine::Assets::Current();
    assets.Add(spark);
    Engine::AssetFiles::AddText(assets, "guest.skeleton",
                                "bones\n  spark\nslots\n  spark\nskins\n  common\n    spark sprite=spark\n"
                                "animations\n  nod length=10\n    spark turn=[0:0 10:90]\n");
    Engine::AssetFiles::AddText(assets, "steam.particles",
                                "steam sprites=[spark] rate=10 length=10 life=10 loop=true\n");
    auto& figure = Object::Create("Figure", Plate)->Add<Engine::Skeleton>();
    figure.SetData(assets.Find<Engine::SkeletonData>("guest"));
    figure.Initialize(true);
    auto nod = figure.Play("nod");
    auto& steam = Object::Create("Steam", Plate)->Add<Engine::ParticleEffect>();
    steam.SetData(assets.Find<Engine::ParticleData>("steam"));
    steam.Play();

    Motion->HoldBelow(*Plate);
    After(1);
    const size_t sparks = steam.Count();
    EXPECT_NEAR(nod->Time(), 1, 0.01f);
    EXPECT_GT(sparks, 5u);
    Pause().PauseBy(*this);
    After(1);
    EXPECT_NEAR(nod->Time(), 1, 0.01f);
    EXPECT_EQ(steam.Count(), sparks);
    Pause().UnpauseBy(*this);
    After(1);
    EXPECT_NEAR(nod->Time(), 2, 0.01f);
    EXPECT_GT(steam.Count(), sparks);
}

static Engine::Task Wait(bool& over) {
    co_await KitchenSeconds(0.5f);
    over = true;
}

TEST_F(OfKitchenMotion, TasksWaitByTheKitchensClock) {
    bool over = false;
    Plate->Add<Engine::Skeleton>().Run(Wait(over));
    After(0.3f);
    Pause().PauseBy(*this);
    After(2);
    EXPECT_FALSE(over);
    Pause().UnpauseBy(*this);
    After(0.1f);
    EXPECT_FALSE(over);
    After(0.2f);
    EXPECT_TRUE(over);
}
