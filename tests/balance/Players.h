// People who play one restaurant after the other to its last level: they win as often as cooks of their skill did, buy
// upgrades and wait for them, run out of energy, and come back.
#pragma once

#include "game/ads/AdsConfig.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/meta/daily/DailyRewardInfo.h"
#include "game/meta/energy/EnergyInfo.h"
#include "game/room/tasks/TasksConfig.h"
#include "tests/balance/Curves.h"

// What people of one skill can expect of a level.
struct LevelChances {
    Chances AtFirst, AfterLosses;
    Chances Behind;  // who has bought nothing for some levels
};
constexpr int SomeLosses = 10, SomeLevels = 6;

struct Restaurant {
    std::string Name;
    Zadodir::KitchenBalance Kitchen;
    Zadodir::EnergyInfo Energy;
    Zadodir::DailyRewardInfo Daily;
    Zadodir::TasksConfig Tasks;
    Zadodir::AdsConfig Adverts;
    std::vector<float> Looks;  // what faces and frames cost
    std::vector<std::array<LevelChances, Skills.size()>> Levels;
};

// What became of all players of a skill, by level.
struct LevelStory {
    float Tries = 0, Days = 0, Coins = 0;  // on average, with the level won
    float Owned = 0;                       // the part of the recommended upgrades
    int Stuck = 0;                         // lost it again and again, and gave up
    int Rich = 0;                          // could buy all that was open at once
    int Wishless = 0;                      // had no upgrade to wish for, and no look that a few levels pay
    int Hopeless = 0;                      // must save for many levels before anything can be bought
};
struct Careers {
    std::vector<LevelStory> Levels;
    float FromAdverts = 0;  // the part of their coins that those earn who miss no gift for an advert
};
// Every second one watches adverts. The purses, one for each player, are those of the restaurant before and after.
Careers PlayCareers(const Restaurant& restaurant, size_t skill, std::vector<float>& purses);
