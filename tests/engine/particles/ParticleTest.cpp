/*
 * Checks particle effects from their text to what they draw, without a window. A test writes some
 * particle text, the assets turn it into data, and an effect on an object plays that data while
 * `Game.Frame` moves time on. Counts, play states and world bounds are then compared with values
 * that can be worked out by hand. The sprite `spark` must be among the assets before text that
 * names it is looked up, so the set-up adds it.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/platform/Console.h"

using namespace Engine;

namespace {

struct OfParticles : testing::Test {
    // Stays first: members are made in order, and the runtime has to exist before `Pan` is
    // created.
    Runtime Game{{.Headless = true}};
    ConsoleCapture Console;
    Ref<Object> Pan = Object::Create("pan");

    void SetUp() override {
        auto spark = std::make_shared<Sprite>();
        spark->Name = "spark";
        spark->Picture = Texture::Create("spark", 8, 8, Texture::Format::Color);
        spark->Size = {8, 8};
        spark->Pixels = {0, 0, 8, 8};
        Assets::Current().Add(spark);
    }
    Ref<ParticleEffect> Make(const char* text, Ref<Object> where) {
        AssetFiles::AddText(Assets::Current(), "test.particles", text);
        Ref<ParticleEffect> effect = &where->Add<ParticleEffect>();
        // Looked up right after the text is added, since the calls of Make share one asset name.
        effect->SetData(Assets::Current().Find<ParticleData>("test"));
        effect->Play();
        return effect;
    }
};

}  // namespace

TEST_F(OfParticles, SendsAtItsRateAndPlaysUntilTheLastIsGone) {
    auto effect = Make("sparks sprites=[spark] rate=10 bursts=[0:3 0.5:4] length=1 life=0.75", Pan);
    Game.Frame(0.25f);
    // The burst of 3 at time 0, and at 10 a second the ones due at 0.1 and 0.2.
    EXPECT_EQ(effect->Count(), 5u);
    Game.Frame(0.5f);
    // At 0.75 the rate has sent 7 and the second burst 4, while the first 3 have reached their
    // life of 0.75.
    EXPECT_EQ(effect->Count(), 11u) << "the first burst has ended";
    // Sending ended at 1, and what was sent just before that lives until about 1.75. So the effect
    // still plays at 1.25 and has ended after the next frame.
    Game.Frame(0.5f);
    EXPECT_TRUE(effect->IsPlaying()) << "it sends no more, but some are out";
    Game.Frame(0.5f);
    EXPECT_FALSE(effect->IsPlaying());

    effect->SetDuration(0.1f);
    effect->Play();
    // Refused with a message while the effect plays, so the duration stays 0.1.
    effect->SetDuration(3);
    EXPECT_FLOAT_EQ(effect->Duration(), 0.1f);
    EXPECT_TRUE(Console.Has("duration"));
    Game.Frame(0.05f);
    effect->Stop();
    effect->SetDuration(3);
    EXPECT_FLOAT_EQ(effect->Duration(), 3) << "what is still out does not matter";
}

TEST_F(OfParticles, ControlsReachTheChildren) {
    auto steam = Make("steam sprites=[spark] rate=100 loop=true life=1", Pan);
    auto bubbles = Make("bubbles sprites=[spark] rate=100 loop=true life=1", Object::Create("bubbles", Pan));
    Game.Frame(0.1f);
    steam->Pause();
    EXPECT_TRUE(bubbles->IsPaused() && !bubbles->IsPlaying());
    const size_t count = steam->Count();
    // Five lives long, but a paused effect neither sends nor ages its particles.
    Game.Frame(5);
    EXPECT_EQ(steam->Count(), count);
    steam->Play();
    EXPECT_TRUE(bubbles->IsPlaying());
    steam->Stop(ParticleEffect::With::OnlyThis);
    // Longer than the life of 1, so the last particles of `steam` are gone while `bubbles` keeps
    // sending.
    Game.Frame(1.1f);
    EXPECT_FALSE(steam->IsPlaying());
    EXPECT_GT(bubbles->Count(), 50u);
    // `steam` is empty by now; the call matters for the child, which it reaches as well.
    steam->Clear();
    EXPECT_EQ(bubbles->Count(), 0u);
    EXPECT_TRUE(bubbles->IsPlaying()) << "it still sends";
    Pan->SetActive(false);
    EXPECT_FALSE(bubbles->IsPlaying());
    Pan->SetActive(true);
    EXPECT_TRUE(bubbles->IsPlaying()) << "as at its start";
}

TEST_F(OfParticles, FlyAsWrittenWhateverTheFrameLength) {
    auto middle = [](ParticleEffect& effect) { return effect.WorldBounds().Center.XY(); };
    constexpr const char* Shot =
        "shot sprites=[spark] bursts=[0:1] speed=100 toward=90 gravity=0,-100 life=5 size=8 grow=[0:1 "
        "1:3:Linear]";
    auto one = Make(Shot, Pan);
    auto other = Make(Shot, Object::Create("other"));
    Game.Frame(1);
    // After one second the height is 100 * 1 - 100 * 1 / 2 = 50. One second is a fifth of the life
    // of 5, so the size has grown a fifth of the way from 1 to 3, to 1.4.
    EXPECT_NEAR(middle(*one).Y, 50, 0.01f);
    EXPECT_NEAR(one->WorldBounds().Size.X, 8 * 1.4f, 0.01f);
    // This effect flew along in the long frame above, so it has to begin again from nothing.
    other->Stop();
    other->Clear();
    other->Play();
    for (int i = 0; i < 100; ++i) Game.Frame(0.01f);
    // The wider margin leaves room for small errors adding up over 100 frames.
    EXPECT_NEAR(middle(*other).Y, 50, 1);

    Pan->SetPosition({1000, 0});
    EXPECT_NEAR(middle(*one).X, 1000, 0.01f) << "they follow";
}

TEST_F(OfParticles, OfOtherDataLeaveNothingBehind) {
    auto two = Make("sparks sprites=[spark] bursts=[0:3]\nsmoke sprites=[spark] bursts=[0:3]", Pan);
    Game.Frame(0.1f);
    ASSERT_EQ(two->Count(), 6u);
    AssetFiles::AddText(Assets::Current(), "one.particles", "sparks sprites=[spark] bursts=[0:3]");
    // The second entry is empty: an effect without data can be played but sends nothing.
    for (const auto& data : {Assets::Current().Find<ParticleData>("one"), {}}) {
        two->SetData(data);
        // The bounds must shrink at once, before a frame has run.
        EXPECT_EQ(two->WorldBounds().Size, Vec3()) << "nothing is drawn";
        two->Play();
        Game.Frame(0.1f);
        EXPECT_EQ(two->Count(), data ? 3u : 0u);
    }
}

TEST_F(OfParticles, FaultsNameFileAndLine) {
    struct Case {
        const char *Text, *Message;
    } cases[] = {
        {"a sprites=[spakr]", "test.particles:1: there is no"},
        {"a sprites=[spark]\n  speed=fast", "test.particles:2: speed can't be fast"},
        {"a sprites=[spark] bursts=[0:some]", "test.particles:1: a burst is time:number"},
        {"a sprites=[none] rate=10", "test.particles:1: the particles \"a\" need sprites"},
        {"# nothing", "at least one line of particles"},
    };
    for (const Case& each : cases) {
        // A message from the case before could otherwise satisfy this check.
        Console.Clear();
        AssetFiles::AddText(Assets::Current(), "test.particles", each.Text);
        Assets::Current().Find<ParticleData>("test");
        EXPECT_TRUE(Console.Has(each.Message)) << each.Text;
    }
}
