// Simulates a player between levels, who collects rewards, buys upgrades and waits for them, runs out of energy, and
// comes back.
#pragma once

#include <map>

#include "game/ads/AdsConfig.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/meta/daily/DailyRewardInfo.h"
#include "game/meta/energy/EnergyInfo.h"
#include "game/room/tasks/TasksConfig.h"
#include "tests/support/CookingGame.h"

struct Restaurant {
    std::string Name;
    std::map<std::string, std::string> Balance;  // texts of the config files by path
    Zadodir::KitchenBalance Kitchen;
    Zadodir::EnergyInfo Energy;
    Zadodir::DailyRewardInfo Daily;
    Zadodir::TasksConfig Tasks;
    Zadodir::AdsConfig Adverts;
    std::vector<float> Looks;  // prices of faces and frames
};

struct Standing {
    float Days = 0, Coins = 0;
    float Owned = 0;          // the fraction of the recommended upgrades that is bought
    bool IsRich = false;      // could buy all open upgrades at once
    bool IsWishless = false;  // no upgrade is left to buy, and no look that a few levels pay for
    bool IsHopeless = false;  // must save for many levels to buy the next upgrade
};

class Player {
public:
    // `purse` are the coins from the restaurant before. A player who begins at a later level owns the upgrades that
    // were recommended up to there.
    Player(const Restaurant& restaurant, int firstLevel, float purse, bool watchesAdverts);

    const CookingGame::Upgrades& Owned() const { return _levels; }
    float Purse() const { return _coins; }
    float Earned() const { return _earned; }
    float FromAdverts() const { return _fromAdverts; }

    void GetReady(int level);
    void Spend(float seconds);  // the length of a game
    void Win(int level, float coins);
    Standing After(int level) const;

private:
    void Pass(float minutes);
    void WaitForEnergy();
    void TakeDailyReward();
    void Unpack();
    void Buy(int level);
    void Earn(float coins);
    void DoTasks();
    void WatchAdverts(int level, float won);
    const Zadodir::UpgradeLevelInfo* Next(const Zadodir::UpgradeInfo& upgrade) const;
    float Missing(int level) const;

    const Restaurant& _restaurant;
    float _now = 0, _sitting = 0;  // minutes
    bool _watchesAdverts;
    float _energy, _coins;
    float _earned = 0, _fromAdverts = 0;
    int _rewardedDay = -1;
    size_t _rewardedDays = 0;
    int _day = 0;
    // By advert: how often seen today, and when it is available again.
    std::map<std::string, std::pair<int, float>> _watched;
    int _stars = 0;
    size_t _tasks = 0;
    CookingGame::Upgrades _levels;
    std::map<std::string, float> _deliveries;  // arrival times by upgrade
};
