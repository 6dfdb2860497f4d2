#include "framework/utils/HashUtils.h"

#include <zlib.h>

#include "engine/core/Text.h"

namespace Tarvik {

uint32_t HashUtils::Crc32String(std::string_view text) {
    // The checksum begins with the text's last UTF-16 unit, so `bytes` is filled from its end. A character
    // takes at most twice as many bytes in UTF-16 as in UTF-8.
    std::string bytes(text.size() * 2, '\0');
    size_t begin = bytes.size();
    auto add = [&](uint32_t unit) {
        bytes[--begin] = static_cast<char>(unit & 0xFF);
        bytes[--begin] = static_cast<char>(unit >> 8);
    };
    for (size_t at = 0; at < text.size();) {
        char32_t character = Engine::NextChar(text, at);
        if (character < 0x10000) {
            add(character);
        } else {
            add(0xD800 + ((character - 0x10000) >> 10));
            add(0xDC00 + ((character - 0x10000) & 0x3FF));
        }
    }
    return static_cast<uint32_t>(
        crc32(0, reinterpret_cast<const Bytef*>(&bytes[begin]), static_cast<uInt>(bytes.size() - begin)));
}

}  // namespace Tarvik
