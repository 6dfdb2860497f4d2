// The sheet on which a screen's widgets lie. They are drawn in tree order, later siblings in front.
//
// An outermost canvas with a camera of its own fills what that camera sees. CanvasScaling says how many
// units that is.
#pragma once

#include <optional>

#include "engine/core/Callback.h"
#include "engine/core/Service.h"
#include "engine/graphics/Drawable.h"

namespace Engine {

class Camera;

enum class CanvasScaling {
    MatchHeight,  // the canvas is `_referenceSize.Y` units high
    Expand,       // the canvas is at least as wide and as high as `_referenceSize`
};
const EnumTable& NamesOf(CanvasScaling*);

class Canvas : public Component {
public:
    Ref<Camera> GetCamera() const;  // the outermost canvas's camera; the main camera while none is set
    void SetCamera(Ref<Camera> camera);
    void SetPlaneDistance(float distance) { _planeDistance = distance; }
    CanvasScaling Scaling() const { return _scaling; }
    void SetScaling(CanvasScaling scaling) { _scaling = scaling; }
    Vec2 DisplaySize() const;  // in pixels, of the part of the screen on which the canvas's camera draws

    // While true, a canvas inside another one has its own place in the drawing order.
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides);
    Sorting GetSorting() const;
    void SetSorting(Sorting sorting);

    // The nearest enabled canvas at or above an object.
    static Ref<Canvas> Above(const Object& object);
    // Converts a point of the screen into an object's own space. Returns nothing without a camera, or when
    // the object is seen edge-on or scaled to 0.
    static std::optional<Vec2> ScreenToLocal(Vec2 pixel, const Object& object);
    // Returns the position in the world where `object` appears over `place` on the screen. `place` is in the
    // world as well, seen by the camera of `inWorldOf`.
    static Vec3 PlaceOver(Vec3 place, const Object& inWorldOf, const Object& object);

    static void Describe(Fields<Canvas>& f);

    void Enabled() override;
    void Disabled() override;
    void ParentChanged() override;

private:
    friend class Canvases;

    Ref<Canvas> Outer() const;
    void Fit();

    Ref<Camera> _camera;
    float _planeDistance = 100;
    CanvasScaling _scaling = CanvasScaling::MatchHeight;
    Vec2 _referenceSize{2731, 1536};
    bool _overridesSorting = false;
    Sorting _sorting;
};

class Canvases : public Service<Canvases> {
public:
    // Fires right before the canvases are laid out and drawn.
    Listeners<> PreRender;

    void Prepare();

private:
    friend class Canvas;
    std::vector<Canvas*> _canvases;
};

}  // namespace Engine
