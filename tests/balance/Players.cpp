#include "tests/balance/Players.h"

#include <map>

#include "engine/core/Random.h"

using Zadodir::UpgradeInfo;
using Zadodir::UpgradeLevelInfo;

namespace {

constexpr int MostLosses = 25;
constexpr float LongestSaving = 4;  // levels, for the next upgrade
constexpr float MostCoins = std::numeric_limits<float>::max();
constexpr float BetweenLevels = 0.75f, LongestSitting = 30, Day = 24 * 60;  // minutes

float Chance() {
    return Engine::Random::Current().Float(0, 1);
}

class Player {
public:
    Player(const Restaurant& restaurant, size_t skill, float purse, bool watchesAdverts)
        : _restaurant(restaurant),
          _skill(skill),
          _watchesAdverts(watchesAdverts),
          _energy(static_cast<float>(restaurant.Energy.MaxEnergy)),
          _coins(purse) {}

    float Purse() const { return _coins; }
    float Earned() const { return _earned; }
    float FromAdverts() const { return _fromAdverts; }

    // False when they give up.
    bool Win(int level, LevelStory& story) {
        const LevelChances& chances = _restaurant.Levels[static_cast<size_t>(level)][_skill];
        for (int losses = 0; losses < MostLosses; ++losses) {
            WaitForEnergy();
            TakeDailyReward();
            Unpack();
            Buy(level);
            const float eased = std::min(static_cast<float>(losses) / SomeLosses, 1.0f);
            const float missing = Missing(level);
            const auto mixed = [&](float Chances::*what) {
                return std::lerp(chances.AtFirst.*what, chances.AfterLosses.*what, eased) +
                       missing * (chances.Behind.*what - chances.AtFirst.*what);
            };
            Pass(mixed(&Chances::Seconds) / 60 + BetweenLevels);
            ++story.Tries;
            if (Chance() >= mixed(&Chances::Wins)) continue;
            Earn(mixed(&Chances::Money));
            DoTasks();
            if (_watchesAdverts) WatchAdverts(level, mixed(&Chances::Money));
            Look(level, story);
            return true;
        }
        ++story.Stuck;
        return false;
    }

private:
    void Pass(float minutes) {
        const Zadodir::EnergyInfo& energy = _restaurant.Energy;
        _now += minutes;
        _sitting += minutes;
        _energy = std::min(_energy + minutes / static_cast<float>(energy.AddEnergyTime.Minutes()) *
                                         static_cast<float>(energy.AddEnergyAmount),
                           static_cast<float>(energy.MaxEnergy));
    }
    // Or for another time to play.
    void WaitForEnergy() {
        const auto cost = static_cast<float>(_restaurant.Energy.LevelStartCost);
        if (_energy < cost || _sitting > LongestSitting) {
            Pass(Engine::Random::Current().Float(2, 14) * 60);
            _sitting = 0;
        }
        _energy -= cost;
    }

    void TakeDailyReward() {
        const int today = static_cast<int>(_now / Day);
        const auto& week = _restaurant.Daily.DailyRewards;
        if (week.empty() || std::exchange(_rewardedDay, today) == today) return;
        const auto* gift =
            Zadodir::SingleRewardPool::GetRandomReward(week[_rewardedDays++ % week.size()].Rewards);
        if (gift && gift->Name == "Soft") Earn(static_cast<float>(gift->Value));
    }

