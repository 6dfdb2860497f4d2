#include "game/meta/blog/BlogConfig.h"

#include "engine/core/Random.h"

namespace Zadodir {

using Engine::Fields;

void BlogTaskInfo::Describe(Fields<BlogTaskInfo>& f) {
    f.Element("task");
    f.Value("type", &BlogTaskInfo::TaskType);
    f.Value("weight", &BlogTaskInfo::Weight);
    f.Value("min_value", &BlogTaskInfo::MinValue);
    f.Value("max_value", &BlogTaskInfo::MaxValue);
    f.Value("refresh_price", &BlogTaskInfo::RefreshPrice);
    f.Value("refresh_by_ads", &BlogTaskInfo::RefreshByAds);
    f.Value("refresh_time", &BlogTaskInfo::RefreshTime).Format("cmplx");
}

void BlogTasksPool::Describe(Fields<BlogTasksPool>& f) {
    f.Element("pool");
    f.Value("index", &BlogTasksPool::Index);
    f.Value("tasks_count", &BlogTasksPool::TasksCount);
    f.Value("task_copies_count", &BlogTasksPool::TaskCopiesCount);
    f.Value("reward_copies_count", &BlogTasksPool::RewardCopiesCount);
    f.List("task", &BlogTasksPool::Tasks).Parent("tasks");
    f.List("reward", &BlogTasksPool::Rewards).Parent("rewards");
}

void BlogTasksRoot::Describe(Fields<BlogTasksRoot>& f) {
    f.Value("tasks_count", &BlogTasksRoot::TasksCount);
    f.Value("task_copies_count", &BlogTasksRoot::TaskCopiesCount);
    f.Value("next_task_cooldown", &BlogTasksRoot::NextTaskCooldown).Format("cmplx");
    f.Value("cooldown_skip_price", &BlogTasksRoot::CooldownSkipPrice);
    f.Value("skip_by_ads", &BlogTasksRoot::SkipByAds);
    f.List("pool", &BlogTasksRoot::BlogTaskPools);
}

void BlogTasksInfo::Describe(Fields<BlogTasksInfo>& f) {
    f.Value("daily_tasks", &BlogTasksInfo::DailyTasksRoot);
    f.Value("weekly_tasks", &BlogTasksInfo::WeeklyTasksRoot);
}

void BlogSubLevelInfo::Describe(Fields<BlogSubLevelInfo>& f) {
    f.Element("sub_level");
    f.Value("level_percent", &BlogSubLevelInfo::Percent);
    f.List("reward", &BlogSubLevelInfo::RewardInfos).Parent("rewards");
}

void BlogLevelInfo::Describe(Fields<BlogLevelInfo>& f) {
    f.Element("level");
    f.Value("max_xp", &BlogLevelInfo::MaxXp);
    f.List("sub_level", &BlogLevelInfo::SubLevels);
}

void BlogRewardPlace::Describe(Fields<BlogRewardPlace>& f) {
    f.Element("blog_reward_place");
    f.Value("type", &BlogRewardPlace::Type);
    f.List("reward", &BlogRewardPlace::Rewards).Parent("rewards");
}

void BlogEndEpisodeSettings::Describe(Fields<BlogEndEpisodeSettings>& f) {
    f.Value("soft_to_blogxp_coef", &BlogEndEpisodeSettings::SoftToBlogXpCoef).Format("5");
    f.Value("min_soft_amount", &BlogEndEpisodeSettings::MinSoftAmount);
}

void BlogDishNameInfo::Describe(Fields<BlogDishNameInfo>& f) {
    f.Element("dish_name");
    f.Value("restaurant", &BlogDishNameInfo::Restaurant);
    f.Value("alias", &BlogDishNameInfo::Alias);
    f.Value("alias_to_show", &BlogDishNameInfo::AliasToShow);
    f.Value("locale_id", &BlogDishNameInfo::LocaleId);
}

void BlogConfig::Describe(Fields<BlogConfig>& f) {
    f.Element("root");
    f.Value("min_level", &BlogConfig::MinLevel);
    f.Value("tasks", &BlogConfig::BlogTasksInfo);
    f.Value("end_episode_settings", &BlogConfig::EndEpisodeSettings);
    f.List("blog_reward_place", &BlogConfig::BlogRewardPlaces).Parent("blog_reward_places");
    f.List("level", &BlogConfig::Levels).Parent("levels");
    f.List("dish_name", &BlogConfig::DishNames).Parent("dish_names_settings");
}

void BlogConfig::OnAfterParsing() {
    std::ranges::stable_sort(Levels, {}, [](const BlogLevelInfo& level) { return std::trunc(level.MaxXp); });
    float xp = 0;
    for (size_t i = 0; i < Levels.size(); ++i) {
        BlogLevelInfo& level = Levels[i];
        level.Index = static_cast<int32_t>(i);
        level.MaxXp = xp += level.MaxXp;
        std::ranges::stable_sort(level.SubLevels, {},
                                 [](const BlogSubLevelInfo& point) { return std::trunc(point.Percent); });
        for (size_t j = 0; j < level.SubLevels.size(); ++j) {
            BlogSubLevelInfo& point = level.SubLevels[j];
            point.LevelIndex = level.Index;
            point.Index = static_cast<int32_t>(j);
            point.IsLast = j + 1 == level.SubLevels.size();
        }
    }
}

int32_t BlogTaskInfo::GetRandomValue() const {
    if (MinValue == MaxValue) return MinValue;
    const int32_t drawn = Engine::Random::Current().Int(MinValue, MaxValue + 1);
    if (MaxValue <= 20) return drawn;
    if (MaxValue <= 100) return (drawn + 4) / 5 * 5;
    if (drawn <= 10) return drawn;
    // Rounds to about two significant digits.
    const double digits = std::ceil(std::log10(drawn) - 0.01);
    const double step = std::pow(10, digits - 2);
    return static_cast<int32_t>(std::nearbyint(drawn / step) * step);
}

}  // namespace Zadodir
