// The blog's rules: its levels and what lies on the way, the tasks that can come up, and what other features add to it.
#pragma once

#include "framework/configs/IConfig.h"
#include "framework/utils/TimeDelta.h"
#include "game/meta/blog/BlogTypes.h"
#include "game/meta/rewards/RewardPools.h"

namespace Zadodir {

// ---- Tasks

struct BlogTaskInfo {
    BlogTaskType TaskType = BlogTaskType::PlayLevels;
    int32_t Weight = 1;
    int32_t MinValue = 0, MaxValue = 0;  // how much is asked
    int32_t RefreshPrice = 0;            // in hard currency, for another task in its place
    bool RefreshByAds = true;            // or for an advert
    Tarvik::TimeDelta RefreshTime;       // for so long it can't be replaced

    int32_t GetRandomValue() const;  // a round one

    static void Describe(Engine::Fields<BlogTaskInfo>& f);
};

struct BlogTasksPool {
    int32_t Index = 0;
    // How many can be there at once: all, those of one type, and those that pay with one type of reward.
    int32_t TasksCount = 0, TaskCopiesCount = 1, RewardCopiesCount = 1;
    std::vector<BlogTaskInfo> Tasks;
    std::vector<WeightedRewardItemInfo> Rewards;

    static void Describe(Engine::Fields<BlogTasksPool>& f);
};

struct BlogTasksRoot {
    int32_t TasksCount = 0, TaskCopiesCount = 1;  // as in a pool, for all of them together
    Tarvik::TimeDelta NextTaskCooldown;           // from a collected reward to the next task
    int32_t CooldownSkipPrice = 0;                // in hard currency
    bool SkipByAds = false;                       // or for an advert
    std::vector<BlogTasksPool> BlogTaskPools;     // each fills what the ones before have left

    static void Describe(Engine::Fields<BlogTasksRoot>& f);
};

struct BlogTasksInfo {
    BlogTasksRoot DailyTasksRoot, WeeklyTasksRoot;

    static void Describe(Engine::Fields<BlogTasksInfo>& f);
};

// ---- Levels

// A point of a level at which the player gets something.
struct BlogSubLevelInfo {
    float Percent = 0;  // of the level
    std::vector<RewardItemInfo> RewardInfos;

    int32_t LevelIndex = 0;  // the level and the place in it
    int32_t Index = 0;
    bool IsLast = false;  // of its level

    static void Describe(Engine::Fields<BlogSubLevelInfo>& f);
};

struct BlogLevelInfo {
    float MaxXp = 0;  // at its end, with all levels before it; in the file its own alone
    std::vector<BlogSubLevelInfo> SubLevels;
    int32_t Index = 0;

    static void Describe(Engine::Fields<BlogLevelInfo>& f);
};

// ---- The rest

struct BlogRewardPlace {
    BlogRewardPlaceType Type = BlogRewardPlaceType::EpisodeLevels;
    std::vector<RewardItemInfo> Rewards;

    static void Describe(Engine::Fields<BlogRewardPlace>& f);
};

// At the end of a restaurant, what is left of its coins becomes experience.
struct BlogEndEpisodeSettings {
    float SoftToBlogXpCoef = 0;
    int32_t MinSoftAmount = 0;  // the player keeps these

    static void Describe(Engine::Fields<BlogEndEpisodeSettings>& f);
};

// How tasks speak of a dish and show it.
struct BlogDishNameInfo {
    std::string Restaurant;
    std::string Alias;        // the begin of the dishes' names
    std::string AliasToShow;  // the dish in the picture
    std::string LocaleId;     // behind "Restaurants.NAME."

    static void Describe(Engine::Fields<BlogDishNameInfo>& f);
};

struct BlogConfig final : Tarvik::Config<BlogConfig> {
    int32_t MinLevel = 0;  // so many finished levels open the blog
    Zadodir::BlogTasksInfo BlogTasksInfo;
    BlogEndEpisodeSettings EndEpisodeSettings;
    std::vector<BlogRewardPlace> BlogRewardPlaces;
    std::vector<BlogLevelInfo> Levels;
    std::vector<BlogDishNameInfo> DishNames;

    static void Describe(Engine::Fields<BlogConfig>& f);
    void OnAfterParsing();
};

}  // namespace Zadodir
