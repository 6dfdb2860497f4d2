// Shows what can be tapped in the world: the colliders of the open scenes get a green area and an outline.
#pragma once

#include "engine/graphics/Drawable.h"
#include "framework/events/Subscriptions.h"

namespace Engine {
class Collider;
}

namespace Zadodir {

// Triangles in the local space of an object.
struct DebugMesh {
    std::vector<Engine::Vec2> Vertices;
    std::vector<uint32_t> Triangles;
    size_t EdgeCount = 0;  // the first EdgeCount vertices are the outline, in order; the others are inside
};

enum class CapsuleDirection { Vertical, Horizontal };

struct MeshGenerationUtility {
    static constexpr int VerticesPerCircle = 20, VerticesPerHalfCircle = 11;

    static DebugMesh RectangleMesh(Engine::Vec2 size);
    static DebugMesh CapsuleMesh(Engine::Vec2 size, CapsuleDirection direction);
    static DebugMesh SphereMesh(float radius) {
        return CapsuleMesh({radius * 2, radius * 2}, CapsuleDirection::Horizontal);
    }
    static DebugMesh PolygonMesh(const std::vector<Engine::Vec2>& points);
};

// The green area of a collider. It is on a child of the collider's object, at the collider's offset.
class ColliderView : public Engine::Drawable {
public:
    static constexpr Engine::Color Color{0, 1, 0, 0.2f};

    Engine::Ref<Engine::Collider> Collider() const { return _collider; }
    void Init(Engine::Ref<Engine::Collider> collider);

    static void Describe(Engine::Fields<ColliderView>&) {}

protected:
    void Build(Engine::Geometry& geometry) override;

    Engine::Vec2 InWorld(Engine::Vec2 point) const { return Owner().PointToWorld(Engine::Vec3(point)).XY(); }

    Engine::Ref<Engine::Collider> _collider;
    DebugMesh _mesh;

private:
    void InitView();
};

class ColliderOutlineView final : public ColliderView {
public:
    static constexpr Engine::Color Color{0, 0.8f, 0, 1};
    static constexpr float Width = 8;  // in world units

    void Init(Engine::Ref<Engine::Collider> collider, const DebugMesh& mesh);

    static void Describe(Engine::Fields<ColliderOutlineView>&) {}

protected:
    void Build(Engine::Geometry& geometry) override;
};

class CollidersVisualizer final : public Engine::Referable {
public:
    void ToggleCollidersVisibility();

private:
    void SetupViews();
    void ShowViews(bool show);
    void OnSnapshot() { ShowViews(false); }  // snapshots of the room must not show colliders
    void OnSnapshotTaken() { ShowViews(_isCollidersActive); }

    bool _isCollidersActive = false;
    std::vector<Engine::Ref<ColliderView>> _colliderViews;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
