/*
 * Checks the skeleton format and its playback by what is finally drawn. The fixture loads a small
 * skeleton from text, puts a Skeleton on an object and moves time on with Game.Frame; the tests
 * then read positions and pictures from the geometry. A PlayedAnimation belongs to the View's
 * State, which also keeps the skin, the queue and the Completed listeners. The State exists only
 * after Play or Initialize, so listeners have to be added after that.
 */
#include "engine/skeleton/Skeleton.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Console.h"

using namespace Engine;

namespace {

// Indentation makes the tree, and "at" counts from the parent: the head stands at 10 + 100 = 110
// and the mouth's picture at 130. The names list makes one skin per name, with "$" replaced by it,
// and the later "singer" block adds to the skin already made. That gives four skins: common,
// farmer, singer and understudy.
constexpr const char* Guest = R"(
bones
  hips
    body  at=0,10
      head  at=0,100
slots
  body
  head
  mouth  bone=head show=smile
skins
  common
    mouth
      smile  sprite=smile at=0,20
      grin   sprite=grin at=0,20
  guests  names=[farmer singer]
    body  sprite=body-$
    head  sprite=head-$
  singer
    mouth
      smile  sprite=grin
  understudy  like=singer
    head  sprite=head-farmer
animations
  nod  length=1
    head   turn=[0:0 0.5:90:Linear 1:0:Linear]
    mouth  show=[0:smile 0.5:grin]
    body   move=[0:0 0.25:8,0:Linear 0.5:0:Linear] repeat=true
  hop
    hips  move=[0:0 0.5:0,40]
    head  order=[0:0 0.25:-1]
  bow  like=nod
)";

struct OfSkeleton : testing::Test, Referable {
    // Declared first, so the game is built before the objects below and outlives them.
    Runtime Game{{.Headless = true}};
    ConsoleCapture Console;
    Ref<Object> Home = Object::Create("guest");
    Ref<Skeleton> View;
    std::string Heard;

    void SetUp() override {
        // Gives every texture its own height, from 11 for "smile" to 16 for "head-singer", by
        // which Seen tells later which sprite is drawn.
        int height = 10;
        for (const char* name :
             {"smile", "grin", "body-farmer", "head-farmer", "body-singer", "head-singer"}) {
            auto sprite = std::make_shared<Sprite>();
            sprite->Name = name;
            sprite->Picture = Texture::Create(name, 10, ++height, Texture::Format::Color);
            sprite->Size = {10, 10};
            sprite->Pixels = {0, 0, 10, 10};
            Assets::Current().Add(sprite);
        }
        AssetFiles::AddText(Assets::Current(), "guest.skeleton", Guest);
        View = &Home->Add<Skeleton>();
        View->SetData(Assets::Current().Find<SkeletonData>("guest"));
        ASSERT_TRUE(View->Data()) << Console.Lines().front().Text;
    }
    // The middle of sprite `n`, counted from 0 at the back.
    Vec2 Middle(size_t n) {
        // Each picture has four corners in a row, and their mean is its middle, however it is
        // turned or mirrored.
        Vec2 sum;
        for (size_t i = 0; i < 4; ++i) sum += View->GetGeometry().Vertices[n * 4 + i].Position;
        return sum / 4;
    }
    int Seen(size_t n) { return View->GetGeometry().Parts[n].Picture->Height(); }
    // Needs a State, so it may only be called after Play or Initialize, and again after a rebuild.
    void Listen() {
        View->State()->Completed.Add(
            {this, [this](PlayedAnimation& played) { Heard += played.Name() + " "; }});
    }
};

}  // namespace

TEST_F(OfSkeleton, KnowsItsAnimationsAndSkinsInOrder) {
    const SkeletonData& data = *View->Data();
    EXPECT_EQ(Console.Lines().size(), 0u);
    ASSERT_EQ(data.Animations.size(), 3u);
    EXPECT_EQ(data.Animations[1].Name, "hop");
    // "hop" states no length and ends with its last key, at 0.5; "bow" takes its length of 1 from
    // "nod".
    EXPECT_EQ(data.Animations[1].Length, 0.5f);
    EXPECT_EQ(data.Animations[2].Length, 1);
    ASSERT_EQ(data.Skins.size(), 4u);
    EXPECT_EQ(data.Skins[2].Name, "singer");
}

