// Packs pictures into few large pages, so that the engine can draw many of them at once.
//
// A bundle NAME becomes NAME.sprites, a line for each sprite, and its pages NAME-0.png, NAME-1.png … Places
// are counted in pixels from the bottom left, as in Engine::Sprite. A sprite's offset is negative where a
// shadow or a glow reaches beyond the left or lower edge of its size.
#pragma once

#include <filesystem>

#include "tools/art/Picture.h"
#include "tools/art/Recipe.h"

namespace Tools {

// The part of a picture that can be seen. The offset leads to it from the lower left corner of the whole
// picture, whose size is `Width` by `Height`.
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

    // The pictures that an earlier build has packed, to save painting them again. Empty when they are missing or damaged.
    std::map<std::string, Cutout> Read() const;
    bool Holds(uint64_t stamp) const;  // whether the files were written with this stamp and are complete

    void Write(const std::vector<const Recipe*>& recipes, const std::vector<Cutout>& cutouts,
               uint64_t stamp) const;
    void Remove() const;

private:
    std::filesystem::path File(const std::string& end) const { return _folder / (_bundle + end); }

    std::filesystem::path _folder;
    std::string _bundle;
};

}  // namespace Tools
