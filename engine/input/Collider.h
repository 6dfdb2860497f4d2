// Shapes in the world that can be touched. There is no physics.
#pragma once

#include "engine/object/Component.h"

namespace Engine {

class Collider : public Component {
public:
    Vec2 Offset;  // moves the shape, in the object's own space

    // Always false while the collider is not active.
    bool Contains(Vec3 world) const;
    // The upright box round the shape, in the object's own space.
    Rect Extent() const;

    static void Describe(Fields<Collider>& f);

protected:
    // `point` and the returned rectangle are relative to `Offset`.
    virtual bool Covers(Vec2 point) const = 0;
    virtual Rect Shape() const = 0;
};

class BoxCollider : public Collider {
public:
    Vec2 Size{1, 1};
    static void Describe(Fields<BoxCollider>& f);

protected:
    bool Covers(Vec2 point) const override;
    Rect Shape() const override;
};

// A box whose two short sides are round.
class CapsuleCollider : public Collider {
public:
    Vec2 Size{1, 2};
    static void Describe(Fields<CapsuleCollider>& f);

protected:
    bool Covers(Vec2 point) const override;
    Rect Shape() const override;
};

class CircleCollider : public Collider {
public:
    float Radius = 0.5f;
    static void Describe(Fields<CircleCollider>& f);

protected:
    bool Covers(Vec2 point) const override;
    Rect Shape() const override;
};

class PolygonCollider : public Collider {
public:
    std::vector<Vec2> Points;  // corners in order, either way round
    static void Describe(Fields<PolygonCollider>& f);

protected:
    bool Covers(Vec2 point) const override;
    Rect Shape() const override;
};

// On a camera's object, this lets fingers reach the colliders that the camera sees.
class ColliderHitTester : public Component {};

}  // namespace Engine
