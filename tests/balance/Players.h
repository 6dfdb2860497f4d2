// Simulates what a player does between levels, such as collecting rewards and buying upgrades.
#pragma once

#include <map>
#include <set>

#include "game/ads/AdsConfig.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/meta/blog/BlogConfig.h"
#include "game/meta/daily/DailyRewardInfo.h"
#include "game/meta/energy/EnergyInfo.h"
#include "game/meta/events/strike/StrikeEventConfig.h"
#include "game/meta/inbox/InboxConfig.h"
#include "game/room/tasks/TasksConfig.h"
#include "tests/support/CookingGame.h"

struct Restaurant {
    std::string Name;
    std::vector<std::string> Before;             // the restaurants that are finished when this one begins
    std::map<std::string, std::string> Balance;  // texts of the configs to play with, by path
    Zadodir::KitchenBalance Kitchen;
    Zadodir::EnergyInfo Energy;
    Zadodir::DailyRewardInfo Daily;
    Zadodir::TasksConfig Tasks;
    Zadodir::AdsConfig Adverts;
    Zadodir::BlogConfig Blog;
    Zadodir::InboxConfig Letters;
    Zadodir::StrikeEventConfig Show;
    std::vector<float> Looks;  // prices of the avatars and frames that cost coins
};

// What a player takes along to the next restaurant.
struct Savings {
    float Coins = 0, BlogXp = 0;
};

struct Standing {
    float Days = 0, Coins = 0;
    float OnSale = 0;     // the price of the next levels of all open upgrades together
    float Owned = 0;      // falls from 1 to 0 the more recommended upgrades the player lacks
    bool IsRich = false;  // could pay for all open upgrades, and there are at least two
    bool IsDone = false;  // has bought all open upgrades, or could pay for them
    // No upgrade to buy within two levels, and no avatar or frame that can be paid for within four.
    bool IsWishless = false;
    bool IsHopeless = false;  // must save for more than four levels to buy any upgrade
};

class Player {
public:
    // `person` is an index of `People`. A player who begins at a later level owns the upgrades that were recommended up
    // to there.
    Player(const Restaurant& restaurant, int firstLevel, const Savings& saved, size_t person,
           bool watchesAdverts);

    const CookingGame::Upgrades& Owned() const { return _levels; }
    Savings Saved() const { return {_coins, _blogXp}; }
    float Earned() const { return _earned; }
    float FromAdverts() const { return _fromAdverts; }

    void GetReady(int level);
    void Spend(float seconds);  // lets the time of a played level and of the break after it pass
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
    int Wins(int level) const;
    void ReadLetters(int level);
    void Blog();
    void GainXp(float xp);
    void GainXp(Zadodir::BlogRewardPlaceType place);
    void PlayShow(float coins);
    bool IsOn(const Zadodir::StrikeEventInfo& show) const;
    const Zadodir::UpgradeLevelInfo* Next(const Zadodir::UpgradeInfo& upgrade) const;
    float Missing(int level) const;

    const Restaurant& _restaurant;
    size_t _person;
    float _now = 0, _sitting = 0;  // minutes
    bool _watchesAdverts;
    float _energy, _coins;
    float _earned = 0, _fromAdverts = 0;
    int _rewardedDay = -1;
    size_t _rewardedDays = 0;
    int _day = 0;
    // By advert: how often the player has seen it today, and when it is available again.
    std::map<std::string, std::pair<int, float>> _watched;
    float _blogXp;
    bool _hasBlog = false;
    struct BlogTask {
        const Zadodir::BlogTasksRoot* Root;
        const Zadodir::BlogTasksPool* Pool;
        float From = 0;  // the minute at which the task appears
        int Wins = 0;    // levels won since then
    };
    std::vector<BlogTask> _blogTasks;
    float _calendar;         // the minute of the show's calendar at which the player begins
    bool _isShowDue = true;  // PlayShow has yet to run in this sitting
    std::set<std::string> _wonShows;
    int _stars = 0;
    size_t _tasks = 0;
    CookingGame::Upgrades _levels;
    std::map<std::string, float> _deliveries;  // arrival times by upgrade
};
