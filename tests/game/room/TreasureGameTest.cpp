/*
 * Checks the steps of a treasure game's animated parts by reading which animation each shows and
 * at what time. The parts share one skeleton and the same two steps, and differ in whether and how
 * they leave at the end.
 */
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/skeleton/SkeletonState.h"
#include "game/room/effects/TreasureGameViewController.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

struct OfTreasure : RestaurantGame {
    void SetUp() override {
        BeginRestaurant();
        // The lengths differ, 1 s for dig and 2 s for open, so the time alone tells whether an
        // animation stands at its end.
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "sand.skeleton",
                                    "bones\n  root\nslots\n  root show=none\nanimations\n"
                                    "  dig length=1\n    root turn=[0:0 1:90]\n"
                                    "  open length=2\n    root turn=[0:0 2:90]\n");
        const std::string moves =
            " + Skeleton data=sand animation=dig loop=false + SceneSkeletonWrapper"
            " + TreasureGameAnimation steps=[{animation=dig} {animation=open}] ";
        // Chest stays, Sand leaves by playing dig, and Cross leaves without an animation.
        OpenRoom("Chest" + moves + "Animation=Chest\n" +  //
                 "Sand" + moves + "Animation=Sand leaves=true leaving=dig\n" + "Cross" + moves +
                 "Animation=Cross leaves=true");
    }
    static TreasureGameAnimation& Part(const char* name) { return *Find(name)->Get<TreasureGameAnimation>(); }
    // Gives the animation and its time with one decimal, as in "open 0.5", or "gone" for an
    // inactive object.
    static std::string Shows(const char* name) {
        if (!Find(name)->IsActive()) return "gone";
        const auto wrapper = Find(name)->Get<SceneSkeletonWrapper>();
        return wrapper->PlaybackState()->Current(0)->Name() +
               Engine::Format(" {0:0.0}", wrapper->GetCurrentTime());
    }
};

TEST_F(OfTreasure, MovesWithEachTapAndStaysAsItWasFound) {
    Part("Chest").SetupStartState();
    Game.Frame(0.5f);
    EXPECT_EQ(Shows("Chest"), "dig 0.0") << "nobody digs yet";
    Part("Chest").PlayStepAnimation(1);
    Game.Frame(0.5f);
    EXPECT_EQ(Shows("Chest"), "open 0.5");
    // Steps count from 0, so 0 and 1 are valid here. A number outside changes nothing, not even
    // the time.
    for (const int beyond : {-1, 2}) Part("Chest").PlayStepAnimation(beyond);
    EXPECT_EQ(Shows("Chest"), "open 0.5");

    // Completed at once, Chest stands at the end of its last step and Sand at the end of its
    // leaving. Cross has nothing to play and is switched off.
    for (const char* name : {"Chest", "Sand", "Cross"}) Part(name).SetupCompleteState(true);
    EXPECT_EQ(Shows("Chest") + ", " + Shows("Sand") + ", " + Shows("Cross"), "open 2.0, dig 1.0, gone");
    // Without the jump to the end, the last step starts from 0 and plays on.
    Part("Chest").SetupCompleteState(false);
    EXPECT_EQ(Shows("Chest"), "open 0.0") << "before the player's eyes";
}

}  // namespace
