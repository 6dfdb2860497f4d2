#include "engine/animation/KeyTrack.h"

#include <algorithm>

#include "engine/assets/OutlineReader.h"
#include "engine/core/Math.h"
#include "engine/core/Text.h"

namespace Engine {

KeyTrack::KeyTrack(int width, std::vector<Key> keys) : _width(width), _keys(std::move(keys)) {
    const size_t last = _keys.empty() ? 0 : _keys.size() - 1;
    if (last == 0) return;
    auto steepness = [&](size_t left, int n) {
        const float length = _keys[left + 1].Time - _keys[left].Time;
        return length > 0 ? (_keys[left + 1].Value[n] - _keys[left].Value[n]) / length : 0;
    };
    for (int n = 0; n < width; ++n) {
        const bool goesRound = _keys[0].Value[n] == _keys[last].Value[n];
        for (size_t i = 0; i <= last; ++i) {
            const bool isEnd = i == 0 || i == last;
            if (isEnd && !goesRound) continue;
            const float before = steepness(i == 0 ? last - 1 : i - 1, n),
                        after = steepness(i == last ? 0 : i, n);
            _keys[i].Slope[n] = before * after > 0 ? 2 * before * after / (before + after) : 0;
        }
    }
}

KeyTrack::Numbers KeyTrack::At(float time) const {
    if (_keys.empty()) return {};
    auto next = std::upper_bound(_keys.begin(), _keys.end(), time,
                                 [](float t, const Key& key) { return t < key.Time; });
    if (next == _keys.begin()) return _keys.front().Value;
    if (next == _keys.end()) return _keys.back().Value;

    const Key &a = *(next - 1), &b = *next;
    const float length = b.Time - a.Time, t = (time - a.Time) / length, u = 1 - t;
    Numbers value{};
    if (b.EaseHere) {
        const float eased = Evaluate(*b.EaseHere, t);
        for (int n = 0; n < _width; ++n) value[n] = a.Value[n] + (b.Value[n] - a.Value[n]) * eased;
    } else {
        const float fromA = u * u * (1 + 2 * t), fromB = t * t * (1 + 2 * u), sway = t * u * length;
        for (int n = 0; n < _width; ++n)
            value[n] = fromA * a.Value[n] + fromB * b.Value[n] + sway * (u * a.Slope[n] - t * b.Slope[n]);
    }
    return value;
}

namespace {

// Splits each key, such as "0.3:60:OutBack", for `use`. Keys that can't be read, or that stand after a later
// one, are reported.
template <class Use>
void ForEachKey(OutlineReader& reader, const std::string& name, const OutlineValue& value, const Use& use) {
    OutlineValue alone;  // a single key needs no brackets
    alone.Entries.push_back({{}, value});
    float last = 0;
    for (const OutlineEntry& entry : value.Is == OutlineValue::Kind::List ? value.Entries : alone.Entries) {
        const std::string& text = entry.Value.Text;
        const auto parts = Split(text, ':');
        float time = 0;
        if (entry.Value.Is != OutlineValue::Kind::Text || parts.size() < 2 || parts.size() > 3 ||
            !TryParse(parts[0], time) || !use(time, parts)) {
            reader.Fault(value.Line, name + " can't have the key " + entry.Value.ToText() +
                                         ": write time:value, or time:value:ease");
        } else if (time < last) {
            reader.Fault(value.Line, name + " has the key " + text + " after a later one");
        }
        last = std::max(last, time);
    }
}

bool ReadNumbers(std::string_view text, KeyForm form, KeyTrack::Numbers& out) {
    if (form == KeyForm::Number) return TryParse(text, out[0]);
    if (form == KeyForm::Pair) {
        Vec2 pair;
        const bool fits = TextForm<Vec2>::Read(text, {}, pair);
        return out = {pair.X, pair.Y}, fits;
    }
    Color color;
    const bool fits = TextForm<Color>::Read(text, {}, color);
    return out = {color.R, color.G, color.B, color.A}, fits;
}

}  // namespace

KeyTrack ReadKeys(OutlineReader& reader, const std::string& name, const OutlineValue& value, KeyForm form) {
    std::vector<KeyTrack::Key> keys;
    ForEachKey(reader, name, value, [&](float time, const std::vector<std::string_view>& parts) {
        KeyTrack::Key key{time};
        if (!ReadNumbers(parts[1], form, key.Value)) return false;
        if (parts.size() > 2) {
            const EnumTable::Row* row = NamesOf(static_cast<Ease*>(nullptr)).Find(parts[2]);
            if (!row) return false;
            key.EaseHere = static_cast<Ease>(row->Value);
        }
        if (keys.empty() || time >= keys.back().Time) keys.push_back(key);
        return true;
    });
    return KeyTrack(form == KeyForm::Number ? 1 : form == KeyForm::Pair ? 2 : 4, std::move(keys));
}

std::vector<WordKey> ReadWordKeys(OutlineReader& reader, const std::string& name, const OutlineValue& value) {
    std::vector<WordKey> keys;
    ForEachKey(reader, name, value, [&](float time, const std::vector<std::string_view>& parts) {
        if (parts.size() == 2) keys.push_back({time, std::string(parts[1]), value.Line});
        return parts.size() == 2;
    });
    return keys;
}

}  // namespace Engine
