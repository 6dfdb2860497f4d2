// Simulated people play one level after the other, each until it is won, while the kitchen adapts to them.
#pragma once

#include "tests/balance/People.h"
#include "tests/balance/Players.h"

struct Game {
    bool Won = false;
    float Goal = 0;    // the reached fraction of the level's goal
    float GoalAt = 0;  // the fraction of the game's time after which the goal was reached
    float Seconds = 0;
    float Difficulty = -1;  // as the kitchen chose it for its player; negative: it didn't
    float ClosestCall = 1;  // the least patience that a served guest had left
    int GuestsLost = 0;
    int Money = 0;
    std::array<float, 3> Waiting{};  // fractions of the time with at least one, two and three guests waiting
};

struct Visit {
    int Tries = 0;  // 0: the level was never played
    bool IsStuck = false;
    Game First, Last;
    Standing After;
};

struct Journey {
    static constexpr size_t MostLevels = 40;
    std::array<Visit, MostLevels> Levels;
    float Earned = 0, FromAdverts = 0;
};

// A person's state between two restaurants.
struct Traveller {
    Savings Saved;
    float Difficulty = -1;  // as the last kitchen has found it out; negative: unknown
};

// The travellers have the skills of `People` in turn, and half of them watch adverts. They bring the coins and the
// difficulty that they had after the restaurant before, and get those that they have after this one.
std::vector<Journey> Travel(const Restaurant& restaurant, std::span<Traveller> travellers, int firstLevel,
                            int lastLevel);
