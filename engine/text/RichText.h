// Splits a text into characters and their styles, which tags in the text change:
//
//     <size=50> <size=80%> … </size>      in units, or a part of the text's own size
//     <color=#ff8800> … </color>
//     <nobr> … </nobr>                    stays on one line
//     <sprite="coins" name="coin-gold">   a picture among the letters; with index=2 instead of name, "coins-2"
//
// Unknown tags are shown as they stand.
#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

class Sprite;

struct RichText {
    static constexpr char32_t IconCharacter = 0xFFFC;

    // What the tags make of a character.
    struct Style {
        float Scale = 1;
        std::optional<Engine::Color> Color;
        bool StaysTogether = false;
        std::shared_ptr<const Sprite> Icon;
    };
    struct Character {
        char32_t Code;
        uint32_t Style;  // index in Styles
    };

    std::vector<Character> Characters;
    std::vector<Style> Styles;

    // `size` is the size of the text outside of tags, in units.
    void Read(std::string_view text, float size, bool readsTags);
};

}  // namespace Engine
