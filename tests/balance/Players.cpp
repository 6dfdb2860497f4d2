#include "tests/balance/Players.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "framework/utils/Collections.h"
#include "framework/utils/WeightedDraw.h"
#include "game/core/player/ProgressController.h"
#include "game/meta/inbox/InboxController.h"
#include "tests/balance/People.h"

using Zadodir::BlogRewardPlaceType;
using Zadodir::UpgradeInfo;
using Zadodir::UpgradeLevelInfo;

static constexpr float LongestSaving = 4;  // a price that takes more levels to earn is out of reach
static constexpr int SomeLevels = 6;
static constexpr float MostCoins = std::numeric_limits<float>::max();
static constexpr float BetweenLevels = 0.75f, LongestSitting = 30, Day = 24 * 60;  // minutes
static constexpr float ShowCalendar = 28 * Day;  // the events of the cook's show repeat after this time

Player::Player(const Restaurant& restaurant, int firstLevel, const Savings& saved, size_t person,
               bool watchesAdverts)
    : _restaurant(restaurant),
      _person(person),
      _watchesAdverts(watchesAdverts),
      _energy(static_cast<float>(restaurant.Energy.MaxEnergy)),
      _coins(saved.Coins),
      _blogXp(saved.BlogXp),
      _calendar(Engine::Random::Current().Float(0, ShowCalendar)) {
    for (const Zadodir::BlogTasksRoot* root :
         {&restaurant.Blog.BlogTasksInfo.DailyTasksRoot, &restaurant.Blog.BlogTasksInfo.WeeklyTasksRoot})
        for (const Zadodir::BlogTasksPool& pool : root->BlogTaskPools)
            _blogTasks.insert(_blogTasks.end(), static_cast<size_t>(pool.TasksCount), {root, &pool});
    for (const UpgradeInfo& upgrade : restaurant.Kitchen.UpgradesInfo->Upgrades)
        _levels[upgrade.Name] = static_cast<int>(
            std::ranges::count_if(upgrade.Levels, [firstLevel](const UpgradeLevelInfo& level) {
                return level.RecommendationLevel >= 0 && level.RecommendationLevel < firstLevel;
            }));
}

template <class Rewards>
static float CoinsIn(const Rewards& rewards) {
    float coins = 0;
    for (const Zadodir::RewardItemInfo& reward : rewards)
        if (reward.Name == "Soft") coins += static_cast<float>(reward.Value);
    return coins;
}

void Player::GetReady(int level) {
    WaitForEnergy();
    TakeDailyReward();
    Unpack();
    Buy(level);
}

void Player::Spend(float seconds) {
    Pass(seconds / 60 + BetweenLevels);
}

void Player::Win(int level, float coins) {
    Earn(coins);
    _hasBlog = Wins(level) >= _restaurant.Blog.MinLevel;
    DoTasks();
    if (_hasBlog) Blog();
    ReadLetters(level);
    if (Wins(level) >= _restaurant.Show.MinimumLevel) PlayShow(coins);
    if (_watchesAdverts) WatchAdverts(level, coins);
}

void Player::Pass(float minutes) {
    const Zadodir::EnergyInfo& energy = _restaurant.Energy;
    _now += minutes;
    _sitting += minutes;
    _energy = std::min(_energy + minutes / static_cast<float>(energy.AddEnergyTime.Minutes()) *
                                     static_cast<float>(energy.AddEnergyAmount),
                       static_cast<float>(energy.MaxEnergy));
}

// Pays the energy for a level. If there is too little, or the sitting was long, the player pauses for some
// hours first.
void Player::WaitForEnergy() {
    const auto cost = static_cast<float>(_restaurant.Energy.LevelStartCost);
    if (_energy < cost || _sitting > LongestSitting) {
        Pass(Engine::Random::Current().Float(2, 14) * 60);
        _sitting = 0;
        _isShowDue = true;
    }
    _energy -= cost;
}