TEST_F(OfSkeleton, CompletesOnceOrAtEveryLoopAndHoldsItsLastFrame) {
    EXPECT_FALSE(View->State()) << "it was added without data";
    Ref<PlayedAnimation> hop = View->Play("hop");
    Listen();
    Game.Frame(0.25f);
    EXPECT_FLOAT_EQ(hop->Time(), 0.25f);
    EXPECT_EQ(Heard, "");
    // Goes far beyond the end at 0.5. The end is told once, and the further step of 1 tells
    // nothing more.
    Game.Frame(2);
    Game.Frame(1);
    EXPECT_EQ(Heard, "hop ");
    EXPECT_EQ(View->State()->Current(), hop);
    EXPECT_EQ(hop->Time(), hop->End());

    View->Play("nod", true);
    // Playing another one on the same track ends "hop", and the reference to it becomes empty.
    EXPECT_FALSE(hop);
    Heard.clear();
    // 2.5 s of an animation of 1 s pass its end twice and stop at 0.5 in the third loop.
    Game.Frame(2.5f);
    EXPECT_EQ(Heard, "nod nod ");
    EXPECT_FLOAT_EQ(View->State()->Current()->Time(), 0.5f);
    EXPECT_FALSE(View->State()->Current(3));
}

TEST_F(OfSkeleton, QueuesAfterTheEndOrThePresentLoop) {
    View->Play("hop");
    Listen();
    View->State()->Queue("nod", true);
    // The delay counts from the end of the loop that "nod" is in: "bow" is due once "nod" has
    // played 1 + 0.25 s.
    View->State()->Queue("bow", false, 0, 0.25f);
    // "hop" takes 0.5 of the 0.75 s, and "nod" gets the remaining 0.25.
    Game.Frame(0.75f);
    EXPECT_EQ(View->State()->Current()->Name(), "nod");
    EXPECT_FLOAT_EQ(View->State()->Current()->Time(), 0.25f) << "nothing is lost between the two";
    // Brings "nod" to 1.125, just before the 1.25 at which "bow" is due; the next step passes it.
    Game.Frame(0.75f + 0.125f);
    EXPECT_EQ(View->State()->Current()->Name(), "nod");
    Game.Frame(0.25f);
    EXPECT_EQ(View->State()->Current()->Name(), "bow");
    EXPECT_EQ(Heard, "hop nod ");
}

TEST_F(OfSkeleton, PosesBonesSlotsAndSkins) {
    // The texture heights given in SetUp, in the same order.
    enum { Smile = 11, Grin, FarmerBody, FarmerHead, SingerBody, SingerHead };
    Home->SetPosition({1000, 0});
    // Mirrors the figure, so moves and turns go the other way along X.
    Home->SetLocalScale({-1, 1, 1});
    View->Initialize(true);
    View->State()->SetSkin("farmer");
    EXPECT_EQ(Middle(1), Vec2(1000, 110));
    EXPECT_EQ(Middle(2), Vec2(1000, 130));
    EXPECT_EQ(Seen(1), FarmerHead);

    View->Play("nod");
    Game.Frame(0.25f);  // turns the head by 45 degrees, and moves the body aside
    // The mouth's picture sits 20 above the head's bone. Turned by 45 degrees it lies 20 *
    // sqrt(0.5), about 14.14, aside and as much above. The body's move by 8 becomes 1000 - 8 = 992
    // in the mirrored figure.
    const float side = 20 * std::sqrt(0.5f);
    EXPECT_NEAR(Middle(1).X, 992, 1e-3f);
    EXPECT_NEAR(Middle(2).X, 992 + side, 1e-3f) << "mirrored";
    EXPECT_NEAR(Middle(2).Y, 110 + side, 1e-3f);
    EXPECT_EQ(Seen(2), Smile);
    // Now at 0.75. The body's keys span 0.5 and repeat, so they are at 0.25 again, while the mouth
    // has shown "grin" since 0.5.
    Game.Frame(0.5f);
    EXPECT_NEAR(Middle(1).X, 992, 1e-3f) << "the body's own move repeats";
    EXPECT_EQ(Seen(2), Grin);

    View->State()->SetSkin("singer");
    EXPECT_EQ(Seen(1), SingerHead) << "at once";
    View->State()->SetSkin("understudy");
    EXPECT_EQ(Seen(0), SingerBody) << "like the model";
    EXPECT_EQ(Seen(1), FarmerHead) << "but for its own";
    View->State()->SetSkin("singer");
    // Ends the animations without touching what they last set; only ResetSlots puts the slots back
    // to how they began.
    View->State()->Clear();
    EXPECT_EQ(Seen(2), Grin) << "the pose stays";
    View->State()->ResetSlots();
    EXPECT_EQ(View->GetGeometry().Parts.size(), 3u);

    View->Play("hop");
    Game.Frame(0.5f);
    // The order key at 0.25 moves the head one place back, so it is now picture 0, and the hips
    // have lifted it from 110 to 150.
    EXPECT_EQ(Seen(0), SingerHead) << "behind the body now";
    EXPECT_NEAR(Middle(0).Y, 150, 1e-3f);
}

