/*
 * Converts between pixels of the screen and units of the world, and keeps the camera registered
 * with the current Renderer while it is enabled. The conversions rest on PixelViewport and on one
 * scale, 2 * Size units to the viewport's height in pixels. ScreenToWorld and WorldToScreen are
 * inverses and have to change together, while ScreenToLocal carries the result of ScreenToWorld on
 * into an object's axes. Layer masks also get their text form here, which Read and Write must
 * agree on.
 */
#include "engine/graphics/Camera.h"

#include "engine/core/Text.h"
#include "engine/graphics/Layers.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Sight.h"
#include "engine/platform/Console.h"

namespace Engine {

// Parts apply from left to right to an empty mask, so later ones win: "all,-UI" sets every bit and
// then clears one, but "-UI,all" ends with every bit set. A minus turns the two words around, so
// "-all" is "none". An unknown name fails the whole text and leaves `out` as it was.
bool TextForm<LayerMask>::Read(std::string_view text, std::string_view, LayerMask& out) {
    LayerMask mask{0};
    for (std::string_view part : Split(text, ',')) {
        part = Trim(part);
        bool shown = !part.starts_with('-');
        if (!shown) part.remove_prefix(1);
        int layer = Layers::Find(part);
        if (part == "all" || part == "none")
            mask.Bits = (part == "all") == shown ? ~0u : 0;
        else if (layer >= 0)
            mask.Set(layer, shown);
        else
            return false;
    }
    out = mask;
    return true;
}

std::string TextForm<LayerMask>::Write(const LayerMask& mask, std::string_view) {
    // Files can't name the unnamed layers one by one, so the last layer stands for all of them.
    bool mostly = mask.Has(Layers::Count - 1);
    // Only named layers that differ from the last one are listed. With the last layer on and UI
    // off this gives "all,-UI", and the other way round "none,UI".
    std::string text = mostly ? "all" : "none";
    for (int layer = 0; layer < Layers::Count; ++layer)
        if (mask.Has(layer) != mostly && !Layers::Name(layer).empty())
            text += (mostly ? ",-" : ",") + std::string(Layers::Name(layer));
    return text;
}

// The header only declares Sight, and unique_ptr needs the whole type to create and delete it, so
// constructor and destructor have to stay in this source file.
Camera::Camera() : _sight(std::make_unique<Sight>()) {}
Camera::~Camera() = default;

void Camera::Describe(Fields<Camera>& f) {
    f.Value("main", &Camera::IsMain);
    f.Value("depth", &Camera::Depth);
    f.Value("size", &Camera::Size);
    f.Value("viewport", &Camera::Viewport);
    f.Value("clears", &Camera::Clears);
    f.Value("background", &Camera::Background);
    f.Value("layers", &Camera::Mask);
    f.Value("blurs", &Camera::Blurs);
    f.Value("blur_strength", &Camera::BlurStrength);
    f.Value("blur_tint", &Camera::BlurTint);
    f.Value("blur_added", &Camera::BlurAdded);
}

void Camera::Enabled() {
    Renderer::Current().Add(*this);
}
void Camera::Disabled() {
    Renderer::Current().Remove(*this);
}

// Gives an empty Ref when no registered camera has IsMain.
Ref<Camera> Camera::Main() {
    for (Camera* camera : Renderer::Current().Cameras())
        if (camera->IsMain) return camera;
    return {};
}

void Camera::ShowLayer(std::string_view name, bool show) {
    int layer = Layers::Find(name);
    if (layer < 0) return Console::Error("There is no layer \"" + std::string(name) + "\"", Owner().Name());
    Mask.Set(layer, show);
}

Rect Camera::PixelViewport() const {
    auto width = static_cast<float>(Screen::Current().Width()),
         height = static_cast<float>(Screen::Current().Height());
    return {Viewport.X * width, Viewport.Y * height, Viewport.Width * width, Viewport.Height * height};
}

// A viewport without height counts as square, which avoids a division by zero.
float Camera::Aspect() const {
    Rect part = PixelViewport();
    return part.Height > 0 ? part.Width / part.Height : 1;
}

// Turns from the x axis towards the y axis: (1, 0) by 90 degrees becomes (0, 1).
static Vec2 Turned(Vec2 v, float degrees) {
    if (degrees == 0) return v;
    float s = std::sin(degrees * DegreesToRadians), c = std::cos(degrees * DegreesToRadians);
    return {c * v.X - s * v.Y, s * v.X + c * v.Y};
}

// The upright box around the view, which is larger than the view itself when the camera is turned
// askew. Two neighbouring corners are enough, since the other two are their negatives. With Size
// 100, aspect 2 and 90 degrees, the corners (-100, 200) and (100, 200) give a box 200 wide and 400
// high.
Rect Camera::WorldRect(float aspect) const {
    Vec2 middle = Owner().Position().XY(), half{Size * aspect, Size};
    Vec2 a = Turned(half, Owner().Rotation()), b = Turned({half.X, -half.Y}, Owner().Rotation());
    Vec2 reach{std::max(std::abs(a.X), std::abs(b.X)), std::max(std::abs(a.Y), std::abs(b.Y))};
    return {middle.X - reach.X, middle.Y - reach.Y, 2 * reach.X, 2 * reach.Y};
}

Vec3 Camera::ScreenToWorld(Vec2 pixel) const {
    Rect part = PixelViewport();
    if (part.Width <= 0 || part.Height <= 0) return Vec3(Owner().Position().XY());
    // The height sets the scale for both axes, so nothing is stretched: Size 768 on 768 pixels
    // makes 2 units per pixel.
    Vec2 fromMiddle = (pixel - part.Center()) * (2 * Size / part.Height);
    return Vec3(Owner().Position().XY() + Turned(fromMiddle, Owner().Rotation()));
}

Vec2 Camera::WorldToScreen(Vec3 world) const {
    Rect part = PixelViewport();
    // Undoes ScreenToWorld in reverse order: first the position is taken away, then the rotation.
    Vec2 fromMiddle = Turned(world.XY() - Owner().Position().XY(), -Owner().Rotation());
    return part.Center() + fromMiddle * (part.Height / (2 * Size));
}

std::optional<Vec2> Camera::ScreenToLocal(Vec2 pixel, const Object& object) const {
    // Splits `point` into parts along the object's axes as seen along z, so the object may be tilted.
    const Matrix& place = object.ToWorld();
    Vec2 x = place.AxisX.XY(), y = place.AxisY.XY();
    Vec2 point = ScreenToWorld(pixel).XY() - place.Origin.XY();
    // Solves point = x * a + y * b by determinants. For x (2, 0), y (0, 4) and point (6, 8) the
    // area is 8 and the result (3, 2). Axes that fall onto one line have area 0 and no single
    // answer.
    float area = x.X * y.Y - x.Y * y.X;
    if (std::abs(area) < 1e-12f) return {};
    return Vec2{(point.X * y.Y - point.Y * y.X) / area, (point.Y * x.X - point.X * x.Y) / area};
}

std::shared_ptr<Sprite> Camera::Snapshot(int width, int height) {
    return Renderer::Current().Snapshot(*this, width, height);
}

}  // namespace Engine
