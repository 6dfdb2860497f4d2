// Vectors, boxes, colours and small calculations. Angles are degrees, y points up.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace Engine {

inline constexpr float Pi = 3.14159265358979f;
inline constexpr float DegreesToRadians = Pi / 180.f;

struct Vec2 {
    float X = 0, Y = 0;

    constexpr Vec2 operator+(Vec2 o) const { return {X + o.X, Y + o.Y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {X - o.X, Y - o.Y}; }
    constexpr Vec2 operator-() const { return {-X, -Y}; }
    constexpr Vec2 operator*(Vec2 o) const { return {X * o.X, Y * o.Y}; }
    constexpr Vec2 operator*(float f) const { return {X * f, Y * f}; }
    constexpr Vec2 operator/(float f) const { return {X / f, Y / f}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    float Length() const { return std::sqrt(X * X + Y * Y); }
    // Equal for the eye: the squared distance is below 1e-10.
    constexpr bool operator==(Vec2 o) const { return (X - o.X) * (X - o.X) + (Y - o.Y) * (Y - o.Y) < 1e-10f; }
};

struct Vec3 {
    float X = 0, Y = 0, Z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : X(x), Y(y), Z(z) {}
    constexpr explicit Vec3(Vec2 v, float z = 0) : X(v.X), Y(v.Y), Z(z) {}

    constexpr Vec3 operator+(Vec3 o) const { return {X + o.X, Y + o.Y, Z + o.Z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {X - o.X, Y - o.Y, Z - o.Z}; }
    constexpr Vec3 operator-() const { return {-X, -Y, -Z}; }
    constexpr Vec3 operator*(Vec3 o) const { return {X * o.X, Y * o.Y, Z * o.Z}; }
    constexpr Vec3 operator*(float f) const { return {X * f, Y * f, Z * f}; }
    constexpr Vec3 operator/(float f) const { return {X / f, Y / f, Z / f}; }
    Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    float Length() const { return std::sqrt(X * X + Y * Y + Z * Z); }
    constexpr Vec2 XY() const { return {X, Y}; }
    constexpr bool operator==(Vec3 o) const {
        Vec3 d = *this - o;
        return d.X * d.X + d.Y * d.Y + d.Z * d.Z < 1e-10f;
    }
};

// Channels run from 0 to 1 and are not premultiplied.
struct Color {
    float R = 1, G = 1, B = 1, A = 1;

    constexpr Color operator*(Color o) const { return {R * o.R, G * o.G, B * o.B, A * o.A}; }
    constexpr Color WithAlpha(float a) const { return {R, G, B, a}; }
    constexpr bool operator==(const Color&) const = default;

    static constexpr Color White() { return {}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }
};

struct Rect {
    float X = 0, Y = 0, Width = 0, Height = 0;

    constexpr float Left() const { return X; }
    constexpr float Right() const { return X + Width; }
    constexpr float Bottom() const { return Y; }
    constexpr float Top() const { return Y + Height; }
    constexpr Vec2 Center() const { return {X + Width / 2, Y + Height / 2}; }
    constexpr Vec2 Size() const { return {Width, Height}; }
    constexpr bool Contains(Vec2 p) const { return p.X >= X && p.X < Right() && p.Y >= Y && p.Y < Top(); }
    constexpr bool operator==(const Rect&) const = default;
};

struct Bounds {
    Vec3 Center;
    Vec3 Size;

    constexpr Vec3 Extents() const { return Size * 0.5f; }
    constexpr Vec3 Min() const { return Center - Extents(); }
    constexpr Vec3 Max() const { return Center + Extents(); }
    bool Intersects(const Bounds& o) const;
    Bounds Union(const Bounds& o) const;
    static Bounds FromCorners(Vec3 min, Vec3 max) { return {(min + max) * 0.5f, max - min}; }
};

struct Matrix {
    Vec3 AxisX{1, 0, 0}, AxisY{0, 1, 0}, AxisZ{0, 0, 1}, Origin;

    constexpr Vec3 Point(Vec3 p) const { return AxisX * p.X + AxisY * p.Y + AxisZ * p.Z + Origin; }
    constexpr Vec3 Direction(Vec3 d) const { return AxisX * d.X + AxisY * d.Y + AxisZ * d.Z; }
    Matrix operator*(const Matrix& inner) const;
    Matrix Inverse() const;  // for a matrix with a scale of 0: one that maps everything to the origin

    // Scales first, then turns about z, x and y, then moves.
    static Matrix From(Vec3 position, Vec3 degrees, Vec3 scale);
};

// Unlike std::clamp, allows `low` above `high`: the result is then one of the two.
template <class T>
constexpr T Clamp(T value, T low, T high) {
    return value < low ? low : value > high ? high : value;
}
constexpr float Clamp01(float value) {
    return Clamp(value, 0.f, 1.f);
}

constexpr float Lerp(float a, float b, float t) {
    return a + (b - a) * Clamp01(t);
}
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) {
    return a + (b - a) * Clamp01(t);
}
constexpr Vec3 Lerp(Vec3 a, Vec3 b, float t) {
    return a + (b - a) * Clamp01(t);
}
constexpr Color Lerp(Color a, Color b, float t) {
    return {Lerp(a.R, b.R, t), Lerp(a.G, b.G, t), Lerp(a.B, b.B, t), Lerp(a.A, b.A, t)};
}

// Equal within about a millionth of the larger value, or of 1 when both are smaller.
bool Approximately(float a, float b);
// Rounds halves to the even neighbour.
float RoundEven(float value);
int32_t RoundToInt(float value);

}  // namespace Engine
