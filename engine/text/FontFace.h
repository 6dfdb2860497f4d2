// One face of a font file: the characters that it has, their widths and their shapes. Lengths are fractions
// of the text's size, except in Outline.
#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/text/DistanceField.h"

namespace Engine {

class FontFace {
public:
    // The bytes of `file` must outlive the face. Throws an Error when they are no usable font.
    FontFace(std::string_view file, int face);
    ~FontFace();
    FontFace(const FontFace&) = delete;

    uint32_t Find(char32_t character) const;  // the number of the character's shape, 0 for none
    // Distance from the shape's start to that of the next.
    float Advance(uint32_t shape) const;
    float Kerning(char32_t left, char32_t right) const;
    float CapHeight() const;
    float LineHeight() const;

    // The letter's contours at this size, with the origin at the letter's start on the line, and y up.
    std::vector<Contour> Outline(uint32_t shape, float size) const;

private:
    struct Library;
    std::unique_ptr<Library> _library;
    mutable std::unordered_map<uint64_t, float> _kerning;
};

}  // namespace Engine
