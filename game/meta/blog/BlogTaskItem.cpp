/*
 * Creates the blog's tasks from their configuration and lists their fields by name for
 * Engine::Fields. A finished task needs only the base part, while an active one adds its goal, its
 * refresh terms and the cooldown that follows the reward.
 */
#include "game/meta/blog/BlogTaskItem.h"

#include "game/meta/blog/BlogConfig.h"

namespace Zadodir {

using Engine::DateTime;

// The names are separate strings, so renaming a member doesn't change them.
void BlogTaskTarget::Describe(Engine::Fields<BlogTaskTarget>& f) {
    f.Value("Episode", &BlogTaskTarget::Episode);
    f.Value("TargetItem", &BlogTaskTarget::TargetItem);
    f.Value("MetaData", &BlogTaskTarget::MetaData);
}

// Keeps the pool's index and not the pool itself.
BlogTaskItem::BlogTaskItem(const BlogTaskInfo& info, const BlogTasksPool& pool, BlogTaskTarget target)
    : TaskType(info.TaskType), PoolIndex(pool.Index), Target(std::move(target)) {}

void BlogTaskItem::Describe(Engine::Fields<BlogTaskItem>& f) {
    f.Value("TaskType", &BlogTaskItem::TaskType);
    f.Value("PoolIndex", &BlogTaskItem::PoolIndex);
    f.Value("Target", &BlogTaskItem::Target);
    f.Value("IsSkipped", &BlogTaskItem::IsSkipped);
}

// The goal is drawn once and then stored, so it stays the same for the life of the task.
// TimeOfCreation and RewardItemInfo are not set here and are left to the caller.
ActiveBlogTaskItem::ActiveBlogTaskItem(const BlogTaskInfo& info, const BlogTasksPool& pool,
                                       BlogTaskTarget target)
    : BlogTaskItem(info, pool, std::move(target)),
      RefreshTime(info.RefreshTime),
      RefreshPrice(info.RefreshPrice),
      RefreshByAds(info.RefreshByAds),
      MaxProgress(info.GetRandomValue()) {}

// Setting CooldownStarted also makes IsRewardDue false, so the reward isn't due twice. A start at
// 12:00 with 30 minutes ends at 12:30.
void ActiveBlogTaskItem::StartNextTaskCooldown(DateTime currentTime, Tarvik::TimeDelta duration) {
    NextTaskCooldownStart = currentTime;
    CooldownStarted = true;
    NextTaskCooldownEnd = currentTime + duration.Span;
}

DateTime ActiveBlogTaskItem::FarFuture() {
    // The last tick before the year 10000, so a cooldown that hasn't started doesn't look finished
    // when compared with the current time.
    return DateTime({.Year = 9999,
                     .Month = 12,
                     .Day = 31,
                     .Hour = 23,
                     .Minute = 59,
                     .Second = 59,
                     .Ticks = Engine::TicksPerSecond - 1});
}

void ActiveBlogTaskItem::Describe(Engine::Fields<ActiveBlogTaskItem>& f) {
    f.Base<BlogTaskItem>();
    f.Value("RefreshTime", &ActiveBlogTaskItem::RefreshTime);
    f.Value("TimeOfCreation", &ActiveBlogTaskItem::TimeOfCreation);
    f.Value("NextTaskCooldownStart", &ActiveBlogTaskItem::NextTaskCooldownStart);
    f.Value("NextTaskCooldownEnd", &ActiveBlogTaskItem::NextTaskCooldownEnd);
    f.Value("RefreshPrice", &ActiveBlogTaskItem::RefreshPrice);
    f.Value("RefreshByAds", &ActiveBlogTaskItem::RefreshByAds);
    f.Value("MaxProgress", &ActiveBlogTaskItem::MaxProgress);
    f.Value("Progress", &ActiveBlogTaskItem::Progress);
    f.Value("RewardItemInfo", &ActiveBlogTaskItem::RewardItemInfo);
    f.Value("Attention", &ActiveBlogTaskItem::Attention);
    f.Value("CooldownStarted", &ActiveBlogTaskItem::CooldownStarted);
}

}  // namespace Zadodir
