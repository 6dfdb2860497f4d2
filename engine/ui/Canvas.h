// The sheet on which a screen's widgets lie. Everything below its object is drawn in tree order, later
// siblings in front.
//
// An outermost canvas with a camera fills what that camera sees, whatever the screen's shape. Its units are
// those of the reference size, so that a button is as large on every screen.
#pragma once

#include <optional>

#include "engine/core/Callback.h"
#include "engine/core/Service.h"
#include "engine/graphics/Drawable.h"

namespace Engine {

class Camera;

enum class CanvasScaling {
    MatchHeight,  // the canvas is always as high as the reference
    Expand,       // the canvas is at least as wide and as high as the reference
};
const EnumTable& NamesOf(CanvasScaling*);

class Canvas : public Component {
public:
    Ref<Camera> GetCamera() const;  // the outermost canvas's camera; the main camera while none is set
    void SetCamera(Ref<Camera> camera);
    void SetPlaneDistance(float distance) { _planeDistance = distance; }  // distance in front of the camera
    CanvasScaling Scaling() const { return _scaling; }
    void SetScaling(CanvasScaling scaling) { _scaling = scaling; }
    Vec2 DisplaySize() const;  // in pixels, of the part of the screen that the canvas fills

    // While true, a canvas inside another is sorted by its own GetSorting().
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides);
    Sorting GetSorting() const;  // where everything on the canvas comes in the drawing order
    void SetSorting(Sorting sorting);

    // The nearest canvas at or above an object.
    static Ref<Canvas> Above(const Object& object);
    // Where a point of the screen lies in the space of an object on a canvas; none without a camera, or if it is seen edge-on.
    static std::optional<Vec2> ScreenToLocal(Vec2 pixel, const Object& object);
    // Where an object must be to cover `place` in the world of `inWorldOf`: scenes and the sheets over them have cameras of
    // their own.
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

    void Prepare();  // fits all canvases to their cameras and tells the listeners

private:
    friend class Canvas;
    std::vector<Canvas*> _canvases;
};

}  // namespace Engine
