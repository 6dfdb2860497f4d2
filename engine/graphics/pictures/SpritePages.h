// Of an atlas only those sprites take memory on the device that somebody shows: they are copied onto pages of their own,
// close together in the order in which they come. Pages of which little is still shown are given up, and what is left
// moves.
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
    static SpritePages& Current();  // there is one, as there is one memory

    // Where to read a sprite's pixels from, counted in pixels of the sprite.
    struct Place {
        std::shared_ptr<const Texture> Picture;
        Vec2 Corner;  // of the sprite's pixels
        Vec2 Size;    // of that texture

        Vec2 OnTexture(Vec2 pixel) const {  // 0 to 1
            return {(Corner.X + pixel.X) / Size.X, (Corner.Y + pixel.Y) / Size.Y};
        }
    };
    // Good until Moves changes: then ask again.
    static Place Of(const Sprite& sprite);
    static uint32_t Moves() { return _moves; }

    // Things come and go all the time: asked in each frame that differs, it says when to look for what can go.
    bool IsTimeToTidy();
    // To find out what is still shown: everybody who shows something asks again, and then the rest can go.
    void AskAgain() { ++_moves; }
    void GiveUpUnseen();
    // The same while more is on its way, which nobody shows yet: that stays, and nothing moves.
    void GiveUpGone();
    void HasArrived();  // what was on its way
    // On a smaller screen they were copied with less detail than this one shows.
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
        int Taken = 0, Seen = 0;  // pixels, while looking for what can go
        bool IsComing = true;     // something on it is on its way
    };
    struct Spot {
        Page* On;
        PixelRect Pixels;
        uint32_t AskedFor;  // the last time, by Moves
    };

    const Spot& Find(const Source& source);
    Page& PageFor(PixelRect& place);
    void CountSeen();
    void GiveUp(const std::function<bool(const Page&)>& which);

    static inline uint32_t _moves = 0;

    std::vector<std::unique_ptr<Page>> _pages;
    std::unordered_map<Source, Spot, HashOfSource> _spots;
    float _detail = 1;
    int _frames = 0;  // that differed, since the last look for what can go
    size_t _new = 0;  // bytes of the pages made since then
};

}  // namespace Engine
