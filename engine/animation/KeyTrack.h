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

// One to four numbers that pass smoothly through their keys and come to rest at every peak. A key may name
// the ease of the way to it instead. When the last key has the value of the first, the track can go round
// without a jolt.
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
    KeyTrack(int width, std::vector<Key> keys);  // keys sorted by time

    Numbers At(float time) const;
    float Length() const { return _keys.empty() ? 0 : _keys.back().Time; }
    bool IsEmpty() const { return _keys.empty(); }

private:
    int _width = 0;
    std::vector<Key> _keys;
};

// A word that holds from its time until the next key.
struct WordKey {
    float Time = 0;
    std::string Word;
    int Line = 0;
};

// How the numbers of a key are written.
enum class KeyForm { Number, Pair, Color };

// Faults are noted with their line and leave the track empty.
KeyTrack ReadKeys(OutlineReader& reader, const std::string& name, const OutlineValue& value, KeyForm form);
std::vector<WordKey> ReadWordKeys(OutlineReader& reader, const std::string& name, const OutlineValue& value);

}  // namespace Engine
