// Packs pictures into few large pages, so that the engine can draw many of them at once.
//
// A bundle NAME becomes the pages NAME-0.png, NAME-1.png …, the list of sprites NAME.sprites, and
// NAME.stamps, which tells the next build what hasn't changed. Places are counted in pixels from the bottom
// left, as in Engine::Sprite. The offset of a sprite in its picture can be negative, as shadows may reach
// beyond the picture's size.
#pragma once

#include <filesystem>

#include "tools/art/Picture.h"
#include "tools/art/Recipe.h"

namespace Tools {

// The part of a picture that is packed. The offset leads from the lower left corner of the whole picture,
// which is `Width` by `Height`, to that of the packed part.
struct Cutout {
    Bitmap Pixels;
    int OffsetX = 0, OffsetY = 0;
    int Width = 0, Height = 0;
    uint64_t Stamp = 0;  // hash of all that the picture was made from
};

Cutout CutOut(const Picture& picture, const Recipe& recipe);

class Atlas {
public:
    static constexpr int LargestPage = 2048;

    Atlas(std::filesystem::path folder, std::string bundle)
        : _folder(std::move(folder)), _bundle(std::move(bundle)) {}

    // The pictures that an earlier build has packed; none if they can't be read.
    std::map<std::string, Cutout> Read() const;
    bool Holds(uint64_t stamp) const;  // whether the bundle is there, written with this stamp

    void Write(const std::vector<const Recipe*>& recipes, const std::vector<Cutout>& cutouts,
               uint64_t stamp) const;
    void Remove() const;

private:
    std::filesystem::path File(const std::string& end) const { return _folder / (_bundle + end); }

    std::filesystem::path _folder;
    std::string _bundle;
};

}  // namespace Tools