TEST_F(OfSkeleton, TurnsABallWhoseOutlineStays) {
    enum { Head = 12, Mouth = 11 };
    // The ball is 20 wide and high to each side, so a look of 0.5 moves the mouth by 10. The
    // head's own picture carries the outline and doesn't move with the look. The skin "tall"
    // changes a bone, not only pictures.
    AssetFiles::AddText(Assets::Current(), "ball.skeleton", R"(
bones
  body
    head  at=0,100 ball=20,20
slots
  head
  mouth  bone=head
skins
  common
    head   sprite=grin scale=4
    mouth  sprite=smile scale=0.02
  tall
    bones
      head  at=0,150 scale=2
animations
  aside  length=1
    head  look=[0:0.5,0]
  up
    head  turn=[0:90] look=[0:0,0.25]
  both  like=[aside up]
)");
    View->SetData(Assets::Current().Find<SkeletonData>("ball"));
    ASSERT_EQ(Console.Lines().size(), 0u) << Console.Lines().front().Text;
    View->Initialize(true);
    const Rect outline = View->GetGeometry().Extent();
    // The keys hold still, so the length of the step doesn't matter; it only brings the new pose
    // into the geometry.
    auto expectMouth = [&](Vec2 where, const char* why) {
        Game.Frame(0.1f);
        EXPECT_NEAR(Middle(1).X, where.X, 0.01f) << why;
        EXPECT_NEAR(Middle(1).Y, where.Y, 0.01f) << why;
    };
    View->Play("aside");
    expectMouth({10, 100}, "half of the ball's width");
    EXPECT_EQ(View->GetGeometry().Extent(), outline);
    View->Play("both");
    // The later model, "up", replaces the look of "aside": 0.25 * 20 = 5 upwards, which the turn
    // by 90 degrees makes 5 to the left. The length of 1 still comes from "aside".
    expectMouth({-5, 100}, "up, on a head that lies on its side");
    EXPECT_EQ(View->State()->Current()->End(), 1);
    View->State()->SetSkin("tall");
    // Twice the size makes the 5 a 10, and the bone now stands at 150.
    expectMouth({-10, 150}, "built twice as large, and higher");
    View->State()->SetSkin("common");
    expectMouth({-5, 100}, "and back");
}

TEST_F(OfSkeleton, GoesIntoTheNextAnimationFromWhereItIs) {
    // The blend of 0.2 s holds for all animations here but "gently", which has its own 0.4. The
    // head is at 100 in "there" and at 0 in "back", so its X tells how far a blend has come.
    AssetFiles::AddText(Assets::Current(), "soft.skeleton", R"(
bones
  head
slots
  head
skins
  common
    head  sprite=smile
animations  blend=0.2
  there  length=1
    head  move=[0:100,0]
  back  length=1
    head  move=[0:0]
  gently  like=back blend=0.4
)");
    View->SetData(Assets::Current().Find<SkeletonData>("soft"));
    ASSERT_EQ(Console.Lines().size(), 0u) << Console.Lines().front().Text;
    View->Play("back");
    // No step lies between the two calls, so "back" was never seen and there is nothing to blend
    // from.
    View->Play("there");
    EXPECT_FLOAT_EQ(Middle(0).X, 100) << "what is seen first begins at once";
    View->Play("back");
    EXPECT_FLOAT_EQ(Middle(0).X, 100);
    // A quarter of the 0.2 s: 100 goes a quarter of the way to 0, which is 75.
    Game.Frame(0.05f);
    EXPECT_NEAR(Middle(0).X, 75, 0.01f);
    View->Play("there");
    // Half of the way from the 75 it had reached to 100, not from the 0 it was heading for.
    Game.Frame(0.1f);
    EXPECT_NEAR(Middle(0).X, 87.5f, 0.01f) << "interrupted, it turns round where it is";
    Game.Frame(0.2f);
    EXPECT_FLOAT_EQ(Middle(0).X, 100);
    View->Play("gently");
    // A quarter of its own 0.4 s.
    Game.Frame(0.1f);
    EXPECT_NEAR(Middle(0).X, 75, 0.01f) << "in its own time";
    View->Play("there");
    Game.Frame(0.5f);
    View->State()->Queue("back", false);
    // "there" ends within this step, yet the blend counts from what is seen at the end of it:
    // still 100, and half way, at 50, after another 0.1 s.
    Game.Frame(1);
    EXPECT_FLOAT_EQ(Middle(0).X, 100);
    Game.Frame(0.1f);
    EXPECT_NEAR(Middle(0).X, 50, 0.01f) << "into one that has waited for its turn, too";
}

