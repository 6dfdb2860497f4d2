/*
 * Builds tweens that move, scale, size and turn an Object. Each names a getter, a setter and
 * either an end value for TweenTo or, for TweenAlong, a function that makes the shown value from
 * the start value and the progress. Small templates turn one number or the x and y of a vector
 * into a property by reading the vector, changing that part and writing it back. Paths, punches
 * and shakes are functions for TweenAlong; the last two add an offset that is 0 at both ends, so
 * the property returns to its start.
 */
#include "engine/tween/Targets.h"

#include <cmath>

#include "engine/core/Scatter.h"
#include "engine/tween/TweenNode.h"

namespace Engine {

namespace {

// One number of a vector as a property of its own, such as the x of a position.
template <auto Get, auto Number>
float NumberOf(const Object& o) {
    return (o.*Get)().*Number;
}
// Reads the vector anew at each write, so a MoveXTo and a MoveYTo can run on one object without
// undoing each other's number.
template <auto Get, auto Number, auto Set>
void SetNumber(Object& o, float value) {
    auto all = (o.*Get)();
    all.*Number = value;
    (o.*Set)(all);
}

template <auto Get, auto Number, auto Set>
Tween NumberTo(const Ref<Object>& object, float end, float seconds) {
    return TweenTo(object, &NumberOf<Get, Number>, &SetNumber<Get, Number, Set>, end, seconds);
}

// The x and y of a vector together as a property.
template <auto Get>
Vec2 FlatOf(const Object& o) {
    return (o.*Get)().XY();
}
// Z comes from the object at the time of writing, so punches, shakes and scaling in x and y leave
// it as it is.
template <auto Get, auto Set>
void SetFlat(Object& o, Vec2 value) {
    (o.*Set)(Vec3(value, (o.*Get)().Z));
}

constexpr auto Turn = &NumberOf<&Object::LocalRotation, &Vec3::Z>;
constexpr auto SetTurn = &SetNumber<&Object::LocalRotation, &Vec3::Z, &Object::SetLocalRotation>;
constexpr auto LocalXY = &FlatOf<&Object::LocalPosition>;
constexpr auto SetLocalXY = &SetFlat<&Object::LocalPosition, &Object::SetLocalPosition>;
constexpr auto ScaleXY = &FlatOf<&Object::LocalScale>;
constexpr auto SetScaleXY = &SetFlat<&Object::LocalScale, &Object::SetLocalScale>;

}  // namespace

Tween MoveTo(Ref<Object> object, Vec3 position, float seconds) {
    return TweenTo(object, &Object::Position, &Object::SetPosition, position, seconds);
}
Tween MoveXTo(Ref<Object> object, float x, float seconds) {
    return NumberTo<&Object::Position, &Vec3::X, &Object::SetPosition>(object, x, seconds);
}
Tween MoveYTo(Ref<Object> object, float y, float seconds) {
    return NumberTo<&Object::Position, &Vec3::Y, &Object::SetPosition>(object, y, seconds);
}
Tween MoveLocalTo(Ref<Object> object, Vec3 position, float seconds) {
    return TweenTo(object, &Object::LocalPosition, &Object::SetLocalPosition, position, seconds);
}
Tween MoveLocalXTo(Ref<Object> object, float x, float seconds) {
    return NumberTo<&Object::LocalPosition, &Vec3::X, &Object::SetLocalPosition>(object, x, seconds);
}
Tween MoveLocalYTo(Ref<Object> object, float y, float seconds) {
    return NumberTo<&Object::LocalPosition, &Vec3::Y, &Object::SetLocalPosition>(object, y, seconds);
}
Tween MoveAnchoredTo(Ref<Object> object, Vec2 position, float seconds) {
    return TweenTo(object, &Object::AnchoredPosition, &Object::SetAnchoredPosition, position, seconds);
}
Tween MoveAnchoredXTo(Ref<Object> object, float x, float seconds) {
    return NumberTo<&Object::AnchoredPosition, &Vec2::X, &Object::SetAnchoredPosition>(object, x, seconds);
}

Tween ScaleTo(Ref<Object> object, float scale, float seconds) {
    return ScaleTo(std::move(object), Vec2{scale, scale}, seconds);
}
Tween ScaleTo(Ref<Object> object, Vec2 scale, float seconds) {
    return TweenTo(object, ScaleXY, SetScaleXY, scale, seconds);
}
Tween ScaleXTo(Ref<Object> object, float scale, float seconds) {
    return NumberTo<&Object::LocalScale, &Vec3::X, &Object::SetLocalScale>(object, scale, seconds);
}
Tween ScaleYTo(Ref<Object> object, float scale, float seconds) {
    return NumberTo<&Object::LocalScale, &Vec3::Y, &Object::SetLocalScale>(object, scale, seconds);
}
Tween SizeTo(Ref<Object> object, Vec2 size, float seconds) {
    return TweenTo(object, &Object::Size, &Object::SetSize, size, seconds);
}

// Takes the shorter way round, as std::remainder brings the difference into -180 to 180. From 350
// to 10 it is 20, so the angle is 360 at half progress. At progress 1 the target itself is
// returned, which leaves 10 rather than 370.
Tween TurnTo(Ref<Object> object, float degrees, float seconds) {
    auto way = [degrees](float start, float progress) {
        return progress == 1 ? degrees : start + std::remainder(degrees - start, 360.f) * progress;
    };
    return TweenAlong(object, Turn, SetTurn, way, seconds);
}
// Treats the angle as a plain number without TurnTo's remainder, so from 350 to 10 the difference
// is -340.
Tween SpinTo(Ref<Object> object, float degrees, float seconds) {
    return TweenTo(object, Turn, SetTurn, degrees, seconds);
}
// Takes no remainder either: 720 makes two full turns from wherever the object starts.
Tween TurnBy(Ref<Object> object, float degrees, float seconds) {
    auto way = [degrees](float start, float progress) { return start + degrees * progress; };
    return TweenAlong(object, Turn, SetTurn, way, seconds);
}

// ---- Paths -------------------------------------------------------------------------------------------

namespace {

// The way of MoveAlong. Progress is the fraction of its length, as measured from sample to sample.
class Path {
public:
    Path(std::vector<Vec3> points, int samples, PathType type)
        : _points(std::move(points)), _samples(std::max(samples, 1)), _type(type) {}

