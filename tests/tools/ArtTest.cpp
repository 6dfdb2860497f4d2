#include <gmock/gmock.h>

#include <fstream>
#include <sstream>

#include "engine/core/Error.h"
#include "tools/art/ArtList.h"
#include "tools/art/BuildArt.h"
#include "tools/art/Painter.h"

namespace Tools {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

Picture Paint(const std::string& text) {
    auto recipes = ReadArtLists({{"test.art", text}}, "");
    return PaintPicture(recipes.back(), [](const Layer&) { return Picture(); });
}

std::string Look(const Picture& picture, int x, int y) {
    Pixel p = picture.Get(x, y);
    if (p.A < 0.02f) return "clear";
    if (p.A < 0.98f) return "half";
    if (p.R > 0.9f && p.G > 0.9f) return "white";
    return p.R > 0.7f ? "red" : p.G > 0.7f ? "green" : p.B > 0.7f ? "blue" : "black";
}

TEST(ArtList, EveryMistakeIsNamedWithItsFileAndLine) {
    const std::pair<const char*, const char*> mistakes[] = {
        {"a = box gren 20x20", "test.art:1: unknown word \"gren\" (did you mean \"green\"?)"},
        {"a = box green 20x20\n    bxo 10x10", "test.art:2: unknown word \"bxo\" (did you mean \"box\"?)"},
        {"a = box green 20x20 outline thick", "test.art:1: expected a number, not \"thick\""},
        {"a = box green 20x20 at", "test.art:1: something is missing after \"at\""},
        {"a = emoji 0bad", "test.art:1: no icon \"0bad\""},
        {"a = 🥚", "test.art:1: no icon \"1f95a\""},
        {"a = box green", "test.art:1: a shape needs its size, such as 200x80"},
        {"egg = box green 9x9\nb = picture eg", "test.art:2: no picture \"eg\" (did you mean \"egg\"?)"},
        {"a = picture b\nb = picture a", "needs itself"},
        {"a = box green 9x9\na = box green 9x9",
         "test.art:2: the picture \"a\" exists already, see test.art:1"},
        {"style s s\na = s 9x9", "test.art:2: a style leads back to itself"},
        {"a = box green 9x9\n\nb box green 9x9", "test.art:3: expected \"name = picture\""},
    };
    for (auto [text, message] : mistakes) {
        try {
            ReadArtLists({{"colors.art", "color green #00ff00"}, {"test.art", text}}, "no-icons");
            ADD_FAILURE() << text;
        } catch (const Engine::Error& error) {
            EXPECT_THAT(error.what(), HasSubstr(message)) << text;
        }
    }
}

TEST(ArtList, OneLineMakesAFamilyAndStylesCanBeOverruled) {
    auto recipes = ReadArtLists({{"ui.art",
                                  "color red #f00 #800 dark #300\n"
                                  "color blue #00f\n"
                                  "style key box round 8 outline 4\n"
                                  "    step 6 slice\n"
                                  "names hues red blue\n"
                                  "key-{hues white}-small = key {} 40x40 outline 2\n"
                                  "bundle other\n"
                                  "x = box red 9x9  # the last one\n"
                                  "bar = box red 80x64 round 32 shine 8 slice"}},
                                "");
    ASSERT_EQ(recipes.size(), 5u);
    EXPECT_EQ(recipes[1].Name, "key-blue-small");
    EXPECT_EQ(recipes[2].Name, "key-white-small");
    EXPECT_EQ(recipes[1].Bundle, "ui");
    EXPECT_EQ(recipes[1].Layers[0].Outline.Width, 2);
    EXPECT_THAT(*recipes[1].Slice, ElementsAre(10, 16, 10, 10));
    EXPECT_EQ(recipes[0].Layers[0].Dark->R, 0.2f);
    EXPECT_EQ(recipes[3].Bundle, "other");
    EXPECT_THAT(*recipes[4].Slice, ElementsAre(34, 27, 34, 35)) << "its round ends meet";
}

TEST(Painter, AButtonKeepsItsSizeAndSinksByItsStep) {
    std::string style = "color red #f00 dark #000\n";
    Picture up = Paint(style + "a = box red 40x40 outline 4 step 8");
    Picture down = Paint(style + "a = box red 40x40 outline 4 step 8 pressed");
    EXPECT_EQ(up.Size, (Vec2{40, 40}));
    auto column = [](const Picture& picture) {
        std::vector<std::string> looks;
        for (int y : {-1, 0, 5, 10, 29, 35, 39, 40}) looks.push_back(Look(picture, 20, y));
        return looks;
    };
    EXPECT_THAT(column(up), ElementsAre("clear", "black", "red", "red", "black", "black", "black", "clear"));
    EXPECT_THAT(column(down),
                ElementsAre("clear", "clear", "clear", "black", "red", "red", "black", "clear"));
}

TEST(Painter, LayersJoinAsTheirWordSays) {
    const std::pair<const char*, const char*> joins[] = {
        // The colours where only the first layer lies, where both lie, and where only the second lies.
        {"", "red green green"},      {"behind ", "red red green"},  {"inside ", "red green clear"},
        {"keep ", "clear red clear"}, {"erase ", "red clear clear"},
    };
    for (auto [word, expected] : joins) {
        Picture picture = Paint(std::string("a = canvas 30x10\n    box fill #f00 20x10 at 10,5\n    ") +
                                word + "box fill #0f0 20x10 at 20,5");
        EXPECT_EQ(Look(picture, 5, 5) + " " + Look(picture, 15, 5) + " " + Look(picture, 25, 5), expected)
            << word;
    }
}

TEST(Painter, EdgesAreSmoothAndOutlinesFollowAnyPicture) {
    Picture round = Paint("a = ellipse fill #f00 41x41");
    float area = 0;
    round.Each([&](int, int, Pixel& pixel) { area += pixel.A; });
    EXPECT_NEAR(area, Engine::Pi * 20.5f * 20.5f, 3);

    auto recipes = ReadArtLists({{"a", "star = box 9x9\na = picture star outline 5 #00f"}}, "");
    Picture star({20, 20}, {0, 0, 20, 20});
    for (int y = 5; y < 15; ++y)
        for (int x = 5; x < 15; ++x) star.At(x, y) = {1, 0, 0, 1};
    Picture outlined = PaintPicture(recipes[1], [&](const Layer&) { return star; });
    EXPECT_EQ(Look(outlined, 10, 10), "red");
    EXPECT_EQ(Look(outlined, 10, 1), "blue");
    EXPECT_EQ(Look(outlined, 0, 0), "clear");  // the outline's corners are rounded
    EXPECT_EQ(Look(outlined, 10, -2), "clear");
}

TEST(Painter, WarmTakesTheVioletOutOfSkinAndLeavesHair) {
    Pixel chin = Paint("a = box fill #9b5e79 20x20 warm").Get(10, 10);
    EXPECT_GT(chin.R, chin.G);
    EXPECT_GT(chin.G, chin.B);
    Pixel hair = Paint("a = box fill #180c1e 20x20 warm").Get(10, 10);
    EXPECT_GT(hair.B, hair.R);
}

TEST(Picture, ShrinkingAndTurningKeepColoursClean) {
    Picture star({64, 64}, {0, 0, 64, 64});
    for (int y = 16; y < 48; ++y)
        for (int x = 16; x < 48; ++x) star.At(x, y) = {1, 0.5f, 0, 1};
    for (const Picture& picture : {Resized(star, {20, 20}), Resized(star, {150, 150}), Turned(star, 33)}) {
        float area = 0;
        Grid<Pixel>(picture).Each([&](int, int, Pixel& p) {
            area += p.A;
            if (p.A <= 0.05f) return;
            EXPECT_NEAR(p.G / p.A, 0.5f, 0.05f);  // no dark or bright rim
        });
        float scale = picture.Size.X / 64;
        EXPECT_NEAR(area, 32 * 32 * scale * scale, 0.03f * 32 * 32 * scale * scale);
    }
}

class BuildArtTest : public testing::Test {
protected:
    void SetUp() override { fs::create_directories(_folder / "lists"); }
    void TearDown() override { fs::remove_all(_folder); }

