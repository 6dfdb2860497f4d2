#include "engine/graphics/Renderer.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Layers.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Console.h"
#include "engine/ui/Image.h"

using namespace Engine;

namespace {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1}, White, Black{0, 0, 0, 1};

std::shared_ptr<Sprite> SpriteOf(Picture picture) {
    return Sprite::Whole(Texture::FromPicture("test", std::move(picture)));
}

// A screen of 64 x 32 pixels, one unit each, with the world's origin in its middle.
class OfRenderer : public testing::Test {
protected:
    Runtime Game{{.Headless = true}};
    std::shared_ptr<Sprite> Plain = SpriteOf(Picture(8, 8, White));

    void SetUp() override {
        Screen::Current().SetSize(64, 32);
        try {
            Renderer::Current().ReadFrame();
        } catch (const Error& failure) {
            GTEST_SKIP() << "no OpenGL ES 2 on this machine: " << failure.what();
        }
    }

    static Camera& AddCamera() {
        auto& camera = Object::Create("camera")->Add<Camera>();
        camera.Size = 16;
        return camera;
    }
    // Hides the other sprites, and draws this one at its own size.
    Picture Show(const std::shared_ptr<Sprite>& picture) {
        for (const Ref<SpriteRenderer>& each : Scenes::Current().All<SpriteRenderer>())
            each->Owner().SetActive(false);
        SpriteRenderer& shown = AddSprite({0, 0}, White);
        shown.Owner().SetLocalScale({1, 1, 1});
        shown.SetSprite(picture);
        return Renderer::Current().ReadFrame();
    }
    SpriteRenderer& AddSprite(Vec2 place, Color color, Vec2 size = {8, 8}) {
        Ref<Object> object = Object::Create("sprite");
        object->SetPosition(Vec3(place));
        object->SetLocalScale({size.X / 8, size.Y / 8, 1});
        auto& sprite = object->Add<SpriteRenderer>();
        sprite.SetSprite(Plain);
        sprite.SetColor(color);
        return sprite;
    }
    static Color At(const Picture& picture, float x, float y) {
        return picture.At(static_cast<int>(std::floor(x)) + 32, static_cast<int>(std::floor(y)) + 16);
    }
};

testing::AssertionResult Looks(Color seen, Color wanted) {
    float apart =
        std::max({std::abs(seen.R - wanted.R), std::abs(seen.G - wanted.G), std::abs(seen.B - wanted.B)});
    if (apart < 0.02f) return testing::AssertionSuccess();
    return testing::AssertionFailure()
           << TextForm<Color>::Write(seen, "") << " instead of " << TextForm<Color>::Write(wanted, "");
}

}  // namespace

TEST_F(OfRenderer, DrawsByLayerThenOrderThenTree) {
    AddCamera();
    SpriteRenderer& first = AddSprite({0, 0}, Red);
    SpriteRenderer& second = AddSprite({2, 0}, Green);
    AddSprite({4, 0}, Blue.WithAlpha(0.5f));
    Picture picture = Renderer::Current().ReadFrame();
    EXPECT_TRUE(Looks(At(picture, -3, 0), Red));
    EXPECT_TRUE(Looks(At(picture, -1, 0), Green));
    EXPECT_TRUE(Looks(At(picture, 3, 0), (Color{0, 0.5f, 0.5f, 1})));
    EXPECT_TRUE(Looks(At(picture, 7, 0), (Color{0, 0, 0.5f, 1})));
    EXPECT_TRUE(Looks(At(picture, 9, 0), Black));

    second.SetSorting({0, -1});
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), -1, 0), Red));
    first.Owner().SetSiblingIndex(9);
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), 3, 0), Red));
    SortingLayers::Set({"Front"});
    second.SetSorting({SortingLayers::Find("Front"), -1});
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), 3, 0), Green));
}

TEST_F(OfRenderer, MirroredAndTurnedSpritesShow) {
    AddCamera();
    Picture halves(8, 8, Red);
    for (int y = 0; y < 8; ++y)
        for (int x = 4; x < 8; ++x) halves.Set(x, y, Green);
    SpriteRenderer& sprite = AddSprite({0, 0}, White);
    sprite.SetSprite(SpriteOf(halves));
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), -3, 0), Red));
    sprite.Owner().SetLocalScale({-1, 1, 1});
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), -3, 0), Green));
    sprite.Owner().SetLocalRotation({0, 0, 90});
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), 0, -3), Green));
}

