#include "engine/ui/Canvas.h"

#include "engine/graphics/Camera.h"
#include "engine/ui/Graphic.h"

namespace Engine {

const EnumTable& NamesOf(CanvasScaling*) {
    static const EnumTable names{{{"match_height", 0}, {"expand", 1}}};
    return names;
}

void Canvas::Describe(Fields<Canvas>& f) {
    f.Value("camera", &Canvas::_camera);
    f.Value("plane_distance", &Canvas::_planeDistance);
    f.Value("scaling", &Canvas::_scaling);
    f.Value("reference_size", &Canvas::_referenceSize);
    f.Value("overrides_sorting", &Canvas::_overridesSorting);
    f.Value("sorting", &Canvas::_sorting);
}

Ref<Canvas> Canvas::Above(const Object& object) {
    for (const Object* at = &object; at; at = at->Parent().Get())
        if (Ref<Canvas> canvas = at->Get<Canvas>(); canvas && canvas->IsEnabled()) return canvas;
    return {};
}

Ref<Canvas> Canvas::Outer() const {
    return Owner().Parent() ? Above(*Owner().Parent()) : Ref<Canvas>();
}

void Canvas::Enabled() {
    Canvases::Current()._canvases.push_back(this);
    Graphic::MarkAllBelow(Owner());
    Fit();
}

void Canvas::Disabled() {
    std::erase(Canvases::Current()._canvases, this);
    Graphic::MarkAllBelow(Owner());
}

void Canvas::ParentChanged() {
    if (IsActive()) Fit();
}

// ---- Place -------------------------------------------------------------------------------------------

Ref<Camera> Canvas::GetCamera() const {
    if (Ref<Canvas> outer = Outer()) return outer->GetCamera();
    return _camera ? _camera : Camera::Main();
}

void Canvas::SetCamera(Ref<Camera> camera) {
    _camera = camera;
    if (IsActive()) Fit();
}

Vec2 Canvas::DisplaySize() const {
    Ref<Camera> camera = GetCamera();
    return camera ? camera->PixelViewport().Size() : Vec2();
}

void Canvas::Fit() {
    if (!_camera || Outer()) return;
    Rect pixels = _camera->PixelViewport();
    if (pixels.Width <= 0 || pixels.Height <= 0) return;
    float unit = pixels.Height / _referenceSize.Y;  // pixels in a unit of the canvas
    if (_scaling == CanvasScaling::Expand) unit = std::min(unit, pixels.Width / _referenceSize.X);

    Object& owner = Owner();
    const Object& view = _camera->Owner();
    Anchors anchors = owner.GetAnchors();
    anchors.Min = anchors.Max = anchors.Pivot = {0.5f, 0.5f};
    anchors.SizeDelta = pixels.Size() / unit;
    owner.SetAnchors(anchors);
    float scale = 2 * _camera->Size / pixels.Height * unit;
    if (owner.LocalScale() != Vec3(scale, scale, scale)) owner.SetLocalScale({scale, scale, scale});
    if (owner.Rotation() != view.Rotation()) owner.SetRotation(view.Rotation());
    Vec3 place = view.Position() + Vec3(0, 0, _planeDistance);
    if (owner.Position() != place) owner.SetPosition(place);
}

static Ref<Camera> CameraOf(const Object& object) {
    Ref<Canvas> canvas = Canvas::Above(object);
    return canvas ? canvas->GetCamera() : Camera::Main();
}

std::optional<Vec2> Canvas::ScreenToLocal(Vec2 pixel, const Object& object) {
    Ref<Camera> camera = CameraOf(object);
    if (!camera) return {};
    return camera->ScreenToLocal(pixel, object);
}

Vec3 Canvas::PlaceOver(Vec3 place, const Object& inWorldOf, const Object& object) {
    Ref<Camera> from = CameraOf(inWorldOf), to = CameraOf(object);
    if (from && from != to) place = to->ScreenToWorld(from->WorldToScreen(place));
    return {place.X, place.Y, object.Position().Z};
}

void Canvases::Prepare() {
    for (Canvas* canvas : _canvases) canvas->Fit();
    PreRender.Fire();
}

// ---- Order -------------------------------------------------------------------------------------------

Sorting Canvas::GetSorting() const {
    Ref<Canvas> outer = _overridesSorting ? Ref<Canvas>() : Outer();
    return outer ? outer->GetSorting() : _sorting;
}

void Canvas::SetSorting(Sorting sorting) {
    if (_sorting == sorting) return;
    _sorting = sorting;
    Drawable::MarkSortingChanged();
}

void Canvas::SetOverridesSorting(bool overrides) {
    if (_overridesSorting == overrides) return;
    _overridesSorting = overrides;
    Drawable::MarkSortingChanged();
}

}  // namespace Engine
