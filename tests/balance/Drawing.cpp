#include "tests/balance/Drawing.h"

#include <cmath>

#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "tests/support/CookingGame.h"

using Engine::Color;
using Engine::Ref;
using Engine::Vec2;

namespace {

constexpr Color Lines[Skills] = {
    {0.96f, 0.56f, 0.1f}, {0.34f, 0.72f, 0.12f}, {0.18f, 0.56f, 0.9f}, {0.93f, 0.29f, 0.29f}};
constexpr Color Ink{0.36f, 0.23f, 0.16f}, Paper{1, 0.98f, 0.94f};
// The diagram's edges, as distances from the middle of the screen.
constexpr float Left = -1230, Right = 1280, Bottom = -620, Top = 600;

class Sheet {
public:
    Sheet() {
        Ref<Engine::Camera> camera = &Engine::Object::Create("Camera")->Add<Engine::Camera>();
        _canvas = Engine::Object::Create("Curves");
        _canvas->MakeRect();
        _canvas->Add<Engine::Canvas>().SetCamera(camera);
        Box({0, 0}, {3000, 1600}, Paper);
    }

    Ref<Engine::Object> Place(Vec2 at, Vec2 size) {
        Ref<Engine::Object> object = Engine::Object::Create("", _canvas);
        object->SetAnchors({.Position = at, .SizeDelta = size});
        return object;
    }
    Ref<Engine::Object> Box(Vec2 at, Vec2 size, Color color) {
        Ref<Engine::Object> object = Place(at, size);
        object->Add<Engine::Image>().SetColor(color);
        return object;
    }
    void Line(Vec2 from, Vec2 to, Color color) {
        const Vec2 way = to - from;
        Box((from + to) * 0.5f, {std::hypot(way.X, way.Y) + 4, 8}, color)
            ->SetLocalRotation({0, 0, std::atan2(way.Y, way.X) * 57.29578f});
    }
    void Write(Vec2 at, const std::string& text, Color color = Ink) {
        Engine::Text& label = Place(at, {400, 60})->Add<Engine::Text>();
        label.SetText(text);
        label.SetSize(32);
        label.SetColor(color);
    }

private:
    Ref<Engine::Object> _canvas;
};

}  // namespace

void DrawCurves(const std::vector<CurvePoint>& levels, const std::string& png) {
    const TempFolder folder;
    const auto game = OpenShippedGame(folder.Path);  // the labels need its fonts
    Sheet sheet;
    const auto point = [&](size_t level, float wins) {
        return Vec2{
            std::lerp(Left, Right, (static_cast<float>(level) + 0.5f) / static_cast<float>(levels.size())),
            std::lerp(Bottom, Top, wins)};
    };
    for (size_t level = 0; level < levels.size(); ++level) {
        if (levels[level].IsHard)
            sheet.Box(point(level, 0.5f), {(Right - Left) / static_cast<float>(levels.size()), Top - Bottom},
                      Ink.WithAlpha(0.12f));
        sheet.Write(point(level, -0.04f), std::to_string(level + 1));
    }
    for (int part = 0; part <= 100; part += 25) {
        const float y = point(0, static_cast<float>(part) / 100).Y;
        sheet.Box({(Left + Right) / 2, y}, {Right - Left, 3}, Ink.WithAlpha(0.3f));
        sheet.Write({Left - 60, y}, Engine::Format("{0} %", part));
    }
    for (size_t skill = 0; skill < Skills; ++skill) {
        for (size_t level = 1; level < levels.size(); ++level)
            sheet.Line(point(level - 1, levels[level - 1].Won[skill]), point(level, levels[level].Won[skill]),
                       Lines[skill]);
        sheet.Write({-450 + 300 * static_cast<float>(skill), Top + 80}, People[skill].Name, Lines[skill]);
    }
    game->Frame(0);
    Engine::Renderer::Current().Shot(png);
}