TEST_F(OfRenderer, CamerasShowTheirLayersOnTheirPartOfTheScreen) {
    Camera& left = AddCamera();
    left.Viewport = {0, 0, 0.5f, 1};
    left.Background = Blue;
    left.ShowLayer("UI", false);
    Camera& over = AddCamera();
    over.Depth = 1;
    over.Clears = false;
    over.Mask = {};
    over.ShowLayer("Default", false);
    AddSprite({0, 0}, Red);
    AddSprite({0, 0}, Green, {4, 4}).Owner().SetLayer(Layers::Find("UI"));

    Picture picture = Renderer::Current().ReadFrame();
    EXPECT_TRUE(Looks(At(picture, -16, 0), Red)) << "in the middle of the left half";
    EXPECT_TRUE(Looks(At(picture, -30, 0), Blue));
    EXPECT_TRUE(Looks(At(picture, 0, 0), Green));
    EXPECT_TRUE(Looks(At(picture, 3, 0), Black)) << "nobody clears the right half but the frame";

    over.Clears = true;
    over.Mask.Bits = 0;
    over.Viewport = {0.75f, 0, 0.25f, 1};
    over.Background = White;
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), 30, 0), White))
        << "also a camera without layers clears";

    ConsoleCapture console;
    left.ShowLayer("Nowhere", false);
    EXPECT_EQ(console.Count(ConsoleLevel::Error), 1);
}

TEST_F(OfRenderer, FillsASectorClockwiseFromTheTop) {
    AddCamera();
    SpriteRenderer& sprite = AddSprite({8, 0}, White, {16, 16});
    sprite.SetMaterial(std::make_shared<Material>("radial fill"));
    MaterialValues values;
    values.SetVector("_CenterPos", {8, 0});
    Assets::Current().Add(Plain);
    AssetFiles::AddText(Assets::Current(), "Ring.template",
                        "Ring size=16 at=-16,0 + Image sprite=test fills_round=true");
    const Ref<Image> ring = Assets::Current().Find<Template>("Ring")->Copy()->Get<Image>();
    const float quarter[] = {0, 0.25f, 0.5f, 0.75f, 1};
    const Vec2 places[] = {{4, 4}, {4, -4}, {-4, -4}, {-4, 4}};
    for (int filled = 0; filled <= 4; ++filled) {
        values.SetFloat("_Fill", quarter[filled]);
        sprite.ApplyOverrides(values);
        ring->SetFill(quarter[filled]);
        Picture picture = Renderer::Current().ReadFrame();
        for (int i = 0; i < 4; ++i)
            for (float middle : {8.f, -16.f})
                EXPECT_TRUE(Looks(At(picture, middle + places[i].X, places[i].Y), i < filled ? White : Black))
                    << filled << " of 4";
    }
}

TEST_F(OfRenderer, RevealsFromAnySide) {
    AddCamera();
    SpriteRenderer& sprite = AddSprite({0, 0}, White, {16, 16});
    sprite.SetMaterial(std::make_shared<Material>("wavy reveal"));
    MaterialValues values;
    values.SetVector("_Area", {-8, -8, 16, 16});
    values.SetFloat("_Value", 0.5f);
    // The edge of the shown part goes down, up, to the left and to the right.
    const Vec2 shownFirst[] = {{0, 5}, {0, -5}, {5, 0}, {-5, 0}};
    for (int direction = 0; direction < 4; ++direction) {
        values.SetFloat("_InvDirection", static_cast<float>(direction));
        sprite.ApplyOverrides(values);
        Picture picture = Renderer::Current().ReadFrame();
        const Vec2 first = shownFirst[direction];
        EXPECT_TRUE(Looks(At(picture, first.X, first.Y), White)) << direction;
        EXPECT_TRUE(Looks(At(picture, -first.X, -first.Y), Black)) << direction;
    }
}

TEST_F(OfRenderer, CutsHolesOfAnyPlaceAndSize) {
    AddCamera().Background = White;
    auto look = std::make_shared<Material>("holes");
    look->SetTexture("_MainTex", Plain->Picture);
    look->SetTiling("_MainTex", {4, 2});  // a hole of a quarter of the sheet's width and half of its height
    look->SetOffset("_MainTex", {-1, 0});
    look->SetTexture("_Texture_1", Plain->Picture);
    look->SetTiling("_Texture_1", {0, 0});
    Ref<Object> sheet = Object::Create("sheet");
    sheet->SetSize({64, 32});
    sheet->Add<Image>().SetColor(Black);
    sheet->Get<Image>()->SetMaterial(look);
    Picture picture = Renderer::Current().ReadFrame();
    EXPECT_TRUE(Looks(At(picture, -8, -8), White));
    EXPECT_TRUE(Looks(At(picture, -8, 2), Black));
    EXPECT_TRUE(Looks(At(picture, -18, -8), Black));
    EXPECT_TRUE(Looks(At(picture, 2, -8), Black));
    EXPECT_TRUE(Looks(At(picture, -32, -16), Black)) << "a tiling of 0 cuts no hole";
}

