/*
 * Builds small restaurant rooms from text and checks how the things in them react when an
 * improvement changes its look. Each test opens a world, sets or saves looks through
 * ImprovementManager, advances the game by short frames and then reads the state of the named
 * objects. Views, cleaning effects, arrivals, animations and taps are covered. Timed checks stand
 * just before and just after the moment that the world's numbers set, so changing a duration in a
 * world means changing the Run calls too.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/skeleton/Skeleton.h"
#include "framework/events/EventManager.h"
#include "game/messages/WindowEvents.h"
#include "game/room/effects/ImprovementEffectsManager.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/room/items/RoomItemController.h"
#include "game/room/items/TapProvider.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Engine::Ref;

namespace {

struct OfRoomItems : RestaurantGame {
    // Adds the skeleton and the improvement list first and opens the room last, so that both are
    // there when the world's objects are made. All four animations of the pet last one second,
    // which the timings in the tests count on.
    void Open(std::string_view world) {
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "pet.skeleton",
                                    "bones\n  body\nslots\n  body\nskins\n  common\n"
                                    "animations\n  sleep length=1\n    body turn=[0:0 1:5]\n"
                                    "  wake length=1\n    body turn=[0:0 1:5]\n"
                                    "  play length=1\n    body turn=[0:0 1:5]\n"
                                    "  walk length=1\n    body turn=[0:0 1:5]\n");
        // Sofa has three variants, while Rug and Lamp have one each. The tap tests rely on this
        // difference.
        Configs = {{"Configs/Room/ImprovementsConfig_Daybreak.xml",
                    "<root><improvements>"
                    "<improvement name='Sofa'><variant name='default_0'/><variant name='default_1'/>"
                    "<variant name='premium_0' price='20'/></improvement>"
                    "<improvement name='Rug'><variant name='default_0'/></improvement>"
                    "<improvement name='Lamp'><variant name='default_0'/></improvement>"
                    "</improvements></root>"}};
        OpenRoom(world);
    }
    static ImprovementManager& Room() { return *ImprovementManager::Instance(); }
    static bool Shows(const std::string& name) { return Find(name)->IsActive(); }
    // Advances in frames of 0.02 s until the sum reaches the given time, so 0.9 s takes about 45
    // frames. The end can be a frame late, which is why checks keep well away from the exact
    // moment of a change.
    void Run(float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) Game.Frame(0.02f);
    }
};

TEST_F(OfRoomItems, ShowWhatEachLookHas) {
    Open(
        "Sofa + RoomItemController improvement=Sofa\n"
        "  Views + RoomItemMultiTransformView view=Views before=Sheet looks=[Blue Green] premium=[Gold]\n"
        "    Sheet\n    Blue\n    Green\n    Gold\n"
        "  Dust + RoomItemTransformView view=Dust");
    const std::vector<std::string> pictures{"Sheet", "Blue", "Green", "Gold", "Dust"};
    // The number after default_ or premium_ is the index into looks or premium: default_1 gives
    // Green. An index past the end (premium_1), a missing number or an unknown name falls back to
    // the Sheet. The empty look shows Dust too, and it is repeated last to prove that a look can
    // be taken away again.
    const std::pair<const char*, const char*> rows[] = {
        {"", "Sheet Dust "},     {"default_0", "Blue "}, {"default_1", "Green "}, {"premium_0", "Gold "},
        {"premium_1", "Sheet "}, {"default_", "Sheet "}, {"None", "Sheet "},      {"", "Sheet Dust "},
    };
    for (const auto& [look, expected] : rows) {
        Room().SetupImprovement("Sofa", look, false);
        std::string seen;
        for (const std::string& picture : pictures)
            if (Shows(picture)) seen += picture + " ";
        EXPECT_EQ(seen, expected) << look;
    }
}

TEST_F(OfRoomItems, AreCleanedBeforeTheirNewLookCanBeSeen) {
    // Cleaning runs for the look default_0 and hides the Rubbish through Away, which takes one
    // second.
    Open(
        "Rug + RoomItemController improvement=Rug\n"
        "  Cleaning + CleaningRoomEffect variant=default_0 hides=[Away]\n"
        "  Away + RoomItemHideAnimation time=1 sprites=[Rubbish]\n"
        "  Rubbish + SpriteRenderer\n"
        "  Cloth + RoomItemTransformView view=Cloth variant=default_0");
    bool isAllDone = false;
    Room().SetupImprovement("Rug", "default_0", true);
    auto effects = ImprovementEffectsManager::Instance();
    effects->GetCompleteEffectsPromise().Then([&] { isAllDone = true; });
    // After 0.8 s of the one-second fade the new cloth must still be hidden and the promise open.
    // After 1.2 s in all both are done.
    Run(0.8f);
    EXPECT_FALSE(Shows("Cloth") || isAllDone);
    Run(0.4f);
    EXPECT_TRUE(Shows("Cloth") && isAllDone);

    // The rug is set back to its uncleaned look while it is still being cleaned.
    Room().SetupImprovement("Rug", "", true);
    Room().SetupImprovement("Rug", "default_0", true);
    Run(0.3f);
    // The cleaning is 0.3 s old, so the Rubbish is partly faded. Setting the default has to bring
    // it back to full alpha instead of leaving it half transparent.
    Room().TrySetDefaultForLocations({Room().GetImprovementInfo("Rug")});
    EXPECT_FLOAT_EQ(Find("Rubbish")->Get<Engine::SpriteRenderer>()->GetColor().A, 1);
    // No frame runs between this call and the checks, so the return has to finish the look and end
    // the effect at once.
    Room().ReturnImprovementToState("Rug");
    EXPECT_TRUE(Shows("Cloth"));
    EXPECT_FALSE(effects->IsAnyEffectActive());
}

TEST_F(OfRoomItems, AreShownWhereTheyChange) {
    Open(
        "Eye + Camera + DefaultCamera\n"
        "Lamp + ImprovementPointer improvement=Lamp in_sight=Bulb\n"
        "  Bulb at=1200,500");
    const Ref<Engine::Camera> eye = Find("Eye")->Get<Engine::Camera>();
    std::optional<ScrollMoveTo> asked;
    Tarvik::EventManager::Subscribe<ScrollMoveTo>(
        Tarvik::EventManager::Action<ScrollMoveTo>([&asked](const ScrollMoveTo& e) { asked = e; }));
    // Two view sizes are tried because the limits below are shares of what the camera sees, not
    // fixed distances.
    for (const float size : {768.f, 500.f}) {
        eye->Size = size;
        Tarvik::EventManager::Fire(ScrollMoveToPointer{"Lamp", true});
        ASSERT_TRUE(asked);
        const Engine::Rect seen = eye->WorldRect();
        // The edge of the view is half its width from the centre, so staying under 0.4 keeps the
        // bulb inside with a tenth of the width to spare. The same goes for the height.
        EXPECT_LT(1200 - asked->X, seen.Width * 0.4f) << size;
        EXPECT_LT(500 - asked->Y, seen.Height * 0.4f) << size;
        EXPECT_GE(asked->X, 0) << "all of it, as far as it goes";
    }
}

TEST_F(OfRoomItems, LeaveOneByOneBeforeWhoeverSweeps) {
    // First and Second each hide one sprite, so the order can be read from two alphas. The Owner
    // stands outside the Floor and is away for as long as the Sweeper is there.
    Open(
        "Floor + RoomItemController improvement=Rug\n"
        "  Cleaning + CleaningRoomEffect variant=default_0 hides=[First Second] basic_animation=Sweeper"
        " away_meanwhile=Owner\n"
        "  Sweeper + Skeleton data=pet + SceneSkeletonWrapper\n"
        "  First + RoomItemHideAnimation time=0.5 sprites=[Dust]\n"
        "  Second + RoomItemHideAnimation wait=1 time=0.5 sprites=[Crate]\n"
        "  Dust + SpriteRenderer\n"
        "  Crate + SpriteRenderer\n"
        "Owner");
    const auto alpha = [](const char* name) {
        return Find(name)->Get<Engine::SpriteRenderer>()->GetColor().A;
    };
    Room().SetupImprovement("Rug", "default_0", true);
    EXPECT_TRUE(Shows("Sweeper") && !Shows("Owner"));
    // At 1.8 s the Dust has gone and the Crate hasn't begun to fade, yet the Sweeper has left
    // already: the sweeping doesn't wait for the last thing to be hidden. By 2.7 s the Crate has
    // gone as well.
    Run(1.8f);
    EXPECT_TRUE(Shows("Owner") && !Shows("Sweeper"));
    EXPECT_EQ(alpha("Dust"), 0);
    EXPECT_EQ(alpha("Crate"), 1);
    Run(0.9f);
    EXPECT_EQ(alpha("Crate"), 0);

    // A preview of the look ends the cleaning: the rubbish is gone, and the owner is back.
    Room().SetupImprovement("Rug", "", true);
    Room().SetupImprovement("Rug", "default_0", true);
    Run(0.3f);
    EXPECT_FALSE(Shows("Owner"));
    // The last argument is false here, unlike in the calls that start a cleaning. The checks
    // follow without a frame, so the cleaning has to jump to its end.
    Room().SetupImprovement("Rug", "default_0", false);
    EXPECT_TRUE(Shows("Owner"));
    EXPECT_EQ(alpha("Crate"), 0);
}

TEST_F(OfRoomItems, HoldNobodyUpWhileOthersHideThem) {
    // The rug's modifier depends on Lamp, which gets no look in this test. The cloth's change
    // animation must not keep the effects manager busy in that case, so nothing may be active a
    // second later.
    Open(
        "Rug + RoomItemController improvement=Rug + OtherImprovementsSetModifier improvements=[Lamp]\n"
        "  Cleaning + CleaningRoomEffect variant=default_0\n"
        "  Cloth + SpriteRenderer + SpriteWrapper + StateFadeAnimation MainRenderer=Cloth"
        " + RoomItemViewDefault view=Cloth change_animation=Cloth");
    Room().SetupImprovement("Rug", "default_0", true);
    Run(1);
    EXPECT_FALSE(ImprovementEffectsManager::Instance()->IsAnyEffectActive());
}

TEST_F(OfRoomItems, AreThereBeforeTheirGuests) {
    // Both looks name the same object, so a change from default_0 to default_1 keeps Seated in
    // place. The guest's own scale of 0.8 is the size that the arrival has to end with.
    Open(
        "Sofa + RoomItemController improvement=Sofa\n"
        "  Guests + RoomItemMultiTransformView view=Guests looks=[Seated Seated]\n"
        "    Seated + RoomItemArrival after=1\n"
        "      Guest scale=0.8");
    auto size = [] { return Find("Guest")->LocalScale().X; };
    Room().SetupImprovement("Sofa", "default_0", true);
    // The arrival starts after one second. At 0.9 s the guest still has no size, and at 1.5 s he
    // has all of it.
    Run(0.9f);
    EXPECT_FLOAT_EQ(size(), 0);
    Run(0.6f);
    EXPECT_FLOAT_EQ(size(), 0.8f);
    // The guest stays when the sofa's look changes, and has the full size when the arrival is interrupted.
    Room().SetupImprovement("Sofa", "default_1", true);
    EXPECT_FLOAT_EQ(size(), 0.8f);
    Room().SetupImprovement("Sofa", "", true);
    Room().SetupImprovement("Sofa", "default_0", true);
    // Only 0.2 s of the one-second wait have passed, so the guest has no size yet when the return
    // cuts the arrival short.
    Run(0.2f);
    Room().ReturnImprovementToState("Sofa");
    EXPECT_FLOAT_EQ(size(), 0.8f);
}

TEST_F(OfRoomItems, HaveGuestsWhoWalkInAndSitDown) {
    // The guest waits 0.5 s and then walks 2000 units a second to his place at 300. His negative X
    // scale mirrors him. Figure and Arm both sleep once he sits.
    Open(
        "Sofa + RoomItemController improvement=Sofa\n"
        "  Guests + RoomItemMultiTransformView view=Guests looks=[Seated Seated]\n"
        "    Seated + RoomItemArrival after=0.5 walks=2000\n"
        "      Guest at=300,0 scale=-0.8,0.8\n"
        "        Figure + Skeleton data=pet animation=sleep\n"
        "        Arm + Skeleton data=pet animation=sleep");
    const auto does = [] { return Find("Figure")->Get<Engine::Skeleton>()->State()->Current()->Name(); };
    const auto place = [] { return Find("Guest")->Position().X; };
    Room().SetupImprovement("Sofa", "default_0", true);
    // At 0.4 s he hasn't set out yet, so this is the starting point of the walk. It is kept
    // because the length of the way depends on the camera's view.
    Run(0.4f);
    const float door = place();
    EXPECT_GT(door, Engine::Camera::Main()->WorldRect().Right()) << "from behind the seat";
    EXPECT_EQ(does(), "walk");
    EXPECT_FALSE(Shows("Arm")) << "it would float over the table";
    Run(0.4f);
    EXPECT_LT(place(), door);
    Room().SetupImprovement("Sofa", "default_1", true);
    EXPECT_NE(place(), 300) << "another look of the seat stops nobody";
    // This is the time for the whole way; from 2300 it would be one second. He has been walking
    // for about 0.3 s already, so he surely arrives, and place() must then be exactly 300.
    Run((door - 300) / 2000);
    EXPECT_EQ(place(), 300);
    EXPECT_EQ(does(), "sleep");
    EXPECT_TRUE(Shows("Arm"));

    Room().SetupImprovement("Sofa", "", true);
    Room().SetupImprovement("Sofa", "default_0", true);
    // He has walked for about 0.2 s when the look is taken away. He has to be put on his place and
    // back to sleep, or the next arrival would start from a wrong position.
    Run(0.7f);
    Room().SetupImprovement("Sofa", "", true);
    EXPECT_EQ(place(), 300) << "the sofa was taken away from under him";
    EXPECT_EQ(does(), "sleep");
}

TEST_F(OfRoomItems, BringTheEveningLittleByLittle) {
    Open(
        "Sofa + RoomItemController improvement=Sofa\n"
        "  Dusk + RoomItemArrival after=1 fades=2\n"
        "    Sky + SpriteRenderer color=#ffffff80");
    auto alpha = [] { return Find("Sky")->Get<Engine::SpriteRenderer>()->GetColor().A; };
    // Read before the look is set, since the arrival drives the alpha from then on. The 80 at the
    // end of the colour makes it about 0.5, not 1.
    const float whole = alpha();
    Room().SetupImprovement("Sofa", "default_0", true);
    Run(0.9f);
    EXPECT_FLOAT_EQ(alpha(), 0);
    Run(1.1f);
    // Two seconds have passed: one of waiting and one of the two of fading. An even fade would be
    // near 0.25, and the bounds of about 0.1 and 0.4 leave room for another curve.
    EXPECT_TRUE(alpha() > 0.1f && alpha() < whole - 0.1f) << alpha();
    Room().ReturnImprovementToState("Sofa");
    EXPECT_FLOAT_EQ(alpha(), whole) << "it is evening already";
}

TEST_F(OfRoomItems, CanDependOnOthers) {
    struct {
        const char* Condition;
        // Whether the seat is shown when neither Rug nor Lamp has a look, when Rug alone has one,
        // and when both have.
        bool WithNone, WithRug, WithBoth;
    } rows[] = {
        {"needs=Any", false, true, true},
        {"needs=All", false, false, true},
        {"needs=OnlyOne", false, true, false},
        {"needs=All direction=Negative", true, true, false},
    };
    std::string world;
    // Each row gets its own controller and seat, numbered by the row, but all share the
    // improvement Sofa. One call therefore sets them all.
    for (size_t i = 0; i < std::size(rows); ++i)
        world +=
            "Sofa" + std::to_string(i) +
            " + RoomItemController improvement=Sofa + OtherImprovementsSetModifier improvements=[Rug Lamp] " +
            rows[i].Condition + "\n  Seat" + std::to_string(i) + " + RoomItemTransformView view=Seat" +
            std::to_string(i) + " variant=default_0\n";
    Open(world);
    // Takes the column to compare with as a pointer to member. The sofa's look is set anew each
    // time, so the seats needn't react to the saving of Rug or Lamp by themselves.
    auto check = [&](bool(std::remove_reference_t<decltype(rows[0])>::*when)) {
        Room().SetupImprovement("Sofa", "default_0", false);
        for (size_t i = 0; i < std::size(rows); ++i)
            EXPECT_EQ(Shows("Seat" + std::to_string(i)), rows[i].*when) << rows[i].Condition;
    };
    using Row = std::remove_reference_t<decltype(rows[0])>;
    check(&Row::WithNone);
    // Saved looks add up, so the checks have to run in the order none, Rug, both.
    Room().SaveImprovement("Rug", "default_0");
    check(&Row::WithRug);
    Room().SaveImprovement("Lamp", "default_0");
    check(&Row::WithBoth);
}

TEST_F(OfRoomItems, GoOnWithTheirAnimationWhoeverAsksAgain) {
    Open(
        "Sofa + RoomItemController improvement=Sofa\n"
        "  Pet + Skeleton data=pet + SceneSkeletonWrapper + RoomItemAnimationView view=Pet animations=["
        "{variant=default_0 animation=sleep} {variant=default_1 transition=wake animation=play}]");
    const Ref<SceneSkeletonWrapper> pet = Find("Pet")->Get<SceneSkeletonWrapper>();
    const auto playing = [&] { return pet->PlaybackState()->Current()->Name(); };
    Room().SetupImprovement("Sofa", "default_0", false);
    EXPECT_EQ(playing(), "sleep");
    Room().SetupImprovement("Sofa", "default_1", false);
    Run(0.5f);
    EXPECT_EQ(playing(), "wake");
    Room().SetupImprovement("Sofa", "default_1", false);  // the player taps the same look again
    // The second request comes 0.5 s into the one-second wake. Going on, it ends in time for play
    // at 1.2 s; started afresh, it would still be at 0.7 s of wake.
    Run(0.7f);
    EXPECT_EQ(playing(), "play");
}

// Rug and Sofa lie over each other, so that one fixed point on the screen hits both. The sofa has
// the higher priority and has to win once it has a look. Presses counts the long holds that the
// area reports.
struct OfRoomTaps : OfRoomItems {
    int Presses = 0;

    void SetUp() override {
        Open(
            "Eye + Camera depth=-1 layers=UI + DefaultCamera\n"
            "Area + BoxCollider size=2000,1000 + TapProvider ListenersRoot=Area\n"
            "  Rug + RoomItemController improvement=Rug + RoomItemTapListener + BoxCollider size=600,400\n"
            "    Cloth + RoomItemPunchEffect view=Cloth\n"
            "  Sofa + RoomItemController improvement=Sofa + RoomItemTapListener priority=9"
            " + BoxCollider size=300,200\n"
            "    Seat + RoomItemPunchEffect view=Seat");
        TapProvider* area = Find("Area")->Get<TapProvider>().Get();
        area->LongPointStartedEventBus.Subscribe(area, [this](const Engine::Vec3&) { ++Presses; });
    }
    float HopOf(const std::string& name) { return Find(name)->LocalPosition().Y; }
    // The extra frame at the end lets the game see the release before the test goes on.
    void Hold(float seconds) {
        Engine::Input::Current().Press({1365, 768});
        Run(seconds);
        Engine::Input::Current().Release();
        Game.Frame(0.02f);
    }
};

TEST_F(OfRoomTaps, ReachTheFirstThingThatIsThere) {
    Room().SaveImprovement("Rug", "default_0");
    Hold(0.04f);
    Run(0.1f);
    EXPECT_GT(HopOf("Cloth"), 1) << "the sofa in front has not come yet";
    EXPECT_EQ(HopOf("Seat"), 0);
    // Lets the cloth's hop end. Otherwise the check for zero below couldn't tell an old hop from a
    // new one.
    Run(1);
    Room().SaveImprovement("Sofa", "default_0");
    Hold(0.04f);
    Run(0.1f);
    EXPECT_EQ(HopOf("Cloth"), 0);
    EXPECT_GT(HopOf("Seat"), 1);
}

TEST_F(OfRoomTaps, AreHeldToChangeALook) {
    Room().SaveImprovement("Rug", "default_0");
    // Half a second is long enough for a hold, as the sofa shows below, but Rug has a single
    // variant to choose from.
    Hold(0.5f);
    EXPECT_EQ(Presses, 0) << "a rug is a rug";
    Room().SaveImprovement("Sofa", "default_0");
    Hold(0.1f);
    EXPECT_EQ(Presses, 0) << "too short";
    Hold(0.5f);
    EXPECT_EQ(Presses, 1);
    // With the lock set, the same hold that counted a moment ago must leave the count at 1.
    Find("Sofa")->Get<RoomItemTapListener>()->LongClickLocked = true;
    Hold(0.5f);
    EXPECT_EQ(Presses, 1);
}

}  // namespace
