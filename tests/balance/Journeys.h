// Simulated people play one level after the other, each until it is won, while the kitchen adapts to them.
#pragma once

#include "tests/balance/People.h"
#include "tests/balance/Players.h"

struct Game {
    bool Won = false;
    float Goal = 0;    // the reached fraction of the level's goal
    float GoalAt = 0;  // the fraction of the game's time after which the goal was reached
    float Seconds = 0;
    // the difficulty that the kitchen chose for this player; negative: the level has its own
    float Difficulty = -1;
    float ClosestCall = 1;  // the least patience that a served guest had left
    int GuestsLost = 0;
    int Money = 0;
    std::array<float, 3> Waiting{};  // fractions of the time with at least one, two and three guests waiting
};

struct Visit {
    int Tries = 0;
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
    // the difficulty that the last kitchen has found right for the person; negative: unknown
    float Difficulty = -1;
};

// The travellers have the skills of `People` in turn, and half of them watch adverts. They bring the coins and the
// difficulty that they had after the restaurant before, and get those that they have after this one.
std::vector<Journey> Travel(const Restaurant& restaurant, std::span<Traveller> travellers, int firstLevel,
                            int lastLevel);
