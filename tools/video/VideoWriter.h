// Packs pictures, and the sound that goes with them, into a clip.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/graphics/pictures/Picture.h"

namespace Tools {

class VideoWriter {
public:
    // `quality` goes from 0 (small file) to 63.
    VideoWriter(int width, int height, int picturesPerSecond, int quality);
    ~VideoWriter();

    void Add(const Engine::Picture& picture);
    // Returns the content of the OGV file. `sound` is the content of an OGG file, or empty.
    std::string Finish(std::string_view sound = {});

private:
    struct Packer;
    std::unique_ptr<Packer> _packer;
};

}  // namespace Tools