TEST_F(OfSkeleton, APoseWithoutLengthGivesWayInItsTime) {
    AssetFiles::AddText(Assets::Current(), "still.skeleton", R"(
bones
  head
slots
  head
skins
  common
    head  sprite=smile
animations
  stand
    head  move=[0:100,0]
  nod  length=1
    head  move=[0:0]
)");
    View->SetData(Assets::Current().Find<SkeletonData>("still"));
    View->Play("stand", true);
    Listen();
    // "stand" has no length, so its delay of 0.5 alone decides when "nod" begins.
    View->State()->Queue("nod", false, 0, 0.5f);
    Game.Frame(0.25f);
    EXPECT_EQ(View->State()->Current()->Name(), "stand");
    // It is played as a loop, but a loop without length must neither run endlessly nor report its
    // end at every turn.
    EXPECT_EQ(Heard, "stand ");
    // Of the 0.75 s in all "stand" gets 0.5, and "nod" the 0.25 left.
    Game.Frame(0.5f);
    EXPECT_EQ(View->State()->Current()->Name(), "nod");
    EXPECT_FLOAT_EQ(View->State()->Current()->Time(), 0.25f);
}

TEST_F(OfSkeleton, ShowsOnlySomeSlotsAndSomeOnlyWithOthers) {
    AssetFiles::AddText(Assets::Current(), "eyes.skeleton", R"(
bones
  head
slots
  head
  eyes    bone=head show=open
  irises  bone=head with=eyes
skins
  common
    head    sprite=smile
    irises  sprite=smile
    eyes
      open    sprite=grin
      closed  sprite=grin
animations
  blink  length=1
    eyes  show=[0:open 0.5:closed]
)");
    View->SetData(Assets::Current().Find<SkeletonData>("eyes"));
    View->Initialize(true);
    View->Play("blink");
    // Counts by corners, four to a picture, whichever way the pictures are grouped into parts.
    auto pictures = [&] { return View->GetGeometry().Vertices.size() / 4; };
    EXPECT_EQ(pictures(), 3u);
    Game.Frame(0.6f);
    EXPECT_EQ(pictures(), 2u) << "no irises on closed eyes";
    // Leaves out the head; the irises stay hidden as well, so only the eyes remain.
    View->State()->ShowOnly({"eyes"});
    EXPECT_EQ(pictures(), 1u);
}

TEST_F(OfSkeleton, SpeedAndRewinding) {
    Ref<PlayedAnimation> hop = View->Play("hop");
    Listen();
    View->SetTimeScale(0.5f);
    View->State()->SetTimeScale(0.5f);
    // Both scales multiply: 1 s * 0.5 * 0.5 = 0.25.
    Game.Frame(1);
    EXPECT_FLOAT_EQ(hop->Time(), 0.25f);
    View->SetTimeScale(0);
    // Reaching the end by SetTime tells nobody; the listener hears of it in the next step in which
    // time really passes.
    hop->SetTime(hop->End());
    Game.Frame(1);
    EXPECT_EQ(Heard, "") << "frozen";
    View->SetTimeScale(1);
    Game.Frame(0.01f);
    EXPECT_EQ(Heard, "hop ");
    // Going back before the end also lets Completed be told again.
    hop->SetTime(0);
    Game.Frame(5);
    EXPECT_EQ(Heard, "hop hop ") << "it plays again";
    const Vec2 top = Middle(0);
    View->SetTimeScale(-1);
    Game.Frame(1);
    EXPECT_NE(Middle(0), top) << "from its end it runs back";
}

