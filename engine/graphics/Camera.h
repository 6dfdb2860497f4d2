// Shows a part of the world on a part of the screen, without perspective. The camera looks along z, and takes its place
// and rotation from its object.
//
//     + Camera main=true size=768 background=#ffe9c9 layers=all,-UI
#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "engine/object/Component.h"

namespace Engine {

class Sprite;

// The layers that a camera shows. In files: "UI,Default", "all", "none" or "all,-UI".
struct LayerMask {
    uint32_t Bits = ~0u;

    bool Has(int layer) const { return Bits >> (layer & 31) & 1; }
    void Set(int layer, bool on) {
        Bits = (Bits & ~(1u << (layer & 31))) | static_cast<uint32_t>(on) << (layer & 31);
    }
    bool operator==(const LayerMask&) const = default;
};
ENGINE_TEXT_FORM(LayerMask);

class Camera final : public Component {
public:
    bool IsMain = false;
    int32_t Depth = 0;          // cameras with a higher depth draw later, over the others
    float Size = 768;           // half the height that the camera sees, in units of the world
    Rect Viewport{0, 0, 1, 1};  // the camera's part of the screen, as fractions of it
    bool Clears = true;
    Color Background = Color::Black();
    LayerMask Mask;

    // Blurs what this camera draws, but not what other cameras draw.
    bool Blurs = false;
    float BlurStrength = 1;            // 0 to 1
    Color BlurTint = Color::White();   // multiplied with the blurred picture
    Color BlurAdded = Color::Clear();  // added to the blurred picture, scaled by the alpha of BlurAdded

    Camera();
    ~Camera() override;

    // Of the active cameras with IsMain, the one that was switched on first.
    static Ref<Camera> Main();

    void ShowLayer(std::string_view name, bool show);  // an unknown name is logged and changes nothing

    Rect PixelViewport() const;
    float Aspect() const;
    Rect WorldRect() const { return WorldRect(Aspect()); }

    Vec3 ScreenToWorld(Vec2 pixel) const;  // at z 0
    Vec2 WorldToScreen(Vec3 world) const;
    // Where a point of the screen lies in the object's own space; none when the object is seen edge-on or its
    // scale is 0.
    std::optional<Vec2> ScreenToLocal(Vec2 pixel, const Object& object) const;

    // What the camera would show now if it had a whole screen of this size, but without BlurTint and
    // BlurAdded. The sprite has one pixel per unit and its pivot in the middle. The camera may be switched
    // off. A transparent background stays transparent.
    std::shared_ptr<Sprite> Snapshot(int width, int height);

    static void Describe(Fields<Camera>& f);
    void Enabled() override;
    void Disabled() override;

private:
    friend class Renderer;
    struct Sight;

    Rect WorldRect(float aspect) const;

    std::unique_ptr<Sight> _sight;
};

}  // namespace Engine
