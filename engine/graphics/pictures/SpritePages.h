// Copies sprites from their atlases onto other textures, the pages, so that the device needn't hold whole
// atlases. When a page is given up, the sprites on it that are still shown move to other pages.
#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/Math.h"
#include "engine/graphics/pictures/FreeRoom.h"
#include "engine/graphics/pictures/PixelRect.h"

namespace Engine {

class Sprite;
class Texture;

class SpritePages {
public:
    static SpritePages& Current();

    // The texture that holds a sprite's pixels, and where they lie on it. Lengths are in the unit of
    // Sprite::Pixels.
    struct Place {
        std::shared_ptr<const Texture> Picture;
        Vec2 Corner;  // lower left corner of the sprite on `Picture`
        Vec2 Size;    // size of `Picture`

        Vec2 OnTexture(Vec2 pixel) const {  // gives texture coordinates, from 0 to 1
            return {(Corner.X + pixel.X) / Size.X, (Corner.Y + pixel.Y) / Size.Y};
        }
    };
    // The result is valid until Moves() changes.
    static Place Of(const Sprite& sprite);
    static uint32_t Moves() { return _moves; }

    // Whether it is time to look for pages to give up. Each call counts as a frame.
    bool IsTimeToTidy();
    // Before GiveUpUnseen and GiveUpGone, call this and let every drawable ask for its places.
    void AskAgain() { ++_moves; }
    // Gives up pages on which less than half of the sprites' pixels are still shown.
    void GiveUpUnseen();
    // To be called instead of GiveUpUnseen while textures are being decoded. Gives up the pages that nothing
    // shows, but not those with new sprites, which may not be shown yet.
    void GiveUpGone();
    // To be called while no texture is being decoded. The present sprites are then no longer new.
    void HasArrived();
    // Gives all pages up if Texture::DetailOfScreen() now asks for clearly more detail than they have.
    void GiveUpTooCoarse();
    void GiveUpAll();

private:
    struct Source {
        std::shared_ptr<const Texture> From;
        PixelRect Part;
        bool operator==(const Source&) const = default;
    };
    struct HashOfSource {
        size_t operator()(const Source& source) const {
            return std::hash<const void*>()(source.From.get()) * 31 + size_t(source.Part.Y) * 8209 +
                   size_t(source.Part.X);
        }
    };
    struct Page {
        std::shared_ptr<const Texture> Picture;
        FreeRoom Room;
        int Taken = 0, Seen = 0;  // pixels of all sprites, and of those still shown, as last counted
        bool IsComing = true;     // has new sprites, which may not be shown yet
    };
    struct Spot {
        Page* On;
        PixelRect Pixels;
        uint32_t AskedFor;  // value of Moves() when the sprite was last asked for
    };

    const Spot& Find(const Source& source);
    Page& PageFor(PixelRect& place);
    void CountSeen();
    void GiveUp(const std::function<bool(const Page&)>& which);

    static inline uint32_t _moves = 0;

    std::vector<std::unique_ptr<Page>> _pages;
    std::unordered_map<Source, Spot, HashOfSource> _spots;
    float _detail = 1;
    int _frames = 0;  // calls of IsTimeToTidy since the last count
    size_t _new = 0;  // bytes of the pages made since the last count
};

}  // namespace Engine
