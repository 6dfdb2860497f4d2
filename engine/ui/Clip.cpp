#include "engine/ui/Clip.h"

namespace Engine {

namespace {

constexpr int AlphaShift = 24;

uint32_t Faded(uint32_t color, float alpha) {
    auto faded = static_cast<uint32_t>((color >> AlphaShift) * Clamp01(alpha) + 0.5f);
    return (color & ((1u << AlphaShift) - 1)) | faded << AlphaShift;
}

uint32_t MixColors(uint32_t a, uint32_t b, float t) {
    if (a == b) return a;
    uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        float from = a >> shift & 255, to = b >> shift & 255;
        mixed |= static_cast<uint32_t>(from + (to - from) * t + 0.5f) << shift;
    }
    return mixed;
}

Vertex Mix(const Vertex& a, const Vertex& b, float t) {
    Vertex mixed = a;
    mixed.Position = a.Position + (b.Position - a.Position) * t;
    mixed.TexCoord = a.TexCoord + (b.TexCoord - a.TexCoord) * t;
    mixed.Color = MixColors(a.Color, b.Color, t);
    return mixed;
}

struct Line {
    Vec2 Normal;
    float Offset;
    float Distance(Vec2 p) const { return p.X * Normal.X + p.Y * Normal.Y - Offset; }
};

class Cutter {
public:
    Cutter(Geometry& geometry, const PlaneOf& plane) : _geometry(geometry) {
        _places.reserve(geometry.Vertices.size());
        for (const Vertex& vertex : geometry.Vertices) _places.push_back(plane.Point(vertex.Position));
    }

    // Splits the triangles along the line. Without `keepBoth`, only the side to which its normal points is
    // kept.
    void Cut(const Line& line, bool keepBoth) {
        bool crossed = false;
        _distances.clear();
        for (Vec2 place : _places) {
            _distances.push_back(line.Distance(place));
            crossed = crossed || _distances.back() < 0;
        }
        if (!crossed) return;

        std::vector<uint32_t> before;
        before.swap(_geometry.Indices);
        for (GeometryPart& part : _geometry.Parts) {
            auto first = static_cast<uint32_t>(_geometry.Indices.size());
            for (uint32_t i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i += 3)
                CutTriangle({before[i], before[i + 1], before[i + 2]}, keepBoth);
            part.FirstIndex = first;
            part.IndexCount = static_cast<uint32_t>(_geometry.Indices.size()) - first;
        }
        std::erase_if(_geometry.Parts, [](const GeometryPart& part) { return part.IndexCount == 0; });
        if (_geometry.Indices.empty()) _geometry.Clear(), _places.clear();
    }

    void Fade(const Rect& visible, Vec2 softness) {
        auto share = [](float low, float high, float soft) {
            return soft > 0 ? Clamp01(std::min(low, high) / soft) : 1.f;
        };
        for (size_t i = 0; i < _places.size(); ++i) {
            Vec2 p = _places[i];
            float alpha = share(p.X - visible.Left(), visible.Right() - p.X, softness.X) *
                          share(p.Y - visible.Bottom(), visible.Top() - p.Y, softness.Y);
            if (alpha < 1) _geometry.Vertices[i].Color = Faded(_geometry.Vertices[i].Color, alpha);
        }
    }

private:
    using Triangle = std::array<uint32_t, 3>;

    void CutTriangle(Triangle corners, bool keepBoth) {
        int good = 0;
        for (uint32_t corner : corners) good += _distances[corner] >= 0;
        if (good == 3 || (good == 0 && keepBoth)) return Keep(corners);
        if (good == 0) return;

        // The corner that is alone on its side of the line comes first.
        bool lone = good == 1;
        while ((_distances[corners[0]] >= 0) != lone)
            std::rotate(corners.begin(), corners.begin() + 1, corners.end());
        auto [tip, left, right] = corners;
        uint32_t onLeft = Between(tip, left), onRight = Between(tip, right);
        if (lone || keepBoth) Keep({tip, onLeft, onRight});
        if (!lone || keepBoth) {
            Keep({onLeft, left, right});
            Keep({onLeft, right, onRight});
        }
    }

    void Keep(const Triangle& corners) {
        // A line right through a corner makes triangles without an area.
        if (corners[0] == corners[1] || corners[1] == corners[2] || corners[2] == corners[0]) return;
        _geometry.Indices.insert(_geometry.Indices.end(), corners.begin(), corners.end());
    }

    uint32_t Between(uint32_t a, uint32_t b) {
        if (_distances[a] == 0) return a;
        if (_distances[b] == 0) return b;
        float t = _distances[a] / (_distances[a] - _distances[b]);
        _places.push_back(_places[a] + (_places[b] - _places[a]) * t);
        _distances.push_back(0);
        _geometry.Vertices.push_back(Mix(_geometry.Vertices[a], _geometry.Vertices[b], t));
        return static_cast<uint32_t>(_places.size() - 1);
    }

    Geometry& _geometry;
    std::vector<Vec2> _places;  // where the vertices lie in the plane
    std::vector<float> _distances;
};

}  // namespace

PlaneOf::PlaneOf(const Matrix& toWorld) : _origin(toWorld.Origin.XY()) {
    Vec2 x = toWorld.AxisX.XY(), y = toWorld.AxisY.XY();
    float area = x.X * y.Y - x.Y * y.X;
    _visible = std::abs(area) > 1e-12f;
    if (_visible) _x = Vec2{y.Y, -x.Y} / area, _y = Vec2{-y.X, x.X} / area;
}

void FadeGeometry(Geometry& geometry, float alpha) {
    if (alpha >= 1) return;
    for (Vertex& vertex : geometry.Vertices) vertex.Color = Faded(vertex.Color, alpha);
}

void ClipGeometry(Geometry& geometry, const PlaneOf& plane, const Rect& visible, Vec2 softness) {
    if (geometry.IsEmpty()) return;
    if (visible.Width <= 0 || visible.Height <= 0 || !plane.IsVisible()) return geometry.Clear();
    // Where the fades of two opposite edges would overlap, each gets half of the space.
    softness = {Clamp(softness.X, 0.f, visible.Width / 2), Clamp(softness.Y, 0.f, visible.Height / 2)};

    Cutter cutter(geometry, plane);
    auto cutAtEdges = [&](Vec2 inset, bool keepBoth) {
        cutter.Cut({{1, 0}, visible.Left() + inset.X}, keepBoth);
        cutter.Cut({{-1, 0}, inset.X - visible.Right()}, keepBoth);
        cutter.Cut({{0, 1}, visible.Bottom() + inset.Y}, keepBoth);
        cutter.Cut({{0, -1}, inset.Y - visible.Top()}, keepBoth);
    };
    cutAtEdges({}, false);
    if (softness.X <= 0 && softness.Y <= 0) return;
    cutAtEdges(softness, true);
    cutter.Fade(visible, softness);
}

}  // namespace Engine
