// Arranges a text in lines, shrinks it or cuts it off where it doesn't fit, and says where each glyph stands.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/data/Value.h"
#include "engine/text/Font.h"
#include "engine/text/RichText.h"

namespace Engine {

enum class Overflow {
    Show,
    Ellipsis,
    Hide,
};
const EnumTable& NamesOf(Overflow*);

struct TextFormat {
    std::shared_ptr<const Font> Letters;
    float Size = 50;
    float LeastSize = 0;  // the text may shrink to this size to fit into its rectangle; 0: it doesn't shrink
    Vec2 Alignment{0.5f, 0.5f};  // as fractions of the free space, from the bottom left
    bool Wraps = true;
    Overflow Beyond = Overflow::Show;
    float LineSpacing = 1;  // times the font's line height
    bool IsBold = false;
    bool ReadsTags = true;
};

struct TextCharacter {
    char32_t Code = 0;
    int Index = 0;  // index in TextLayout::Characters()
    int Line = 0;
    bool IsVisible = false;  // false for blanks and for characters that were cut off
    // The corners of the glyph's picture with its margins, in the text's own space: bottom left, bottom
    // right, top right, top left.
    Vec2 Corners[4];

    float Size = 0;
    const Glyph* Letter = nullptr;
    const RichText::Style* Style = nullptr;
};

// Places are in the text's own space.
struct TextLine {
    int First = 0, Count = 0;   // the line's part of TextLayout::Characters()
    float Left = 0, Right = 0;  // the line's edges, without blanks at its end
    float Top = 0, Bottom = 0;
    float Baseline = 0;
};

class TextLayout {
public:
    void Read(std::string_view text, const TextFormat& format);
    // Where `room` has no width or no height, the text may be as wide or as high as it likes.
    void Place(const Rect& room);

    float PreferredWidth() const;  // the width when only the text's own line ends break it
    float PreferredHeight(float width) const;

    float Size() const { return _format.Size * _shrink; }
    const std::vector<TextLine>& Lines() const { return _lines; }
    std::vector<TextCharacter>& Characters() { return _characters; }

private:
    // A character, measured for breaking the text into lines. Lengths are those before the text shrinks.
    struct Item {
        const Glyph* Letter = nullptr;
        float Size = 0, Advance = 0;
        bool IsBlank = false, EndsLine = false;
        bool CanBreakBefore = false, StaysTogether = false;
    };
    struct Room {
        float Width, Height;
    };

    const Glyph* FindLetter(char32_t code) const;
    // Returns whether the whole text fits with its words unbroken.
    bool Break(Room room, std::vector<TextLine>& lines) const;
    void EndLine(TextLine& line, int end) const;
    float HeightOf(const std::vector<TextLine>& lines, size_t count) const;
    bool FitsInto(float height, const std::vector<TextLine>& lines, size_t count) const;
    void Shrink(Room room);
    void Balance(Room room);
    void CutOff(Room room);
    void PlaceLine(const TextLine& line, int number);

    TextFormat _format;
    RichText _text;
    std::vector<Item> _items;
    std::vector<TextLine> _lines;
    std::vector<TextCharacter> _characters;
    std::vector<int> _dots;  // indices of the characters in whose place "…" stands
    float _shrink = 1;
    // The font's line height, and half the height of its capital letters, both at size 1.
    float _lineHeight = 1.2f, _middle = 0.35f;
};

}  // namespace Engine
