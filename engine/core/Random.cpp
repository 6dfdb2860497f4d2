/*
 * Scales one Draw to the wanted range; Int draws even when its range is empty, so the sequence
 * moves on alike.
 */
#include "engine/core/Random.h"

namespace Engine {

float Random::Float(float a, float b) {
    double part = Draw();
    return float(a * (1 - part) + b * part);
}

int32_t Random::Int(int32_t a, int32_t b) {
    double part = Draw();
    if (b <= a) return a;
    int64_t count = int64_t(b) - a;
    // Draw can return 1, which would give b itself: from 2 to 5, 3 is cut to 2 and the result is
    // 4.
    return int32_t(a + std::min(int64_t(part * double(count)), count - 1));
}

// SplitMix64: small, quick, and any seed will do.
double Random::Draw() {
    uint64_t z = _state += 0x9E3779B97F4A7C15;
    z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
    z = (z ^ z >> 27) * 0x94D049BB133111EB;
    z ^= z >> 31;
    constexpr uint64_t Largest = (uint64_t(1) << 53) - 1;
    return double(z & Largest) / double(Largest);
}

}  // namespace Engine
