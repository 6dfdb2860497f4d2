// Sprites are painted in four colours, so that a wrong place on their page can be seen.
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DeviceName.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/pictures/PixelRect.h"
#include "engine/text/Text.h"
#include "tests/support/TestFonts.h"

using namespace Engine;

namespace {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1}, White, Black{0, 0, 0, 1};

// One unit is one pixel, with the world's origin in the screen's middle.
class OfSpritePages : public testing::Test {
protected:
    static constexpr int Width = 1400, Height = 600, AtlasSide = 1600;

    Runtime Game{{.Headless = true}};
    Picture Atlas{AtlasSide, AtlasSide, Green};
    std::string Index = Format("page shop-0.png {0} {0}\n", AtlasSide);

    void SetUp() override {
        Screen::Current().SetSize(Width, Height);
        Object::Create("camera")->Add<Camera>().Size = Height / 2;
        try {
            Renderer::Current().ReadFrame();
        } catch (const Error& failure) {
            GTEST_SKIP() << "no OpenGL ES 2 on this machine: " << failure.what();
        }
    }

    void Paint(const std::string& name, PixelRect place) {
        for (int y = 0; y < place.Height; ++y)
            for (int x = 0; x < place.Width; ++x) {
                const bool isRight = 2 * x >= place.Width, isUpper = 2 * y >= place.Height;
                Atlas.Set(place.X + x, place.Y + y,
                          isUpper ? (isRight ? White : Blue) : (isRight ? Green : Red));
            }
        Index += Format("{0} 0  {1} {2} {3} {4}  0 0  {3} {4}  0.5 0.5  1  0 0 0 0\n", name, place.X, place.Y,
                        place.Width, place.Height);
    }
    void FinishAtlas() {
        AssetFiles::AddText(Assets::Current(), "art/shop-0.png", Atlas.ToPng());
        AssetFiles::AddText(Assets::Current(), "art/shop.sprites", Index);
    }
    static Ref<Object> Show(std::string_view name, float x, float scale = 1) {
        Ref<Object> object = Object::Create(name);
        object->SetPosition({x, 0, 0});
        object->SetLocalScale({scale, scale, 1});
        object->Add<SpriteRenderer>().SetSprite(Assets::Current().Find<Sprite>(name));
        return object;
    }
    void FreeUnseen() {
        Texture::FreeUnseen();
        Game.Frame(0.1f);
    }

    // Whether a sprite of this size is seen at `x`: its four colours in the corners, and nothing around them.
    static testing::AssertionResult IsWhole(float x, Vec2 size) {
        const Picture screen = Renderer::Current().ReadFrame();
        const Vec2 in = size * 0.5f - Vec2{1.5f, 1.5f}, out = size * 0.5f + Vec2{1.5f, 1.5f};
        const std::pair<Vec2, Color> points[] = {
            {{-in.X, -in.Y}, Red},   {{in.X, -in.Y}, Green}, {{-in.X, in.Y}, Blue},    {in, White},
            {{-1.5f, -1.5f}, Red},   {{1.5f, 1.5f}, White},  {{-out.X, -in.Y}, Black}, {{out.X, in.Y}, Black},
            {{-in.X, out.Y}, Black}, {{in.X, -out.Y}, Black}};
        for (const auto& [point, wanted] : points) {
            const Color seen = screen.At(static_cast<int>(std::floor(x + point.X)) + Width / 2,
                                         static_cast<int>(std::floor(point.Y)) + Height / 2);
            if (std::max({std::abs(seen.R - wanted.R), std::abs(seen.G - wanted.G),
                          std::abs(seen.B - wanted.B)}) > 0.02f)
                return testing::AssertionFailure()
                       << TextForm<Color>::Write(seen, "") << " at " << point.X << ", " << point.Y;
        }
        return testing::AssertionSuccess();
    }
};

}  // namespace

TEST_F(OfSpritePages, ASpriteKeepsItsPixelsWhereverItMoves) {
    Paint("wall", {0, 0, 560, 500});
    Paint("fish", {700, 3, 34, 46});
    Paint("bird", {1001, 800, 64, 64});
    FinishAtlas();
    Ref<Object> wall = Show("wall", -400), fish = Show("fish", 0), bird = Show("bird", 100);
    EXPECT_TRUE(IsWhole(-400, {560, 500}));
    EXPECT_TRUE(IsWhole(0, {34, 46}));
    EXPECT_TRUE(IsWhole(100, {64, 64}));

    wall->SetActive(false);
    bird->SetActive(false);
    FreeUnseen();  // moves the fish to a new page, as its old one is hardly used without the bird
    EXPECT_TRUE(IsWhole(0, {34, 46}));
    fish->SetActive(false);
    wall->SetActive(true);
    bird->SetActive(true);
    EXPECT_TRUE(IsWhole(-400, {560, 500}));
    EXPECT_TRUE(IsWhole(100, {64, 64}));
}

