// Unpacks parts of picture files in the background, for a page of SpritePages.
#pragma once

#include <future>
#include <memory>
#include <vector>

#include "engine/graphics/pictures/Picture.h"
#include "engine/graphics/pictures/PixelRect.h"

namespace Engine {

class Texture;

class Collage {
public:
    // Pixels of margin round each part, against neighbours that show at its edges.
    static constexpr int Margin = 2;

    // Adds the part `source` of the picture file behind `from`. `place` on the page includes the margin.
    void Add(std::shared_ptr<const Texture> from, PixelRect source, PixelRect place);

    // Whether there are parts that the device doesn't have yet.
    bool HasNews() const { return _given < _parts.size(); }
    bool IsDecoding();  // first starts to decode new parts

    struct Piece {
        PixelRect Place;
        Picture Pixels;  // premultiplied
    };
    std::vector<Piece> TakeNews();  // waits for what is still being decoded
    void DeviceHasLost();           // the next TakeNews returns all parts again

private:
    void Begin();

    struct Part {
        std::shared_ptr<const Texture> From;
        PixelRect Source, Place;
    };
    struct Job {
        std::vector<Part> Parts;
        std::future<std::vector<Picture>> Result;
    };

    std::vector<Part> _parts;
    size_t _given = 0, _begun = 0;  // how many parts the device has, and how many are decoded or on their way
    std::vector<Job> _jobs;
};

}  // namespace Engine
