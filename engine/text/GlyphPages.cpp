/*
 * Packs glyph pictures into atlas pages, row by row: Add takes a shelf from FindShelf and puts the
 * picture at its free end. Room once taken isn't given back while the instance lives.
 */
#include "engine/text/GlyphPages.h"

#include "engine/core/Error.h"

namespace Engine {

std::shared_ptr<GlyphPages> GlyphPages::Shared() {
    static std::weak_ptr<GlyphPages> shared;
    std::shared_ptr<GlyphPages> pages = shared.lock();
    if (!pages) shared = pages = std::make_shared<GlyphPages>();
    return pages;
}

GlyphPages::Place GlyphPages::Add(int width, int height, const uint8_t* pixels) {
    if (width > Size || height > Size) throw Error("a letter is too large for its page");
    Shelf& shelf = FindShelf(width, height);
    Place place{_pages[shelf.Page], shelf.Used, shelf.Y};
    shelf.Used += width;
    _pages[shelf.Page]->Write(place.X, place.Y, width, height, pixels);
    return place;
}

GlyphPages::Shelf& GlyphPages::FindShelf(int width, int height) {
    // A shelf of height 40 takes glyphs from 33 to 40 pixels high, so little height is wasted.
    for (Shelf& shelf : _shelves)
        if (height <= shelf.Height && height > shelf.Height - 8 && shelf.Used + width <= Size) return shelf;
    // Rounds up to a multiple of 4, for example 33 to 36. `_filled` starts at Size, so the first
    // glyph opens the first page.
    int taken = std::min((height + 3) / 4 * 4, Size);
    if (_filled + taken > Size) {
        std::string name = "letters " + std::to_string(_pages.size() + 1);
        _pages.push_back(Texture::CreateForLetters(name, Size, Size));
        _filled = 0;
    }
    _shelves.push_back({_pages.size() - 1, _filled, taken, 0});
    _filled += taken;
    return _shelves.back();
}

}  // namespace Engine
