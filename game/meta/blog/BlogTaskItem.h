// A task of the blog: do something a number of times, possibly in one restaurant, for a reward.
#pragma once

#include "engine/core/DateTime.h"
#include "framework/utils/TimeDelta.h"
#include "game/meta/blog/BlogTypes.h"
#include "game/meta/rewards/RewardPools.h"

namespace Zadodir {

struct BlogTaskInfo;
struct BlogTasksPool;

// The subject of a task and its place, such as a dish in one restaurant.
struct BlogTaskTarget {
    static constexpr const char* AllTargetName = "All";

    std::string Episode;     // the restaurant or event; empty: anywhere
    std::string TargetItem;  // a dish, a visitor, a type of event, or `AllTargetName`
    std::string MetaData;    // the id of an event, which `==` ignores

    BlogTaskTarget() = default;
    explicit BlogTaskTarget(std::string episode, std::string targetItem = AllTargetName,
                            std::string metaData = "")
        : Episode(std::move(episode)), TargetItem(std::move(targetItem)), MetaData(std::move(metaData)) {}
    static BlogTaskTarget AnyTarget() { return BlogTaskTarget(""); }

    bool IsValid() const { return !TargetItem.empty(); }
    bool IsEpisodeEmpty() const { return Episode.empty(); }
    bool CompareMetaData(const BlogTaskTarget& other) const { return MetaData == other.MetaData; }
    bool operator==(const BlogTaskTarget& other) const {
        return Episode == other.Episode && TargetItem == other.TargetItem;
    }

    static void Describe(Engine::Fields<BlogTaskTarget>& f);
};

// The part of a task that is kept when the task is over.
struct BlogTaskItem {
    BlogTaskType TaskType = BlogTaskType::Unknown;
    int32_t PoolIndex = -1;
    BlogTaskTarget Target;
    bool IsSkipped = false;  // the task was replaced, or the wait after it was skipped

    BlogTaskItem() = default;
    BlogTaskItem(const BlogTaskInfo& info, const BlogTasksPool& pool, BlogTaskTarget target);

    bool IsValid() const { return TaskType != BlogTaskType::Unknown && PoolIndex >= 0 && Target.IsValid(); }
    BlogTaskItem Clone() const { return *this; }
    // Equal tasks may differ in their amount and reward.
    bool operator==(const BlogTaskItem& other) const {
        return TaskType == other.TaskType && PoolIndex == other.PoolIndex && Target == other.Target;
    }

    static void Describe(Engine::Fields<BlogTaskItem>& f);
};

// A task that occupies a slot. It stays there during the cooldown after its reward.
struct ActiveBlogTaskItem : BlogTaskItem {
    Tarvik::TimeDelta RefreshTime;
    Engine::DateTime TimeOfCreation;
    // Both lie in the year 9999 until the reward is collected.
    Engine::DateTime NextTaskCooldownStart = FarFuture(), NextTaskCooldownEnd = FarFuture();
    int32_t RefreshPrice = 0;
    bool RefreshByAds = false;
    int32_t MaxProgress = 0;
    int32_t Progress = 0;
    WeightedRewardItemInfo RewardItemInfo;
    bool Attention = false;        // the task is done, and the player has not seen that
    bool CooldownStarted = false;  // the reward was collected

    ActiveBlogTaskItem() = default;
    ActiveBlogTaskItem(const BlogTaskInfo& info, const BlogTasksPool& pool, BlogTaskTarget target);

    bool IsValid() const { return BlogTaskItem::IsValid() && MaxProgress > 0; }
    bool IsRewardDue() const { return !CooldownStarted && Progress >= MaxProgress; }
    void StartNextTaskCooldown(Engine::DateTime currentTime, Tarvik::TimeDelta duration);
    static Engine::DateTime FarFuture();

    static void Describe(Engine::Fields<ActiveBlogTaskItem>& f);
};

struct BlogTaskAddProgressInfo {
    BlogTaskType TaskType;
    BlogTaskTarget Target;
};

}  // namespace Zadodir
