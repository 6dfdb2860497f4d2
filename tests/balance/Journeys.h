// Simulated people play one level after the other, while the kitchen adapts to them. They repeat a level
// until it is won, but at most 12 times.
#pragma once

#include "tests/balance/People.h"
#include "tests/balance/Players.h"

struct Game {
    bool Won = false;
    float Goal = 0;    // the reached fraction of the level's goal
    float GoalAt = 0;  // the fraction of the game's time after which the goal was reached, or 1
    float Seconds = 0;
    // the difficulty with which the kitchen generated the level; negative: the level lists its own orders
    float Difficulty = -1;
    float ClosestCall = 1;  // the least patience that a served guest had left
    int GuestsLost = 0;
    int Money = 0;
    // fractions of the time between the first and the last guest in which at least one, two and three guests
    // wait
    std::array<float, 3> Waiting{};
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

// The travellers have the skills of `People` in turn, and half of them watch adverts. They begin with the
// coins, blog XP and difficulty in `travellers`, where Travel leaves what they have after this restaurant.
std::vector<Journey> Travel(const Restaurant& restaurant, std::span<Traveller> travellers, int firstLevel,
                            int lastLevel);
