#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/assets/Template.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/time/Clock.h"
#include "game/app/GameTypes.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/visitors/VisitorController.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;
using Engine::Object;
using Engine::Ref;

namespace {

// A seat on the left, and a guest whose moods can be told by the length of their animations.
struct OfWalk : testing::Test {
    TempFolder Folder;
    Engine::Runtime Game{{.Headless = true, .DataFolder = Folder.Path}};
    std::shared_ptr<const Engine::Template> Guest;
    PoolVisitorView* Pool = nullptr;
    VisitorController* Seat = nullptr;

    void SetUp() override {
        RegisterGameTypes();
        GameState::TryCreate();
        auto add = [](const char* name, const char* text) {
            Engine::AssetFiles::AddText(Engine::Assets::Current(), name, text);
        };
        add("moods.skeleton",
            "bones\n  body\nslots\n  body\nanimations\n  idle length=1\n  wait length=2\n  angry length=3\n"
            "  happy length=4\n  sulk length=5\n");
        add("Guest.template",
            "Guest + VisitorViewPoolItem + VisitorView\n  Figure + Skeleton data=moods + "
            "SceneSkeletonWrapper\n");
        Guest = Engine::Assets::Current().Find<Engine::Template>("Guest");
        Pool = &Object::Create("guests")->Add<PoolVisitorView>();
        Pool->Initialize(Guest->Get<VisitorViewPoolItem>(), 0);
        Seat = &Object::Create("seat")->Add<VisitorController>();
        Seat->Left = true;
    }
    void Run(float seconds) {
        for (float end = Engine::Clock::Current().Now() + seconds; Engine::Clock::Current().Now() < end;)
            Game.Frame(0.02f);
    }
    std::vector<Ref<VisitorView>> Seen() {  // the visible guests, with the leaving ones at the end
        return Seat->Owner().AllBelow<VisitorView>(Engine::Inactive::Skip);
    }
    static float PlaceOf(const Ref<VisitorView>& guest) { return guest->Owner().Position().X; }
    static std::string Mood(const Ref<VisitorView>& guest) {
        const char* names[] = {"", "idle", "wait", "angry", "happy"};
        return names[std::lround(guest->Animation()->GetMaxTime())];
    }
};

}  // namespace

TEST_F(OfWalk, AGuestWalksInAndThroughToTheOtherSide) {
    Engine::Promise<> arrived = Seat->SpawnVisitor(*Pool, false);
    Run(1.5f);
    ASSERT_EQ(Seen().size(), 1u);
    const Ref<VisitorView> guest = Seen()[0];
    EXPECT_NEAR(PlaceOf(guest), -850, 30);
    EXPECT_TRUE(arrived.IsPending());

    PauseController::Instance()->PauseBy(*this->Seat);
    Run(5);
    EXPECT_NEAR(PlaceOf(guest), -850, 30) << "the game is paused";
    PauseController::Instance()->UnpauseBy(*this->Seat);
    Run(1.6f);
    EXPECT_FALSE(arrived.IsPending());
    EXPECT_EQ(PlaceOf(guest), 0);

    Seat->ReturnBack();
    EXPECT_FALSE(Seat->HasVisitor());
    Run(1.5f + 1.5f);
    EXPECT_NEAR(PlaceOf(guest), 1500, 60);
    Run(1.6f);
    EXPECT_FALSE(guest->Owner().IsActive());
    EXPECT_EQ(guest->Owner().Parent().Get(), &Pool->Owner());
}

TEST_F(OfWalk, TheNextOnesComeWhileOthersStillLeave) {
    const auto countMovers = [&] {
        return std::ranges::count_if(Seat->Owner().Children(),
                                     [](const auto& child) { return child->Name() == "[ComeOutMover]"; });
    };
    for (int i = 0; i < 2; ++i) {
        Seat->SpawnVisitor(*Pool, true);
        Run(0.1f);
        EXPECT_EQ(PlaceOf(Seen().front()), 0) << "forced, he is there at once";
        Seat->ReturnBack();
        Seat->PauseWalkAnimation();
    }
    EXPECT_EQ(countMovers(), 2) << "one who pauses on his way keeps his mover";
    Seat->ResumeWalkAnimation();
    Run(5);
    EXPECT_TRUE(Seen().empty());
    Seat->SpawnVisitor(*Pool, true);
    Seat->ReturnBack();
    EXPECT_EQ(countMovers(), 2);
}

TEST_F(OfWalk, WhoLeavesMakesWayForTheNextOne) {
    Seat->WalkDuration = 1.4f;  // as at the counters
    Seat->SpawnVisitor(*Pool, true);
    Run(0.1f);
    Seat->ReturnBack();
    Engine::Promise<> arrived = Seat->SpawnVisitor(*Pool, false);
    float nearest = 1000;
    while (arrived.IsPending()) {
        Run(0.02f);
        if (Seen().size() == 2)
            nearest = std::min(nearest, std::abs(PlaceOf(Seen()[0]) - PlaceOf(Seen()[1])));
    }
    EXPECT_GT(nearest, 330) << "they don't touch";
}

TEST_F(OfWalk, WhoTakesTheSeatOfOneStillComingBeginsAtTheSide) {
    Seat->SpawnVisitor(*Pool, false);
    Run(1);
    Seat->SpawnVisitor(*Pool, false);
    Run(0.1f);
    ASSERT_EQ(Seen().size(), 1u);
    EXPECT_LT(PlaceOf(Seen()[0]), -1500);
}

TEST_F(OfWalk, AMoodPassesAndTheSameOneDoesNotBeginAnew) {
    Seat->SpawnVisitor(*Pool, true);
    Run(0.1f);
    const Ref<VisitorView> guest = Seen().at(0);
    EXPECT_EQ(Mood(guest), "idle");
    guest->ShowEmotion(VisitorEmotionType::wait, true);
    Run(1.5f);
    guest->ShowEmotion(VisitorEmotionType::wait, false);
    EXPECT_EQ(guest->Animation()->Owner().LocalScale().X, -1);
    Run(0.4f);
    EXPECT_EQ(Mood(guest), "wait");
    Run(0.2f);
    EXPECT_EQ(Mood(guest), "idle");

    guest->ShowEmotion(VisitorEmotionType::angry, true);
    guest->ShowEmotion(VisitorEmotionType::idle, true);
    EXPECT_EQ(Mood(guest), "idle");
    guest->ShowEmotion(VisitorEmotionType::happy, true);
    PauseController::Instance()->PauseBy(*Seat);
    Run(5);
    EXPECT_EQ(Mood(guest), "happy") << "the game is paused";
}

TEST_F(OfWalk, WhoGoesUnservedSulksUntilHeComesAgain) {
    Seat->SpawnVisitor(*Pool, true);
    Run(0.1f);
    const Ref<VisitorView> guest = Seen().at(0);
    guest->ShowEmotion(VisitorEmotionType::angry, true);
    Seat->Sulk();
    Seat->ReturnBack();
    const auto sulks = [&] { return guest->Animation()->GetCurrentTime(1) >= 0; };
    Run(4);
    EXPECT_TRUE(sulks());
    Run(2);
    Seat->SpawnVisitor(*Pool, true);
    Run(0.1f);
    ASSERT_EQ(Seen().at(0), guest);
    EXPECT_FALSE(sulks());
    EXPECT_EQ(Mood(guest), "idle");
}
