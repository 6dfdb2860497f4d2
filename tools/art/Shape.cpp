/*
 * Works in pixels on grids of signed distances. Two functions fill such a grid, one from a layer's
 * shape and one from the cover of a finished picture, and `Within` turns a grid into cover from 0
 * to 1. For a layer, the turned bounds decide the size of the grid, then each pixel's centre is
 * turned back and measured by the formula for the form. For a picture, distances spread outwards
 * from the rim, so the inside keeps just a rough value from -0.5 to 0.
 */
#include "tools/art/Shape.h"

namespace Tools {

using Engine::Clamp01;

namespace {

constexpr float Far = 1e6f;

// `p` is measured from the box's middle, and its signs choose the corner. The radius is cut to the
// half sizes so that corners can't overlap. With `half` (10, 5) and a round of 20, the radius is
// 5. The point (12, 0) then gives `q` (7, 0) and 7 - 5 = 2, two pixels outside.
float ToBox(Vec2 p, Vec2 half, const std::array<float, 4>& round) {
    int corner = p.Y < 0 ? (p.X < 0 ? 0 : 1) : (p.X < 0 ? 3 : 2);
    float radius = std::min({round[corner], half.X, half.Y});
    Vec2 q{std::abs(p.X) - half.X + radius, std::abs(p.Y) - half.Y + radius};
    Vec2 outside{std::max(q.X, 0.f), std::max(q.Y, 0.f)};
    return outside.Length() + std::min(std::max(q.X, q.Y), 0.f) - radius;
}

// A smooth curve through the points (Catmull-Rom), as short straight pieces.
std::vector<Vec2> Smooth(const std::vector<Vec2>& points, bool closed) {
    int count = int(points.size());
    if (count < 3) return points;
    // Neighbours beyond the ends: a closed curve wraps round, where adding `count` keeps -1 from
    // giving a negative index, and an open one repeats its end point.
    auto at = [&](int i) {
        return closed ? points[(i + count) % count] : points[std::clamp(i, 0, count - 1)];
    };
    std::vector<Vec2> curve;
    for (int i = 0; i < (closed ? count : count - 1); ++i) {
        Vec2 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
        // About one piece for 3 pixels: 30 pixels between two points give 10 steps. Since `t`
        // stays below 1, the end of one stretch is left to the start of the next, and an open
        // curve needs its last point added after the loop.
        int steps = std::clamp(int((c - b).Length() / 3), 2, 24);
        for (int k = 0; k < steps; ++k) {
            float t = float(k) / steps;
            curve.push_back((b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
                             (b * 3 - a - c * 3 + d) * (t * t * t)) *
                            0.5f);
        }
    }
    if (!closed) curve.push_back(points.back());
    return curve;
}

// The distance to an ellipse: exact on its edge, and nearly right close to it.
float ToEllipse(Vec2 p, Vec2 half) {
    Vec2 q{p.X / half.X, p.Y / half.Y};
    float slope = Vec2{q.X / half.X, q.Y / half.Y}.Length();
    float length = q.Length();
    return slope > 1e-6f ? length * (length - 1) / slope : -std::min(half.X, half.Y);
}

float ToPath(Vec2 p, const std::vector<Vec2>& path, bool closed) {
    // Holds squared distances until the root is taken after the loop.
    float nearest = Far;
    bool inside = false;
    size_t first = closed ? 0 : 1;
    for (size_t i = first; i < path.size(); ++i) {
        Vec2 a = path[i ? i - 1 : path.size() - 1], b = path[i];
        Vec2 ab = b - a, ap = p - a;
        float length = ab.X * ab.X + ab.Y * ab.Y;
        float t = length > 0 ? Clamp01((ap.X * ab.X + ap.Y * ab.Y) / length) : 0;
        Vec2 off = ap - ab * t;
        nearest = std::min(nearest, off.X * off.X + off.Y * off.Y);
        // Each edge that a ray to the right crosses flips `inside`. As the ends must lie on
        // different sides of `p.Y`, `ab.Y` isn't zero in the division, and a corner shared by two
        // edges isn't counted twice.
        if (closed && (a.Y > p.Y) != (b.Y > p.Y) && p.X < a.X + (p.Y - a.Y) / ab.Y * ab.X) inside = !inside;
    }
    nearest = std::sqrt(nearest);
    return inside ? -nearest : nearest;
}

}  // namespace

Distances DistancesTo(const Layer& layer, Vec2 low, Vec2 high, int margin) {
    Vec2 middle = (low + high) / 2, half = (high - low) / 2;
    float s = std::sin(layer.Turn * Engine::DegreesToRadians),
          c = std::cos(layer.Turn * Engine::DegreesToRadians);

    std::vector<Vec2> path;
    bool closed = layer.Kind != Form::Line;
    float thick = closed ? 0 : layer.Thick / 2;
    if (layer.Kind == Form::Polygon) path = layer.Points;
    if (layer.Kind == Form::Blob || layer.Kind == Form::Line) path = Smooth(layer.Points, closed);
    if (!layer.Points.empty())
        for (Vec2& p : path) p = p - middle;

    // `from` and `to` are the corners of a rectangle round the shape, before it is turned.
    Vec2 from = -half, to = half;
    if (!layer.Points.empty()) {
        from = {Far, Far}, to = {-Far, -Far};
        for (Vec2 p : path) {
            from = {std::min(from.X, p.X - thick), std::min(from.Y, p.Y - thick)};
            to = {std::max(to.X, p.X + thick), std::max(to.Y, p.Y + thick)};
        }
    }
    Vec2 least{Far, Far}, most{-Far, -Far};
    // After a turn any of the four corners can be the outermost, so all are tried. The area is
    // then rounded outwards: a 10 by 10 box about (5, 5), turned by 45 degrees, reaches from -2.07
    // to 12.07 and gets the columns from -3 up to 13.
    for (Vec2 p : {from, to, Vec2{from.X, to.Y}, Vec2{to.X, from.Y}}) {
        Vec2 q = Vec2{p.X * c - p.Y * s, p.X * s + p.Y * c} + middle;
        least = {std::min(least.X, q.X), std::min(least.Y, q.Y)};
        most = {std::max(most.X, q.X), std::max(most.Y, q.Y)};
    }
    int x = int(std::floor(least.X)), y = int(std::floor(least.Y));
    Area held{x, y, int(std::ceil(most.X)) - x, int(std::ceil(most.Y)) - y};

    Distances distances(held.Grown(margin));
    distances.Each([&](int column, int row, float& distance) {
        Vec2 p = Vec2{column + 0.5f, row + 0.5f} - middle;
        // Turns the pixel back instead of turning the shape, so the formulas can work with upright
        // boxes and ellipses.
        p = {p.X * c + p.Y * s, -p.X * s + p.Y * c};
        distance = layer.Kind == Form::Box       ? ToBox(p, half, layer.Round)
                   : layer.Kind == Form::Ellipse ? ToEllipse(p, half)
                                                 : ToPath(p, path, closed) - thick;
    });
    return distances;
}

Distances DistancesTo(const Mask& cover, float reach) {
    int margin = int(std::ceil(reach)) + 2;
    Distances distances(cover.Held.Grown(margin));
    // A full pixel gives -0.5, a half covered one 0 and an empty one 0.5, which places the edge
    // inside the pixel by its cover.
    distances.Each([&](int x, int y, float& distance) { distance = 0.5f - cover.Get(x, y); });
    Distances result = distances;
    result.Each([](int, int, float& distance) {
        if (distance >= 0.5f) distance = Far;
    });

    // The pixel of the shape that is nearest to a place outside lies on the rim, so only distances from the
    // rim are measured.
    for (int y = cover.Held.Y; y < cover.Held.Bottom(); ++y) {
        for (int x = cover.Held.X; x < cover.Held.Right(); ++x) {
            float own = distances.At(x, y);
            if (own >= 0.5f) continue;
            bool rim = distances.At(x - 1, y) > own || distances.At(x + 1, y) > own ||
                       distances.At(x, y - 1) > own || distances.At(x, y + 1) > own;
            if (!rim) continue;
            // The cost grows with the square of `reach`: 10 gives a margin of 12, so 625 places
            // for each rim pixel. Places at or below zero keep their value. Three pixels from a
            // full rim pixel the distance is 3 - 0.5 = 2.5.
            for (int j = -margin; j <= margin; ++j) {
                for (int i = -margin; i <= margin; ++i) {
                    if (!result.Held.Contains(x + i, y + j)) continue;
                    float& there = result.At(x + i, y + j);
                    if (there > 0) there = std::min(there, std::sqrt(float(i * i + j * j)) + own);
                }
            }
        }
    }
    return result;
}

Mask Within(const Distances& distances, float offset, float soft) {
    Mask mask(distances.Held);
    mask.Each([&](int x, int y, float& cover) {
        float distance = distances.At(x, y) - offset;
        if (soft <= 0) {
            cover = Clamp01(0.5f - distance);
        } else {
            // The edge runs from `soft` inside to `soft` outside. With `soft` 4, a distance of 2
            // gives `t` 0.25 and a cover of about 0.16.
            float t = Clamp01(0.5f - distance / (2 * soft));
            cover = t * t * (3 - 2 * t);
        }
    });
    return mask;
}

}  // namespace Tools
