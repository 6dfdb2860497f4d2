#include "engine/graphics/pictures/PackedPicture.h"

#include <zstd.h>

#include <atomic>
#include <thread>

#include "engine/core/Error.h"

namespace Engine {

// The file: "PPIC", width and height, the packed size of each band of rows, then the bands. Each band can be
// unpacked by itself, so several cores can share the work.

static constexpr std::string_view Mark = "PPIC";
static constexpr int RowsPerBand = 128;
static constexpr int Level = 9;
static constexpr int LargestSide = 16384;

static uint32_t NumberAt(std::string_view file, size_t at) {
    uint32_t value;
    std::memcpy(&value, file.data() + at, 4);
    return value;
}

static size_t BandsOf(int height) {
    return static_cast<size_t>((height + RowsPerBand - 1) / RowsPerBand);
}

static void ForEachBand(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    auto run = [&] {
        for (size_t band; (band = next++) < count;) work(band);
    };
    std::vector<std::jthread> helpers;
    for (size_t i = 1; i < std::min<size_t>(count, 4); ++i) helpers.emplace_back(run);
    run();
}

std::string PackPicture(const Picture& picture) {
    if (picture.IsEmpty()) throw Error("the picture is empty");
    size_t row = static_cast<size_t>(picture.Width) * 4;
    std::vector<std::string> bands(BandsOf(picture.Height));
    ForEachBand(bands.size(), [&](size_t i) {
        size_t from = i * RowsPerBand * row, size = std::min(picture.Pixels.size() - from, RowsPerBand * row);
        bands[i].resize(ZSTD_compressBound(size));
        bands[i].resize(
            ZSTD_compress(bands[i].data(), bands[i].size(), picture.Pixels.data() + from, size, Level));
    });
    std::string file(Mark);
    auto append = [&](size_t value) {
        auto number = static_cast<uint32_t>(value);
        file.append(reinterpret_cast<const char*>(&number), 4);
    };
    append(picture.Width);
    append(picture.Height);
    for (const std::string& band : bands) append(band.size());
    for (const std::string& band : bands) file += band;
    return file;
}

bool ReadPackedSize(std::string_view file, int& width, int& height) {
    if (!file.starts_with(Mark) || file.size() < 12) return false;
    uint32_t w = NumberAt(file, 4), h = NumberAt(file, 8);
    if (w - 1 >= LargestSide || h - 1 >= LargestSide) return false;
    width = static_cast<int>(w), height = static_cast<int>(h);
    return true;
}

static std::vector<std::string_view> BandsIn(std::string_view file, int& width, int& height) {
    if (!ReadPackedSize(file, width, height)) throw Error("it has no size");
    size_t count = BandsOf(height), place = 12 + 4 * count;
    if (file.size() < place) throw Error("it is too short");
    std::vector<std::string_view> bands;
    for (size_t i = 0; i < count; ++i) {
        size_t size = NumberAt(file, 12 + 4 * i);
        if (size > file.size() - place) throw Error("it is too short");
        bands.push_back(file.substr(place, size));
        place += size;
    }
    return bands;
}

static bool Unpack(std::string_view band, uint8_t* pixels, size_t size) {
    return ZSTD_decompress(pixels, size, band.data(), band.size()) == size;
}
static constexpr const char* DamagedRows = "some of its rows are damaged";

Picture UnpackPicture(std::string_view file) {
    Picture picture;
    const std::vector<std::string_view> bands = BandsIn(file, picture.Width, picture.Height);
    size_t row = static_cast<size_t>(picture.Width) * 4;
    picture.Pixels.resize(row * static_cast<size_t>(picture.Height));
    std::atomic<bool> damaged = false;
    ForEachBand(bands.size(), [&](size_t i) {
        size_t from = i * RowsPerBand * row, size = std::min(picture.Pixels.size() - from, RowsPerBand * row);
        if (!Unpack(bands[i], picture.Pixels.data() + from, size)) damaged = true;
    });
    if (damaged) throw Error(DamagedRows);
    return picture;
}

std::vector<Picture> UnpackParts(std::string_view file, std::span<const PixelRect> parts) {
    int width, height;
    const std::vector<std::string_view> bands = BandsIn(file, width, height);
    std::vector<Picture> pictures;
    for (const PixelRect& part : parts) {
        if (part.X < 0 || part.Y < 0 || part.X + part.Width > width || part.Y + part.Height > height)
            throw Error("it is too small");
        pictures.emplace_back(part.Width, part.Height);
    }
    const size_t row = static_cast<size_t>(width) * 4;
    std::vector<uint8_t> pixels;
    for (size_t band = 0; band < bands.size(); ++band) {
        const int first = static_cast<int>(band) * RowsPerBand, end = std::min(first + RowsPerBand, height);
        bool isUnpacked = false;
        for (size_t i = 0; i < parts.size(); ++i) {
            const PixelRect& part = parts[i];
            const int from = std::max(part.Y, first), to = std::min(part.Y + part.Height, end);
            if (from >= to) continue;
            if (!std::exchange(isUnpacked, true)) {
                pixels.resize(row * static_cast<size_t>(end - first));
                if (!Unpack(bands[band], pixels.data(), pixels.size())) throw Error(DamagedRows);
            }
            const size_t bytes = static_cast<size_t>(part.Width) * 4;
            for (int y = from; y < to; ++y)
                std::memcpy(&pictures[i].Pixels[static_cast<size_t>(y - part.Y) * bytes],
                            &pixels[static_cast<size_t>(y - first) * row + static_cast<size_t>(part.X) * 4],
                            bytes);
        }
    }
    return pictures;
}

}  // namespace Engine
