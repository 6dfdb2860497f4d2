#include "engine/graphics/Camera.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/graphics/Layers.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"

using namespace Engine;

namespace {

class Sleeper : public SpriteRenderer {
public:
    std::vector<bool> Told;
    void VisibleChanged(bool visible) override {
        Told.push_back(visible);
        SetEnabled(visible);
    }
};

class OfCamera : public testing::Test {
protected:
    Runtime Game{{.Headless = true}};
    Camera& Eye = Object::Create("camera")->Add<Camera>();

    void SetUp() override {
        Screen::Current().SetSize(200, 100);
        Eye.Size = 10;
    }
    static std::shared_ptr<Sprite> Unit() {
        return Sprite::Whole(Texture::Create("unit", 1, 1, Texture::Format::Color));
    }
};

}  // namespace

TEST_F(OfCamera, FindsPlacesThroughItsViewport) {
    Eye.Owner().SetPosition({100, 50});
    EXPECT_EQ(Eye.Aspect(), 2);
    EXPECT_EQ(Eye.ScreenToWorld({200, 100}), (Vec3{120, 60}));

    Eye.Viewport = {0.5f, 0, 0.5f, 1};
    EXPECT_EQ(Eye.Aspect(), 1) << "of the viewport, not the screen";
    EXPECT_EQ(Eye.ScreenToWorld({150, 50}), (Vec3{100, 50}));
    EXPECT_EQ(Eye.WorldToScreen({110, 40}), (Vec2{200, 0}));
    Eye.Owner().SetLocalRotation({0, 0, 90});
    EXPECT_EQ(Eye.ScreenToWorld({200, 50}), (Vec3{100, 60}));
    EXPECT_EQ(Eye.WorldToScreen({100, 60}), (Vec2{200, 50}));
}

TEST_F(OfCamera, FindsPlacesInAnObjectsOwnSpace) {
    Ref<Object> object = Object::Create("panel");
    object->SetPosition({4, 0, 30});
    object->SetLocalScale({2, 2, 1});
    object->SetLocalRotation({0, 0, 90});
    std::optional<Vec2> at = Eye.ScreenToLocal({120, 70}, *object);  // 4, 4 in the world
    ASSERT_TRUE(at);
    EXPECT_EQ(*at, (Vec2{2, 0}));
    object->SetLocalScale({0, 1, 1});
    EXPECT_FALSE(Eye.ScreenToLocal({120, 70}, *object));
}

TEST_F(OfCamera, TheFirstMarkedOneThatIsOnIsMain) {
    EXPECT_FALSE(Camera::Main());
    Eye.IsMain = true;
    Camera& other = Object::Create("other")->Add<Camera>();
    other.IsMain = true;
    EXPECT_EQ(Camera::Main(), Ref<Camera>(&Eye));
    Eye.Owner().SetActive(false);
    EXPECT_EQ(Camera::Main(), Ref<Camera>(&other));
}

TEST_F(OfCamera, TellsWhatComesIntoViewAndLeavesIt) {
    Types::Add<Sleeper>("Sleeper");
    Ref<Object> object = Object::Create("sleeper");
    auto& sleeper = object->Add<Sleeper>();
    sleeper.SetSprite(Unit());
    for (float x : {0.f, 5.f, 30.f, 40.f, 0.f, 1.f}) {
        object->SetPosition({x, 0});
        Game.Frame(0.1f);
    }
    EXPECT_EQ(sleeper.Told, (std::vector<bool>{true, false, true}));
    EXPECT_TRUE(sleeper.IsEnabled());
    Eye.ShowLayer("Default", false);
    Game.Frame(0.1f);
    EXPECT_EQ(sleeper.Told.back(), false);
}

TEST_F(OfCamera, AStillScreenIsNotDrawnAgain) {
    auto& sprite = Object::Create("sprite")->Add<SpriteRenderer>();
    auto look = std::make_shared<Material>("plain");
    sprite.SetSprite(Unit());
    sprite.SetMaterial(look);
    Ref<Object> outside = Object::Create("outside");
    outside->Add<SpriteRenderer>().SetSprite(Unit());
    outside->SetPosition({50, 0});

    struct {
        const char* What;
        bool Shows;
        std::function<void()> Change;
    } changes[] = {
        {"a move", true,
         [&] {
             sprite.Owner().SetPosition({1, 0});
         }},
        {"a move out of view", false,
         [&] {
             outside->SetPosition({60, 0});
         }},
        {"a material's value", true,
         [&] {
             look->SetColor("_Color", {1, 0, 0, 1});
         }},
        {"the same value", false,
         [&] {
             look->SetColor("_Color", {1, 0, 0, 1});
         }},
        {"the camera's move", true,
         [&] {
             Eye.Owner().SetPosition({1, 0});
         }},
        {"another background", true, [&] { Eye.Background = Color::White(); }},
        {"the end of the sprite", true, [&] { sprite.Owner().Destroy(); }},
    };
    for (int i = 0; i < 2; ++i) Game.Frame(0.1f);
    for (auto& each : changes) {
        each.Change();
        Game.Frame(0.1f);
        EXPECT_EQ(Renderer::Current().LastFrame().Changed, each.Shows) << each.What;
        Game.Frame(0.1f);
        EXPECT_FALSE(Renderer::Current().LastFrame().Changed) << "after " << each.What;
    }
}

TEST(LayerMask, IsReadByNames) {
    uint32_t ui = 1u << Layers::Find("UI");
    struct {
        const char* Text;
        uint32_t Bits;
    } rows[] = {{"UI", ui}, {"all", ~0u}, {"none", 0}, {"all, -UI", ~ui}, {"UI,Default", ui | 1}};
    for (const auto& row : rows) {
        LayerMask mask;
        EXPECT_TRUE(TextForm<LayerMask>::Read(row.Text, "", mask)) << row.Text;
        EXPECT_EQ(mask.Bits, row.Bits) << row.Text;
        LayerMask again;
        EXPECT_TRUE(TextForm<LayerMask>::Read(TextForm<LayerMask>::Write(mask, ""), "", again));
        EXPECT_EQ(again, mask) << row.Text;
    }
    LayerMask mask;
    EXPECT_FALSE(TextForm<LayerMask>::Read("Uii", "", mask));
}
