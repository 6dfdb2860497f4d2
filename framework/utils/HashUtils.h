// Checksums of texts, as saved documents and lists of configs hold them.
#pragma once

#include <cstdint>
#include <string_view>

namespace Tarvik {

struct HashUtils {
    // CRC-32 of the text's UTF-16 units, last one first, each with its high byte first. 0 for an empty text.
    static uint32_t Crc32String(std::string_view text);
};

}  // namespace Tarvik
