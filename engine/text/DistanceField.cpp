/*
 * Turns the contours of a shape into a picture of distances in two separate passes. Border first
 * cuts the edges where they cross and keeps the pieces with the shape on one side only; Measure
 * then lowers the squared distance of the pixels around each piece. Draw finds the sign by itself,
 * counting windings along each row over all the original edges, and packs sign and distance into a
 * byte.
 */
#include "engine/text/DistanceField.h"

namespace Engine {

namespace {

struct Segment {
    Vec2 From, To;

    float Low(float Vec2::*axis) const { return std::min(From.*axis, To.*axis); }
    float High(float Vec2::*axis) const { return std::max(From.*axis, To.*axis); }
};

float Cross(Vec2 a, Vec2 b) {
    return a.X * b.Y - a.Y * b.X;
}

// Whether the edge passes the height `y`: 1 upwards, -1 downwards, else 0.
int Passes(const Segment& edge, float y) {
    // An end exactly at `y` counts as below it. For an edge from 1 to 3 this gives 1 at height 1
    // but 0 at height 3, so a corner shared by two rising edges counts once. Level edges give 0.
    return (edge.From.Y <= y) - (edge.To.Y <= y);
}
// Needs an edge for which Passes is not 0; a level one would divide by 0.
float WhereAt(const Segment& edge, float y) {
    return edge.From.X + (y - edge.From.Y) / (edge.To.Y - edge.From.Y) * (edge.To.X - edge.From.X);
}

// Finds the edges at which a shape ends. Where contours overlap, some edges lie inside the shape; distances
// must not be measured from those.
class Border {
public:
    explicit Border(const std::vector<Contour>& shape) {
        for (const Contour& contour : shape) {
            _firsts.push_back(_edges.size());
            for (size_t i = 0; i < contour.size(); ++i) {
                Segment edge{contour[i], contour[i + 1 == contour.size() ? 0 : i + 1]};
                // Edges without length are dropped, because IsBorder and Measure divide by the
                // length.
                if (!(edge.From == edge.To)) _edges.push_back(edge);
            }
        }
        _firsts.push_back(_edges.size());
    }

    const std::vector<Segment>& Edges() const { return _edges; }

    std::vector<Segment> Find() const {
        std::vector<std::vector<float>> cuts = FindCuts();
        std::vector<Segment> border;
        for (size_t c = 0; c + 1 < _firsts.size(); ++c) {
            size_t first = _firsts[c], end = _firsts[c + 1];
            if (first == end) continue;
            // The winding beside a contour changes only where another edge crosses it, so without
            // cuts one edge can answer for the whole contour.
            bool crossed =
                std::any_of(cuts.begin() + first, cuts.begin() + end, [](auto& cut) { return !cut.empty(); });
            if (!crossed) {  // either the whole contour is border or none of it
                if (IsBorder(_edges[first]))
                    border.insert(border.end(), _edges.begin() + first, _edges.begin() + end);
                continue;
            }
            for (size_t i = first; i < end; ++i) {
                std::vector<float>& cut = cuts[i];
                // Closes the last piece: cuts at 0.7 and 0.3 give the pieces 0 to 0.3, 0.3 to 0.7
                // and 0.7 to 1.
                cut.push_back(1);
                std::sort(cut.begin(), cut.end());
                Vec2 from = _edges[i].From, along = _edges[i].To - from;
                float before = 0;
                for (float at : cut) {
                    Segment piece{from + along * before, from + along * at};
                    // Two edges that cross at the same place leave a piece of almost no length,
                    // which has no usable direction.
                    if (at - before > 1e-4f && IsBorder(piece)) border.push_back(piece);
                    before = at;
                }
            }
        }
        return border;
    }

private:
    // For each edge, the places at which other edges cross it, from 0 to 1.
    std::vector<std::vector<float>> FindCuts() const {
        std::vector<std::vector<float>> cuts(_edges.size());
        std::vector<uint32_t> order(_edges.size());
        for (uint32_t i = 0; i < order.size(); ++i) order[i] = i;
        std::sort(order.begin(), order.end(),
                  [&](uint32_t a, uint32_t b) { return _edges[a].Low(&Vec2::X) < _edges[b].Low(&Vec2::X); });
        for (size_t i = 0; i < order.size(); ++i) {
            const Segment& a = _edges[order[i]];
            float right = a.High(&Vec2::X), low = a.Low(&Vec2::Y), high = a.High(&Vec2::Y);
            for (size_t j = i + 1; j < order.size(); ++j) {
                const Segment& b = _edges[order[j]];
                // The edges are sorted by their left ends, so those that follow begin even further
                // right.
                if (b.Low(&Vec2::X) > right) break;
                if (b.Low(&Vec2::Y) > high || b.High(&Vec2::Y) < low) continue;
                Vec2 alongA = a.To - a.From, alongB = b.To - b.From, between = b.From - a.From;
                float turn = Cross(alongA, alongB);
                if (turn == 0) continue;
                // Solves a.From + alongA * onA = b.From + alongB * onB. For a from {0, 0} to {4,
                // 0} and b from {1, -1} to {1, 1}, `turn` is 8, onA 2 / 8 = 0.25 and onB 4 / 8 =
                // 0.5.
                float onA = Cross(between, alongB) / turn, onB = Cross(between, alongA) / turn;
                // Neighbouring edges touch at their ends, which is no crossing.
                constexpr float End = 1e-3f;
                if (onA < -End || onA > 1 + End || onB < -End || onB > 1 + End) continue;
                if (onA > End && onA < 1 - End) cuts[order[i]].push_back(onA);
                if (onB > End && onB < 1 - End) cuts[order[j]].push_back(onB);
            }
        }
        return cuts;
    }