    // MoveAlong calls this before each At, which needs the lengths, but only the first call has an
    // effect: once `_lengths` is filled, later starts are ignored.
    void BeginAt(Vec3 start) {
        if (!_lengths.empty()) return;
        // The start becomes the first point unless that point already shares its x and y; z is not
        // compared.
        if (_points.empty() || !(_points.front().XY() == start.XY())) _points.insert(_points.begin(), start);
        if (_points.size() == 1) _points.push_back(_points.front());  // At() needs at least two
        const size_t perPiece = _type == PathType::CubicBezier ? 3 : 1;
        // The number of pieces, rounded up, times the samples in each. Five Bezier points give (4
        // + 2) / 3 = 2 pieces; the second lacks points, and BowPoint repeats the last one for it.
        const size_t count = (_points.size() - 1 + perPiece - 1) / perPiece * _samples;
        _lengths.push_back(0);
        for (size_t i = 1; i <= count; ++i)
            _lengths.push_back(_lengths.back() + (Sample(i) - Sample(i - 1)).XY().Length());
    }

    Vec3 At(float progress) const {
        if (progress <= 0) return _points.front();
        if (progress >= 1) return _points.back();
        const float length = _lengths.back() * progress;
        // Leaving the last length out of the search keeps `after` within the list, and the leading
        // 0 keeps it at 1 or more.
        const size_t after =
            std::upper_bound(_lengths.begin(), _lengths.end() - 1, length) - _lengths.begin();
        const float from = _lengths[after - 1], to = _lengths[after];
        // Turns a distance back into a place on the path. With lengths 0, 2 and 6, progress 0.5
        // gives length 3, a quarter of the way from sample 1 to sample 2, so 1.25 samples. Where
        // both lengths are equal, progress is used instead, to avoid dividing by 0.
        return Point((after - 1 + (to > from ? (length - from) / (to - from) : progress)) / _samples);
    }

private:
    Vec3 Sample(size_t index) const { return Point(static_cast<float>(index) / _samples); }

    Vec3 BowPoint(float place) const {
        const size_t piece = static_cast<size_t>(place);
        const float t = place - piece, rest = 1 - t;
        const auto point = [&](size_t i) { return _points[std::min(piece * 3 + i, _points.size() - 1)]; };
        return point(0) * (rest * rest * rest) + point(1) * (3 * rest * rest * t) +
               point(2) * (3 * rest * t * t) + point(3) * (t * t * t);
    }

    // `place` counts the path's pieces: 1.5 lies in the middle of the second piece.
    Vec3 Point(float place) const {
        if (_type == PathType::CubicBezier) return BowPoint(place);
        const size_t last = _points.size() - 1;
        // Capped so that the path's end is t = 1 in the last piece: with four points, place 3
        // gives i = 2.
        const size_t i = std::min(static_cast<size_t>(place), last > 0 ? last - 1 : 0);
        const float t = place - i;
        const Vec3 b = _points[i], c = _points[std::min(i + 1, last)];
        if (_type == PathType::Linear) return b + (c - b) * t;
        // A Catmull-Rom curve from b to c needs a point on either side. At the ends of the path
        // the missing one is mirrored: b = 0 and c = 10 give a = -10.
        const Vec3 a = i > 0 ? _points[i - 1] : b * 2 - c;
        const Vec3 d = i + 2 <= last ? _points[i + 2] : c * 2 - b;
        return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
                (b * 3 - a - c * 3 + d) * (t * t * t)) *
               0.5f;
    }

    std::vector<Vec3> _points;
    std::vector<float> _lengths;  // length of the path up to each sample, measured in x and y
    int _samples;
    PathType _type;
};

}  // namespace

