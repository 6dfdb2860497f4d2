/*
 * Evaluates a smooth cubic curve through sorted keys, and reads and writes it as text. The
 * constructor sorts the keys and replaces each NaN slope, so At can rely on both. Read passes its
 * keys through that constructor; Write puts out the finished slopes, which are therefore fixed
 * when read back.
 */
#include "engine/core/Curve.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Math.h"
#include "engine/core/Text.h"

namespace Engine {

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys)) {
    std::stable_sort(_keys.begin(), _keys.end(), [](const Key& a, const Key& b) { return a.Time < b.Time; });

    auto slope = [&](size_t left) {
        const Key &a = _keys[left], &b = _keys[left + 1];
        // Two keys at the same time form a step; slope 0 avoids dividing by zero.
        return b.Time > a.Time ? (b.Value - a.Value) / (b.Time - a.Time) : 0;
    };
    for (size_t i = 0; i < _keys.size(); ++i) {
        const float before = i > 0 ? slope(i - 1) : 0;
        const float after = i + 1 < _keys.size() ? slope(i) : 0;
        // Between two slopes of the same sign the harmonic mean is taken, which leans to the
        // flatter side: 1 and 3 give 1.5, not 2. This keeps the chosen slopes from carrying the
        // curve past its keys.
        float smooth = 0;  // stays 0 at a peak, a valley and beside a level part
        if (i == 0)
            smooth = after;
        else if (i + 1 == _keys.size())
            smooth = before;
        else if (before * after > 0)
            smooth = 2 * before * after / (before + after);
        if (std::isnan(_keys[i].SlopeBefore)) _keys[i].SlopeBefore = smooth;
        if (std::isnan(_keys[i].SlopeAfter)) _keys[i].SlopeAfter = smooth;
    }
}

float Curve::At(float time) const {
    if (_keys.empty()) return Clamp01(time);
    // Finds the first key later than `time`. Among keys at the same time the last one therefore
    // counts, and `length` below is above 0.
    auto next = std::upper_bound(_keys.begin(), _keys.end(), time,
                                 [](float t, const Key& key) { return t < key.Time; });
    if (next == _keys.begin()) return _keys.front().Value;
    if (next == _keys.end()) return _keys.back().Value;

    const Key &a = *(next - 1), &b = *next;
    const float length = b.Time - a.Time;
    const float t = (time - a.Time) / length, u = 1 - t;
    return u * u * (1 + 2 * t) * a.Value + t * t * (1 + 2 * u) * b.Value +
           t * u * length * (u * a.SlopeAfter - t * b.SlopeBefore);
}

bool TextForm<Curve>::Read(std::string_view text, std::string_view, Curve& out) {
    std::vector<Curve::Key> keys;
    for (std::string_view word : Split(text, ' ')) {
        if (Trim(word).empty()) continue;
        const auto numbers = Split(Trim(word), ':');
        float values[4];
        if (numbers.size() < 2 || numbers.size() > 4) return false;
        for (size_t i = 0; i < numbers.size(); ++i)
            if (!TryParse(numbers[i], values[i])) return false;
        Curve::Key key{values[0], values[1]};
        // A third number alone serves both sides; with four, the last one is the slope after the
        // key.
        if (numbers.size() > 2) key.SlopeBefore = values[2], key.SlopeAfter = values[numbers.size() - 1];
        keys.push_back(key);
    }
    // `out` changes only once every word has been read.
    out = Curve(std::move(keys));
    return true;
}

std::string TextForm<Curve>::Write(const Curve& value, std::string_view) {
    std::string text;
    for (const Curve::Key& key : value.Keys()) {
        if (!text.empty()) text += ' ';
        for (float number : {key.Time, key.Value, key.SlopeBefore, key.SlopeAfter}) {
            AppendNumber(text, number);
            text += ':';
        }
        text.pop_back();
    }
    return text;
}

}  // namespace Engine
