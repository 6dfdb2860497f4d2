#include "engine/graphics/pictures/Collage.h"

#include <map>

#include "engine/core/Error.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/pictures/PackedPicture.h"
#include "engine/graphics/pictures/SmallerPicture.h"

namespace Engine {

static std::vector<Picture> ReadParts(std::string_view file, const std::vector<PixelRect>& parts) {
    int width, height;
    if (ReadPackedSize(file, width, height)) return UnpackParts(file, parts);
    const Picture whole = Picture::Decode(file);
    std::vector<Picture> pictures;
    for (const PixelRect& part : parts) {
        Picture& picture = pictures.emplace_back(part.Width, part.Height);
        for (int y = 0; y < part.Height; ++y)
            for (int x = 0; x < part.Width; ++x) picture.Set(x, y, whole.At(part.X + x, part.Y + y));
    }
    return pictures;
}

// Returns the pixels for `place`: the picture, premultiplied and scaled, in a margin that repeats its edge
// pixels.
static Picture ForDevice(Picture picture, const PixelRect& place) {
    constexpr int Margin = Collage::Margin;
    picture.Pixels = MultipliedByAlpha(picture.Pixels);
    const int width = place.Width - 2 * Margin, height = place.Height - 2 * Margin;
    if (picture.Width != width || picture.Height != height) picture = Smaller(picture, width, height);
    Picture framed(place.Width, place.Height);
    for (int y = 0; y < place.Height; ++y) {
        const uint8_t* from = &picture.Pixels[size_t(Clamp(y - Margin, 0, height - 1)) * width * 4];
        uint8_t* to = &framed.Pixels[size_t(y) * place.Width * 4];
        std::memcpy(to + Margin * 4, from, size_t(width) * 4);
        for (int x = 0; x < Margin; ++x) {
            std::memcpy(to + x * 4, from, 4);
            std::memcpy(to + (Margin + width + x) * 4, from + (width - 1) * 4, 4);
        }
    }
    return framed;
}

void Collage::Add(std::shared_ptr<const Texture> from, PixelRect source, PixelRect place) {
    _parts.push_back({std::move(from), source, place});
}

void Collage::Begin() {
    std::map<const Texture*, std::vector<Part>> files;
    for (; _begun < _parts.size(); ++_begun) files[_parts[_begun].From.get()].push_back(_parts[_begun]);
    for (auto& [from, parts] : files) {
        std::vector<PixelRect> sources, places;
        for (const Part& part : parts) sources.push_back(part.Source), places.push_back(part.Place);
        auto decode = [sources, places, owner = from->_fileOwner, file = from->_file] {
            std::vector<Picture> pictures = ReadParts(file, sources);
            for (size_t i = 0; i < pictures.size(); ++i)
                pictures[i] = ForDevice(std::move(pictures[i]), places[i]);
            return pictures;
        };
        _jobs.push_back({std::move(parts), std::async(std::launch::async, std::move(decode))});
    }
}

bool Collage::IsDecoding() {
    Begin();
    return std::ranges::any_of(_jobs, [](const Job& job) {
        return job.Result.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    });
}

std::vector<Collage::Piece> Collage::TakeNews() {
    Begin();
    std::vector<Piece> pieces;
    for (Job& job : std::exchange(_jobs, {})) {
        std::vector<Picture> pictures;
        try {
            pictures = job.Result.get();
        } catch (const Error& failure) {
            for (const Part& part : job.Parts)
                pictures.push_back(part.From->Replacement(failure, part.Place.Width, part.Place.Height));
        }
        for (size_t i = 0; i < pictures.size(); ++i)
            pieces.push_back({job.Parts[i].Place, std::move(pictures[i])});
    }
    _given = _begun;
    return pieces;
}

void Collage::DeviceHasLost() {
    _jobs.clear();
    _given = _begun = 0;
}

}  // namespace Engine