TEST_F(OfSpritePages, OnlyWhatIsShownTakesMemory) {
    Paint("sky", {0, 0, 1300, 1100});  // larger than a usual page
    Paint("fish", {1400, 0, 64, 64});
    FinishAtlas();
    const size_t before = DeviceName::Memory(), sky = 1300 * 1100 * 4;
    Ref<Object> large = Show("sky", -300, 0.5f), small = Show("fish", 200);
    EXPECT_TRUE(IsWhole(-300, {650, 550}));
    EXPECT_TRUE(IsWhole(200, {64, 64}));
    const size_t both = DeviceName::Memory() - before;
    EXPECT_GE(both, sky);
    large->SetActive(false);
    FreeUnseen();
    EXPECT_TRUE(IsWhole(200, {64, 64}));
    EXPECT_LE(DeviceName::Memory() - before, both - sky);
}

// Shows and hides one picture after the other, as when a whole room is furnished anew.
TEST_F(OfSpritePages, WhatWasReplacedGoesBeforeMuchMoreComes) {
    constexpr int Count = 9;
    for (int i = 0; i < Count; ++i) Paint("sky" + ToText(i), {i, 0, 1300, 1100});
    FinishAtlas();
    for (int i = 0; i < Count; ++i) {
        Ref<Object> sky = Show("sky" + ToText(i), 0, 0.5f);
        Game.Frame(0.01f);
        Renderer::Current().ReadFrame();
        EXPECT_LE(DeviceName::Memory(), size_t(60) << 20) << "with " << i + 1;
        sky->SetActive(false);
    }
}

// A text reuses its geometry, which must not show the icon's old page.
TEST_F(OfSpritePages, AnIconInATextMovesWithItsPage) {
    AddTestFonts();
    Paint("wall", {0, 0, 560, 500});
    Paint("coin", {700, 3, 60, 60});
    FinishAtlas();
    Ref<Object> wall = Show("wall", -400);
    auto& text = Object::Create("text")->Add<Text>();
    text.SetSize(50);
    text.SetText("<sprite=\"shop\" name=\"coin\">");
    text.Owner().SetPosition(-text.WorldBounds().Center);
    EXPECT_TRUE(IsWhole(0, {60, 60}));
    wall->SetActive(false);
    FreeUnseen();
    EXPECT_TRUE(IsWhole(0, {60, 60}));
    const std::shared_ptr<const Texture> page = text.GetGeometry().Parts[0].Picture;
    FreeUnseen();
    EXPECT_EQ(text.GetGeometry().Parts[0].Picture, page) << "it is seen, so nobody copies it again";
}

TEST_F(OfSpritePages, SmallerCopiesTakeMemoryOnceSomethingIsMadeSmaller) {
    Paint("sky", {0, 0, 1000, 500});
    FinishAtlas();
    const size_t before = DeviceName::Memory();
    Ref<Object> sky = Show("sky", 0);
    EXPECT_TRUE(IsWhole(0, {1000, 500}));
    const size_t whole = DeviceName::Memory() - before;
    sky->SetLocalScale({0.4f, 0.4f, 1});
    EXPECT_TRUE(IsWhole(0, {400, 200}));
    EXPECT_NEAR(double(DeviceName::Memory() - before), double(whole) * 4 / 3, 100000);
}

TEST_F(OfSpritePages, LettersTakeMemoryAsTheyCome) {
    AddTestFonts();
    const size_t before = DeviceName::Memory();
    auto write = [](const std::string& letters) {
        auto& text = Object::Create("text")->Add<Text>();
        text.SetSize(100);
        text.SetText(letters);
        return Ref<Object>(&text.Owner());
    };
    write("Ag");
    const Picture alone = Renderer::Current().ReadFrame();
    const size_t few = DeviceName::Memory() - before;
    EXPECT_LT(few, size_t(1) << 20);

    std::string many;
    for (int letter = 0x4e00; letter < 0x4e00 + 700; ++letter)
        many += {char(0xe0 | letter >> 12), char(0x80 | (letter >> 6 & 63)), char(0x80 | (letter & 63))};
    Ref<Object> book = write(many);
    Renderer::Current().ReadFrame();
    EXPECT_GT(DeviceName::Memory() - before, 2 * few);
    book->SetActive(false);
    EXPECT_EQ(Renderer::Current().ReadFrame().Pixels, alone.Pixels);
}
