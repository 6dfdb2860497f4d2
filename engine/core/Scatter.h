// Random numbers for looks only, such as a jolt or a spark. They don't use up the game's own random numbers, and the same
// seed and index always give the same number.
#pragma once

#include <cstdint>

namespace Engine {

// A number from 0 up to, but not including 1.
inline float Scatter(uint32_t seed, uint32_t index) {
    uint32_t x = seed * 0x9E3779B9u + index * 0x85EBCA6Bu + 0x68E31DA4u;
    x = (x ^ (x >> 16)) * 0x7FEB352Du;
    x = (x ^ (x >> 15)) * 0x846CA68Bu;
    return static_cast<float>((x ^ (x >> 16)) >> 8) / 0x1000000;
}

}  // namespace Engine
