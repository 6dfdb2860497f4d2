// Random numbers that the test chooses. Each draw takes the next one, from 0 for the lowest value to 1 for the highest.
#pragma once

#include <deque>

#include "engine/core/Error.h"
#include "engine/core/Random.h"

class ScriptedRandom : public Engine::Random {
public:
    ScriptedRandom(std::initializer_list<double> draws = {}) : Random(0), Draws(draws) {}

    std::deque<double> Draws;

protected:
    double Draw() override {
        if (Draws.empty()) throw Engine::Error("The test has no further draw");
        double draw = Draws.front();
        Draws.pop_front();
        return draw;
    }
};
