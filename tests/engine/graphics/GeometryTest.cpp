#include "engine/graphics/Geometry.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/graphics/Drawable.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Console.h"
#include "tests/support/Expect.h"

using namespace Engine;

namespace {

// A 20 x 10 sprite that the atlas trimmed to 12 x 8, on a texture of 64 x 32.
Sprite Trimmed() {
    Sprite sprite;
    sprite.Picture = Texture::Create("t", 64, 32, Texture::Format::Color);
    sprite.Pixels = {16, 8, 12, 8};
    sprite.Size = {20, 10};
    sprite.Offset = {4, 1};
    return sprite;
}

// The edges of a sprite's pieces, from the left.
std::vector<float> Columns(const Geometry& geometry) {
    std::vector<float> columns;
    for (const Vertex& vertex : geometry.Vertices) columns.push_back(vertex.Position.X);
    std::sort(columns.begin(), columns.end());
    columns.erase(std::unique(columns.begin(), columns.end()), columns.end());
    return columns;
}

}  // namespace

TEST(Geometry, KeepsTheClearEdgesThatTheAtlasCutAway) {
    Geometry geometry;
    geometry.AddSprite(Trimmed(), {}, {100, 0, 40, 10}, Color::White());
    EXPECT_EQ(geometry.Extent(), (Rect{108, 1, 24, 8}));
    EXPECT_EQ(geometry.Vertices[0].TexCoord, (Vec2{0.25f, 0.25f}));
    EXPECT_EQ(geometry.Vertices[2].TexCoord, (Vec2{28 / 64.f, 0.5f}));
}

TEST(Geometry, SlicedEdgesKeepTheirSizeUntilThereIsNoRoom) {
    Sprite sprite = Trimmed();
    sprite.Slices = {.Left = 6, .Right = 2};  // the right edge lies wholly in the part that was cut away
    sprite.PixelsPerUnit = 2;

    Geometry wide, narrow;
    wide.AddSliced(sprite, {}, {0, 0, 124, 10}, Color::White());
    EXPECT_EQ(Columns(wide), (std::vector<float>{2, 3, 103}));
    narrow.AddSliced(sprite, {}, {0, 0, 2, 10}, Color::White());
    EXPECT_EQ(Columns(narrow), (std::vector<float>{1, 1.5f}));
}

TEST(Geometry, OpensPartsOnlyForNewLooks) {
    Sprite a = Trimmed(), b = Trimmed();
    Geometry geometry;
    geometry.Use(a.Picture);
    for (const Sprite* sprite : {&b, &b, &a}) geometry.AddSprite(*sprite, {}, {0, 0, 1, 1}, Color::White());
    ASSERT_EQ(geometry.Parts.size(), 2u);
    EXPECT_EQ(geometry.Parts[0].IndexCount, 12u);
    EXPECT_EQ(geometry.Parts[1].FirstIndex, 12u);
    EXPECT_EQ(geometry.Parts[1].IndexCount, 6u);
}

TEST(Texture, ReportsADamagedPictureOnceAndShowsAnother) {
    ConsoleCapture console;
    std::string file = Picture(40, 30, {1, 0, 0, 1}).ToPng();
    auto whole = Texture::FromFile("whole", file);
    whole->Decode();
    EXPECT_FALSE(whole->IsDamaged());

    testing::internal::CaptureStderr();  // libpng writes its own message to stderr
    auto damaged = Texture::FromFile("Fish", file.substr(0, 50));
    EXPECT_EQ(damaged->Width(), 40);
    damaged->Decode();
    EXPECT_TRUE(damaged->IsDamaged());
    testing::internal::GetCapturedStderr();
    EXPECT_EQ(damaged->Width(), 40) << "what lies round it keeps its place";
    EXPECT_EQ(console.Count(ConsoleLevel::Error), 1);
    EXPECT_TRUE(console.Has("\"Fish\""));
    auto empty = Texture::FromFile("empty", "");
    empty->Decode();
    EXPECT_TRUE(empty->IsDamaged());
}

TEST(Picture, SurvivesItsFile) {
    Picture picture(3, 2);
    picture.Set(2, 1, {0.2f, 0.4f, 0.6f, 0.8f});
    Picture read = Picture::Decode(picture.ToPng());
    EXPECT_EQ(read.Width, 3);
    EXPECT_EQ(read.Pixels, picture.Pixels);
}

TEST(Picture, IsReadFromThreeFormatsOnly) {
    // A valid BMP file of one pixel. SDL_image could read it, but the game doesn't use this format.
    using namespace std::string_view_literals;
    std::string bitmap("BM\x3a\0\0\0\0\0\0\0\x36\0\0\0\x28\0\0\0\x01\0\0\0\x01\0\0\0\x01\0\x18\0"sv);
    bitmap.resize(0x3a);
    ExpectError([&] { Picture::Decode(bitmap); }, "neither a PNG nor a JPEG nor a WebP");
}

TEST(Sorting, IsReadByNameAndOrder) {
    SortingLayers::Set({"Back", "Front"});
    using Form = TextForm<Sorting>;
    Sorting sorting;
    EXPECT_TRUE(Form::Read("Front, 3", "", sorting));
    EXPECT_EQ(sorting, (Sorting{2, 3}));
    EXPECT_TRUE(Form::Read("-2", "", sorting));
    EXPECT_EQ(sorting, (Sorting{0, -2}));
    EXPECT_FALSE(Form::Read("Frunt", "", sorting));
    EXPECT_FALSE(Form::Read("Back,x", "", sorting));
}

TEST(SpriteList, GivesEverySpriteItsPlaceOnItsPage) {
    Runtime game{{.Headless = true}};
    Assets& assets = Assets::Current();
    AssetFiles::AddText(assets, "art/food-0.png", Picture(64, 32).ToPng());
    AssetFiles::AddText(assets, "art/food.sprites",
                        "# name page\npage food-0.png 64 32\nfish 0  16 8 12 10  -1 2  20 10  0.5 0  2  1 2 "
                        "3 4  2 0 25 50 100 0\nsea 0  0 0 8 8  0 0  8 8  0 0  1  0 0 0 0 opaque\n");
    EXPECT_TRUE(assets.Find<Sprite>("sea")->IsOpaque);
    auto fish = assets.Find<Sprite>("fish");
    ASSERT_TRUE(fish);
    EXPECT_EQ(fish->Picture, assets.Find<Texture>("food-0"));
    EXPECT_EQ(fish->Pixels, (Rect{16, 8, 12, 10}));
    EXPECT_EQ(fish->Offset, (Vec2{-1, 2}));
    EXPECT_EQ(fish->UnitSize(), (Vec2{10, 5}));
    EXPECT_EQ(fish->Pivot, (Vec2{0.5f, 0}));
    EXPECT_EQ(fish->Slices, (Borders{1, 2, 3, 4}));
    EXPECT_EQ(fish->Rows, (std::vector<Sprite::Row>{{{0, 0.25f}, {0.5f, 1}}, {}}))
        << "two parts, and nothing above";

    ConsoleCapture console;
    AssetFiles::AddText(assets, "art/bad.sprites", "page bad-0.png 8 8\ncrab 0  1 2 3\n");
    EXPECT_TRUE(console.Has("art/bad.sprites")) << "names the file";
    EXPECT_TRUE(console.Has("line 2"));
}