Tween MoveAlong(Ref<Object> object, std::vector<Vec3> points, float seconds, int samples, PathType type) {
    auto way = [path = Path(std::move(points), samples, type)](Vec3 start, float progress) mutable {
        path.BeginAt(start);
        return path.At(progress);
    };
    return TweenAlong(object, &Object::Position, &Object::SetPosition, way, seconds);
}

// ---- Punch and shake ---------------------------------------------------------------------------------

namespace {

// Each swing is half a sine wave, weaker than the one before by 1 / Swings, and odd swings go the
// other way, scaled by Elasticity. With Swings 4 and progress 0.375, place is 1.5 and swing is 1,
// which gives -0.75 * Elasticity.
float PunchAt(const Punch& punch, float progress) {
    if (progress <= 0 || progress >= 1 || punch.Swings < 1) return 0;
    const float place = progress * punch.Swings;
    const int swing = static_cast<int>(place);
    const float strength = 1 - static_cast<float>(swing) / punch.Swings;
    return std::sin((place - swing) * Pi) * strength * (swing % 2 ? -punch.Elasticity : 1);
}

// The shaking's offset, as a fraction of the strength on each axis.
Vec2 ShakeAt(const Shake& shake, uint32_t seed, float progress) {
    if (progress <= 0 || progress >= 1 || shake.Jolts < 1) return {};
    // The extremes at both ends are 0: the shaking begins and ends at rest.
    auto extreme = [&](int index) -> Vec2 {
        if (index <= 0 || index > shake.Jolts) return {};
        const float angle = (45 + shake.Randomness * (Scatter(seed, index) * 2 - 1)) * DegreesToRadians;
        const float fade = shake.FadesOut ? 1 - static_cast<float>(index - 1) / shake.Jolts : 1;
        // Jolts alternate in direction. At 45 degrees cos and sin are both 1 / sqrt(2), so the
        // root brings both axes to the full `fade`; the clamps hold other angles to it.
        const float side = (index % 2 ? 1 : -1) * fade * std::sqrt(2.f);
        return {Clamp(std::cos(angle) * side, -fade, fade), Clamp(std::sin(angle) * side, -fade, fade)};
    };
    // Four jolts make five stretches between extremes 0 to 5, so progress 0.5 is place 2.5,
    // halfway from extreme 2 to extreme 3.
    const float place = progress * (shake.Jolts + 1);
    const int index = static_cast<int>(place);
    return Lerp(extreme(index), extreme(index + 1), Evaluate(Ease::InOutSine, place - index));
}

template <class Get, class Set>
Tween PunchVec2(const Ref<Object>& object, Get get, Set set, Vec2 strength, float seconds, Punch punch) {
    auto way = [=](Vec2 start, float progress) { return start + strength * PunchAt(punch, progress); };
    return TweenAlong(object, get, set, way, seconds);
}

template <class Get, class Set>
Tween ShakeVec2(const Ref<Object>& object, Get get, Set set, Vec2 strength, float seconds, Shake shake) {
    static uint32_t seed = 0;
    // The tween keeps its own seed, so each step asks Scatter for the same extremes. ShakeMove and
    // ShakeScale pass getters and setters of the same types and therefore share this counter.
    auto way = [=, mine = ++seed](Vec2 start, float progress) {
        Vec2 offset = ShakeAt(shake, mine, progress) * strength;
        // Only the offset is rounded: a start of 10.5 and an offset of 2.6 give 13.5.
        if (shake.WholeUnits) offset = {std::round(offset.X), std::round(offset.Y)};
        return start + offset;
    };
    return TweenAlong(object, get, set, way, seconds);
}

}  // namespace

Tween PunchMove(Ref<Object> object, Vec2 strength, float seconds, Punch punch) {
    return PunchVec2(object, LocalXY, SetLocalXY, strength, seconds, punch);
}
Tween PunchScale(Ref<Object> object, Vec2 strength, float seconds, Punch punch) {
    return PunchVec2(object, ScaleXY, SetScaleXY, strength, seconds, punch);
}
Tween PunchTurn(Ref<Object> object, float degrees, float seconds, Punch punch) {
    auto way = [=](float start, float progress) { return start + degrees * PunchAt(punch, progress); };
    return TweenAlong(object, Turn, SetTurn, way, seconds);
}

Tween ShakeMove(Ref<Object> object, Vec2 strength, float seconds, Shake shake) {
    return ShakeVec2(object, LocalXY, SetLocalXY, strength, seconds, shake);
}
Tween ShakeScale(Ref<Object> object, Vec2 strength, float seconds, Shake shake) {
    return ShakeVec2(object, ScaleXY, SetScaleXY, strength, seconds, shake);
}
Tween ShakeTurn(Ref<Object> object, float degrees, float seconds, Shake shake) {
    static uint32_t seed = 0;
    auto way = [=, mine = ++seed](float start, float progress) {
        return start + degrees * ShakeAt(shake, mine, progress).X;
    };
    return TweenAlong(object, Turn, SetTurn, way, seconds);
}

}  // namespace Engine
