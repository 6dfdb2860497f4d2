// Random numbers and a filter for making sounds.
#pragma once

#include <cmath>
#include <cstdint>
#include <numbers>
#include <vector>

namespace Tools {

// Random numbers. The same `seed` gives the same ones.
class Noise {
public:
    explicit Noise(uint32_t seed) : _state(seed * 2654435761u + 0x9e3779b9u) {
        if (!_state) _state = 1;
        Next(), Next(), Next();
    }
    float Next() {  // -1 to 1
        _state ^= _state << 13, _state ^= _state >> 17, _state ^= _state << 5;
        return static_cast<float>(static_cast<int32_t>(_state)) * 0x1p-31f;
    }
    float Between(float a, float b) { return a + (b - a) * (0.5f + 0.5f * Next()); }

private:
    uint32_t _state;
};

// Low-pass, band-pass and high-pass in one. The frequency can change while the filter runs.
class Filter {
public:
    // With little `damping` the filter resonates at `frequency`.
    void Set(float frequency, float damping, float rate) {
        float g = std::tan(std::numbers::pi_v<float> * std::min(frequency / rate, 0.49f));
        _k = damping;
        _a1 = 1 / (1 + g * (g + _k));
        _a2 = g * _a1;
        _a3 = g * _a2;
    }
    void Run(float in) {
        float v3 = in - _s2;
        Band = _a1 * _s1 + _a2 * v3;
        Low = _s2 + _a2 * _s1 + _a3 * v3;
        _s1 = 2 * Band - _s1;
        _s2 = 2 * Low - _s2;
        High = in - _k * Band - Low;
    }
    // The band-pass, scaled so that the filter's own frequency is as loud as in the input.
    float BandAtOne() const { return Band * _k; }

    float Low = 0, Band = 0, High = 0;

private:
    float _k = 1.41f, _a1 = 0, _a2 = 0, _a3 = 0, _s1 = 0, _s2 = 0;
};

}  // namespace Tools
