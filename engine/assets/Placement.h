// The keys that every object in a file understands.
//
//     at=x,y,z         where it is. A rectangle with its pivot in the middle is placed by the corner or edge that
//                      is anchored: "anchor=top-left at=20,-20" leaves 20 to both edges
//     size=w,h         of a rectangle; along a stretched side: how much it is larger than its parent
//     anchor=top-left  a corner, an edge, "center", or "stretch", "stretch-top" … ; or the four fractions
//     margin=20        what stretched sides leave free: all, "x,y" or "left,bottom,right,top"
//     pivot=left       what it turns and grows about: a corner, an edge, "center" or two fractions
//     scale=1.5  turn=90  active=false  layer=UI
//     repeat=5         as many, numbered on from the name: Star1 to Star5
//     repeat="8 512,0" each of them so much further on
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/Object.h"

namespace Engine {

class Placement {
public:
    static const std::vector<std::string>& Keys();

    // The objects that a line with `repeat` makes.
    struct Row {
        int Count = 1;
        Vec2 Step;

        std::string NameOf(int index, const std::string& first) const;
    };
    static std::optional<Row> ReadRow(std::string_view text);

    // Returns an empty text, or what the key expects when `text` can't be read.
    std::string Read(std::string_view key, std::string_view text);
    void MoveOn(Vec2 way);
    void Apply(Object& object) const;

private:
    struct Corners {
        Vec2 Min, Max;
    };
    static std::optional<Corners> ReadAnchor(std::string_view text);

    std::optional<Vec3> _at;
    std::optional<Vec2> _size, _pivot;
    std::optional<Corners> _anchor;
    std::optional<Rect> _margin;  // left, bottom, right, top
    std::optional<Vec3> _scale;
    std::optional<float> _turn;
    std::optional<bool> _active;
    std::optional<int> _layer;
};

}  // namespace Engine
