/*
 * Runs three widget effects for a counted number of frames, at 60 a second, and checks them on the
 * way and at the end. The punch and the fade are also interrupted, to show that a new start
 * doesn't build on a half-finished state.
 */
#include "game/ui/widgets/Effects.h"

#include "engine/ui/CanvasGroup.h"
#include "tests/support/ScriptedRandom.h"
#include "tests/support/UiScreen.h"

using namespace Zadodir;
using Engine::Ref;

using OfEffects = UiScreen;

TEST_F(OfEffects, APunchEndsWhereItBeganHoweverOften) {
    Ref<Engine::Object> item = Place("item", nullptr, {}, {100, 100}),
                        other = Place("other", nullptr, {}, {9, 9});
    item->SetLocalScale({1, 2, 1});
    ItemPunchEffect& punch = item->Add<ItemPunchEffect>();
    ItemPunchEffect& echo = other->Add<ItemPunchEffect>();
    punch.TargetPivot = item;
    echo.TargetPivot = other;
    // Playing punch plays echo with it. Both objects start from the same place, so one ground
    // serves for both.
    punch.OtherEffects = {&echo};
    const float ground = item->Position().Y;
    punch.Play();
    Frames(12);
    EXPECT_NEAR(item->Position().Y, ground + 30, 1);
    EXPECT_GT(other->Position().Y, ground + 20);
    punch.Play();
    EXPECT_EQ(item->Position().Y, ground) << "the first one jumps to its end";
    Frames(24);
    // The punch scales the item's own size: 0.95 * 2 = 1.9, and 2 again at the end.
    EXPECT_NEAR(item->LocalScale().Y, 1.9f, 0.02f);
    Frames(20);
    EXPECT_EQ(item->Position().Y, ground);
    EXPECT_EQ(item->LocalScale().Y, 2);
}

TEST_F(OfEffects, SomeThingsTurnForEver) {
    // The first draw gives the middle of 20 to 40, the second a start at 90 degrees. In 14 seconds
    // that makes 30 * 14 = 420 degrees, so the star reads 90 + 420 - 360 = 150.
    ScriptedRandom random{0.5, 0.75};
    Ref<Engine::Object> star = Place("star", nullptr, {}, {100, 100});
    ConstantRotation& turn = star->Add<ConstantRotation>();
    turn.Speed = {20, 40};
    turn.RandomizeInitRotation = true;
    Frames(60 * 14 + 1);  // at 30 degrees a second
    EXPECT_NEAR(star->Rotation(), 90 + 60, 1) << "a turn and a sixth from where it began";
}

TEST_F(OfEffects, AFadeBeginsFromItsOwnStart) {
    Ref<Engine::Object> panel = Place("panel", nullptr, {}, {100, 100});
    Engine::CanvasGroup& group = panel->Add<Engine::CanvasGroup>();
    FadeImage& fade = panel->Add<FadeImage>();
    fade.Show();
    EXPECT_EQ(group.Alpha(), 0);
    Frames(12);
    fade.Hide();
    // Hide starts from full alpha, whatever the fade-in had reached.
    EXPECT_EQ(group.Alpha(), 1);
    Frames(12);
    EXPECT_LT(group.Alpha(), 0.9f);
    Frames(20);
    EXPECT_EQ(group.Alpha(), 0);
}
