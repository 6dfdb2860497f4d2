// How often levels are won, found out by letting simulated cooks of every pace play them.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

// How people of one skill play: from one tap to the next they need so many seconds, more or less, as the day goes.
struct Skill {
    const char* Name;
    float Pace;
};
constexpr std::array<Skill, 3> Skills{{{"good", 0.95f}, {"average", 1.25f}, {"beginner", 1.55f}}};
constexpr float Form = 0.25f;  // how much days differ, as a part of the pace

// A level played once.
struct Attempt {
    int Level = 0;
    int Losses = 0;        // there before
    int LevelsBehind = 0;  // with the kitchen of somebody who has bought nothing for so many levels
    float Pace = 0;
    bool Gathers = false;  // serves only when the counter is full
    bool PlansAhead = false;
    bool Won = false;
    float Goal = 0, GoalSeconds = 0, Seconds = 0;
    int Money = 0;
    float Service = 0;  // as SimulatedCook::Result has them
    std::array<float, 3> Waiting{};
    float LongestPause = 0, Idle = 0;
};

// Plays them all, on all processors. `prepare` may change what ships.
std::vector<Attempt> PlayAll(const std::string& restaurant, std::vector<Attempt> attempts,
                             const std::function<void()>& prepare = {});
// A game begins only once in a process.
void InAnotherProcess(const std::function<void()>& work);
// So many cooks for a level, from the quickest of the good to the slowest of the beginners.
std::vector<Attempt> Cooks(int level, int count, int losses = 0, int levelsBehind = 0);

std::vector<Attempt> OfLevel(int level, const std::vector<Attempt>& attempts);

// What people of a skill can expect of a level, on average over all their days.
struct Chances {
    float Wins = 0;
    float Doubt = 0;         // by how much that may be off, as so few have played
    float NarrowLosses = 0;  // those at 80 % of the goal or more, as a part of all losses
    float Money = 0;         // of a won level
    float Seconds = 0;
};
Chances ChancesOf(const Skill& skill, const std::vector<Attempt>& attempts);
