// Splits a text into characters and their styles, which tags in the text change:
//
//     <size=50> <size=80%> … </size>      in units, or a part of the text's own size
//     <color=#ff8800> … </color>
//     <nobr> … </nobr>                    stays on one line
//     <sprite="coins" name="coin-gold">   a picture among the letters; index=2 is the one called "coins-2"
//
// Letter case and blanks inside tags don't matter, and a tag that is not closed holds to the end. Unknown tags are shown as
// they stand.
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

    // The effect of all open tags on a character.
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
