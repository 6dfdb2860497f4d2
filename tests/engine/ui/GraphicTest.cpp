/*
 * Checks what masks, canvas groups and filling leave visible of an image by looking at its
 * triangles, so nothing has to be drawn. The tests place a few objects, change one setting at a
 * time and let ExpectAlpha sample the geometry at chosen places through AlphaAt. They ask for the
 * geometry right after a change without running a frame in between, so it has to be up to date
 * whenever it is read. The last test measures canvas sizes on several screens instead, and runs
 * frames first.
 */
#include "engine/ui/Graphic.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectMask.h"
#include "tests/support/UiScreen.h"

using namespace Engine;

namespace {

// The geometry's alpha at this point of the world; 0 where no triangle lies.
float AlphaAt(const Geometry& geometry, Vec2 p) {
    for (size_t i = 0; i < geometry.Indices.size(); i += 3) {
        const Vertex* corners[3];
        for (int k = 0; k < 3; ++k) corners[k] = &geometry.Vertices[geometry.Indices[i + k]];
        auto area = [](Vec2 a, Vec2 b, Vec2 c) {
            return (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        };
        Vec2 a = corners[0]->Position, b = corners[1]->Position, c = corners[2]->Position;
        // A share is the area of the triangle with one corner replaced by p, divided by the whole
        // area; the three add up to 1 and tell how much their corners count at p. Dividing by the
        // signed area makes both windings give the same result. A negative share means that p lies
        // outside, beyond the side opposite that corner.
        float all = area(a, b, c),
              shares[3] = {area(p, b, c) / all, area(a, p, c) / all, area(a, b, p) / all};
        if (std::min({shares[0], shares[1], shares[2]}) < 0) continue;
        // Alpha is the top byte of the colour. Blending it by the shares gives values between the
        // corners as well, which the soft edges need. The first triangle that holds p decides;
        // overlapping ones are not added up.
        float alpha = 0;
        for (int k = 0; k < 3; ++k) alpha += shares[k] * static_cast<float>(corners[k]->Color >> 24) / 255;
        return alpha;
    }
    return 0;
}

class OfGraphic : public UiScreen {
protected:
    void ExpectAlpha(const Ref<Image>& image, std::initializer_list<std::pair<Vec2, float>> places) {
        for (auto [place, alpha] : places)
            EXPECT_NEAR(AlphaAt(image->GetGeometry(), place), alpha, 0.01f) << place.X << ", " << place.Y;
    }
};

}  // namespace

TEST_F(OfGraphic, EndsAtTheEdgesOfMasks) {
    Ref<Object> window = Place("window", nullptr, {}, {400, 400});
    Ref<Image> image = PlaceImage("image", window, {}, {1000, 1000});
    RectMask& mask = window->Add<RectMask>();
    ExpectAlpha(image, {{{199, 0}, 1}, {{201, 0}, 0}, {{0, -199}, 1}, {{0, -201}, 0}});
    // Positive padding moves an edge inwards and negative padding outwards: from 200 on either
    // side, the left edge goes to -150, the bottom to -250, the right to 190 and the top to 180.
    mask.SetPadding({.Left = 50, .Bottom = -50, .Right = 10, .Top = 20});
    ExpectAlpha(
        image, {{{-151, 0}, 0}, {{-149, 0}, 1}, {{0, -249}, 1}, {{189, 0}, 1}, {{191, 0}, 0}, {{0, 181}, 0}});

    mask.SetPadding({});
    // The fade lies inside the mask: 100 units up from the bottom edge at -200, so -175 is a
    // quarter of the way and gives 0.25. Sideways the edge stays hard, and turning the window
    // takes the soft edges to its left and right.
    mask.SetSoftness({0, 100});
    ExpectAlpha(image, {{{0, 200}, 0}, {{0, 150}, 0.5f}, {{0, 99}, 1}, {{199, -175}, 0.25f}, {{0, 0}, 1}});
    window->SetLocalRotation({0, 0, 90});
    ExpectAlpha(image, {{{150, 0}, 0.5f}, {{0, 199}, 1}});

    // A mask inside a mask: both count.
    window->SetLocalRotation({});
    // The canvas is 2731 wide, so padding of half of that puts the left edge of the outer mask at
    // x = 0.
    Sheet->Owner().Add<RectMask>().SetPadding({.Left = 2731 / 2.f});
    ExpectAlpha(image, {{{-1, 0}, 0}, {{1, 150}, 0.5f}});
    mask.SetEnabled(false);
    ExpectAlpha(image, {{{1, 400}, 1}, {{-1, 400}, 0}});
}

TEST_F(OfGraphic, FollowsAMaskThatItMovesTo) {
    Ref<Object> window = Place("window", nullptr, {}, {400, 400});
    window->Add<RectMask>();
    Ref<Image> image = PlaceImage("image", nullptr, {200, 0}, {100, 100});
    ExpectAlpha(image, {{{240, 0}, 1}});
    image->Owner().SetParent(window);
    ExpectAlpha(image, {{{240, 0}, 0}, {{160, 0}, 1}});
    // The image now spans 550 to 650, wholly beyond the mask's edge at 200, and must leave no
    // triangles at all rather than transparent ones.
    image->Owner().SetAnchoredPosition({600, 0});
    EXPECT_TRUE(image->GetGeometry().IsEmpty());
    window->SetSize({2000, 400});
    ExpectAlpha(image, {{{600, 0}, 1}});
}

TEST_F(OfGraphic, FadesWithTheGroupsAbove) {
    Ref<Object> outer = Place("outer", nullptr, {}, {400, 400}),
                inner = Place("inner", outer, {}, {400, 400});
    Ref<Image> image = PlaceImage("image", inner, {}, {100, 100});
    CanvasGroup &outerGroup = outer->Add<CanvasGroup>(), &innerGroup = inner->Add<CanvasGroup>();
    outerGroup.SetAlpha(0.5f);
    innerGroup.SetAlpha(0.5f);
    image->SetAlpha(0.8f);
    ExpectAlpha(image, {{{0, 0}, 0.2f}});
    // With both groups it was 0.5 * 0.5 * 0.8 = 0.2; without the outer one 0.5 * 0.8 = 0.4 is
    // left. Destroying the inner group gives 0.4 too, but then from the outer group.
    innerGroup.SetIgnoresParentGroups(true);
    ExpectAlpha(image, {{{0, 0}, 0.4f}});
    innerGroup.Destroy();
    ExpectAlpha(image, {{{0, 0}, 0.4f}});
    outerGroup.SetAlpha(0);
    EXPECT_TRUE(image->GetGeometry().IsEmpty());
}

TEST_F(OfGraphic, AnImageShowsAsMuchAsItIsFilled) {
    Ref<Image> bar = PlaceImage("bar", nullptr, {}, {200, 50});
    bar->SetFill(0.25f);
    ExpectAlpha(bar, {{{-51, 0}, 1}, {{-49, 0}, 0}});
    // A depth scale of 0 must not disturb where the filled part ends, which is a quarter of 200
    // from the left edge at -100, so at -50.
    bar->Owner().SetLocalScale({1, 1, 0});
    ExpectAlpha(bar, {{{-51, 0}, 1}, {{-49, 0}, 0}});
    bar->SetFill(2);
    EXPECT_EQ(bar->Fill(), 1);
    ExpectAlpha(bar, {{{99, 0}, 1}});
}

TEST_F(OfGraphic, CanvasesFitEveryScreen) {
    struct Case {
        int Width, Height;
        CanvasScaling Scaling;
        Vec2 Size;
    };
    // MatchHeight keeps the height at 1536 and lets the width follow the screen: 2340 / 1080 *
    // 1536 = 3328. Expand does the same on wide screens, but on a narrower one it keeps the width
    // at 2731 and grows the height: 2731 * 768 / 1024 = 2048.25.
    for (const Case& c : {Case{2731, 1536, CanvasScaling::MatchHeight, {2731, 1536}},
                          Case{2340, 1080, CanvasScaling::MatchHeight, {3328, 1536}},
                          Case{2340, 1080, CanvasScaling::Expand, {3328, 1536}},
                          Case{1024, 768, CanvasScaling::MatchHeight, {2048, 1536}},
                          Case{1024, 768, CanvasScaling::Expand, {2731, 2048.25f}}}) {
        Screen::Current().SetSize(c.Width, c.Height);
        Sheet->SetScaling(c.Scaling);
        Frames();
        Vec2 size = Sheet->Owner().Size();
        EXPECT_NEAR(size.X, c.Size.X, 0.01f);
        EXPECT_NEAR(size.Y, c.Size.Y, 0.01f);
        Ref<Object> corner = Place("corner", nullptr, {}, {10, 10});
        // Anchored to the top right of the canvas, the object must land on the last pixel corner
        // of the screen, which shows that canvas and camera agree on the scale.
        corner->SetAnchors({.Min = {1, 1}, .Max = {1, 1}});
        Vec2 pixel = View->WorldToScreen(corner->Position());
        EXPECT_NEAR(pixel.X, c.Width, 0.05f);
        EXPECT_NEAR(pixel.Y, c.Height, 0.05f);
        EXPECT_EQ(Sheet->DisplaySize(), Vec2(c.Width, c.Height));
    }
}
