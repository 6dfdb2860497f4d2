/*
 * Throws food away and checks that the trash can rises, stays up for a while and sinks again, with
 * its lid opening and closing. Open builds the bin and its two lid animations. Most tests drive it
 * by event through ThrowAway; one calls show and hide directly.
 */
#include "game/kitchen/places/TrashCan.h"

#include "framework/events/EventManager.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/places/FoodPlace.h"
#include "game/messages/KitchenEvents.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

struct OfTrashCan : RestaurantGame {
    Engine::Ref<TrashCan> Bin;

    void SetUp() override { Open(); }
    // Kept apart from SetUp so that a derived fixture can add its configs before the kitchen
    // opens.
    void Open() {
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "bin.animator",
                                    "trash_open length=0.4\n  Lid turn=[0:0 0.4:70]\n"
                                    "trash_close length=0.4\n  Lid turn=[0:70 0.4:0]\n");
        OpenKitchen(
            "Bin at=100,-900 + TrashCan show=0,200\n"
            "  FoodTarget\n"
            "  Can + Animator data=bin\n"
            "    Lid");
        Bin = Find("Bin")->Get<TrashCan>();
    }
    static void ThrowAway() { Tarvik::EventManager::Fire(Kitchen_TrashFood{}); }
    // Measures the Can, the part that moves. It rests at -900 and rises by the 200 given in show,
    // to -700.
    float Height() { return Bin->Can->Owner().Position().Y; }
};

}  // namespace

TEST_F(OfTrashCan, PopsOutUntilNothingMoreIsThrownAway) {
    EXPECT_NEAR(Height(), -900, 0.1f);
    EXPECT_NEAR(Find("Bin/FoodTarget")->Position().Y, -700, 0.1f) << "food flies to where it will be seen";
    ThrowAway();
    Run(0.6f);
    EXPECT_NEAR(Height(), -700, 0.1f);
    ThrowAway();
    // 1.2 s after the first throw the can is still up, because the second one restarted its time.
    // A further second without a throw lets it sink.
    Run(0.6f);
    EXPECT_NEAR(Height(), -700, 0.1f) << "the second time counts anew";
    Run(1);
    EXPECT_NEAR(Height(), -900, 0.1f);
}

TEST_F(OfTrashCan, StandsStillWithTheGame) {
    ThrowAway();
    Run(0.1f);
    const float height = Height(), lid = Find("Bin/Can/Lid")->Rotation();
    PauseController::Instance()->PauseBy(*this);
    Run(2);
    EXPECT_EQ(Height(), height);
    EXPECT_EQ(Find("Bin/Can/Lid")->Rotation(), lid);
    PauseController::Instance()->UnpauseBy(*this);
    Run(0.4f);
    EXPECT_NEAR(Height(), -700, 0.1f);
}

TEST_F(OfTrashCan, ItsLidTurnsBackOnItsWayDown) {
    Bin->ShowTrashcan();
    Run(0.5f);
    Bin->HideTrashcan();
    Run(0.1f);
    const float before = Find("Bin/Can/Lid")->Rotation();
    // Called while the lid is still turning back. The opening animation must go on from the
    // matching angle instead of jumping to a closed lid.
    Bin->ShowTrashcan();
    EXPECT_EQ(Bin->Can->State(), "trash_open");
    EXPECT_GT(Bin->Can->Progress(), 0.4f) << "it is still nearly open";
    Run(0.1f);
    EXPECT_GT(before, 40);
    // Turns progress in closing into progress in opening: a lid that has just begun to close is
    // fully open.
    EXPECT_EQ(TrashCan::GetOpenAnimNormalizedTime(0), 1);
    EXPECT_FLOAT_EQ(TrashCan::GetOpenAnimNormalizedTime(1), 0.0732f);
}

// The same bin in a level whose target has a trash limit.
struct OfStrictKitchen : OfTrashCan {
    void SetUp() override {
        Configs.push_back({"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
                           "<root><kitchen name='Daybreak'><levels><level wait='30s' spawn='5s'>"
                           "<target type='dish' count='1'><limit type='trash'/></target>"
                           "<orders><order><alias value='Dish'/></order></orders>"
                           "</level></levels></kitchen></root>"});
        Open();
    }
};

TEST_F(OfStrictKitchen, ThereIsNoBinWhereThrowingAwayLosesTheLevel) {
    Engine::Ref<Engine::Object> place = Engine::Object::Create("Place");
    // 0.4 s would be enough to see the can on its way up.
    Tarvik::EventManager::Fire(Kitchen_TrashFood{&place->Add<FoodPlace>()});
    Run(0.4f);
    EXPECT_NEAR(Height(), -900, 0.1f);
}
