// Finds the object under a finger, and the point at which a finger reaches an object.
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Collider.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Control.h"
#include "engine/ui/RectMask.h"

namespace Engine {

namespace {

// Visits active objects in the order of the tree. Of two objects with the same sorting, a camera shows the
// later one in front.
template <class Visit>
void VisitActive(Object& object, const Visit& visit) {
    if (!object.IsActive()) return;
    visit(object);
    for (const auto& child : object.Children()) VisitActive(*child, visit);
}
template <class Visit>
void VisitAll(const Visit& visit) {
    for (const Ref<Scene>& scene : Scenes::Current().Open())
        for (const auto& root : scene->Roots()) VisitActive(*root, visit);
    for (const auto& root : Scenes::Current().Survivors().Roots()) VisitActive(*root, visit);
}

std::vector<Camera*> CamerasInOrder() {
    std::vector<Camera*> cameras = Renderer::Current().Cameras();
    std::stable_sort(cameras.begin(), cameras.end(),
                     [](Camera* a, Camera* b) { return a->Depth < b->Depth; });
    return cameras;
}

Ref<Object> FrontmostGraphic(Vec2 point) {
    std::vector<Camera*> cameras = CamerasInOrder();
    Ref<Object> front;
    std::pair<size_t, Sorting> frontPlace;
    VisitAll([&](Object& object) {
        for (const auto& component : object.Components()) {
            if (!(component->GetType().Hooks & Drawable::IsDrawable)) continue;
            auto* graphic = component->As<Graphic>();
            if (!graphic || !graphic->IsUnder(point)) continue;
            auto camera = std::find(cameras.begin(), cameras.end(), graphic->GetCanvas()->GetCamera().Get());
            std::pair place{static_cast<size_t>(camera - cameras.begin()), graphic->GetSorting()};
            if (front && place < frontPlace) continue;
            front = &object;
            frontPlace = place;
        }
    });
    return front;
}

// A collider is sorted like the drawable on its object, or else like the first drawable below.
Sorting SortingOf(const Object& object) {
    Ref<Drawable> drawable = object.GetBelow<Drawable>();
    return drawable ? drawable->GetSorting() : Sorting();
}

Ref<Object> FrontmostCollider(const Camera& camera, Vec2 point) {
    if (!camera.PixelViewport().Contains(point)) return {};
    Vec3 world = camera.ScreenToWorld(point);
    Ref<Object> front;
    Sorting frontPlace;
    VisitAll([&](Object& object) {
        if (!camera.Mask.Has(object.Layer())) return;
        for (const auto& component : object.Components()) {
            auto* collider = component->As<Collider>();
            if (!collider || !collider->Contains(world)) continue;
            Sorting place = SortingOf(object);
            if (front && place < frontPlace) continue;
            front = &object;
            frontPlace = place;
        }
    });
    return front;
}

}  // namespace

Ref<Object> Input::TopmostAt(Vec2 point) {
    if (Ref<Object> graphic = FrontmostGraphic(point)) return graphic;
    std::vector<Camera*> cameras = CamerasInOrder();
    for (size_t i = cameras.size(); i-- > 0;) {
        if (!cameras[i]->Get<ColliderHitTester>()) continue;
        if (Ref<Object> collider = FrontmostCollider(*cameras[i], point)) return collider;
    }
    return {};
}

// ---- Where to tap ------------------------------------------------------------------------------------

namespace {

// The upright box on the screen round `rect`, which lies in the space of `part`.
Rect BoxOf(const Object& part, const Rect& rect, const Camera& camera) {
    Vec2 low{INFINITY, INFINITY}, high = -low;
    for (const Vec2 corner : {Vec2{rect.Left(), rect.Bottom()}, Vec2{rect.Right(), rect.Bottom()},
                              Vec2{rect.Left(), rect.Top()}, Vec2{rect.Right(), rect.Top()}}) {
        const Vec2 pixel = camera.WorldToScreen(part.PointToWorld(Vec3(corner)));
        low = {std::min(low.X, pixel.X), std::min(low.Y, pixel.Y)};
        high = {std::max(high.X, pixel.X), std::max(high.Y, pixel.Y)};
    }
    return {low.X, low.Y, high.X - low.X, high.Y - low.Y};
}

Rect Common(const Rect& a, const Rect& b) {
    const Vec2 low{std::max(a.Left(), b.Left()), std::max(a.Bottom(), b.Bottom())};
    const Vec2 high{std::min(a.Right(), b.Right()), std::min(a.Top(), b.Top())};
    return {low.X, low.Y, high.X - low.X, high.Y - low.Y};
}
bool IsEmpty(const Rect& rect) {
    return rect.Width <= 0 || rect.Height <= 0;
}

// The object's part of the screen, as far as the masks above show it. An object without a size counts as the
// first graphic below that has one.
Rect AreaOnCanvas(const Object& object, const Camera& camera) {
    const Object* seen = &object;
    if (IsEmpty(object.LocalRect()))
        for (const Ref<Graphic>& graphic : object.AllBelow<Graphic>())
            if (!IsEmpty(graphic->Owner().LocalRect())) {
                seen = &graphic->Owner();
                break;
            }
    Rect area = BoxOf(*seen, seen->LocalRect(), camera);
    for (Ref<Object> above = seen->Parent(); above; above = above->Parent())
        if (const Ref<RectMask> mask = above->Get<RectMask>(); mask && mask->IsActive())
            area = Common(area, BoxOf(*above, mask->VisibleRect(), camera));
    return area;
}

std::optional<Rect> AreaOf(const Object& object) {
    if (const Ref<Canvas> canvas = Canvas::Above(object)) {
        const Ref<Camera> camera = canvas->GetCamera();
        if (!camera) return {};
        return AreaOnCanvas(object, *camera);
    }
    const Ref<Collider> collider = object.GetBelow<Collider>();
    for (const Camera* camera : CamerasInOrder())
        if (collider && camera->Get<ColliderHitTester>() && camera->Mask.Has(collider->Owner().Layer()))
            return BoxOf(collider->Owner(), collider->Extent(), *camera);
    return {};
}

Ref<Object> TapTaker(const Object& object) {
    for (const Object* at = &object; at; at = at->Parent().Get())
        for (const auto& component : at->Components())
            if (component->IsActive() && (component->As<TakesClicks>() || component->As<TakesPresses>() ||
                                          component->As<TakesReleases>()))
                return const_cast<Object*>(at);
    return {};
}

// Whether a tap that meets `front` counts for `object`.
TapPlace Judge(Vec2 point, const Ref<Object>& front, const Object& object) {
    if (!front) return {.WhyNot = "takes no touches"};
    const Ref<Object> taker = TapTaker(*front), own = TapTaker(object);
    // An object below `front` is hit along with `front` if neither that object nor one above it takes taps.
    const bool isPart = object.IsBelow(*front) && !own;
    if (!front->IsBelow(object) && !isPart && (!taker || own != taker))
        return {.WhyNot = "is covered by " + front->Path()};
    const Ref<Control> control = taker ? taker->Get<Control>() : nullptr;
    if (control ? !control->CanBeUsed() : !CanvasGroup::IsInteractable(*front))
        return {.Point = point, .WhyNot = "can't be used at the moment"};  // but a drag may begin here
    return {.Arrives = true, .Point = point};
}

}  // namespace

TapPlace Input::FindTapPlace(const Object& object) {
    if (!object.IsActive()) return {.WhyNot = "is switched off"};
    std::optional<Rect> area = AreaOf(object);
    if (!area) return {.WhyNot = "has nothing that a finger could touch"};
    const Rect screen{0, 0, static_cast<float>(Screen::Current().Width()),
                      static_cast<float>(Screen::Current().Height())};
    const Rect seen = Common(*area, screen);
    if (IsEmpty(seen)) return {.WhyNot = "lies outside the screen"};
    return Judge(seen.Center(), TopmostAt(seen.Center()), object);
}

}  // namespace Engine
