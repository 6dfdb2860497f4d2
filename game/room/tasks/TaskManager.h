// The tasks of the current restaurant's room: which are offered, what they cost and what they earn.
#pragma once

#include "game/core/state/BaseManager.h"
#include "game/room/tasks/TasksController.h"

namespace Zadodir {

enum class GiftBoxType : int32_t;

class TaskManager final : public SceneManager<TaskManager> {
public:
    using Info = TasksController::Info;
    using Infos = TasksController::Infos;

    explicit TaskManager(const std::string& restaurantName);

    // ---- Tasks
    Infos Tasks() const { return Controller().GetTasksInfo(_restaurantName); }
    Info GetTaskInfo(const std::string& taskName) const;
    const std::vector<std::string>& CompletedTasks() const;
    std::string LastCompletedTask() const;
    bool IsTaskCompleted(const std::string& taskName) const;
    bool IsTaskCompleted(const TaskInfo& task) const;
    bool IsAllTasksCompleted() const { return Controller().IsAllTasksCompleted(_restaurantName); }
    // True if all tasks that `task` requires are completed. `task` itself may be completed, too.
    bool IsTaskOpened(const TaskInfo& task) const;
    // Uncompleted tasks whose requirements are met, even if the player has too few stars.
    // `includeLastCompletedTask` adds the last completed one.
    Infos GetActiveTasks(bool includeLastCompletedTask) const;
    // Also pays for the task. Does nothing if it was completed before.
    void CompleteTask(const Info& task);
    // `CompleteTask` in two steps, for callers that pay first and tell others later.
    bool TryPayForTask(const Info& task);
    void TellTaskCompleted(const Info& task) const;

    bool IsTaskWatched(const TaskInfo& task) const;
    void TaskWatched(const TaskInfo& task);
    // Also true if no task is completed yet, or if an update has removed the last completed one.
    bool SeenLastTaskHideAnim() const;
    bool IsEndingDue() const { return Controller().IsEndingDue(_restaurantName); }
    void EndingSeen() { Controller().EndingSeen(_restaurantName); }

    // ---- Stars
    int32_t TaskPoints() const { return Controller().GetTaskPoints(_restaurantName); }
    bool IsEnoughStars(const TaskInfo& task) const { return TaskPoints() >= task.Price; }
    bool IsAnyTaskAffordable() const;
    bool CanShowTaskAttention(int32_t stars) const { return TaskPoints() >= stars; }
    void AddTaskPoints(int32_t points) { Controller().AddTaskPoints(_restaurantName, points); }
    void SpendTaskPoints(int32_t count) { Controller().SpendTaskPoints(_restaurantName, count); }
    // Lets the counters show `count` fewer stars; 0 shows the true number.
    void DisplaySpendTaskPoints(int32_t count) const;

    // ---- Rewards for completed tasks
    std::vector<TaskRewardInfo> TaskRewards() const { return Controller().GetTaskRewards(_restaurantName); }
    bool IsMilestoneRewarded(const std::string& milestoneName) const;
    bool IsAllTasksRewardsCollected() const;
    std::optional<TaskRewardInfo> GetUnclaimedReward(int32_t completedTasks) const;
    bool ShouldShowTaskRewardWindow() const;
    // Grants the first reward that is due and opens its window. False if nothing was granted.
    bool TryShowRewardWindow();
    GiftBoxType GetBoxTypeFromRewardIndex(int32_t index) const;

    std::string GetTaskNameLocaleId(const TaskInfo& task) const;
    std::string TryGetTaskRewardLocaleId(const TaskRewardInfo& reward) const;

    void ShowTasksWindow();

    void Cheat_ResetTaskProgress(const TaskInfo& task);
    void Cheat_ResetTasksProgress() { Controller().Cheat_ResetTasksProgress(_restaurantName); }
    void Cheat_MaxTasksProgress();

private:
    static TasksController& Controller();

    std::string _restaurantName;
};

}  // namespace Zadodir
