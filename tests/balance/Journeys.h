// Simulated people play one level after the other, with up to 12 tries for each.
#pragma once

#include "tests/balance/People.h"
#include "tests/balance/Players.h"

struct Game {
    bool Won = false;
    float Goal = 0;    // the reached fraction of the level's goal
    float GoalAt = 0;  // the fraction of the game's time after which the goal was reached; 1 if it wasn't
    float Seconds = 0;
    // The difficulty with which the kitchen generated the level; negative: the level lists its own orders.
    float Difficulty = -1;
    float ClosestCall = 1;  // the least patience, from 0 to 1, with which a guest got a dish
    int GuestsLost = 0;
    int Money = 0;
    // Fractions of the time from the first order to the end of the last one in which at least one, two and
    // three guests wait.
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
    // The difficulty that a kitchen has last saved for the person; negative: none.
    float Difficulty = -1;
};

// The travellers have the skills of `People` in turn. Travel also updates `travellers` to what they have
// after the last level.
std::vector<Journey> Travel(const Restaurant& restaurant, std::span<Traveller> travellers, int firstLevel,
                            int lastLevel);
