// The saved state of the blog: whether it is available, its level, and the player's active and past tasks.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/blog/BlogConfig.h"
#include "game/meta/blog/BlogLevelId.h"
#include "game/meta/blog/BlogTaskItem.h"

namespace Zadodir {

class BlogControllerState final : public BaseState {
public:
    using ActiveTasks = std::vector<std::shared_ptr<ActiveBlogTaskItem>>;

    bool IsAvailable = false;
    // `Previous…` is the progress that the player saw last.
    BlogLevelId PreviousLevelId, CurrentLevelId;
    float PreviousRemainingBlogXp = 0, RemainingBlogXp = 0;  // experience beyond the blog's final level
    bool ConvertSoftToBlogXpShown = false;
    ActiveTasks ActiveDailyTasks, ActiveWeeklyTasks;  // null in a free slot
    // The oldest first. Tasks that the player replaced are included.
    std::vector<BlogTaskItem> CompletedDailyTasks, CompletedWeeklyTasks;

    static void Describe(Engine::Fields<BlogControllerState>& f);
};

// The daily or the weekly tasks.
struct BlogTaskList {
    const std::vector<std::shared_ptr<ActiveBlogTaskItem>>& Active;
    const std::vector<BlogTaskItem>& Completed;

    bool IsActiveTaskExists(const BlogTaskItem& taskItem) const;
    bool IsActiveTaskExists(BlogTaskType type, const BlogTaskTarget& target) const;
    const BlogTaskItem* GetLastCompletedTask(BlogTaskType type) const;
    const BlogTaskItem* GetLastCompletedTask(const BlogTaskTarget& target) const;
    // Doesn't count tasks that were replaced, or whose cooldown was skipped.
    int32_t GetTasksCompletedCount() const;
};

class BlogController final : public StateControllerOf<BlogControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
    using Task = std::shared_ptr<ActiveBlogTaskItem>;
    using Tasks = BlogControllerState::ActiveTasks;
    using CompletedTasks = std::vector<BlogTaskItem>;
    template <class T>
    using Shared = std::shared_ptr<const T>;

    Tarvik::EventBus<bool> OnAvailabilityChanged;

    bool IsAvailable() const { return State->IsAvailable; }
    void UpdateAvailability();

    // ---- Progress ------------------------------------------------------------------------------------
    BlogLevelId PreviousLevelId() const { return State->PreviousLevelId; }
    BlogLevelId CurrentLevelId() const { return State->CurrentLevelId; }
    float PreviousRemainingBlogXp() const { return State->PreviousRemainingBlogXp; }
    float RemainingBlogXp() const { return State->RemainingBlogXp; }
    bool ConvertSoftToBlogXpShown() const { return State->ConvertSoftToBlogXpShown; }
    float MaxProgressFullPercent() const;  // 100 for each level

    // Both keep the progress between the start of the first and the end of the last level.
    void SetProgress(BlogLevelId levelId);
    void AddProgress(float progressPercent) { SetProgress(State->CurrentLevelId + progressPercent); }
    void AddRemainingBlogXp(float xp);  // `xp` may be negative; `RemainingBlogXp` stays at least 0
    void ClearRemainingBlogXp();
    void OnBlogProgressShown();  // remembers the present progress as seen
    void OnBlogEndEpisodeWindowShown();

    // ---- Config ---------------------------------------------------------------------------------------
    const BlogEndEpisodeSettings& EndEpisodeSettings() const { return _config->EndEpisodeSettings; }
    const BlogTasksRoot& DailyTasksRoot() const { return _config->BlogTasksInfo.DailyTasksRoot; }
    const BlogTasksRoot& WeeklyTasksRoot() const { return _config->BlogTasksInfo.WeeklyTasksRoot; }
    Shared<BlogLevelInfo> LastBlogLevelInfo() const;
    Shared<BlogLevelInfo> GetBlogLevelInfo(int32_t levelIndex) const;
    Shared<BlogSubLevelInfo> GetNearestBlogSubLevelInfo() const;
    std::vector<RewardItemInfo> GetRewardsForPlace(BlogRewardPlaceType placeType) const;
    // Adds the blog's rewards for the place, except those whose type and name are in `rewards` already.
    void AddRewardsForPlace(BlogRewardPlaceType placeType, std::vector<RewardItemInfo>& rewards) const;
    Shared<BlogDishNameInfo> GetDishNameLocaleId(const std::string& restaurant,
                                                 const std::string& alias) const;

    // ---- Tasks ---------------------------------------------------------------------------------------
    BlogTaskList DailyTasks() const { return {State->ActiveDailyTasks, State->CompletedDailyTasks}; }
    BlogTaskList WeeklyTasks() const { return {State->ActiveWeeklyTasks, State->CompletedWeeklyTasks}; }
    const Tasks& ActiveDailyTasks() const { return State->ActiveDailyTasks; }
    const Tasks& ActiveWeeklyTasks() const { return State->ActiveWeeklyTasks; }
    int32_t CompletedDailiesAmount() const { return DailyTasks().GetTasksCompletedCount(); }
    int32_t CompletedWeekliesAmount() const { return WeeklyTasks().GetTasksCompletedCount(); }

    void AddActiveDailyTask(const Task& newTaskItem) { AddActiveTask(newTaskItem, State->ActiveDailyTasks); }
    void AddActiveWeeklyTask(const Task& newTaskItem) {
        AddActiveTask(newTaskItem, State->ActiveWeeklyTasks);
    }
    // False unless the blog is available and an active task has this type and target.
    bool TryAddTaskProgress(BlogTaskType taskType, const BlogTaskTarget& target, int32_t progress);

    int32_t GetTaskCooldownSkipPrice(bool isDailyTask) const { return Root(isDailyTask).CooldownSkipPrice; }
    bool CanSkipCooldownByAds(bool isDailyTask) const { return Root(isDailyTask).SkipByAds; }
    void StartDailyTaskCooldown(const Task& taskItem) { StartCooldown(taskItem, DailyTasksRoot()); }
    void StartWeeklyTaskCooldown(const Task& taskItem) { StartCooldown(taskItem, WeeklyTasksRoot()); }
    Tarvik::TimeDelta GetActiveTaskRemainingTime(const ActiveBlogTaskItem& taskItem) const;
    // Moves the task to the completed tasks and frees its slot.
    void CompleteDailyTask(const Task& taskItem, BlogTaskCooldownSkipReason skipReason, int32_t hardSpent);
    void CompleteWeeklyTask(const Task& taskItem, BlogTaskCooldownSkipReason skipReason, int32_t hardSpent);
    void OnBlogTaskVisible(ActiveBlogTaskItem& blogTaskItem);

    // ---- For the debug panel -------------------------------------------------------------------------
    void ResetBlogProgress();
    void ClearActiveTasks();
    void ClearCompletedTasks();
    void ResetTasksProgress();

    void Init() override { TryRefreshConfig(); }
    void TryRefreshConfig() override;

private:
    const BlogTasksRoot& Root(bool isDailyTask) const {
        return isDailyTask ? DailyTasksRoot() : WeeklyTasksRoot();
    }
    Engine::DateTime CurrentTime() const;
    void AddActiveTask(const Task& newTaskItem, Tasks& tasks);
    void StartCooldown(const Task& taskItem, const BlogTasksRoot& root);
    void Complete(const Task& taskItem, Tasks& active, CompletedTasks& completed,
                  BlogTaskCooldownSkipReason skipReason, int32_t hardSpent);

    Shared<BlogConfig> _config = std::make_shared<const BlogConfig>();
};

}  // namespace Zadodir