TEST_F(OfRenderer, BlurSoftensOnlyWhatItsCameraDrew) {
    Camera& world = AddCamera();
    world.ShowLayer("UI", false);
    Camera& ui = AddCamera();
    ui.Depth = 1;
    ui.Clears = false;
    ui.Mask.Bits = 1u << Layers::Find("UI");
    AddSprite({-16, 0}, White, {32, 32});
    AddSprite({16, 0}, Red, {8, 8}).Owner().SetLayer(Layers::Find("UI"));

    world.Blurs = true;
    world.BlurStrength = 1;
    Picture picture = Renderer::Current().ReadFrame();
    float edge = At(picture, -1, 0).R;
    EXPECT_GT(edge, 0.3f);
    EXPECT_LT(edge, 0.7f);
    EXPECT_TRUE(Looks(At(picture, 12, 0), Red));
    EXPECT_LT(At(picture, 11, 0).R, 0.3f);

    world.BlurTint = Green;
    world.BlurAdded = Blue.WithAlpha(0.5f);
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), -31, 0), (Color{0, 1, 0.5f, 1})));
    world.BlurTint = White;
    world.BlurAdded = Color::Clear();
    world.BlurStrength = 0;
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), -1, 0), White));
}

TEST_F(OfRenderer, ASnapshotKeepsWhatWasThereThen) {
    Camera& camera = AddCamera();
    camera.SetEnabled(false);
    SpriteRenderer& subject = AddSprite({0, 0}, Red);
    std::shared_ptr<Sprite> picture = camera.Snapshot(16, 8);
    EXPECT_EQ(picture->UnitSize(), (Vec2{16, 8}));
    subject.Owner().SetActive(false);

    AddCamera();
    SpriteRenderer& shown = AddSprite({0, 0}, White);
    shown.Owner().SetLocalScale({1, 1, 1});
    shown.SetSprite(picture);
    Picture screen = Renderer::Current().ReadFrame();
    EXPECT_TRUE(Looks(At(screen, 0, 0), Red)) << "at a quarter of its size";
    EXPECT_TRUE(Looks(At(screen, 4, 0), Black));

    const size_t before = DeviceName::Memory();
    shown.Owner().SetActive(false);
    Texture::FreeUnseen();
    Game.Frame(0.1f);
    EXPECT_LE(DeviceName::Memory(), before - 16 * 8 * 4) << "nobody sees it now";
    shown.Owner().SetActive(true);
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), 0, 0), Red)) << "it has come back";

    picture->Picture->Destroy();
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), 0, 0), Black));
}

TEST_F(OfRenderer, ASnapshotOfSomethingAloneIsClearAroundIt) {
    Camera& camera = AddCamera();
    camera.SetEnabled(false);
    camera.Background = Color::Clear();
    AddSprite({-4, 0}, Red);
    AddSprite({4, 0}, Blue.WithAlpha(0.5f));
    std::shared_ptr<Sprite> picture = camera.Snapshot(32, 32);

    AddCamera().Background = Green;
    camera.Owner().Destroy();
    Picture screen = Show(picture);
    EXPECT_TRUE(Looks(At(screen, -4, 0), Red));
    EXPECT_TRUE(Looks(At(screen, 4, 0), (Color{0, 0.5f, 0.5f, 1})));
    EXPECT_TRUE(Looks(At(screen, 0, 12), Green));
}

TEST_F(OfRenderer, ASnapshotNeedsNothingOfAnEarlierGame) {
    {
        Runtime before{{.Headless = true}};
        Renderer::Current().ReadFrame();
    }
    Camera& camera = AddCamera();
    AddSprite({0, 0}, Red);
    const std::shared_ptr<Sprite> picture = camera.Snapshot(64, 32);
    picture->Picture->Decode();
    EXPECT_FALSE(picture->Picture->IsDamaged());
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), 0, 0), Red));
}