    void Write(const std::string& name, const std::string& text) {
        std::ofstream(_folder / "lists" / name) << text;
    }
    ArtReport Build() { return BuildArt({_folder / "lists", _folder / "icons", _folder / "out"}); }
    std::vector<std::string> Line(const std::string& bundle, const std::string& sprite) {
        std::ifstream file(_folder / "out" / (bundle + ".sprites"));
        for (std::string line; std::getline(file, line);) {
            std::istringstream words(line);
            std::vector<std::string> parts{std::istream_iterator<std::string>(words), {}};
            if (parts[0] == sprite) return parts;
        }
        return {};
    }

    fs::path _folder = fs::path(testing::TempDir()) / ("art" + std::to_string(getpid()));
};

TEST_F(BuildArtTest, PaintsOnlyWhatChanged) {
    Write("a.art", "_base = box fill #f00 20x20\none = picture _base\ntwo = box fill #0f0 30x30");
    Write("b.art", "three = picture one\n    picture one mirror\n");
    ArtReport first = Build();
    EXPECT_THAT(first.Changed, ElementsAre("a", "b"));
    EXPECT_EQ(first.Painted, 3);
    EXPECT_THAT(Build().Changed, IsEmpty());

    Write("a.art", "# moved\n_base = box fill #f00 20x20\none = picture _base\ntwo = box fill #00f 30x30");
    ArtReport second = Build();
    EXPECT_THAT(second.Changed, ElementsAre("a"));
    EXPECT_EQ(second.Painted, 1);

    Write("a.art", "_base = box fill #ff0 20x20\none = picture _base\ntwo = box fill #00f 30x30");
    EXPECT_EQ(Build().Painted, 2);  // "one" and, in the other bundle, "three", which shows "one"

    const std::string key = "\nkey = box red 30x30 outline 2";
    Write("a.art", "color red #f00 dark #300\none = box red 20x20" + key);
    Build();
    Write("a.art", "color red #f00 dark #500\none = box fill #f00 20x20" + key);
    EXPECT_EQ(Build().Painted, 3);  // "key" has another colour, "one" another recipe, and "three" shows "one"

    fs::remove(_folder / "lists" / "b.art");
    EXPECT_THAT(Build().Bundles, ElementsAre("a"));
    EXPECT_FALSE(fs::exists(_folder / "out" / "b.sprites"));

    fs::resize_file(_folder / "out" / "a-0.png", 50);
    Write("a.art", "color red #f00 dark #500\none = box fill #f00 20x20\ntwo = box fill #ff0 20x20" + key);
    EXPECT_EQ(Build().Painted, 3) << "\"one\" and \"key\" can't be taken from the truncated page";
}

TEST_F(BuildArtTest, LargeSpritesTellTheirShapeOrThatTheyAreOpaque) {
    Write("a.art",
          "gate = canvas 200x240\n    box fill #f00 40x240 at 20,120\n    box fill #f00 40x240 at 180,120\n"
          "    box fill #f00 200x40 at 100,20\nsmall = box fill #f00 100x240\n"
          "wall = box fill #f00 200x200 tile\npane = box fill #f00a 200x200 tile");
    Build();
    const std::vector<std::string> gate = Line("a", "gate");
    EXPECT_THAT(std::vector(gate.begin() + 17, gate.begin() + 22), ElementsAre("2", "0", "20", "79", "99"));
    EXPECT_THAT(std::vector(gate.end() - 3, gate.end()), ElementsAre("1", "0", "99")) << "the lintel";
    EXPECT_EQ(Line("a", "small").size(), 17u);
    EXPECT_EQ(Line("a", "wall").back(), "opaque");
    EXPECT_EQ(Line("a", "pane").size(), 17u);
}

TEST_F(BuildArtTest, SpritesRememberTheirFullSizeAndTilesReachTheirEdge) {
    Write("a.art",
          "dot = canvas 100x60 pivot 25,60 units 2\n    box fill #f00 10x20 at 25,40\n"
          "deep = box fill #f00 20x20 shadow 10 slice 5,6,7,8\n"
          "far = canvas 100x60 pivot 25,60 half slice 10,0,10,0\n    box fill #f00 12x20 at 26,40\n"
          "floor = box fill #0f0 16x16 tile");
    Build();
    auto from = [&](const char* name, int first) {
        auto line = Line("a", name);
        return std::vector<std::string>(line.begin() + first, line.end());
    };
    // Width, height and offset of the painted part, with a transparent pixel all round; then the whole
    // picture's size, its pivot, units and borders.
    EXPECT_THAT(from("dot", 4),
                ElementsAre("12", "22", "19", "9", "100", "60", "0.25", "0", "2", "0", "0", "0", "0"));
    EXPECT_THAT(from("far", 4),
                ElementsAre("8", "12", "9", "4", "50", "30", "0.25", "0", "0.5", "5", "0", "5", "0"));
    EXPECT_THAT(from("deep", 4),
                ElementsAre("22", "32", "-1", "-11", "20", "20", "0.5", "0.5", "1", "5", "6", "7", "8"));

    auto floor = Line("a", "floor");
    Bitmap page = ReadPng(_folder / "out" / "a-0.png");
    int x = std::stoi(floor[2]), bottom = page.Height - std::stoi(floor[3]);
    EXPECT_EQ(floor[4], "16");
    for (int off : {-2, -1, 0, 15, 17}) {
        EXPECT_EQ(page.At(x + off, bottom - 1), 0xff00ff00u) << off;
        EXPECT_EQ(page.At(x, bottom - 1 - off), 0xff00ff00u) << off;
    }
}

TEST_F(BuildArtTest, ManyPicturesNeverOverlap) {
    std::string list;
    for (int i = 0; i < 60; ++i)
        list += "p" + std::to_string(i) + " = box fill #f00 " + std::to_string(5 + i * 37 % 90) + "x" +
                std::to_string(5 + i * 53 % 70) + "\n";
    Write("a.art", list);
    Build();
    std::vector<Area> taken;
    for (int i = 0; i < 60; ++i) {
        auto line = Line("a", "p" + std::to_string(i));
        Area area{std::stoi(line[2]), std::stoi(line[3]), std::stoi(line[4]), std::stoi(line[5])};
        for (const Area& other : taken)
            EXPECT_TRUE(area.X >= other.Right() + 4 || other.X >= area.Right() + 4 ||
                        area.Y >= other.Bottom() + 4 || other.Y >= area.Bottom() + 4);
        taken.push_back(area);
    }
}

}  // namespace
}  // namespace Tools
