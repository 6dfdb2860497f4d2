#include "engine/ui/Graphic.h"

#include "engine/graphics/Camera.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clip.h"
#include "engine/ui/RectMask.h"

namespace Engine {

void Graphic::Describe(Fields<Graphic>& f) {
    f.Base<Drawable>();
    f.Value("color", &Graphic::_color);
    f.Value("takes_touches", &Graphic::_takesTouches);
}

void Graphic::SetColor(Color color) {
    if (_color == color) return;
    _color = color;
    MarkChanged();
}

void Graphic::SetTint(Color tint) {
    if (_tint == tint) return;
    _tint = tint;
    MarkChanged();
}

void Graphic::SetShift(Vec2 shift) {
    if (_shift == shift) return;
    _shift = shift;
    MarkChanged();
}

bool Graphic::TakesTouches() const {
    if (_takesTouches) return *_takesTouches;
    return std::ranges::any_of(Owner().Components(), [](const auto& component) {
        return component->template As<TakesPresses>() || component->template As<TakesClicks>() ||
               component->template As<TakesDragStarts>();
    });
}

bool Graphic::Covers(Vec2 local) const {
    return Owner().LocalRect().Contains(local);
}

bool Graphic::IsUnder(Vec2 pixel) const {
    const Surroundings& above = Above();
    Ref<Camera> camera = above.Nearest ? above.Nearest->GetCamera() : nullptr;
    if (!IsActive() || !TakesTouches() || !camera || !camera->IsActive()) return false;
    if (!camera->Mask.Has(Owner().Layer()) || !camera->PixelViewport().Contains(pixel)) return false;
    // A graphic whose back is turned to the camera can't be touched. A mirrored one can: its z axis still
    // points forward.
    if (Owner().ToWorld().AxisZ.Z < 0) return false;
    std::optional<Vec2> local = camera->ScreenToLocal(pixel, Owner());
    if (!local || !Covers(*local)) return false;
    for (const Ref<RectMask>& mask : above.Masks) {
        std::optional<Vec2> place = camera->ScreenToLocal(pixel, mask->Owner());
        if (!place || !mask->VisibleRect().Contains(*place)) return false;
    }
    return CanvasGroup::BlocksTouches(Owner());
}

void Graphic::Enabled() {
    _aboveIsKnown = false;
    Drawable::Enabled();
}

void Graphic::ParentChanged() {
    _aboveIsKnown = false;
    MarkChanged();
}

void Graphic::MarkAllBelow(Object& object) {
    if (object.ReferencesEnded()) return;  // the object is being destroyed, with everything below it
    for (const auto& component : object.Components())
        if (auto* graphic = component->As<Graphic>()) graphic->Graphic::ParentChanged();
    for (const auto& child : object.Children()) MarkAllBelow(*child);
}

const Graphic::Surroundings& Graphic::Above() const {
    if (_aboveIsKnown) return _above;
    _aboveIsKnown = true;
    _above = {};
    bool groupsCount = true;
    for (const Object* at = &Owner(); at; at = at->Parent().Get())
        for (const auto& component : at->Components()) {
            if (!component->IsEnabled() || component->IsDestroyed()) continue;
            if (auto* canvas = component->As<Canvas>()) {
                if (!_above.Nearest) _above.Nearest = canvas;
            } else if (auto* group = component->As<CanvasGroup>()) {
                if (groupsCount) _above.Alpha *= group->Alpha();
                groupsCount = groupsCount && !group->IgnoresParentGroups();
            } else if (auto* mask = component->As<RectMask>()) {
                if (at != &Owner()) _above.Masks.push_back(mask);
            }
        }
    return _above;
}

Ref<Canvas> Graphic::GetCanvas() const {
    return Above().Nearest;
}

Sorting Graphic::GetSorting() const {
    const Surroundings& above = Above();
    return above.Nearest ? above.Nearest->GetSorting() : Drawable::GetSorting();
}

void Graphic::Build(Geometry& geometry) {
    const Surroundings& above = Above();
    if (above.Alpha <= 0) return;
    if (StaysInRect())
        for (const Ref<RectMask>& mask : above.Masks)
            if (mask && mask->Hides(Owner())) return;

    Paint(geometry);
    if (!(_shift == Vec2())) {
        Vec2 moved = Owner().ToWorld().Direction(Vec3(_shift)).XY();
        for (Vertex& vertex : geometry.Vertices) vertex.Position += moved;
    }
    FadeGeometry(geometry, above.Alpha);
    for (const Ref<RectMask>& mask : above.Masks)
        if (mask) mask->Clip(geometry);
}

}  // namespace Engine
