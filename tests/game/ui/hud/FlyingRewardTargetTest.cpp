/*
 * Flies a coin from a scene object's spot on the screen to a reward target in the HUD, checking
 * where it starts, that its arrival counts once, and that the target may vanish in mid-flight.
 */
#include "game/ui/hud/FlyingRewardTarget.h"

#include "tests/support/UiScreen.h"

using namespace Zadodir;
using Engine::Ref;
using Engine::Sequence;

namespace {
struct OfFlyingRewardTarget : UiScreen {};

struct Purse final : FlyingRewardTarget {
    int Received = 0;
    RewardItemType Type() const override { return RewardItemType::Currency; }
    void OnFlyingItemAcquired() override { ++Received; }
};
}  // namespace

TEST_F(OfFlyingRewardTarget, AnItemOfTheSceneFliesThere) {
    Engine::Camera& world = Engine::Object::Create("world")->Add<Engine::Camera>();
    world.IsMain = true;
    world.Size = 384;  // shows everything at twice its size
    world.Owner().SetPosition({5000, 0});
    Ref<Engine::Object> guest = Engine::Object::Create("guest");
    guest->SetPosition({5100, 50});
    Ref<Engine::Object> coin = Place("coin", nullptr, {}, {50, 50});
    Ref<Purse> purse = &Place("purse", nullptr, {-600, 500}, {50, 50})->Add<Purse>();
    purse->RewardTarget = &purse->Owner();

    Sequence seq = Sequence::New();
    purse->Attract(seq, coin, guest);
    // The guest is (100, 50) away from the camera, which doubles that to (200, 100) on the sheet.
    EXPECT_EQ(coin->AnchoredPosition(), Engine::Vec2(200, 100));
    Frames(29);
    EXPECT_TRUE(coin->IsActive());
    EXPECT_NEAR(coin->AnchoredPosition().X, -600, 20);
    EXPECT_NEAR(coin->AnchoredPosition().Y, 500, 20);
    Frames(3);
    EXPECT_FALSE(coin->IsActive());
    EXPECT_EQ(purse->Received, 1);

    // The target dies right after this flight starts, so 60 frames, more than the first flight
    // took, have to pass with nobody there to receive the coin.
    purse->Attract(Sequence::New(), coin, guest);
    purse->Owner().Destroy();
    Frames(60);
}