    // Whether the shape lies on only one side of this piece.
    bool IsBorder(const Segment& piece) const {
        Vec2 middle = (piece.From + piece.To) * 0.5f, along = piece.To - piece.From;
        // A step of a hundredth of a pixel to either side, whatever the length of the piece.
        Vec2 aside = Vec2{-along.Y, along.X} * (1e-2f / along.Length());
        return IsInside(middle + aside) != IsInside(middle - aside);
    }
    // Adds up the windings of the edges to the right of the point. Where two contours overlap the
    // sum is 2, which is inside like 1; in a hole 1 and -1 cancel out.
    bool IsInside(Vec2 point) const {
        int turns = 0;
        for (const Segment& edge : _edges)
            if (int pass = Passes(edge, point.Y); pass && WhereAt(edge, point.Y) > point.X) turns += pass;
        return turns;
    }

    std::vector<Segment> _edges;
    std::vector<size_t> _firsts;  // index of each contour's first edge; last comes the number of all edges
};

// Numbers for four neighbouring pixels, which are calculated at once.
using Floats = float __attribute__((vector_size(16)));

// Lowers the squared distances in `nearest` where this edge is nearer.
void Measure(const Segment& edge, Floats* nearest, int across, int height) {
    constexpr float Reach = DistanceField::Outside;
    // The first pixel whose centre lies within reach: for an edge that begins at 20 it is 6, with
    // its centre at 6.5. Across, this is rounded down to a group of four.
    auto first = [](float low) { return std::max(static_cast<int>(std::ceil(low - Reach - 0.5f)), 0); };
    int left = first(edge.Low(&Vec2::X)) / 4, bottom = first(edge.Low(&Vec2::Y));
    int right = std::min(static_cast<int>(edge.High(&Vec2::X) + Reach + 0.5f) / 4 + 1, across);
    int top = std::min(static_cast<int>(edge.High(&Vec2::Y) + Reach + 0.5f), height);
    Vec2 along = edge.To - edge.From;
    float share = 1 / (along.X * along.X + along.Y * along.Y);
    Floats start = Floats{0.5f, 1.5f, 2.5f, 3.5f} + (static_cast<float>(left * 4) - edge.From.X);
    for (int y = bottom; y < top; ++y) {
        Floats* row = nearest + static_cast<size_t>(y) * across;
        Floats dx = start;
        float dy = static_cast<float>(y) + 0.5f - edge.From.Y;
        for (int x = left; x < right; ++x, dx += 4) {
            Floats t = (dx * along.X + dy * along.Y) * share;
            // Beyond the ends of the edge the nearest point is the end itself. The comparisons
            // choose for each of the four pixels separately.
            t = t < 0 ? Floats{} : t;
            t = t > 1 ? Floats{} + 1 : t;
            Floats x2 = dx - t * along.X, y2 = dy - t * along.Y;
            Floats distance = x2 * x2 + y2 * y2;
            row[x] = distance < row[x] ? distance : row[x];
        }
    }
}

}  // namespace

std::vector<uint8_t> DistanceField::Draw(const std::vector<Contour>& shape, int width, int height) {
    Border border(shape);
    int across = (width + 3) / 4;
    // Pixels that no edge reaches keep the largest distance, which becomes 0 outside the shape and
    // 255 inside.
    std::vector<Floats> nearest(static_cast<size_t>(across) * height, Floats{} + Outside * Outside);
    for (const Segment& edge : border.Find()) Measure(edge, nearest.data(), across, height);

    std::vector<uint8_t> pixels(static_cast<size_t>(width) * height);
    std::vector<std::pair<float, int>> crossings;
    for (int y = 0; y < height; ++y) {
        float middle = static_cast<float>(y) + 0.5f;
        crossings.clear();
        // Edges inside the shape count here too, since the windings add up only over complete
        // contours.
        for (const Segment& edge : border.Edges())
            if (int pass = Passes(edge, middle)) crossings.emplace_back(WhereAt(edge, middle), pass);
        std::sort(crossings.begin(), crossings.end());
        size_t next = 0;
        int turns = 0;
        for (int x = 0; x < width; ++x) {
            for (; next < crossings.size() && crossings[next].first <= static_cast<float>(x) + 0.5f; ++next)
                turns += crossings[next].second;
            float distance = std::sqrt(nearest[static_cast<size_t>(y) * across + x / 4][x % 4]);
            // A pixel 4 outside the edge gives (-4 + 14) / 20 = 0.5, stored as 128.
            pixels[static_cast<size_t>(y) * width + x] =
                static_cast<uint8_t>(ValueAt(turns ? distance : -distance) * 255 + 0.5f);
        }
    }
    return pixels;
}

}  // namespace Engine
