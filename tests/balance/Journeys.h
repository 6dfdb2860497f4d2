// People who play one level after the other until each is won, and the kitchen gets to know them.
#pragma once

#include "tests/balance/People.h"
#include "tests/balance/Players.h"

// A game, as it felt to who played it.
struct Game {
    bool Won = false;
    float Goal = 0;    // the part of it that was reached,
    float GoalAt = 0;  // and after which part of the time that was all of it
    float Seconds = 0;
    float Difficulty = -1;  // negative where the kitchen doesn't follow its player
    float ClosestCall = 1;  // the least patience that somebody had left who was served
    int GuestsLost = 0;
    int Money = 0;
    std::array<float, 3> Waiting{};  // the parts of the time with so many guests
};

struct Visit {
    int Tries = 0;  // 0 for who never came here
    bool IsStuck = false;
    Game First, Last;
    Standing After;
};

struct Journey {
    static constexpr size_t MostLevels = 40;
    std::array<Visit, MostLevels> Levels;
    float Earned = 0, FromAdverts = 0;
};

// Somebody between two restaurants.
struct Traveller {
    float Purse = 0;
    float Difficulty = -1;  // that the last kitchen has found out, or negative
};

// Of each of `People` the same number travels, in turn. Every second one watches adverts. The travellers come with what
// the restaurant before has left them, and leave with what they have then.
std::vector<Journey> Travel(const Restaurant& restaurant, std::span<Traveller> travellers, int firstLevel,
                            int lastLevel);
