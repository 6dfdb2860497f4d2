#include "engine/animation/Animator.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/Console.h"
#include "engine/ui/Image.h"

using namespace Engine;

namespace {

struct OfAnimator : testing::Test {
    Runtime Game{{.Headless = true}};
    ConsoleCapture Console;
    Ref<Object> Chest;

    void SetUp() override {
        for (const char* name : {"flame-1", "flame-2"}) {
            auto sprite = std::make_shared<Sprite>();
            sprite->Name = name;
            Assets::Current().Add(sprite);
        }
        AssetFiles::AddText(Assets::Current(), "chest.animator", R"(
open
  self  scale=[0:1 1:2:Linear]
  Lid   turn=[0:0 0.5:90:Linear] move=[0:0 1:10,0:Linear] alpha=[0:1 1:0:Linear] active=[0:false 0.25:true]
burn  loop=true length=0.4
  Lid  sprite=[0:flame-1 0.2:flame-2]
)");
        AssetFiles::AddText(Assets::Current(), "Chest.template", R"(
Chest scale=2 + Animator data=chest
  Lid  at=5,0 turn=10 + Image color=#ffffff80
)");
        Chest = Assets::Current().Find<Template>("Chest")->Copy();
    }
};

}  // namespace

TEST_F(OfAnimator, PlaysStatesOnTopOfWhatTheObjectsWere) {
    Ref<Animator> animator = Chest->Get<Animator>();
    Ref<Object> lid = Chest->Child(0);
    animator->Play("open");
    Game.Frame(0.2f);
    EXPECT_FALSE(lid->IsActive());
    Game.Frame(0.3f);
    EXPECT_TRUE(lid->IsActive());
    EXPECT_EQ(Chest->LocalScale(), Vec3(3, 3, 2));
    EXPECT_NEAR(lid->LocalRotation().Z, 100, 1e-3f);
    EXPECT_NEAR(lid->LocalPosition().X, 10, 1e-3f);
    EXPECT_NEAR(lid->Get<Image>()->GetColor().A, 0.25f, 0.01f);
    EXPECT_FLOAT_EQ(animator->Progress(), 0.5f);

    animator->SetEnabled(false);
    Game.Frame(1);
    EXPECT_EQ(Chest->LocalScale(), Vec3(3, 3, 2)) << "it holds its pose";
    animator->SetEnabled(true);
    Game.Frame(5);
    EXPECT_EQ(animator->State(), "open");
    EXPECT_EQ(animator->Progress(), 1);
    animator->Play("open", 0.25f);
    Game.Frame(0);
    EXPECT_EQ(Chest->LocalScale(), Vec3(2.5f, 2.5f, 2)) << "on top of the first look, not the last";

    animator->Play("burn");
    Game.Frame(0.7f);
    EXPECT_EQ(lid->Get<Image>()->GetSprite()->Name, "flame-2");
    EXPECT_NEAR(animator->Progress(), 0.75f, 1e-3f);
    animator->Play("close");
    EXPECT_TRUE(Console.Has("no state \"close\""));
    EXPECT_EQ(animator->State(), "burn");
    animator->Stop();
    EXPECT_EQ(animator->State(), "");
}