    int Level(const UpgradeInfo& upgrade) const {
        const auto owned = _levels.find(upgrade.Name);
        return owned == _levels.end() ? 0 : owned->second;
    }
    const UpgradeLevelInfo* Next(const UpgradeInfo& upgrade) const {
        const int next = Level(upgrade) + 1 + static_cast<int>(_deliveries.count(upgrade.Name));
        return next <= upgrade.MaxLevel() ? &upgrade.Levels[static_cast<size_t>(next)] : nullptr;
    }
    void Unpack() {
        std::erase_if(_deliveries, [&](const auto& delivery) {
            const bool isThere = delivery.second <= _now;
            if (isThere) ++_levels[delivery.first];
            return isThere;
        });
    }
    // What is recommended first, then whatever the purse allows.
    void Buy(int level) {
        for (const bool recommended : {true, false})
            for (const UpgradeInfo& upgrade : _restaurant.Kitchen.UpgradesInfo->Upgrades) {
                const UpgradeLevelInfo* next = Next(upgrade);
                if (!next || upgrade.OpenLevel > level || _deliveries.contains(upgrade.Name)) continue;
                if (recommended && next->RecommendationLevel > level) continue;
                if (static_cast<float>(next->PriceSoft) > _coins) continue;
                _coins -= static_cast<float>(next->PriceSoft);
                _deliveries[upgrade.Name] = _now + static_cast<float>(next->DeliveryDuration.Minutes());
            }
    }
    // How much of what was recommended lately, as a part of what somebody lacks who has bought nothing.
    float Missing(int level) const {
        int missing = 0, all = 0;
        for (const UpgradeInfo& upgrade : _restaurant.Kitchen.UpgradesInfo->Upgrades)
            for (int i = 1; i <= upgrade.MaxLevel(); ++i) {
                const int from = upgrade.Levels[static_cast<size_t>(i)].RecommendationLevel;
                if (from < 0 || from >= level) continue;
                all += from >= level - SomeLevels;
                missing += i > Level(upgrade);
            }
        return all > 0 ? std::min(static_cast<float>(missing) / static_cast<float>(all), 1.5f) : 0;
    }
    // Each won level earns a star, and a number of tasks earns coins.
    void DoTasks() {
        ++_stars;
        const auto& tasks = _restaurant.Tasks.TasksInfo;
        while (_tasks < tasks.size() && _stars >= tasks[_tasks].Price) {
            _stars -= tasks[_tasks++].Price;
            for (const Zadodir::TaskRewardInfo& gift : _restaurant.Tasks.TaskRewards)
                for (const Zadodir::RewardItemInfo& reward : gift.RewardInfos)
                    if (gift.CountCompletedTasks == static_cast<int32_t>(_tasks) && reward.Name == "Soft")
                        Earn(static_cast<float>(reward.Value));
        }
    }
    void Earn(float coins) {
        _coins += coins;
        _earned += coins;
    }
    // All gifts that are offered by now, and more coins for some won levels.
    void WatchAdverts(int level, float won) {
        const int today = static_cast<int>(_now / Day);
        if (std::exchange(_day, today) != today) _watched.clear();
        float coins = 0;
        for (const Zadodir::PlacementInfo& advert : _restaurant.Adverts.Placements) {
            auto& [times, next] = _watched[advert.Name];
            const bool isDouble = advert.Name == "double_reward";
            if (times >= advert.DailyLimit || _now < next || (advert.Rewards.empty() && !isDouble)) continue;
            if (advert.ProgressLevel && !advert.ProgressLevel->CheckValue(level + 1)) continue;
            if (isDouble) coins += std::min(won, 300.0f);
            const size_t pool = std::min(static_cast<size_t>(times), advert.Rewards.size() - 1);
            if (!isDouble)
                for (const Zadodir::RewardItemInfo& reward : advert.Rewards[pool].GetRewards())
                    if (reward.Name == "Soft") coins += static_cast<float>(reward.Value);
            next = _now + static_cast<float>(advert.GetInterval(times++).Minutes());
        }
        _fromAdverts += coins;
        Earn(coins);
    }

    void Look(int level, LevelStory& story) const {
        float all = 0;
        std::optional<float> cheapest;  // of what isn't on its way
        int open = 0, soon = 0;
        for (const UpgradeInfo& upgrade : _restaurant.Kitchen.UpgradesInfo->Upgrades) {
            const UpgradeLevelInfo* next = Next(upgrade);
            if (!next) continue;
            soon += upgrade.OpenLevel <= level + 2;
            if (upgrade.OpenLevel > level) continue;
            ++open;
            all += static_cast<float>(next->PriceSoft);
            if (!_deliveries.contains(upgrade.Name))
                cheapest = std::min(cheapest.value_or(MostCoins), static_cast<float>(next->PriceSoft));
        }
        const float aLevel = _earned / static_cast<float>(level + 1);
        const auto isInReach = [&](float price) { return price <= _coins + LongestSaving * aLevel; };
        story.Wishless += soon == 0 && std::ranges::none_of(_restaurant.Looks, isInReach);
        story.Rich += open > 1 && _coins >= all;
        story.Hopeless += cheapest && *cheapest - _coins > LongestSaving * aLevel;
        story.Coins += _coins;
        story.Owned += 1 - std::min(Missing(level), 1.0f);
        story.Days += _now / Day;
    }

    const Restaurant& _restaurant;
    size_t _skill;
    float _now = 0, _sitting = 0;  // minutes
    bool _watchesAdverts;
    float _energy, _coins;
    float _earned = 0, _fromAdverts = 0;
    int _rewardedDay = -1;
    size_t _rewardedDays = 0;
    int _day = 0;
    std::map<std::string, std::pair<int, float>> _watched;  // so often today, and when the next one may come
    int _stars = 0;
    size_t _tasks = 0;
    std::map<std::string, int> _levels;
    std::map<std::string, float> _deliveries;  // and when they arrive
};

}  // namespace

Careers PlayCareers(const Restaurant& restaurant, size_t skill, std::vector<float>& purses) {
    Careers careers{.Levels = std::vector<LevelStory>(restaurant.Levels.size())};
    float earned = 0, fromAdverts = 0;
    for (size_t i = 0; i < purses.size(); ++i) {
        Player player(restaurant, skill, purses[i], i % 2 == 1);
        for (size_t level = 0; level < careers.Levels.size(); ++level)
            if (!player.Win(static_cast<int>(level), careers.Levels[level])) break;
        purses[i] = player.Purse();
        if (player.FromAdverts() > 0) earned += player.Earned(), fromAdverts += player.FromAdverts();
    }
    careers.FromAdverts = earned > 0 ? fromAdverts / earned : 0;
    for (LevelStory& story : careers.Levels)
        for (float LevelStory::*sum :
             {&LevelStory::Tries, &LevelStory::Days, &LevelStory::Coins, &LevelStory::Owned})
            story.*sum /= static_cast<float>(purses.size());
    return careers;
}
