/*
 * Draws a translucent area and an outline over the colliders found in the open scenes. Switching
 * the display on gathers the colliders, gives each a view on a child object, and turns its shape
 * into a DebugMesh in local space. The area view keeps that mesh and hands a copy to its outline
 * view; both convert the points to world space only when they build their geometry. While the
 * display is on, event subscriptions gather the colliders again after a scene load and hide the
 * views around snapshots.
 */
#include "game/tools/debug/ColliderViews.h"

#include "engine/input/Collider.h"
#include "engine/object/Scene.h"
#include "framework/logger/Log.h"
#include "framework/utils/WrapperException.h"
#include "game/kitchen/mechanics/ServingArea.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/SceneEvents.h"

namespace Zadodir {

using Engine::Ref;
using Engine::Vec2;

// ---- MeshGenerationUtility ---------------------------------------------------------------------------

DebugMesh MeshGenerationUtility::RectangleMesh(Vec2 size) {
    // The corners run clockwise from the lower left, and the two triangles share the diagonal from
    // corner 1 to corner 3.
    const float x = size.X / 2, y = size.Y / 2;
    return {{{-x, -y}, {-x, y}, {x, y}, {x, -y}}, {0, 1, 3, 1, 2, 3}, 4};
}

// Two half circles, each a fan of triangles round its middle, and the area between them.
DebugMesh MeshGenerationUtility::CapsuleMesh(Vec2 size, CapsuleDirection direction) {
    const Vec2 half = size * 0.5f;
    // The shape is built lying on its side and turned at the end if it is vertical, so the steps
    // between need only one case.
    const bool isVertical = direction == CapsuleDirection::Vertical;
    const float radius = isVertical ? half.X : half.Y;
    // The length can't be less than the radius, so a size that is too short along its direction
    // gives a circle. A horizontal size of 4 by 2 has radius 1 and length 2, which puts the
    // middles at -1 and 1.
    const float length = std::max(isVertical ? half.Y : half.X, radius);
    const Vec2 middles[] = {{radius - length, 0}, {length - radius, 0}};
    DebugMesh mesh;
    for (int side = 0; side < 2; ++side)
        for (int i = 0; i < VerticesPerHalfCircle; ++i) {
            // Steps of 18 degrees run counterclockwise: side 0 goes from the top over the left to
            // the bottom, and side 1 from the bottom over the right to the top. Both ends are
            // included, so each side has 11 points.
            const float angle =
                Engine::DegreesToRadians * static_cast<float>(side * 180 + i * 360 / VerticesPerCircle);
            mesh.Vertices.push_back(middles[side] + Vec2{-std::sin(angle), std::cos(angle)} * radius);
        }
    // Must be taken before the middles are added, as they aren't part of the outline. It is 22
    // here, and the middles get the indices 22 and 23.
    mesh.EdgeCount = mesh.Vertices.size();
    for (uint32_t side = 0; side < 2; ++side) {
        const auto middle = static_cast<uint32_t>(mesh.Vertices.size());
        mesh.Vertices.push_back(middles[side]);
        for (uint32_t k = side * VerticesPerHalfCircle; k + 1 < (side + 1) * VerticesPerHalfCircle; ++k)
            mesh.Triangles.insert(mesh.Triangles.end(), {k + 1, k, middle});
    }
    // Vertices 0 and 10 are the top and bottom of the left half circle, 11 and 21 the bottom and
    // top of the right one. In a circle these pairs coincide, and there is no area between them to
    // fill.
    if (std::abs(length - radius) > 1e-4f)
        mesh.Triangles.insert(mesh.Triangles.end(), {10, 0, 11, 0, 21, 11});
    if (isVertical)
        for (Vec2& vertex : mesh.Vertices) vertex = {-vertex.Y, vertex.X};
    return mesh;
}

// Twice the signed area of the triangle: positive if a, b, c run counterclockwise, zero if they
// lie on one line.
static float Cross(Vec2 a, Vec2 b, Vec2 c) {
    return (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}

// Divides the polygon into triangles: repeatedly cuts off a corner whose triangle contains no other corner.
DebugMesh MeshGenerationUtility::PolygonMesh(const std::vector<Vec2>& points) {
    DebugMesh mesh{points, {}, points.size()};
    std::vector<uint32_t> left;
    float area = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        left.push_back(static_cast<uint32_t>(i));
        area += Cross({}, points[i], points[(i + 1) % points.size()]);
    }
    // The sum is twice the signed area of the polygon, so its sign tells the direction of the
    // points. Multiplying by it lets isEar treat both directions alike.
    const float turn = area < 0 ? -1.f : 1.f;
    const auto isEar = [&](size_t at) {
        const uint32_t a = left[(at + left.size() - 1) % left.size()], b = left[at],
                       c = left[(at + 1) % left.size()];
        // A corner that bends inwards or lies on a straight line can't be cut off.
        if (Cross(points[a], points[b], points[c]) * turn <= 0) return false;
        // Points on the triangle's border count as inside, too.
        return std::ranges::none_of(left, [&](uint32_t i) {
            const Vec2 p = points[i];
            return i != a && i != b && i != c && Cross(points[a], points[b], p) * turn >= 0 &&
                   Cross(points[b], points[c], p) * turn >= 0 && Cross(points[c], points[a], p) * turn >= 0;
        });
    };
    // Each cut removes one point and starts again from the front, as the neighbours of the cut
    // corner have changed. A square gives the triangles 3, 0, 1 and 3, 1, 2. If a whole pass finds
    // no corner to cut, as can happen when edges cross, the loop ends and the rest stays unfilled,
    // while the outline still has all points.
    for (size_t at = 0; left.size() >= 3 && at < left.size();) {
        if (!isEar(at)) {
            ++at;
            continue;
        }
        const size_t count = left.size();
        mesh.Triangles.insert(mesh.Triangles.end(),
                              {left[(at + count - 1) % count], left[at], left[(at + 1) % count]});
        left.erase(left.begin() + static_cast<ptrdiff_t>(at));
        at = 0;
    }
    return mesh;
}

static DebugMesh MeshOf(Engine::Collider& collider) {
    if (const auto* box = collider.As<Engine::BoxCollider>())
        return MeshGenerationUtility::RectangleMesh(box->Size);
    if (const auto* capsule = collider.As<Engine::CapsuleCollider>())
        return MeshGenerationUtility::CapsuleMesh(capsule->Size, capsule->Size.X >= capsule->Size.Y
                                                                     ? CapsuleDirection::Horizontal
                                                                     : CapsuleDirection::Vertical);
    if (const auto* polygon = collider.As<Engine::PolygonCollider>())
        return MeshGenerationUtility::PolygonMesh(polygon->Points);
    // Takes the four sides of the extent as they are; RectangleMesh would centre the area on the
    // origin.
    if (collider.As<MachineArea>()) {
        const Engine::Rect all = collider.Extent();
        return MeshGenerationUtility::PolygonMesh({{all.Left(), all.Bottom()},
                                                   {all.Left(), all.Top()},
                                                   {all.Right(), all.Top()},
                                                   {all.Right(), all.Bottom()}});
    }
    Tarvik::Log::TraceErrorFormat(Tarvik::LogTag::Utils, "ColliderView: Mesh type {0} is not supported",
                                  Tarvik::ShortTypeName(typeid(collider)));
    // With an empty mesh both Build methods add nothing, so the view exists but is invisible.
    return {};
}

// ---- Views -------------------------------------------------------------------------------------------

static Ref<Engine::Object> NewChild(const char* name, Engine::Object& parent) {
    const Ref<Engine::Object> child = Engine::Object::Create(name, &parent);
    child->SetLayer(parent.Layer());  // so that the same cameras show the child
    return child;
}

void ColliderView::Init(Ref<Engine::Collider> collider) {
    SetSorting({Engine::SortingLayers::Find("UI/Front"), -1});
    // SetupViews calls this again for views it finds, and those that already show this collider
    // keep their mesh.
    if (_collider == collider) return;
    _collider = collider;
    InitView();
}

void ColliderView::InitView() {
    Owner().SetLocalPosition(Engine::Vec3(_collider->Offset));
    _mesh = MeshOf(*_collider);
    MarkChanged();
    // The search includes inactive objects because hidden views are inactive; otherwise a second
    // outline would be added to them.
    Ref<ColliderOutlineView> outline = Owner().GetBelow<ColliderOutlineView>(Engine::Inactive::Include);
    if (!outline) outline = &NewChild("[OutlineView]", Owner())->Add<ColliderOutlineView>();
    outline->Init(_collider, _mesh);
}

static constexpr Vec2 NoPicture[4] = {};

void ColliderView::Build(Engine::Geometry& geometry) {
    geometry.Use(nullptr);
    const auto corner = [&](size_t i) { return InWorld(_mesh.Vertices[_mesh.Triangles[i]]); };
    for (size_t i = 0; i + 2 < _mesh.Triangles.size(); i += 3) {
        // Geometry takes quads, so a triangle is passed as a quad whose last two corners are the
        // same.
        const Vec2 last = corner(i + 2);
        geometry.AddQuad({corner(i), corner(i + 1), last, last}, NoPicture, Engine::PackColor(Color));
    }
}

void ColliderOutlineView::Init(Ref<Engine::Collider> collider, const DebugMesh& mesh) {
    SetSorting({Engine::SortingLayers::Find("UI/Front"), 0});
    _collider = collider;
    _mesh = mesh;
    MarkChanged();
}

void ColliderOutlineView::Build(Engine::Geometry& geometry) {
    geometry.Use(nullptr);
    for (size_t i = 0; i < _mesh.EdgeCount; ++i) {
        const Vec2 from = InWorld(_mesh.Vertices[i]), to = InWorld(_mesh.Vertices[(i + 1) % _mesh.EdgeCount]);
        const Vec2 way = to - from;
        // A zero length would be a divisor below. This occurs in circles, where vertices 10 and 11
        // are the same point.
        if (way.Length() == 0) continue;
        // Half the width at a right angle to the edge. An edge from (0, 0) to (10, 0) gives (0,
        // 4), so the line reaches from -4 to 4. As the points are in world space already, the
        // object's scale doesn't change the thickness.
        const Vec2 side = Vec2{-way.Y, way.X} * (Width / 2 / way.Length());
        geometry.AddQuad({from - side, to - side, to + side, from + side}, NoPicture,
                         Engine::PackColor(Color));
    }
}

// ---- CollidersVisualizer -----------------------------------------------------------------------------

void CollidersVisualizer::ToggleCollidersVisibility() {
    _isCollidersActive = !_isCollidersActive;
    // Ending the old subscriptions first covers both directions: switching off leaves none.
    _subscriptions.End();
    if (_isCollidersActive) {
        _subscriptions.When<Before_Snapshot>(this, &CollidersVisualizer::OnSnapshot);
        _subscriptions.When<Scene_LoadCompleted>(this, &CollidersVisualizer::SetupViews);
        _subscriptions.When<Improvement_ReturnRoomItemsToState>(this, &CollidersVisualizer::OnSnapshotTaken);
    }
    ShowViews(false);  // `SetupViews` doesn't reach the views of inactive objects
    SetupViews();
}

// Reuses a child's view if it shows this collider or has none; a view of another collider is
// passed over, so two colliders on one object get a view each.
static Ref<ColliderView> ViewOf(Ref<Engine::Collider> collider) {
    for (const auto& child : collider->Owner().Children())
        if (const Ref<ColliderView> view = child->Get<ColliderView>())
            if (!view->Collider() || view->Collider() == collider) return view;
    return &NewChild("[ColliderView]", collider->Owner())->Add<ColliderView>();
}

void CollidersVisualizer::SetupViews() {
    _colliderViews.clear();
    for (const Ref<Engine::Collider>& collider : Engine::Scenes::Current().All<Engine::Collider>()) {
        const Ref<ColliderView> view = ViewOf(collider);
        view->Init(collider);
        _colliderViews.push_back(view);
    }
    ShowViews(_isCollidersActive);
}

void CollidersVisualizer::ShowViews(bool show) {
    // A view can vanish with its collider's object after the list was made, so the reference is
    // checked.
    for (const Ref<ColliderView>& view : _colliderViews)
        if (view) view->Owner().SetActive(show);
}

}  // namespace Zadodir
