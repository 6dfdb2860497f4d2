// The rules of the blog, such as its levels with their rewards, and the tasks that can come up.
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
    int32_t MinValue = 0, MaxValue = 0;  // the range of the required amount
    int32_t RefreshPrice = 0;            // in hard currency, to replace the task
    bool RefreshByAds = true;            // the player can replace the task by watching an advert
    Tarvik::TimeDelta RefreshTime;       // the time for which a new task can't be replaced

    int32_t GetRandomValue() const;  // may be rounded to a readable number

    static void Describe(Engine::Fields<BlogTaskInfo>& f);
};

struct BlogTasksPool {
    int32_t Index = 0;
    // The maximum numbers of active tasks from this pool: in total, of one type, and with one type of reward.
    // Tasks that reward experience may exceed `RewardCopiesCount`.
    int32_t TasksCount = 0, TaskCopiesCount = 1, RewardCopiesCount = 1;
    std::vector<BlogTaskInfo> Tasks;
    std::vector<WeightedRewardItemInfo> Rewards;

    static void Describe(Engine::Fields<BlogTasksPool>& f);
};

struct BlogTasksRoot {
    // The maximum numbers of active tasks from all pools together: in total, and of one type.
    int32_t TasksCount = 0, TaskCopiesCount = 1;
    Tarvik::TimeDelta NextTaskCooldown;  // from a collected reward until the next task
    int32_t CooldownSkipPrice = 0;       // in hard currency
    bool SkipByAds = false;              // the player can skip the wait by watching an advert
    // The pools fill the free slots in this order.
    std::vector<BlogTasksPool> BlogTaskPools;

    static void Describe(Engine::Fields<BlogTasksRoot>& f);
};

struct BlogTasksInfo {
    BlogTasksRoot DailyTasksRoot, WeeklyTasksRoot;

    static void Describe(Engine::Fields<BlogTasksInfo>& f);
};

// ---- Levels

// A point of a level at which the player gets rewards.
struct BlogSubLevelInfo {
    float Percent = 0;  // the position in the level
    std::vector<RewardItemInfo> RewardInfos;

    int32_t LevelIndex = 0;
    int32_t Index = 0;
    bool IsLast = false;

    static void Describe(Engine::Fields<BlogSubLevelInfo>& f);
};

struct BlogLevelInfo {
    // The total experience at the level's end. The file has the experience of this level alone, and
    // `OnAfterParsing` adds that of the earlier ones.
    float MaxXp = 0;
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

// How the player's coins above `MinSoftAmount` become experience for the blog.
struct BlogEndEpisodeSettings {
    float SoftToBlogXpCoef = 0;
    int32_t MinSoftAmount = 0;

    static void Describe(Engine::Fields<BlogEndEpisodeSettings>& f);
};

// How tasks name and show a dish.
struct BlogDishNameInfo {
    std::string Restaurant;
    std::string Alias;        // the record is for dishes whose alias begins with this text
    std::string AliasToShow;  // the alias of the dish whose picture is shown
    std::string LocaleId;     // the text id below "Restaurants.NAME."

    static void Describe(Engine::Fields<BlogDishNameInfo>& f);
};

struct BlogConfig final : Tarvik::Config<BlogConfig> {
    int32_t MinLevel = 0;  // the count of finished kitchen levels that opens the blog
    Zadodir::BlogTasksInfo BlogTasksInfo;
    BlogEndEpisodeSettings EndEpisodeSettings;
    std::vector<BlogRewardPlace> BlogRewardPlaces;
    std::vector<BlogLevelInfo> Levels;
    std::vector<BlogDishNameInfo> DishNames;

    static void Describe(Engine::Fields<BlogConfig>& f);
    void OnAfterParsing();
};

}  // namespace Zadodir
