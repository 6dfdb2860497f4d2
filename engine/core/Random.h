// The game's random numbers. The same seed gives the same numbers again.
#pragma once

#include <cstdint>

#include "engine/core/Service.h"

namespace Engine {

class Random : public Service<Random> {
public:
    explicit Random(uint64_t seed) : _state(seed) {}
    virtual ~Random() = default;

    float Float(float a, float b);      // from a to b, both inclusive
    int32_t Int(int32_t a, int32_t b);  // from a up to, but not including b; a when b is not above it

protected:
    // From 0 to 1, both inclusive. Float and Int call it once each; a test can override it.
    virtual double Draw();

private:
    uint64_t _state;
};

}  // namespace Engine