TEST_F(OfSkeleton, ListenersMayReplaceRebuildAndDestroy) {
    View->Play("hop");
    // Kept in a variable, because Remove needs the same callback that was added.
    Callback<PlayedAnimation&> next{this, [&](PlayedAnimation&) {
                                        Heard += "next ";
                                        View->Play("nod");
                                    }};
    View->State()->Completed.Add(next);
    // "nod" is played from inside the step that ended "hop", and gets nothing of the time left
    // over from the 5 s.
    Game.Frame(5);
    EXPECT_EQ(Heard, "next ");
    EXPECT_EQ(View->State()->Current()->Time(), 0) << "it first moves in the next step";
    View->State()->Completed.Remove(next);
    // Rebuilds the State while that State is still calling its listeners. The step below brings
    // "nod" from 0 to its end at 1, which sets this off.
    View->State()->Completed.Add({this, [&](PlayedAnimation&) { View->Initialize(true); }});
    Game.Frame(1);
    EXPECT_FALSE(View->State()->Current()) << "all new";
    EXPECT_TRUE(View->State()->Completed.IsEmpty());

    View->Play("hop");
    // A second track, so that two animations end in the same step. The listener for the first
    // destroys the object, and the rest of the step has to cope with that.
    View->State()->Play("hop", false, 1);
    View->State()->Completed.Add({this, [&](PlayedAnimation&) { Home->Destroy(); }});
    Game.Frame(1);
    EXPECT_FALSE(View);
}

TEST_F(OfSkeleton, UnknownNamesAreLoggedAndChangeNothing) {
    View->Play("hop");
    // Play returns an empty reference for an unknown name and leaves "hop" running.
    EXPECT_FALSE(View->Play("jump"));
    View->State()->SetSkin("singer");
    View->State()->SetSkin("dancer");
    EXPECT_EQ(View->State()->Current()->Name(), "hop");
    EXPECT_EQ(View->State()->Skin(), "singer");
    EXPECT_TRUE(Console.Has("no animation \"jump\""));
    EXPECT_TRUE(Console.Has("no skin \"dancer\""));
}

TEST_F(OfSkeleton, FaultsNameFileAndLine) {
    // Each text has one fault, and the message must give its line, counted from 1, wherever a
    // place is listed. Names that are nearly right, like "hisp" for "hips", also get a suggestion.
    struct Case {
        const char *Text, *Message;
    } cases[] = {
        {"bones\n  hips att=3", "bad.skeleton:2: there is no field of"},
        {"bones\n  hips\nslots\n  head", "bad.skeleton:4: there is no bone \"head\""},
        {"bones\n  hips\nskins\n  farmer\n    hat sprite=smile", "bad.skeleton:5: there is no slot \"hat\""},
        {"bones\n  hips\nslots\n  hips\nskins\n  farmer\n    hips sprite=smlie",
         "bad.skeleton:7: there is no"},
        {"bones\n  hips\nanimations\n  idle\n    hisp turn=[0:0]",
         "bad.skeleton:5: there is no bone or slot \"hisp\"; did you mean \"hips\"?"},
        {"bones\n  hips\nanimations\n  idle\n    hips turn=[0:a]",
         "bad.skeleton:5: turn can't have the key 0:a"},
        {"bones\n  hips\nanimations\n  idle\n    hips turn=[1:0 0:0]", "after a later one"},
        {"bones\n  hips\nanimations blend=soft", "bad.skeleton:3: blend is a number of seconds"},
        {"bones\n  hips\nanimations\n  idle\n    hips look=[0:1,0]",
         "bad.skeleton:5: look turns a ball, and hips has none"},
        {"bones\n  hips\nslots\n  hips with=hat", "bad.skeleton:4: there is no slot behind it \"hat\""},
        {"bones\n  hips\nslots\n  mouth bone=hips\nanimations\n  idle\n    mouth show=[0:grin]",
         "bad.skeleton:7: there is no picture"},
        {"bone\n  hips", "bad.skeleton:1: a skeleton needs bones"},
        {"bones\n  hips\nanimation\n  idle",
         "bad.skeleton:3: there is no section \"animation\"; did you mean"},
    };
    for (const Case& each : cases) {
        // Otherwise a message from the case before could satisfy this one.
        Console.Clear();
        AssetFiles::AddText(Assets::Current(), "bad.skeleton", each.Text);
        // The result isn't needed; what counts is that the fault is in the log when Find returns.
        Assets::Current().Find<SkeletonData>("bad");
        EXPECT_TRUE(Console.Has(each.Message))
            << each.Text << "\n-> " << (Console.Lines().empty() ? "nothing" : Console.Lines()[0].Text);
    }
}
