// The tasks of the restaurant in which the player is: which are offered, and what doing one costs and brings.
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
    std::string LastCompletedTask() const;  // empty before the first
    bool IsTaskCompleted(const std::string& taskName) const;
    bool IsTaskCompleted(const TaskInfo& task) const;
    bool IsAllTasksCompleted() const { return Controller().IsAllTasksCompleted(_restaurantName); }
    bool IsTaskOpened(const TaskInfo& task) const;  // all that comes before it is done
    // What can be done now, and on demand also what was done last.
    Infos GetActiveTasks(bool includeLastCompletedTask) const;
    // Pays for it as well. Nothing happens to a task that was done before.
    void CompleteTask(const Info& task);
    // The same in two steps, for who has to save something else with it and tells the room later.
    bool TryPayForTask(const Info& task);
    void TellTaskCompleted(const Info& task) const;

    bool IsTaskWatched(const TaskInfo& task) const;
    void TaskWatched(const TaskInfo& task);
    bool SeenLastTaskHideAnim() const;  // or there is nothing to see: an update has taken that task away
    bool IsEndingDue() const { return Controller().IsEndingDue(_restaurantName); }
    void EndingSeen() { Controller().EndingSeen(_restaurantName); }

    // ---- Stars
    int32_t TaskPoints() const { return Controller().GetTaskPoints(_restaurantName); }
    bool IsEnoughStars(const TaskInfo& task) const { return TaskPoints() >= task.Price; }
    bool IsAnyTaskAffordable() const;
    bool CanShowTaskAttention(int32_t stars) const { return TaskPoints() >= stars; }
    void AddTaskPoints(int32_t points) { Controller().AddTaskPoints(_restaurantName, points); }
    void SpendTaskPoints(int32_t count) { Controller().SpendTaskPoints(_restaurantName, count); }
    // The counters show what will be left; with 0 what there is.
    void DisplaySpendTaskPoints(int32_t count) const;

    // ---- What many tasks earn
    std::vector<TaskRewardInfo> TaskRewards() const { return Controller().GetTaskRewards(_restaurantName); }
    bool IsMilestoneRewarded(const std::string& milestoneName) const;
    bool IsAllTasksRewardsCollected() const;
    std::optional<TaskRewardInfo> GetUnclaimedReward(int32_t completedTasks) const;
    bool ShouldShowTaskRewardWindow() const;
    // Grants what is due and shows it. False when nothing is due.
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
