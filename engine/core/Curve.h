// A value that changes over time, drawn through a few keys.
#pragma once

#include <limits>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

template <class T>
struct TextForm;

// The first value holds before its key, the last one after it. Without keys the curve is the straight line
// from 0 to 1.
// In files: "0:0 0.6:1.2 1:1", each key as time:value, as time:value:slope, or as
// time:value:slopeBefore:slopeAfter.
class Curve {
public:
    // Lets the curve choose the slope.
    static constexpr float Smooth = std::numeric_limits<float>::quiet_NaN();

    struct Key {
        float Time = 0, Value = 0;
        float SlopeBefore = Smooth, SlopeAfter = Smooth;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys);  // the keys may come in any order
    static Curve Line() { return Curve({{0, 0}, {1, 1}}); }
    static Curve Flat() { return Curve({{0, 1}, {1, 1}}); }

    float At(float time) const;
    const std::vector<Key>& Keys() const { return _keys; }  // sorted by time, with all slopes calculated

private:
    std::vector<Key> _keys;
};

template <>
struct TextForm<Curve> {
    static bool Read(std::string_view text, std::string_view format, Curve& out);
    static std::string Write(const Curve& value, std::string_view format);
};

}  // namespace Engine
