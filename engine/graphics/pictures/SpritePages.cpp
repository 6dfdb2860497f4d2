/*
 * Gives sprites cut from larger pictures a place on shared pages. Of looks a sprite's part up
 * through Find, which for a new one gets room from PageFor and has the part copied there. Each
 * request stamps the spot with _moves, and CountSeen takes spots with the present stamp as shown;
 * so without AskAgain and a round of requests before it, the count says nothing about what is
 * shown now. GiveUp raises _moves when pages go, which tells callers that the places they keep are
 * out of date.
 */
#include "engine/graphics/pictures/SpritePages.h"

#include "engine/graphics/DeviceName.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/pictures/Collage.h"

namespace Engine {

static constexpr int PageWidth = 1024, PageHeight = 512;
// IsTimeToTidy is false unless the bytes on the device plus those of new pages exceed this.
static constexpr size_t Plenty = 44 << 20;
static constexpr int FramesBetweenLooks = 30;
// After this many bytes of new pages, IsTimeToTidy does not wait for FramesBetweenLooks.
static constexpr size_t MuchNew = 4 << 20;

SpritePages& SpritePages::Current() {
    static auto* pages = new SpritePages;
    return *pages;
}

SpritePages::Place SpritePages::Of(const Sprite& sprite) {
    const std::shared_ptr<const Texture>& picture = sprite.Picture;
    const Vec2 corner{sprite.Pixels.X, sprite.Pixels.Y};
    const Vec2 size{static_cast<float>(picture->Width()), static_cast<float>(picture->Height())};
    if (!picture->IsFromFile() || sprite.Pixels.Size() == size) return {picture, corner, size};

    // A sprite that is a piece of a larger picture can begin between two pixels.
    const int left = static_cast<int>(std::floor(corner.X)), bottom = static_cast<int>(std::floor(corner.Y));
    const PixelRect part{left, bottom, static_cast<int>(std::ceil(sprite.Pixels.Right())) - left,
                         static_cast<int>(std::ceil(sprite.Pixels.Top())) - bottom};
    if (part.Width <= 0 || part.Height <= 0) return {picture, corner, size};
    const Spot& spot = Current().Find({picture, part});
    const Texture& page = *spot.On->Picture;
    // Place counts in the sprite's own pixels, so lengths on the page are scaled up by what the
    // copy lost. At a detail of 0.5, a part 100 wide takes 50 page pixels: `across` is 2, and a
    // page 1024 wide counts as 2048.
    const float across = static_cast<float>(part.Width) / static_cast<float>(spot.Pixels.Width);
    const float up = static_cast<float>(part.Height) / static_cast<float>(spot.Pixels.Height);
    // Adding corner.X - left puts back the fraction that floor cut off: a sprite from 10.5 begins
    // half a pixel inside its spot.
    return {spot.On->Picture,
            {static_cast<float>(spot.Pixels.X) * across + corner.X - static_cast<float>(left),
             static_cast<float>(spot.Pixels.Y) * up + corner.Y - static_cast<float>(bottom)},
            {static_cast<float>(page.Width()) * across, static_cast<float>(page.Height()) * up}};
}

const SpritePages::Spot& SpritePages::Find(const Source& source) {
    if (auto known = _spots.find(source); known != _spots.end()) {
        known->second.AskedFor = _moves;
        return known->second;
    }
    // Set only while there are no pages, so that all pages share one detail, which GiveUpTooCoarse
    // can then compare with the screen's.
    if (_pages.empty()) _detail = Texture::DetailOfScreen();
    auto kept = [this](int length) {
        return std::max(1, static_cast<int>(std::ceil(static_cast<float>(length) * _detail)));
    };
    constexpr int Margin = Collage::Margin;
    PixelRect place{0, 0, kept(source.Part.Width) + 2 * Margin, kept(source.Part.Height) + 2 * Margin};
    Page& page = PageFor(place);
    page.IsComing = true;
    page.Picture->Parts().Add(source.From, source.Part, place);
    const PixelRect inside{place.X + Margin, place.Y + Margin, place.Width - 2 * Margin,
                           place.Height - 2 * Margin};
    // The pointer to the page stays good while _pages grows, as only the unique_ptrs move.
    return _spots[source] = {&page, inside, _moves};
}

// Finds room for a sprite, and sets the corner of `place`.
SpritePages::Page& SpritePages::PageFor(PixelRect& place) {
    auto fits = [&](Page& page) {
        const auto corner = page.Room.Place(place.Width, place.Height);
        if (corner) std::tie(place.X, place.Y) = *corner;
        return corner.has_value();
    };
    // The newest page first, as sprites that come together are mostly drawn together.
    for (auto page = _pages.rbegin(); page != _pages.rend(); ++page)
        if (fits(**page)) return **page;
    // When no page has room, a large sprite gets a page of its own size, and a small one starts a wide page.
    const bool isLarge = place.Width > PageWidth || place.Height > PageHeight ||
                         place.Width * place.Height > PageWidth * PageHeight / 16;
    // The limit is 1024 * 512 / 16 = 32768 pixels: a place of 200 by 200 gets its own page, one of
    // 128 by 256 does not.
    const int width = isLarge ? place.Width : PageWidth, height = isLarge ? place.Height : PageHeight;
    Page& page = *_pages.emplace_back(
        std::make_unique<Page>(Page{Texture::FromParts("sprites", width, height), FreeRoom(width, height)}));
    _new += static_cast<size_t>(width) * height * 4;
    // Called to set the corner of `place`; the new page is at least as large as the place.
    fits(page);
    return page;
}

bool SpritePages::IsTimeToTidy() {
    // The increment comes first, so that each call counts. _frames and _new are reset only by
    // CountSeen. A wide page has 2 MiB, so the third new one exceeds MuchNew.
    return (++_frames > FramesBetweenLooks || _new > MuchNew) && DeviceName::Memory() + _new > Plenty;
}

void SpritePages::CountSeen() {
    for (const auto& page : _pages) page->Taken = page->Seen = 0;
    for (const auto& [source, spot] : _spots) {
        const int pixels = spot.Pixels.Width * spot.Pixels.Height;
        spot.On->Taken += pixels;
        if (spot.AskedFor == _moves) spot.On->Seen += pixels;
    }
    _frames = 0;
    _new = 0;
}

void SpritePages::GiveUpUnseen() {
    CountSeen();
    GiveUp([](const Page& page) { return page.Seen * 2 < page.Taken; });
}

void SpritePages::GiveUpGone() {
    CountSeen();
    GiveUp([](const Page& page) { return page.Seen == 0 && !page.IsComing; });
}

void SpritePages::HasArrived() {
    for (const auto& page : _pages) page->IsComing = false;
}

void SpritePages::GiveUpTooCoarse() {
    if (!_pages.empty() && _detail * 1.1f < Texture::DetailOfScreen()) GiveUpAll();
}

void SpritePages::GiveUpAll() {
    GiveUp([](const Page&) { return true; });
}

void SpritePages::GiveUp(const std::function<bool(const Page&)>& which) {
    // Spots go before their pages, since `which` reads the page through spot.On, and a spot left
    // behind would point to a deleted page.
    std::erase_if(_spots, [&](const auto& each) { return which(*each.second.On); });
    const size_t given = std::erase_if(_pages, [&](const std::unique_ptr<Page>& page) {
        if (!which(*page)) return false;
        Texture::GiveUp(page->Picture);
        return true;
    });
    if (given > 0) ++_moves;
}

}  // namespace Engine