void Player::TakeDailyReward() {
    const int today = static_cast<int>(_now / Day);
    const auto& week = _restaurant.Daily.DailyRewards;
    if (week.empty() || std::exchange(_rewardedDay, today) == today) return;
    const auto* gift =
        Zadodir::SingleRewardPool::GetRandomReward(week[_rewardedDays++ % week.size()].Rewards);
    if (gift) Earn(CoinsIn(std::span(gift, 1)));
}

const UpgradeLevelInfo* Player::Next(const UpgradeInfo& upgrade) const {
    const int next = _levels.at(upgrade.Name) + 1 + static_cast<int>(_deliveries.count(upgrade.Name));
    return next <= upgrade.MaxLevel() ? &upgrade.Levels[static_cast<size_t>(next)] : nullptr;
}

void Player::Unpack() {
    std::erase_if(_deliveries, [&](const auto& delivery) {
        const bool isThere = delivery.second <= _now;
        if (isThere) ++_levels[delivery.first];
        return isThere;
    });
}

// Buys the recommended upgrades first.
void Player::Buy(int level) {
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

// How many recommended upgrade levels the player lacks, divided by how many were recommended in the
// `SomeLevels` levels before `level`.
float Player::Missing(int level) const {
    int missing = 0, all = 0;
    for (const UpgradeInfo& upgrade : _restaurant.Kitchen.UpgradesInfo->Upgrades)
        for (int i = 1; i <= upgrade.MaxLevel(); ++i) {
            const int from = upgrade.Levels[static_cast<size_t>(i)].RecommendationLevel;
            if (from < 0 || from >= level) continue;
            all += from >= level - SomeLevels;
            missing += i > _levels.at(upgrade.Name);
        }
    return all > 0 ? std::min(static_cast<float>(missing) / static_cast<float>(all), 1.5f) : 0;
}

// Each won level earns a star, and stars pay for tasks.
void Player::DoTasks() {
    ++_stars;
    const auto& tasks = _restaurant.Tasks.TasksInfo;
    while (_tasks < tasks.size() && _stars >= tasks[_tasks].Price) {
        _stars -= tasks[_tasks++].Price;
        for (const Zadodir::TaskRewardInfo& gift : _restaurant.Tasks.TaskRewards) {
            if (gift.CountCompletedTasks != static_cast<int32_t>(_tasks)) continue;
            Earn(CoinsIn(gift.RewardInfos));
            GainXp(BlogRewardPlaceType::RoomTasksProgress);
        }
    }
}

// The number of won levels. All earlier restaurants together count as just enough to open the cook's show.
int Player::Wins(int level) const {
    return level + 1 + (_restaurant.Before.empty() ? 0 : _restaurant.Show.MinimumLevel);
}

// The welcome letter comes in the first restaurant. Each later restaurant brings a letter from the one
// before.
void Player::ReadLetters(int level) {
    using Zadodir::InboxController;
    const Zadodir::InboxConfig& letters = _restaurant.Letters;
    const bool isFirst = _restaurant.Before.empty();
    if (level != (isFirst ? letters.OpenAfterLevel.LevelIndex : letters.EpisodeLetterLevel)) return;
    const auto* letter = letters.GetMessageById(isFirst ? InboxController::WelcomeMessage
                                                        : Engine::ToLower(_restaurant.Before.back()) +
                                                              InboxController::EpisodeLetterEnding);
    if (letter && letter->Action) Earn(CoinsIn(letter->Action->Rewards));
}

void Player::GainXp(BlogRewardPlaceType place) {
    if (!_hasBlog) return;
    for (const Zadodir::BlogRewardPlace& gift : _restaurant.Blog.BlogRewardPlaces)
        if (gift.Type == place)
            for (const Zadodir::RewardItemInfo& reward : gift.Rewards)
                GainXp(static_cast<float>(reward.Value));
}

void Player::GainXp(float xp) {
    const float before = std::exchange(_blogXp, _blogXp + xp);
    float start = 0;
    for (const Zadodir::BlogLevelInfo& level : _restaurant.Blog.Levels) {
        for (const Zadodir::BlogSubLevelInfo& point : level.SubLevels) {
            const float at = std::lerp(start, level.MaxXp, point.Percent / 100);
            if (at > before && at <= _blogXp) Earn(CoinsIn(point.RewardInfos));
        }
        start = level.MaxXp;
    }
}

// How many levels each blog task is assumed to take: as many as a WinLevels task asks for on average.
static int Length(const Zadodir::BlogTasksRoot& root) {
    for (const Zadodir::BlogTasksPool& pool : root.BlogTaskPools)
        for (const Zadodir::BlogTaskInfo& task : pool.Tasks)
            if (task.TaskType == Zadodir::BlogTaskType::WinLevels)
                return (task.MinValue + task.MaxValue + 1) / 2;
    return 1;
}

void Player::Blog() {
    GainXp(BlogRewardPlaceType::EpisodeLevels);
    for (BlogTask& task : _blogTasks) {
        if (_now < task.From || ++task.Wins < Length(*task.Root)) continue;
        task = {task.Root, task.Pool, _now + static_cast<float>(task.Root->NextTaskCooldown.Minutes())};
        const auto* reward =
            Tarvik::DrawByWeight(task.Pool->Rewards, &Zadodir::WeightedRewardItemInfo::Weight);
        if (reward->Type == Zadodir::RewardItemType::BlogXp) GainXp(static_cast<float>(reward->Value));
        Earn(CoinsIn(std::span(reward, 1)));
    }
}

bool Player::IsOn(const Zadodir::StrikeEventInfo& show) const {
    const auto& [balances, first] = std::tie(_restaurant.Show.Balances, _restaurant.Show.Events.front());
    const auto balance = std::ranges::find(balances, show.BalanceId, &Zadodir::StrikeBalanceInfo::Id);
    const float now = std::fmod(_calendar + _now, ShowCalendar);
    const auto minute = [&](Engine::DateTime time) {
        return static_cast<float>(Tarvik::TimeDelta::FromSpan(time - first.StartTime).Minutes());
    };
    return balance != balances.end() && now >= minute(show.StartTime) && now < minute(show.EndTime) &&
           (balance->EpisodeName == Zadodir::ProgressController::FirstEpisode ||
            Tarvik::Contains(_restaurant.Before, balance->EpisodeName));
}

// Plays at most one show in a sitting. A won round brings as many coins as the level just won.
void Player::PlayShow(float coins) {
    if (!std::exchange(_isShowDue, false)) return;
    for (const Zadodir::StrikeEventInfo& show : _restaurant.Show.Events) {
        if (!IsOn(show) || _wonShows.contains(show.Id)) continue;
        for (const auto& chances : RoundsWon) {
            if (Engine::Random::Current().Float(0, 1) > chances[_person]) return;
            Earn(coins);
        }
        GainXp(BlogRewardPlaceType::StrikeEvent);
        _wonShows.insert(show.Id);
        return;
    }
}

void Player::Earn(float coins) {
    _coins += coins;
    _earned += coins;
}

// Watches all adverts that give something now.
void Player::WatchAdverts(int level, float won) {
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
        if (!isDouble) coins += CoinsIn(advert.Rewards[pool].GetRewards());
        next = _now + static_cast<float>(advert.GetInterval(times++).Minutes());
    }
    _fromAdverts += coins;
    Earn(coins);
}

Standing Player::After(int level) const {
    float all = 0;
    std::optional<float> cheapest;  // the lowest price among the open upgrades that are not being delivered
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
    return {.Days = _now / Day,
            .Coins = _coins,
            .OnSale = all,
            .Owned = 1 - std::min(Missing(level), 1.0f),
            .IsRich = open > 1 && _coins >= all,
            .IsDone = _coins >= all,
            .IsWishless = soon == 0 && std::ranges::none_of(_restaurant.Looks, isInReach),
            .IsHopeless = cheapest && *cheapest - _coins > LongestSaving * aLevel};
}
