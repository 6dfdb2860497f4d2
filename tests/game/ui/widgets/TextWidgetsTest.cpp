/*
 * Checks the widgets that write or move text: font fallbacks, warped text, timers, the letter wave
 * of titles and animated counters. OfTextWidget gives each test one text object and a log, Heard,
 * which the callbacks made by Hear write to. The fixtures for timers, titles and counters build on
 * it and put their component on that same object. Animations are stepped by frames, so the
 * expected values follow from frame counts.
 */
#include "engine/text/Text.h"
#include "framework/events/EventManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/text/TitleWaveAnimation.h"
#include "game/ui/text/WarpedText.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "tests/support/MemoryFiles.h"
#include "tests/support/TestFonts.h"
#include "tests/support/UiScreen.h"

using namespace Zadodir;
using Engine::Ref;

namespace {

struct OfTextWidget : UiScreen, Engine::Referable {
    Ref<Engine::Text> Words;
    std::string Heard;

    void SetUp() override {
        UiScreen::SetUp();
        AddTestFonts();
        Words = &Place("words", nullptr, {}, {600, 100})->Add<Engine::Text>();
        Words->SetSize(10);
    }
    // The callback is bound to the fixture and adds its word and a space, so Heard shows how often
    // it was called as well as in which order.
    Engine::Callback<> Hear(std::string what) {
        return {this, [this, what] { Heard += what + " "; }};
    }
};

}  // namespace

TEST_F(OfTextWidget, ALanguageBringsItsFontToTheFront) {
    const auto add = [](const char* name) {
        Engine::AssetFiles::AddText(Engine::Assets::Current(), std::string(name) + ".font",
                                    "files=[letters]");
        return Engine::Assets::Current().Find<Engine::Font>(name);
    };
    auto font = add("Plain"), chinese = add("Chinese"), korean = add("Korean");
    const auto order = [&] {
        std::string names;
        for (const auto& each : font->Fallbacks()) names += each->Name + " ";
        return names;
    };
    // Without fallbacks there is nothing to move up, and the language's font must not be added.
    LocaleText::CheckAndMoveUpFallback(font.get(), "Korean");
    EXPECT_EQ(order(), "");
    font->SetFallbacks({chinese, korean});
    LocaleText::CheckAndMoveUpFallback(font.get(), "Korean");
    EXPECT_EQ(order(), "Korean Chinese ");
    LocaleText::CheckAndMoveUpFallback(font.get(), "Chinese");
    EXPECT_EQ(order(), "Chinese Korean ");
    // Chinese is already in front and Greek is not in the list. Neither call may count as a change
    // to the fonts.
    const uint32_t changes = Engine::Font::Changes();
    LocaleText::CheckAndMoveUpFallback(font.get(), "Chinese");
    LocaleText::CheckAndMoveUpFallback(font.get(), "Greek");
    EXPECT_EQ(order(), "Chinese Korean ");
    EXPECT_EQ(Engine::Font::Changes(), changes) << "no text has to be set afresh";
}

TEST_F(OfTextWidget, AWarpedTextFollowsItsCurve) {
    Words->SetText("HHHHH");
    WarpedText& warp = Words->Owner().Add<WarpedText>();
    warp.xScale = 20;
    Frames();
    const auto middle = [&](int letter) {
        const auto& corners = Words->Characters()[letter].Corners;
        // Corners 0 and 2 lie opposite each other, so halfway between them is the centre of the
        // letter.
        return (corners[0] + corners[2]) / 2;
    };
    // The curve is taken as 1 over the middle letter and read at -0.5 for the first one. The
    // middle stands higher by 70 times the difference.
    EXPECT_NEAR(middle(2).Y, middle(0).Y + 70 * (1 - warp.VertexCurve.At(-0.5f)), 0.1f);
    EXPECT_NEAR(middle(0).Y, middle(4).Y, 0.1f);
    const auto lean = [&](int letter) {
        const auto& corners = Words->Characters()[letter].Corners;
        // Corners 0 and 1 share an edge that is level in an upright letter, so their difference in
        // height tells which way the letter tilts.
        return corners[1].Y - corners[0].Y;
    };
    EXPECT_GT(lean(0), 1) << "it climbs";
    EXPECT_NEAR(lean(2), 0, 0.1f);
    EXPECT_LT(lean(4), -1);

    Frames();
    EXPECT_FALSE(Words->HasChanged()) << "nothing to do any more";
    // A new setting has to be noticed although the text itself is the same; with 0 the curve is
    // flat.
    warp.yScale = 0;
    Frames();
    EXPECT_NEAR(middle(2).Y, middle(0).Y, 0.1f);
}

