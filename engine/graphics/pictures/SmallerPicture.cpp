/*
 * Shrinks a picture by averaging with whole-number weights. `shares` finds which old rows or
 * columns each new one covers and by how much; the main loop then sums the old rows of a new row
 * into `row`, and that across the columns. Weights add up to 256 in each direction, so to 65536
 * for a pixel, which the shift by 16 divides out.
 */
#include "engine/graphics/pictures/SmallerPicture.h"

#include <array>
#include <cmath>

namespace Engine {

// An old pixel's weight in a new one is counted in units of 1 / 256, for each direction.
Picture Smaller(const Picture& from, int width, int height) {
    struct Share {
        int First, Count;
        std::array<uint32_t, 6> Parts;  // 6 pixels are enough, as no side gets less than a quarter as long
    };
    auto shares = [](int length, int shorter) {
        std::vector<Share> all(static_cast<size_t>(shorter));
        for (int i = 0; i < shorter; ++i) {
            Share& share = all[static_cast<size_t>(i)];
            const double begin = static_cast<double>(i) * length / shorter;
            const double end = static_cast<double>(i + 1) * length / shorter;
            share = {static_cast<int>(begin), 0, {}};
            // What rounding has not given out yet; the first part gets the remainder. From 5 to 2
            // pixels, the first new one covers 2.5 old ones: 102 + 102 + 51 = 255, so its first
            // part becomes 103.
            uint32_t left = 256;
            // Without the 1e-9, a rounding error in `end` could add an old pixel past the last.
            for (int at = share.First; at < end - 1e-9 && share.Count < 6; ++at) {
                const double part = (std::min(end, at + 1.0) - std::max(begin, double(at))) / (end - begin);
                const uint32_t rounded = std::min(left, static_cast<uint32_t>(std::lround(part * 256)));
                share.Parts[static_cast<size_t>(share.Count++)] = rounded;
                left -= rounded;
            }
            share.Parts[0] += left;
        }
        return all;
    };
    Picture smaller;
    smaller.Width = width, smaller.Height = height;
    smaller.Pixels.resize(static_cast<size_t>(width) * height * 4);
    const std::vector<Share> rows = shares(from.Height, height), columns = shares(from.Width, width);
    const size_t rowBytes = static_cast<size_t>(from.Width) * 4;
    std::vector<uint32_t> row(rowBytes);
    uint8_t* out = smaller.Pixels.data();
    for (const Share& share : rows) {
        std::fill(row.begin(), row.end(), 0);
        for (int i = 0; i < share.Count; ++i) {
            const uint8_t* in = &from.Pixels[static_cast<size_t>(share.First + i) * rowBytes];
            const uint32_t part = share.Parts[static_cast<size_t>(i)];
            for (size_t x = 0; x < rowBytes; ++x) row[x] += in[x] * part;
        }
        for (const Share& column : columns)
            for (size_t channel = 0; channel < 4; ++channel) {
                const uint32_t* in = &row[static_cast<size_t>(column.First) * 4 + channel];
                // Half of 65536, so that the shift rounds to the nearest.
                uint32_t sum = 32768;
                for (int i = 0; i < column.Count; ++i, in += 4) sum += *in * column.Parts[size_t(i)];
                *out++ = static_cast<uint8_t>(sum >> 16);
            }
    }
    return smaller;
}

}  // namespace Engine
