// Values with times, as people write them in files: "turn=[0:0 0.3:12 1:0:OutBack]".
#pragma once

#include <array>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/tween/Ease.h"

namespace Engine {

class OutlineReader;
struct OutlineValue;

// One to four numbers that change smoothly from key to key and don't overshoot. A key may name an ease for
// the way to it instead.
class KeyTrack {
public:
    using Numbers = std::array<float, 4>;
    struct Key {
        float Time = 0;
        Numbers Value{};
        std::optional<Ease> EaseHere;
        Numbers Slope{};
    };

    KeyTrack() = default;
    KeyTrack(int width, std::vector<Key> keys);  // `keys` must be sorted by time

    Numbers At(float time) const;
    float Length() const { return _keys.empty() ? 0 : _keys.back().Time; }
    bool IsEmpty() const { return _keys.empty(); }

private:
    int _width = 0;
    std::vector<Key> _keys;
};

// A key such as "0.3:flame-2".
struct WordKey {
    float Time = 0;
    std::string Word;
    int Line = 0;
};

enum class KeyForm { Number, Pair, Color };

// Faulty keys are reported through `reader`, with their line.
KeyTrack ReadKeys(OutlineReader& reader, const std::string& name, const OutlineValue& value, KeyForm form);
std::vector<WordKey> ReadWordKeys(OutlineReader& reader, const std::string& name, const OutlineValue& value);

}  // namespace Engine
