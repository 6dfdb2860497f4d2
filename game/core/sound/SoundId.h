// Names a sound of the catalogue. In files it is just the name.
#pragma once

#include <string>
#include <string_view>

#include "engine/data/Value.h"

namespace Zadodir {

class SoundId {
public:
    SoundId() = default;  // none
    explicit SoundId(std::string_view value) : _value(value) {}

    bool IsValid() const { return !_value.empty(); }
    const std::string& Value() const { return _value; }
    std::string ToString() const { return IsValid() ? _value : "none"; }
    bool operator==(const SoundId&) const = default;

private:
    std::string _value;
};

}  // namespace Zadodir

template <>
struct Engine::TextForm<Zadodir::SoundId> {
    static bool Read(std::string_view text, std::string_view, Zadodir::SoundId& sound) {
        sound = Zadodir::SoundId(text);
        return true;
    }
    static std::string Write(const Zadodir::SoundId& sound, std::string_view) { return sound.Value(); }
};