TEST_F(OfTextWidget, AKitchenTimerLeavesOutHours) {
    // 3725 seconds are 1 hour, 2 minutes and 5 seconds, and the hour is dropped.
    EXPECT_EQ(TextFormatHelper::PrettyKitchenTimer(Tarvik::TimeDelta::FromSec(3725)), "02:05");
    EXPECT_EQ(TextFormatHelper::LevelTypeIcon(LevelType::Time), R"(<sprite="Goal_time" name="Goal_time">)");
    EXPECT_EQ(TextFormatHelper::LevelTypeIcon(LevelType::Unknown), "");
}

namespace {

struct HasFiles {
    MemoryFiles Files;
};
// HasFiles comes first, so that Files exists before the game and outlives it.
struct OfTimer : HasFiles, OfTextWidget {};

}  // namespace

TEST_F(OfTimer, ACountdownFollowsTheClock) {
    GameState::TryCreate();
    Ref<Engine::Object> home = &Words->Owner();
    Words->SetText("old");
    // The timer is added to an inactive object so that its text and callback are set before it
    // wakes. Waking clears the old words.
    home->SetActive(false);
    TimerView& timer = home->Add<TimerView>();
    timer.Text = Words;
    timer.OnTimerUpdated = Hear("tick");
    home->SetActive(true);
    EXPECT_EQ(Words->GetText(), "");

    // The last argument is the pace in seconds: one tick every 3 makes 3 ticks in 9 seconds, give
    // or take one at the edges.
    EXPECT_TRUE(timer.Setup(Tarvik::TimeDelta::FromMin(10), 2, TimePrecision::Minutes, 3));
    const auto ticksIn = [&](int seconds) {
        Heard.clear();
        Frames(60 * seconds);
        // Each tick adds the five characters of "tick ", so the length divided by 5 is the number
        // of ticks.
        return Heard.size() / 5;
    };
    EXPECT_NEAR(ticksIn(9), 3, 1);
    // No pace is given this time, so the 3 seconds from before remain. The time is up after the
    // first second, and the ticks go on.
    timer.Setup(Tarvik::TimeDelta::FromSec(1), 2, TimePrecision::Seconds);
    EXPECT_NEAR(ticksIn(9), 3, 1) << "it keeps its first pace, also when the time is up";
    Heard.clear();
    // A new language calls for an update at once, without waiting for a frame or the next tick.
    Tarvik::EventManager::Fire(Settings_LanguageChanged{});
    EXPECT_EQ(Heard, "tick ");
    home->SetActive(false);
    EXPECT_EQ(ticksIn(9), 0u);
}

// ---- Letters -----------------------------------------------------------------------------------------

namespace {

struct OfTitle : OfTextWidget {
    Ref<TitleWaveAnimation> Title;

    void SetUp() override {
        OfTextWidget::SetUp();
        Title = &Words->Owner().Add<TitleWaveAnimation>();
        Title->Text = Words;
        FloatAnimationFrames appear;
        // A letter fades in from frame 3 to 6 of its own animation, so 3 is the earliest start a
        // test can see.
        appear.StartFrame = 3, appear.EndFrame = 6, appear.EndValue = 1;
        Title->FadeAnimations = {appear};
    }
    // For each letter, the frame of the animation in which it begins to appear.
    std::vector<int> Starts(const char* text) {
        Words->SetText(text);
        // Starts runs several times on one title, so the setup for the previous text is taken down
        // first.
        Title->DeInit();
        Title->SetupDefault(Title);
        Frames();
        Engine::Sequence wave = Title->CreateAnimation(Title);
        // Half a frame ahead, each look falls into the middle of an animation frame, where
        // rounding can't move a start into the next one.
        Game.Frame(0.5f / 30);
        // -1 means that the letter was never seen to appear. Line breaks keep it, since they are
        // characters but not visible.
        std::vector<int> starts(Words->Characters().size(), -1);
        // The limit of 100 ends the loop even if the wave never does.
        for (int frame = 0; wave.IsAlive() && frame < 100; ++frame) {
            for (const Engine::TextCharacter& letter : Words->Characters())
                if (letter.IsVisible && starts[letter.Index] < 0 &&
                    Title->LetterAnimator()->Alpha(letter.Index) > 0)
                    starts[letter.Index] = frame;
            Game.Frame(1 / 30.f);
        }
        return starts;
    }
};

}  // namespace

