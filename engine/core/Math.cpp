/*
 * Provides box tests, matrix composition and inversion, and float comparison and rounding. A
 * matrix consists of three axes and an origin, and From builds it from position, angles in degrees
 * and scale.
 */
#include "engine/core/Math.h"

#include <limits>

namespace Engine {

// Boxes that merely touch count as intersecting.
bool Bounds::Intersects(const Bounds& o) const {
    Vec3 a = Min(), b = Max(), c = o.Min(), d = o.Max();
    return a.X <= d.X && b.X >= c.X && a.Y <= d.Y && b.Y >= c.Y && a.Z <= d.Z && b.Z >= c.Z;
}

Bounds Bounds::Union(const Bounds& o) const {
    Vec3 a = Min(), b = Max(), c = o.Min(), d = o.Max();
    return FromCorners({std::min(a.X, c.X), std::min(a.Y, c.Y), std::min(a.Z, c.Z)},
                       {std::max(b.X, d.X), std::max(b.Y, d.Y), std::max(b.Z, d.Z)});
}

// The product applies `inner` first, then this matrix, so a parent stands on the left of its
// child.
Matrix Matrix::operator*(const Matrix& inner) const {
    return {Direction(inner.AxisX), Direction(inner.AxisY), Direction(inner.AxisZ), Point(inner.Origin)};
}

static Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X};
}
static float Dot(Vec3 a, Vec3 b) {
    return a.X * b.X + a.Y * b.Y + a.Z * b.Z;
}

Matrix Matrix::Inverse() const {
    Vec3 r0 = Cross(AxisY, AxisZ), r1 = Cross(AxisZ, AxisX), r2 = Cross(AxisX, AxisY);
    float determinant = Dot(AxisX, r0);
    // A scale of 0 on one axis makes the determinant 0, which can't be divided by.
    if (std::abs(determinant) < std::numeric_limits<float>::min()) return {{}, {}, {}, {}};
    r0 = r0 / determinant, r1 = r1 / determinant, r2 = r2 / determinant;
    // The cross products are the rows of the inverse, so each axis collects one component from all
    // three.
    Matrix m{{r0.X, r1.X, r2.X}, {r0.Y, r1.Y, r2.Y}, {r0.Z, r1.Z, r2.Z}, {}};
    // Needs the finished axes of `m`: the inverse has to bring the old origin back to zero.
    m.Origin = -m.Direction(Origin);
    return m;
}

Matrix Matrix::From(Vec3 position, Vec3 degrees, Vec3 scale) {
    Matrix m;
    // Turning about Z alone needs one sine and cosine, and none without an angle. The result
    // matches the general branch.
    if (degrees.X == 0 && degrees.Y == 0) {
        float s = 0, c = 1;
        if (degrees.Z != 0)
            s = std::sin(degrees.Z * DegreesToRadians), c = std::cos(degrees.Z * DegreesToRadians);
        m.AxisX = {c * scale.X, s * scale.X, 0};
        m.AxisY = {-s * scale.Y, c * scale.Y, 0};
        m.AxisZ = {0, 0, scale.Z};
    } else {
        // Scale comes first, then the turns about Z, X and Y in this order.
        Vec3 r = degrees * DegreesToRadians;
        float sx = std::sin(r.X), cx = std::cos(r.X), sy = std::sin(r.Y), cy = std::cos(r.Y);
        float sz = std::sin(r.Z), cz = std::cos(r.Z);
        m.AxisX = Vec3{cy * cz + sy * sx * sz, cx * sz, -sy * cz + cy * sx * sz} * scale.X;
        m.AxisY = Vec3{-cy * sz + sy * sx * cz, cx * cz, sy * sz + cy * sx * cz} * scale.Y;
        m.AxisZ = Vec3{sy * cx, -sx, cy * cx} * scale.Z;
    }
    m.Origin = position;
    return m;
}

bool Approximately(float a, float b) {
    float larger = std::max(std::abs(a), std::abs(b));
    // The tolerance grows with the larger value, about 0.001 at 1000; near zero a fixed minimum
    // takes over.
    return std::abs(b - a) < std::max(1e-6f * larger, std::numeric_limits<float>::epsilon() * 8);
}

float RoundEven(float value) {
    // In the default rounding mode halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4.
    return std::nearbyint(value);
}
int32_t RoundToInt(float value) {
    // The rounded value must fit into int32_t, or the cast is undefined.
    return static_cast<int32_t>(std::nearbyint(value));
}

}  // namespace Engine
