// A number that stands for a text, the same on every device and in every version, so that it can be saved.
#pragma once

#include <cstdint>
#include <string_view>

namespace Engine {

// With the hash of a first text as `before`, this is the hash of both texts together.
constexpr uint64_t HashOf(std::string_view text, uint64_t before = 14695981039346656037u) {
    for (const char letter : text) before = (before ^ static_cast<uint8_t>(letter)) * 1099511628211u;
    return before;
}

}  // namespace Engine
