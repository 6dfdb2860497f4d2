// What somebody quick finds at the counter: always a guest to serve, a goal until close to the end, and more coins than
// by waiting.
#pragma once

#include "tests/balance/Curves.h"

struct Rhythm {
    std::array<float, 3> Waiting{};  // parts of the time with at least one, two and three guests waiting
    std::array<float, 3> Wanted{};
    float Seconds = 0;
    float LongestPause = 0, Idle = 0;    // seconds with nothing to tap: at once, and altogether
    float GoalAt = 0, GoalWantedAt = 0;  // the part of that after which the goal is reached
    float GoalDoubt = 0;                 // by how much so few games may be off there
    float Quick = 0, Gatherer = 0;       // coins, also of whoever waits until the counter is full

    bool IsLively() const;
};
// Who plans ahead cooks before anybody orders, as quick people do.
std::vector<Rhythm> MeasureRhythm(const std::string& restaurant, size_t levels, float pace, bool plansAhead);

// What all levels together earn either of them.
float CoinsOf(float Rhythm::*cook, const std::vector<Rhythm>& levels);
