/*
 * Checks how tweens and sequences move values over time, from the bare time line up to objects,
 * looks, letters and paths. Tweens are made first and then driven by `Game.Frame`, whose argument
 * is the time that passes. Most time line tests move the numbers `A` and `B` and let callbacks
 * write into `Heard`, so that both the values and the order of events can be compared. The last
 * tests check easing functions and curves by themselves, without a runtime.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/app/Runtime.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Curve.h"
#include "engine/platform/Console.h"
#include "engine/text/TextAnimator.h"
#include "engine/tween/LetterTargets.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "tests/support/TestFonts.h"

using namespace Engine;

namespace {

// `Referable` lets the tweens hold a `Ref` to the test itself.
struct OfTween : testing::Test, Referable {
    Runtime Game{{.Headless = true}};
    Ref<Object> Plate = Object::Create("plate");
    float A = 0, B = 0;
    std::string Heard;

    // The tweens are linear, so that their values tell the time.
    Tween ATo(float end, float seconds) { return To(&OfTween::A, end, seconds); }
    Tween BTo(float end, float seconds) { return To(&OfTween::B, end, seconds); }
    // The pointer to member serves as the getter, so the tween can read its start value when it
    // first moves.
    Tween To(float OfTween::*value, float end, float seconds) {
        auto set = [value](OfTween& me, float v) { me.*value = v; };
        return TweenTo(Ref<OfTween>(this), value, set, end, seconds).Ease(Ease::Linear);
    }
    Callback<> Say(std::string word) {
        return {this, [this, word] { Heard += word; }};
    }
    Callback<> SayA() {
        // Writes the value in whole hundredths: 0.25 becomes "25 ".
        return {this, [this] { Heard += std::to_string(std::lround(A * 100)) + " "; }};
    }
};

}  // namespace

TEST_F(OfTween, FirstMovesInTheFrameAfterItWasMadeFromTheValueOfThatTime) {
    Tween tween = ATo(10, 1);
    // Set after the tween was made, and yet the tween starts from here: halfway from 5 to 10 is
    // 7.5.
    A = 5;
    EXPECT_TRUE(tween.IsPlaying());
    EXPECT_FALSE(Tweens::Current().AnyPlaying()) << "nothing has moved yet";
    Game.Frame(0.5f);
    EXPECT_FLOAT_EQ(A, 7.5f);
    EXPECT_TRUE(Tweens::Current().AnyPlaying());
    Game.Frame(0.5f);
    EXPECT_EQ(A, 10);
    EXPECT_FALSE(tween.IsAlive());

    struct Maker : Component {
        OfTween* Test = nullptr;
        void Step() override {
            // `exchange` clears the pointer, so the tween is made in the first step only.
            if (Test) std::exchange(Test, nullptr)->ATo(0, 0);
        }
    };
    Plate->Add<Maker>().Test = this;
    Game.Frame(0.1f);
    EXPECT_EQ(A, 10) << "made within this frame";
    Game.Frame(0.1f);
    EXPECT_EQ(A, 0);
}

TEST_F(OfTween, PlacesPartsOnTheTimeLine) {
    Sequence sequence = Sequence::New();
    // `A` moves from 0 to 1 s and `B` joins it at 0; the inserted tween runs from 2 to 3 s and
    // sets the new end.
    sequence.Append(ATo(1, 1)).Join(BTo(1, 0.5f)).Insert(2, BTo(3, 1));
    EXPECT_FLOAT_EQ(sequence.Duration(), 3);
    sequence.Append(ATo(2, 1));  // begins when the inserted tween ends
    EXPECT_FLOAT_EQ(sequence.Duration(), 4);
    // The pause lasts from 4 to 5 s and the joined tween from 4 to 4.5 s. A negative wait takes
    // nothing back, so the callback stands at 5 s.
    sequence.Wait(1).Join(BTo(4, 0.5f)).Wait(-1).Call(Say("end"));  // the tween begins when the pause does
    EXPECT_FLOAT_EQ(sequence.Duration(), 5);
    // Half a second of delay and two loops of one second add 2.5 s. The first loop begins at 5.5
    // s.
    sequence.Append(Sequence::New().Append(ATo(3, 1)).Loops(2).Delay(0.5f));
    EXPECT_FLOAT_EQ(sequence.Duration(), 7.5f);

    Game.Frame(0.5f);  // now at 0.5 s
    EXPECT_FLOAT_EQ(A, 0.5f);
    EXPECT_FLOAT_EQ(B, 1);
    Game.Frame(2.5f);  // now at 3 s
    EXPECT_FLOAT_EQ(A, 1);
    EXPECT_FLOAT_EQ(B, 3);
    Game.Frame(1.25f);  // now at 4.25 s
    EXPECT_FLOAT_EQ(A, 2);
    EXPECT_FLOAT_EQ(B, 3.5f);
    EXPECT_EQ(Heard, "");
    Game.Frame(1.75f);  // now at 6 s, the middle of the nested sequence's first loop
    EXPECT_EQ(Heard, "end");
    EXPECT_FLOAT_EQ(A, 2.5f);
    Game.Frame(1);
    EXPECT_FLOAT_EQ(A, 2.5f) << "the second loop starts from the first start value";
    Game.Frame(0.5f);
    EXPECT_EQ(A, 3);
    EXPECT_FALSE(sequence.IsAlive());
}

TEST_F(OfTween, PassesEverythingInTimeOrderInOneLongFrame) {
    // Speaks at 0.25 s and at 0.75 s, on both sides of the outer callback at 0.5 s.
    Sequence inner = Sequence::New().Wait(0.25f).Call(SayA()).Append(BTo(1, 0.5f).OnComplete(SayA()));
    Sequence::New()
        .Append(ATo(1, 1))
        .Join(inner)
        .CallAt(0.5f, SayA())
        .Append(ATo(5, 0))  // tweens without length set their values in order
        .Call(SayA())
        .Append(ATo(6, 0))
        .Append(ATo(8, 1))
        .CallAt(1.5f, SayA());
    // One frame covers the whole sequence, but each callback sees the value of its own moment: at
    // 1.5 s `A` is halfway from 6 to 8, hence 700.
    Game.Frame(10);
    EXPECT_EQ(Heard, "25 50 75 500 700 ");
    EXPECT_EQ(A, 8);
}

TEST_F(OfTween, CompletesWithAndWithoutCallbacks) {
    struct Case {
        Callbacks Kind;
        float Before;
        const char* Heard;
    } cases[] = {{Callbacks::Skip, 0, ""},
                 {Callbacks::Run, 0, "abcd"},
                 {Callbacks::Run, 0.75f, "abcd"},
                 {Callbacks::Skip, 0.75f, "a"}};
    for (const Case& each : cases) {
        A = B = 0;
        Heard.clear();
        Sequence nested = Sequence::New().Append(BTo(2, 0.5f)).Call(Say("b"));
        Sequence sequence =
            Sequence::New().Append(ATo(1, 0.5f)).Call(Say("a")).Append(nested).Append(ATo(7, 1));
        sequence.Call(Say("c")).OnComplete(Say("d"));
        if (each.Before > 0) Game.Frame(each.Before);
        // After 0.75 s "a" has been heard already, at 0.5 s. `Run` adds the three callbacks that
        // are left, the nested one included; `Skip` adds none. The end values are set either way.
        sequence.Complete(each.Kind);
        EXPECT_EQ(A, 7);
        EXPECT_EQ(B, 2);
        EXPECT_EQ(Heard, each.Heard);
        EXPECT_FALSE(sequence.IsAlive());
    }

    Tween endless = ATo(0, 1).Loops(Endless);
    Game.Frame(0.5f);
    // There is no end to go to, so `A` stays halfway from 7 to 0.
    endless.Complete();
    EXPECT_FLOAT_EQ(A, 3.5f);
}

TEST_F(OfTween, KillStopsAtPresentValuesAndLaterAdditionsAreHarmless) {
    Sequence sequence = Sequence::New().Append(ATo(1, 1)).Call(Say("end"));
    Game.Frame(0.5f);
    sequence.Append(BTo(1, 0)).Call(Say("late"));  // dropped, as the sequence has begun
    sequence.Kill();
    EXPECT_FALSE(sequence.IsAlive());
    // A handle whose sequence is gone takes these calls and does nothing; the tweens given to it
    // don't run by themselves either.
    sequence.Append(BTo(1, 0)).Join(BTo(1, 0)).Wait(1).Call(Say("late"));
    sequence.Complete(Callbacks::Run);
    Sequence().Append(BTo(1, 0)).Kill();
    Game.Frame(5);
    EXPECT_FLOAT_EQ(A, 0.5f);
    EXPECT_EQ(B, 0);
    EXPECT_EQ(Heard, "");
}

TEST_F(OfTween, LoopsFromTheStartOrBackAndForth) {
    Tween back = ATo(1, 1).Loops(4, Loop::BackAndForth).OnComplete(Say("done"));
    Sequence forth = Sequence::New().Append(BTo(1, 0.5f)).Call(Say("x")).Append(BTo(0.5f, 0.5f));
    forth.Loops(2, Loop::BackAndForth);
    EXPECT_FLOAT_EQ(back.Duration(), 4);
    // Both have loops of 1 s. At 1.5 s they are halfway back: `A` is 0.5, and `B` is at its peak
    // of 1. At 3 s `A` ends its third loop, while `forth` has been over since 2 s.
    const float as[] = {0.75f, 0.5f, 0.25f, 1}, bs[] = {0.75f, 1, 0, 0};
    for (int i = 0; i < 4; ++i) {
        Game.Frame(0.75f);
        EXPECT_NEAR(A, as[i], 1e-5f) << i;
        EXPECT_NEAR(B, bs[i], 1e-5f) << i;
    }
    EXPECT_EQ(Heard, "x") << "callbacks run on the way forth";
    Game.Frame(1);
    EXPECT_NEAR(A, 0, 1e-5f);
    EXPECT_EQ(Heard, "xdone");

    // In each loop `B` begins at 0 again.
    Sequence::New().Append(BTo(1, 0.5f)).Append(BTo(3, 0.5f)).Call(Say(".")).Loops(Endless);
    Heard.clear();
    // Two full loops and a quarter of a second: halfway through the first tween of the third loop.
    Game.Frame(2.25f);
    EXPECT_NEAR(B, 0.5f, 1e-5f);
    EXPECT_EQ(Heard, "..");
}

TEST_F(OfTween, EaseBendsTheTimeOfAWholeSequence) {
    Sequence sequence = Sequence::New().Append(ATo(1, 1)).Append(ATo(2, 1)).CallAt(1, SayA());
    // The curve bends the share of the 2 s that has passed: a quarter becomes 0.75, which is 1.5
    // s, and a half becomes 0.25, which is 0.5 s.
    sequence.Ease(Curve({{0, 0}, {0.25f, 0.75f}, {0.5f, 0.25f}, {1, 1}}));
    Game.Frame(0.5f);
    EXPECT_NEAR(A, 1.5f, 1e-5f);
    Game.Frame(0.5f);
    EXPECT_NEAR(A, 0.5f, 1e-5f) << "a curve may turn back";
    Game.Frame(1);
    EXPECT_EQ(A, 2);
    EXPECT_EQ(Heard, "100 ") << "once, although the time passed it twice";
}

TEST_F(OfTween, RestartsWhenItIsKept) {
    Sequence sequence =
        Sequence::New().Append(ATo(1, 0.5f)).Append(ATo(2, 0.5f)).Call(Say("x")).AutoKill(false);
    // The end is reached, but `AutoKill(false)` keeps the sequence for another run.
    Game.Frame(1);
    EXPECT_TRUE(sequence.IsAlive());
    EXPECT_FALSE(sequence.IsPlaying());
    // Puts the start value back at once, without waiting for a frame.
    sequence.Restart();
    EXPECT_EQ(A, 0);
    Game.Frame(0.75f);
    EXPECT_FLOAT_EQ(A, 1.5f);
    sequence.Pause();
    Game.Frame(1);
    EXPECT_FLOAT_EQ(A, 1.5f);
    EXPECT_TRUE(sequence.IsAlive() && !sequence.IsPlaying());
    sequence.Play();
    sequence.SetTimeScale(0);
    Game.Frame(1);
    EXPECT_FLOAT_EQ(A, 1.5f);
    sequence.SetTimeScale(0.5f);
    // At half speed 0.25 s counts as 0.125 s, which leads from 0.75 s to 0.875 s, where `A` is
    // 1.75.
    Game.Frame(0.25f);
    EXPECT_FLOAT_EQ(A, 1.75f);
    Game.Frame(0.25f);
    EXPECT_EQ(Heard, "xx");
    sequence.Kill();
    EXPECT_FALSE(sequence.IsAlive());
}

TEST_F(OfTween, CallbacksMayEndReplaceAndThrow) {
    ConsoleCapture console;
    Sequence sequence;
    auto replace = [&] {
        Heard += "replace ";
        // Called from inside the sequence's own run: it runs the callbacks that are left, and the
        // outer run must not repeat them when it goes on.
        sequence.Complete(Callbacks::Run);
        sequence.Kill();
        // Made during a frame, so it begins with the next one.
        sequence = Sequence::New().Append(BTo(9, 0)).Call(Say("new "));
    };
    auto fail = [&] {
        Heard += "fail ";
        throw Error("burnt");
    };
    sequence = Sequence::New()
                   .Call(fail)
                   .Append(ATo(1, 1))
                   .CallAt(0.5f, replace)
                   .CallAt(0.5f, Say("same "))
                   .Call(Say("end "));
    Game.Frame(10);
    EXPECT_EQ(Heard, "fail replace same end ") << "each once, although the outer run was under way";
    EXPECT_EQ(A, 1);
    Game.Frame(0.1f);
    EXPECT_EQ(Heard, "fail replace same end new ");
    EXPECT_EQ(B, 9);

    Heard.clear();
    // After this nothing more of the sequence may happen, not even the tween without length, so
    // `A` stays 1.
    auto kill = [&] { sequence.Kill(); };
    sequence = Sequence::New().Call(kill).Call(Say("never")).Append(ATo(0, 0));
    Game.Frame(1);
    EXPECT_EQ(Heard, "");
    EXPECT_EQ(A, 1);
}

TEST_F(OfTween, DeadTargetEndsOnlyItsOwnTween) {
    Sequence sequence =
        Sequence::New().Append(MoveTo(Plate, {10, 0}, 1).OnComplete(Say("moved "))).Append(ATo(1, 1));
    Tween alone = ScaleTo(Plate, 2, 1);
    Sequence endless = Sequence::New().Append(ScaleTo(Plate, 2, 0.5f)).Loops(Endless);
    Game.Frame(0.25f);
    Plate->Destroy();
    Game.Frame(0.25f);
    EXPECT_FALSE(alone.IsAlive());
    // Leads to 1.5 s. The move whose target died still takes up its full second, so `A` is halfway
    // through its own.
    Game.Frame(1);
    EXPECT_FLOAT_EQ(A, 0.5f) << "the rest keeps its time";
    EXPECT_EQ(Heard, "");
    EXPECT_TRUE(sequence.IsAlive());
    EXPECT_FALSE(endless.IsAlive()) << "nothing is left that it could move";
}

TEST_F(OfTween, MovesObjects) {
    Ref<Object> table = Object::Create("table");
    table->SetPosition({100, 0});
    Plate->SetParent(table, Keep::Local);
    Plate->SetLocalRotation({0, 0, 350});
    // The goal is a place in the world: with the parent at 100 it becomes 50 in local terms.
    MoveXTo(Plate, 150, 1);
    MoveLocalYTo(Plate, 7, 1);
    ScaleTo(Plate, {2, 3}, 1);
    // The short way from 350 to 20 leads up through 360, with 365 in the middle. At the end the
    // rotation is 20 and not 380.
    TurnTo(Plate, 20, 1).Ease(Ease::Linear);
    Game.Frame(0.5f);
    EXPECT_NEAR(Plate->LocalRotation().Z, 365, 1e-3f) << "the short way round";
    Game.Frame(0.5f);
    EXPECT_EQ(Plate->LocalPosition(), Vec3(50, 7));
    EXPECT_EQ(Plate->LocalScale(), Vec3(2, 3, 1));
    EXPECT_EQ(Plate->LocalRotation().Z, 20);
    // `SpinTo` takes the number as it is: from 20 to 740 it makes two full turns, with 380 in the
    // middle.
    SpinTo(Plate, 740, 1).Ease(Ease::Linear);
    Game.Frame(0.5f);
    EXPECT_NEAR(Plate->LocalRotation().Z, 380, 1e-3f);
}

TEST_F(OfTween, ChangesLooksAndVolumes) {
    Image& image = Plate->Add<Image>();
    CanvasGroup& group = Plate->Add<CanvasGroup>();
    AudioSource& source = Plate->Add<AudioSource>();
    image.SetColor({1, 0, 0, 1});
    FadeTo(Ref<Image>(&image), 0.5f, 1);
    FadeTo(Ref<CanvasGroup>(&group), 0.25f, 1);
    VolumeTo(&source, 0, 1);
    Game.Frame(0.5f);
    // Changes the colour midway but keeps the alpha that the fade has reached.
    image.SetColor(Color{0, 1, 0, 1}.WithAlpha(image.GetColor().A));
    Game.Frame(0.5f);
    EXPECT_EQ(image.GetColor(), (Color{0, 1, 0, 0.5f})) << "fading leaves the colour to others";
    EXPECT_EQ(group.Alpha(), 0.25f);
    EXPECT_EQ(source.Volume(), 0);
}

TEST_F(OfTween, MovesSingleLetters) {
    AddTestFonts();
    Text& text = Plate->Add<Text>();
    text.SetText("abc");
    TextAnimator letters{Ref<Text>(&text)};
    // All three start together, and each moves one letter by its index, so letter 1 keeps its
    // scale of 1.
    Sequence::New()
        .Join(FadeLetterTo(&letters, 0, 0, 0))
        .Join(MoveLetterTo(&letters, 1, {0, 8}, 1))
        .Join(ScaleLetterTo(&letters, 2, 3, 1));
    Game.Frame(1);
    EXPECT_EQ(letters.Alpha(0), 0);
    EXPECT_EQ(letters.Offset(1), Vec2(0, 8));
    EXPECT_EQ(letters.Scale(2), 3);
    EXPECT_EQ(letters.Scale(1), 1);
}

TEST_F(OfTween, FollowsAPathAtAnEvenSpeed) {
    Plate->SetPosition({0, 0});
    // The points lie unevenly, 100 and then 300 apart, yet each quarter of the time covers about
    // 100.
    MoveAlong(Plate, {{0, 0, 5}, {100, 0}, {400, 0}}, 1).Ease(Ease::Linear);
    for (float x : {100.f, 200.f, 300.f, 400.f}) {
        Game.Frame(0.25f);
        EXPECT_NEAR(Plate->Position().X, x, 2);
    }
    EXPECT_EQ(Plate->Position(), Vec3(400, 0));
    // The default path is a curve that leads through all its points.
    MoveAlong(Plate, {{200, 100}, {0, 0}}, 1).Ease(Ease::Linear);
    // The path is symmetric, so half of the time leads to its middle point.
    Game.Frame(0.5f);
    EXPECT_NEAR(Plate->Position().X, 200, 0.5f);
    EXPECT_NEAR(Plate->Position().Y, 100, 0.5f);
    for (const auto& [type, top] : {std::pair(PathType::Linear, 100.f), {PathType::CubicBezier, 75.f}}) {
        Plate->SetPosition({0, 0});
        // The straight path is 300 long, and half of it ends at (50, 100). For the Bezier curve
        // the first two points are handles that it doesn't touch: its middle is (0 + 3 * 100 + 3 *
        // 100 + 0) / 8 = 75 high.
        MoveAlong(Plate, {{0, 100}, {100, 100}, {100, 0}}, 1, 10, type).Ease(Ease::Linear);
        Game.Frame(0.5f);
        EXPECT_NEAR(Plate->Position().X, 50, 0.5f);
        EXPECT_NEAR(Plate->Position().Y, top, 0.5f);
        Game.Frame(0.5f);
        EXPECT_EQ(Plate->Position(), Vec3(100, 0));
    }
}

TEST_F(OfTween, APathThatEndsWhereItBeginsStaysThere) {
    Plate->SetPosition({300, 200});
    // No points, the start alone, and the start twice: paths without length. A NaN from dividing
    // by that length would fail the comparison below too.
    for (const std::vector<Vec3>& points : {std::vector<Vec3>{}, {{300, 200}}, {{300, 200}, {300, 200}}})
        for (PathType type : {PathType::Linear, PathType::CatmullRom, PathType::CubicBezier}) {
            MoveAlong(Plate, points, 1, 10, type);
            for (int i = 0; i < 4; ++i) {
                Game.Frame(0.25f);
                EXPECT_LT((Plate->Position() - Vec3(300, 200)).Length(), 0.01f) << points.size() << " points";
            }
        }
}

TEST_F(OfTween, PunchAndShakeComeBackExactly) {
    // These numbers have no exact binary form, so adding an offset and taking it away again could
    // miss them, while the end of the test asks for exact equality.
    Plate->SetPosition({0.1f, 0.2f});
    PunchScale(Plate, {0.5f, 0}, 1, {.Swings = 2, .Elasticity = 0.5f}).Ease(Ease::Linear);
    // The second jolt goes the other way and is a fifth weaker, hence 100 on the right and -80 on
    // the left. `WholeUnits` leaves the 0.2 of `Y` as it is.
    ShakeMove(Plate, {100, 0}, 1, {.Jolts = 5, .Randomness = 0, .WholeUnits = true}).Ease(Ease::Linear);
    float wide = 1, narrow = 1, left = 0, right = 0;
    for (int i = 0; i < 100; ++i) {
        Game.Frame(0.01f);
        wide = std::max(wide, Plate->LocalScale().X);
        narrow = std::min(narrow, Plate->LocalScale().X);
        left = std::min(left, Plate->Position().X);
        right = std::max(right, Plate->Position().X);
        EXPECT_EQ(Plate->Position().Y, 0.2f);
    }
    EXPECT_NEAR(wide, 1.5f, 0.01f);
    EXPECT_NEAR(narrow, 1 - 0.5f * 0.5f * 0.5f, 0.01f)
        << "half as strong, and half of that on the other side";
    EXPECT_NEAR(right, 100, 2);
    EXPECT_NEAR(left, -80, 3);
    EXPECT_EQ(Plate->LocalScale(), Vec3(1, 1, 1));
    EXPECT_EQ(Plate->Position().X, 0.1f);
}

TEST(Ease, KnownPoints) {
    // The values at a quarter and at half of the time, such as 0.25 * 0.25 = 0.0625 for `InQuad`
    // and 1 - 0.75 * 0.75 = 0.4375 for `OutQuad`. `OutBack` passes 1 on its way.
    struct Row {
        Ease Kind;
        float Quarter, Half;
    } rows[] = {
        {Ease::Linear, 0.25f, 0.5f},
        {Ease::InQuad, 0.0625f, 0.25f},
        {Ease::OutQuad, 0.4375f, 0.75f},
        {Ease::InOutCubic, 0.0625f, 0.5f},
        {Ease::OutSine, 0.38268f, 0.70711f},
        {Ease::OutBack, 0.81741f, 1.08770f},
        {Ease::OutElastic, 0.91161f, 1.01563f},
        {Ease::InOutBounce, 0.11719f, 0.5f},
    };
    for (const Row& row : rows) {
        EXPECT_NEAR(Evaluate(row.Kind, 0.25f), row.Quarter, 1e-4f) << static_cast<int>(row.Kind);
        EXPECT_NEAR(Evaluate(row.Kind, 0.5f), row.Half, 1e-4f) << static_cast<int>(row.Kind);
        // The ends are compared exactly, not merely to within a tolerance.
        EXPECT_EQ(Evaluate(row.Kind, 0), 0);
        EXPECT_EQ(Evaluate(row.Kind, 1), 1);
    }
}

TEST(Curve, HoldsItsEndsAndReadsFromText) {
    // A curve without keys gives back the time.
    EXPECT_FLOAT_EQ(Curve().At(0.3f), 0.3f);
    Curve curve;
    // The keys needn't be in the order of time: the first one here is the last on the curve.
    ASSERT_TRUE(TextForm<Curve>::Read("1:2 0:0  0.5:3", "", curve));
    EXPECT_EQ(curve.At(-1), 0);
    EXPECT_EQ(curve.At(9), 2);
    EXPECT_FLOAT_EQ(curve.At(0.5f), 3);
    for (float t = 0; t < 1; t += 0.01f) EXPECT_LE(curve.At(t), 3) << "no swing beyond the keys";
    Curve again;
    ASSERT_TRUE(TextForm<Curve>::Read(TextForm<Curve>::Write(curve, ""), "", again));
    EXPECT_EQ(again.At(0.2f), curve.At(0.2f));
    // A third number is the slope at the key. With 0 at both ends the curve is 3 * t^2 - 2 * t^3,
    // which at 0.25 gives 0.1875 - 0.03125.
    ASSERT_TRUE(TextForm<Curve>::Read("0:0:0 1:1:0", "", curve));
    EXPECT_FLOAT_EQ(curve.At(0.25f), 0.15625f);
    // A key without a value makes the whole text unreadable.
    EXPECT_FALSE(TextForm<Curve>::Read("0:0 1", "", curve));
}