TEST_F(OfTitle, TheMiddleOfEachLineBeginsAndTheEndsFollow) {
    // Each step away from the middle costs two frames: A is two letters from C and begins at 3 + 2
    // * 2 = 7. An even number of letters has two middles, which begin together.
    EXPECT_EQ(Starts("ABCDE"), (std::vector<int>{7, 5, 3, 5, 7}));
    EXPECT_EQ(Starts("ABCD"), (std::vector<int>{5, 3, 3, 5}));
    // Every line has its own middle. A and B both begin at 3, and so does D between C and E, while
    // empty lines add only their breaks.
    EXPECT_EQ(Starts("\nAB\nCDE"), (std::vector<int>{-1, 3, 3, -1, 5, 3, 5}));
}

TEST_F(OfTitle, FramesAreCountedAtTheTitlesPace) {
    FloatAnimationFrames frames;
    frames.StartFrame = 6, frames.EndFrame = 12;
    // With -1 the pace is 30 frames a second: the delay is 6 / 30 = 0.2 and the duration (12 - 6)
    // / 30 = 0.2.
    frames.SetFps(-1);
    EXPECT_FLOAT_EQ(frames.StartDelay(), 0.2f);
    EXPECT_FLOAT_EQ(frames.Duration(), 0.2f);
    // Starts still counts in thirtieths of a second, so at half the pace the starts double, from
    // 5, 3, 5 to 10, 6, 10.
    Title->Fps = 15;
    EXPECT_EQ(Starts("ABC"), (std::vector<int>{10, 6, 10}));
}

// ---- Counters ----------------------------------------------------------------------------------------

namespace {

struct OfCounter : OfTextWidget {
    Ref<AnimatedCounter> Counter;

    void SetUp() override {
        OfTextWidget::SetUp();
        Counter = &Words->Owner().Add<AnimatedCounter>();
        Counter->Text = &Words->Owner().Add<TextWrapper>();
        Counter->CountFormat = "x{0}";
        Counter->SetupStartCount(0);
        Counter->SetupEndCount(100);
        Counter->SetupEndAnimationCallback(Hear("done"));
    }
};

}  // namespace

TEST_F(OfCounter, CountsToItsEndAndSaysSoOnce) {
    // With these arguments the count takes about half a second: it is near 50 after 16 frames and
    // done by 32.
    Counter->StartAnimation(1, 2);
    Frames(16);
    EXPECT_NEAR(Counter->Value, 50, 5);
    EXPECT_EQ(Words->GetText(), "x" + std::to_string(Counter->Value));
    EXPECT_TRUE(Counter->IsPlaying());
    Frames(16);
    EXPECT_EQ(Words->GetText(), "x100");
    EXPECT_EQ(Heard, "done ");
    Counter->SetupStartCount(5);
    // The callback was used up by the first count. A second count that sets none ends in silence,
    // well within these 10 frames.
    Counter->StartAnimation(0.1f);
    Frames(10);
    EXPECT_EQ(Heard, "done ");
}

TEST_F(OfCounter, ASecondCountTakesOverTheCallback) {
    Counter->StartAnimation(1);
    Frames(10);
    Counter->SetupEndCount(200);
    // The new count starts over from the start value 0, not from the number reached. The callback
    // has not been called yet and now waits for the end of this count.
    Counter->StartAnimation(1);
    EXPECT_EQ(Counter->Value, 0) << "the end of the first is never seen";
    EXPECT_EQ(Heard, "");
    Frames(10);
    // Completing by force jumps to the end value and calls the callback. Nothing is left to run
    // after that, so neither more frames nor a second call may change the value or repeat the
    // callback.
    Counter->ForceCompleteAnimation();
    EXPECT_EQ(Counter->Value, 200);
    EXPECT_EQ(Heard, "done ");
    Frames(100);
    EXPECT_EQ(Counter->Value, 200);
    Counter->ForceCompleteAnimation();
    EXPECT_EQ(Heard, "done ");
}
