/*
 * Checks where holes in a dark sheet let the world behind show through, by drawing headless frames
 * and reading single pixels. The fixture puts a black image before a white world, so brightness
 * tells whether a pixel lies in a hole. Tests ask for a hole round a target and look just inside
 * and outside its edge, or compare the numbers the view gives back.
 */
#include "game/tutorial/HoleScreenView.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Console.h"
#include "engine/ui/Canvas.h"

using namespace Zadodir;
using namespace Engine;

namespace {

struct OfHoles : testing::Test {
    // Members are made in the order written, so the runtime is there before the first object is
    // created.
    Runtime Game{{.Headless = true}};
    Ref<Object> World = Object::Create("World"), Sheet = Object::Create("Sheet");
    Ref<Object> Pan = Object::Create("Pan");
    HoleScreenView* Holes = nullptr;

    // A small screen with a white world behind a dark sheet. A pixel is eight units wide.
    void SetUp() override {
        Screen::Current().SetSize(400, 200);
        Camera& camera = World->Add<Camera>();
        camera.IsMain = true;
        // Size is half the height in view: 1600 units over 200 pixels give eight to a pixel, so
        // position 640,-320 is seen at pixel 80,-40.
        camera.Size = 800;
        camera.Background = Color::White();
        Sheet->Add<Canvas>().SetScaling(CanvasScaling::MatchHeight);
        Sheet->Get<Canvas>()->SetCamera(&camera);
        Ref<Object> dark = Object::Create("Dark", Sheet);
        dark->SetAnchors({.Min = {0, 0}, .Max = {1, 1}});
        auto look = std::make_shared<Material>("holes");
        for (const char* name : {"_MainTex", "_Texture_1"})
            look->SetTexture(name, Texture::FromPicture("white", Picture(4, 4, Color::White())));
        Image& image = dark->Add<Image>();
        image.SetColor(Color::Black());
        image.SetMaterial(look);
        Holes = &dark->Add<HoleScreenView>();
    }
    // Whether the white world is visible at this pixel, counted from the middle of the screen.
    bool IsClear(int x, int y) {
        // The frame brings changes since the last one into the picture. The width is read anew
        // because one test changes it, while the height stays 200.
        Game.Frame(0.02f);
        return Renderer::Current().ReadFrame().At(Screen::Current().Width() / 2 + x, 100 + y).R > 0.5f;
    }
};

}  // namespace

TEST_F(OfHoles, AreCutRoundWhatIsSeenThere) {
    EXPECT_FALSE(IsClear(80, -40));
    Pan->SetPosition({640, -320});
    Holes->SetupHole(Pan, {1, 1}, {});
    EXPECT_TRUE(IsClear(80, -40));
    // 0.19 of 200 pixels is 38, so the hole reaches 19 to each side: 17 is inside, 21 outside.
    EXPECT_TRUE(IsClear(80 + 17, -40 - 17)) << "0.19 of the height";
    EXPECT_FALSE(IsClear(80 + 21, -40));
    EXPECT_FALSE(IsClear(80, -40 + 21));
    Holes->Owner().SetActive(false);
    EXPECT_TRUE(IsClear(0, 0));
    Holes->Owner().SetActive(true);
    EXPECT_TRUE(IsClear(80, -40));
    Holes->ClearHoles();
    EXPECT_FALSE(IsClear(80, -40));
}

TEST_F(OfHoles, StayRoundTheirTargetsOnAScreenThatUnfolds) {
    Pan->SetPosition({640, -320});
    Holes->SetupHole(Pan, {1, 1}, {});
    EXPECT_TRUE(IsClear(80, -40));
    Screen::Current().SetSize(240, 200);
    Game.Frame(0.02f);
    EXPECT_TRUE(Holes->FollowTargets());
    EXPECT_TRUE(IsClear(80, -40));
    EXPECT_FALSE(IsClear(80 - 21, -40));
    EXPECT_FALSE(Holes->FollowTargets()) << "nothing moves any more";
}

TEST_F(OfHoles, HaveNoSizeWithoutATargetAndAreTwoAtMost) {
    EXPECT_EQ(Holes->SetupHole(nullptr, {1, 1}, {}).Scale, Vec2());
    EXPECT_FALSE(IsClear(0, 0));
    Pan->SetPosition({-800, 0});
    Holes->SetupHole(Pan, {1, 1}, {});
    EXPECT_TRUE(IsClear(-100, 0));
    ConsoleCapture console;
    // The hole without a target takes a place as well, so this is the third.
    Holes->SetupHole(Pan, {1, 1}, {200, 0});
    ASSERT_EQ(console.Lines().size(), 1u);
    EXPECT_NE(console.Lines()[0].Text.find("HoleScreens.Count > MaxHolesCount"), std::string::npos);
}

TEST_F(OfHoles, AreAskedForInUnitsOfTheWorldOrTheCanvas) {
    Sheet->Get<Canvas>()->SetEnabled(false);
    Sheet->SetLocalScale({2, 2, 1});
    Sheet->Get<Canvas>()->SetEnabled(true);
    const float scale = Holes->CanvasScale();
    const HoleScreenState plain = Holes->SetupHole(Pan, {2, 2}, {10, 0});
    // The last argument divides size and offset by the canvas scale: at a scale of 2, size 2 would
    // become 1 and offset 10 would become 5.
    const HoleScreenState divided = Holes->SetupHole(Pan, {2, 2}, {10, 0}, true);
    EXPECT_EQ(plain.Scale, Vec2(2, 2));
    EXPECT_FLOAT_EQ(divided.Scale.X, 2 / scale);
    EXPECT_FLOAT_EQ(divided.AnchoredPosition.X, plain.AnchoredPosition.X - 10 + 10 / scale);
}

TEST_F(OfHoles, AtAnEdgeKeepClearOfACameraHole) {
    // The safe area leaves out 40 of 400 pixels, so a hole at the left moves in by a tenth of the
    // width. With the other orientation the right one does so instead, though the area stays the
    // same.
    Screen::Current().SetSafeArea({40, 0, 360, 200});
    const float width = Holes->CurrentWidth();
    const HoleScreenState left{HoleAnchor::Left, {1, 1}, {100, 0}},
        right{HoleAnchor::Right, {1, 1}, {-100, 0}};
    EXPECT_FLOAT_EQ(Holes->GetOffset(left).X, 100 - width / 2 + width / 10);
    EXPECT_FLOAT_EQ(Holes->GetOffset(right).X, width / 2 - 100);
    Screen::Current().Orientation = ScreenOrientation::LandscapeRight;
    EXPECT_FLOAT_EQ(Holes->GetOffset(left).X, 100 - width / 2);
    EXPECT_FLOAT_EQ(Holes->GetOffset(right).X, width / 2 - 100 - width / 10);
}
