// The mean of the latest samples: numbers, or vectors.
#pragma once

#include <deque>

#include "engine/core/Math.h"

namespace Tarvik {

template <class T>
class MovingAverageOf {
public:
    explicit MovingAverageOf(int windowSize) : _windowSize(windowSize) {}

    T Average() const { return _average; }
    // A running sum keeps the cost independent of the window. Until the window is full, the mean
    // covers the samples so far: with a window of 2, the samples 2, 4, 9 give 2, 3, 6.5.
    void ComputeAverage(T newSample) {
        _sum = _sum + newSample;
        _samples.push_back(newSample);
        if (static_cast<int>(_samples.size()) > _windowSize) {
            _sum = _sum - _samples.front();
            _samples.pop_front();
        }
        // Empty when the window is 0 or less, as the new sample was just dropped.
        _average = _samples.empty() ? T() : _sum / static_cast<float>(_samples.size());
    }

private:
    int _windowSize;
    std::deque<T> _samples;
    T _sum{}, _average{};
};

using MovingAverage = MovingAverageOf<float>;
using MovingAverageVector2 = MovingAverageOf<Engine::Vec2>;

}  // namespace Tarvik
