// A font. Its `.font` file names the font files and the fallbacks from which it takes glyphs:
//
//     files=[nunito-latin-900 nunito-cyrillic-900]  # each has some of the characters
//     fallbacks=[Chinese Japanese]                  # fonts for the characters that the files lack, in this order
//     line_height=1.2                               # without it, that of the first file
//     scale=0.9                                     # letters are drawn at 0.9 of the text's size
//     face=2                                        # index of the face, in files that hold several
//     thickness=1 bold=2                            # added on each side of the strokes, `bold` only in bold texts
//
// Lengths are fractions of the text's size, those of `thickness` and `bold` hundredths of it.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/core/Math.h"
#include "engine/data/Type.h"

namespace Engine {

class FontFace;
class GlyphPages;
class Texture;

// The bytes of a .ttf, .otf, .ttc, .woff or .woff2.
class FontFile final : public Asset {
public:
    std::shared_ptr<const void> Owner;
    std::string_view Bytes;
};

struct Glyph {
    char32_t Character = 0;
    const FontFace* Face = nullptr;
    float Scale = 1;
    float Advance = 0;  // distance to the start of the next glyph, without kerning
    // Added on each side of the strokes, BoldThickness only in bold text.
    float Thickness = 0, BoldThickness = 0;
    Vec2 Offset;

    // The atlas texture with the glyph's distance field, which has a margin for outlines. Empty when there is
    // nothing to draw.
    std::shared_ptr<const Texture> Page;
    Rect Box;     // the drawn rectangle, relative to the glyph's start on the line
    Rect OnPage;  // the glyph's place on `Page`, from 0 to 1
};

class Font final : public Asset {
public:
    // The text size at which glyphs are drawn into the atlas, in pixels.
    static constexpr float PixelSize = 64;

    struct Description {
        std::vector<std::string> Files, Fallbacks;
        int Face = 0;
        float Scale = 1, LineHeight = 0, Thickness = 0, Bold = 0;

        static void Describe(Fields<Description>& f);
    };
    Font(std::string_view name, Description description);
    ~Font() override;
    // Fallbacks are held weakly, so a font that nobody shares may still be needed.
    bool IsPointedAt() const override { return true; }

    // Whether the font itself has the character, not one of its fallbacks.
    bool Has(char32_t character) const;
    float LineHeight() const;
    float CapHeight() const;  // height of capital letters

    // The glyph from this font or from the first fallback that has it, or a box if none has. Valid until
    // Changes() grows.
    const Glyph& Find(char32_t character) const;
    // The distance to add between two glyphs that follow each other.
    static float Kerning(const Glyph& left, const Glyph& right);

    // The setters below are const because texts share the font as a constant. Every change lays out all texts anew.
    using List = std::vector<std::shared_ptr<const Font>>;
    List Fallbacks() const;
    void SetFallbacks(const List& fallbacks) const;  // doesn't keep the fallbacks alive
    // Moves a character of this font, by hundredths of the text's size.
    void SetGlyphOffset(char32_t character, Vec2 offset) const;
    void ClearGlyphOffsets() const;
    // Grows whenever a font changes or is destroyed.
    static uint32_t Changes() { return _changes; }

private:
    struct File {
        std::string Name;
        bool IsOpen = false;
        std::shared_ptr<const FontFile> Bytes;
        std::unique_ptr<FontFace> Face;  // nullptr until the file is open, and when it is missing or damaged
    };

    const Glyph* FindOwn(char32_t character) const;
    const FontFace* Open(File& file) const;
    const FontFace* FirstFace() const;
    const std::vector<std::weak_ptr<const Font>>& KnownFallbacks() const;
    Glyph Draw(const FontFace& face, uint32_t shape, char32_t character) const;

    static inline uint32_t _changes = 0;

    Description _description;
    mutable std::vector<File> _files;
    // A glyph without a Face marks a character that the font lacks.
    mutable std::unordered_map<char32_t, Glyph> _glyphs;
    mutable std::unique_ptr<Glyph> _box;
    // Weak, because fonts can be fallbacks of each other.
    mutable std::vector<std::weak_ptr<const Font>> _fallbacks;
    mutable bool _fallbacksAreKnown = false;
    std::shared_ptr<GlyphPages> _pages;
};

// Registers the readers of `.font` files and of the font files that they name.
void RegisterFonts();

}  // namespace Engine