TEST_F(OfRenderer, PicturesTooLongForTheDeviceAreShownLessSharp) {
    AddCamera();
    for (const auto& [width, height] : {std::pair(1, 40'000), {40'000, 1}, {3, 40'001}}) {
        const std::shared_ptr<Sprite> picture = SpriteOf(Picture(width, height, Red));
        picture->PixelsPerUnit = 0.25f;
        EXPECT_TRUE(Looks(At(Show(picture), 0, 0), Red)) << width << " x " << height;
    }
}

TEST_F(OfRenderer, ASnapshotIsAsSoftAsItsCamera) {
    Camera& camera = AddCamera();
    camera.SetEnabled(false);
    AddSprite({0, 0}, Red);
    camera.Blurs = true;
    std::shared_ptr<Sprite> picture = camera.Snapshot(64, 64);

    AddCamera();
    Picture screen = Show(picture);
    const auto isBetween = [&](int x) {
        return !Looks(At(screen, x, 0), Red) && !Looks(At(screen, x, 0), Black);
    };
    bool isSoft = false;
    for (int x = 0; x < 8; ++x) isSoft |= isBetween(x);
    EXPECT_TRUE(isSoft) << "the red runs into the black round it";
}

TEST_F(OfRenderer, WritesIntoATextureThatIsShown) {
    AddCamera().Background = White;
    auto texture = Texture::Create("page", 8, 8, Texture::Format::Alpha);
    auto sprite = std::make_shared<Sprite>(*Plain);
    sprite->Picture = texture;
    AddSprite({0, 0}, White).SetSprite(sprite);
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), 0, 2), White));
    std::vector<uint8_t> full(4 * 8, 255);
    texture->Write(0, 4, 8, 4, full.data());
    Picture picture = Renderer::Current().ReadFrame();
    EXPECT_TRUE(Looks(At(picture, 0, 2), Black));
    EXPECT_TRUE(Looks(At(picture, 0, -2), White));
}

TEST_F(OfRenderer, APictureIsOnTheDeviceBeforeItsSceneComesToLife) {
    constexpr int Side = 1500;
    Assets& assets = Assets::Current();
    AssetFiles::AddText(assets, "art/shop-0.png", Picture(Side, Side, Red).ToPng());
    AssetFiles::AddText(assets, "art/shop.sprites",
                        "page shop-0.png 1500 1500\nfish 0  9 9 1400 1400  0 0  9 9  0.5 0.5  1  0 0 0 0\n");
    AssetFiles::AddText(assets, "scenes/Shop.scene", "Fish  + SpriteRenderer sprite=fish\n");
    Renderer::Current().OpenWindow("", 64, 32);
    size_t before = DeviceName::Memory(), atStart = 0;
    auto look = [&](Scene&, LoadMode) { atStart = DeviceName::Memory(); };
    Scenes::Current().Loaded.Add(look);
    auto loading = Scenes::Current().Load("Shop");
    for (int i = 0; i < 600 && !loading->IsDone(); ++i) Game.Frame(1 / 60.f);
    EXPECT_GT(atStart, before + 1400 * 1400 * 4);
}

TEST_F(OfRenderer, PicturesTakeOnlyTheMemoryThatCanBeSeen) {
    constexpr int Side = 400;
    Picture halves(Side, Side, Red);
    for (int y = 0; y < Side; ++y)
        for (int x = Side / 2; x < Side; ++x) halves.Set(x, y, Blue);
    Texture::PaintedFor = 128;  // four times as high as this screen
    AddCamera();
    SpriteRenderer& shown = AddSprite({0, 0}, White);
    shown.SetSprite(Sprite::Whole(Texture::FromFile("halves", halves.ToPng()), {0.5f, 0.5f}, 25));
    const size_t before = DeviceName::Memory(), whole = Side * Side * 4;
    const auto memory = [&] { return DeviceName::Memory() - before; };
    const Picture screen = Renderer::Current().ReadFrame();
    EXPECT_TRUE(Looks(At(screen, -5, 0), Red));
    EXPECT_TRUE(Looks(At(screen, 5, 0), Blue));
    EXPECT_LT(memory(), whole / 5);

    Texture::PaintedFor = 32;  // the picture now needs all its pixels
    Renderer::Current().ReadFrame();
    EXPECT_GE(memory(), whole);

    shown.Owner().SetActive(false);
    Texture::FreeUnseen();
    Game.Frame(0.1f);
    EXPECT_LT(memory(), whole / 5) << "nobody sees it now";
    shown.Owner().SetActive(true);
    EXPECT_TRUE(Looks(At(Renderer::Current().ReadFrame(), 5, 0), Blue));
    Texture::PaintedFor = 0;
}
