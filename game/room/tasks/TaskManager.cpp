#include "game/room/tasks/TaskManager.h"

#include "engine/core/Text.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/RoomEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/room/RoomWindowsHelper.h"

namespace Zadodir {

using Tarvik::Contains;

TaskManager::TaskManager(const std::string& restaurantName) : _restaurantName(restaurantName) {
    Name = "TaskManager: " + restaurantName;
}

TasksController& TaskManager::Controller() {
    return GameState::Instance().Get<TasksController>();
}

// ---- Tasks -------------------------------------------------------------------------------------------

TaskManager::Info TaskManager::GetTaskInfo(const std::string& taskName) const {
    return Controller().GetTaskInfo(_restaurantName, taskName);
}

const std::vector<std::string>& TaskManager::CompletedTasks() const {
    return Controller().GetCompletedTasks(_restaurantName);
}

std::string TaskManager::LastCompletedTask() const {
    return CompletedTasks().empty() ? "" : CompletedTasks().back();
}

bool TaskManager::IsTaskCompleted(const std::string& taskName) const {
    const Info task = GetTaskInfo(taskName);
    return task && IsTaskCompleted(*task);
}
bool TaskManager::IsTaskCompleted(const TaskInfo& task) const {
    return Controller().IsTaskCompleted(_restaurantName, task);
}

bool TaskManager::IsTaskOpened(const TaskInfo& task) const {
    const std::vector<std::string>& done = CompletedTasks();
    return std::all_of(task.Requirements.begin(), task.Requirements.end(),
                       [&](const TaskRequirement& before) { return Contains(done, before.Name); });
}

TaskManager::Infos TaskManager::GetActiveTasks(bool includeLastCompletedTask) const {
    Infos active = Tasks();
    std::erase_if(active, [&](const Info& task) {
        const bool isLast = includeLastCompletedTask && task->Equals(LastCompletedTask());
        return !isLast && (IsTaskCompleted(*task) || !IsTaskOpened(*task));
    });
    return active;
}

void TaskManager::CompleteTask(const Info& task) {
    const UnsaveGroup together;
    if (TryPayForTask(task)) TellTaskCompleted(task);
}
bool TaskManager::TryPayForTask(const Info& task) {
    const UnsaveGroup together;
    if (!Controller().CompleteTask(_restaurantName, *task)) return false;
    SpendTaskPoints(task->Price);
    return true;
}
void TaskManager::TellTaskCompleted(const Info& task) const {
    Tarvik::EventManager::Fire(TaskCompleted{task, static_cast<int32_t>(CompletedTasks().size())});
}

bool TaskManager::IsTaskWatched(const TaskInfo& task) const {
    return Controller().IsTaskWatched(_restaurantName, task);
}
void TaskManager::TaskWatched(const TaskInfo& task) {
    if (!IsTaskWatched(task)) Controller().TaskShown(_restaurantName, task);
}

bool TaskManager::SeenLastTaskHideAnim() const {
    const std::string last = LastCompletedTask();
    return Controller().SeenLastTaskHideAnim(_restaurantName) || last.empty() || !GetTaskInfo(last);
}

bool TaskManager::IsAnyTaskAffordable() const {
    return std::ranges::any_of(GetActiveTasks(false), [&](const Info& task) { return IsEnoughStars(*task); });
}

void TaskManager::DisplaySpendTaskPoints(int32_t count) const {
    Tarvik::EventManager::Fire(TaskPointsChanged{TaskPoints() - count});
}

// ---- Rewards for completed tasks ---------------------------------------------------------------------

bool TaskManager::IsMilestoneRewarded(const std::string& milestoneName) const {
    return Controller().IsMilestoneRewarded(_restaurantName, milestoneName);
}

bool TaskManager::IsAllTasksRewardsCollected() const {
    const std::vector<TaskRewardInfo> rewards = TaskRewards();
    return std::all_of(rewards.begin(), rewards.end(),
                       [&](const TaskRewardInfo& reward) { return IsMilestoneRewarded(reward.RewardName); });
}

std::optional<TaskRewardInfo> TaskManager::GetUnclaimedReward(int32_t completedTasks) const {
    for (TaskRewardInfo& reward : TaskRewards()) {
        const bool isDue = reward.CountCompletedTasks != TaskRewardInfo::NotByTasks &&
                           reward.CountCompletedTasks <= completedTasks;
        // A reward without a name can't be marked as taken and would be granted again and again.
        if (isDue && !reward.RewardName.empty() && !IsMilestoneRewarded(reward.RewardName))
            return std::move(reward);
    }
    return {};
}

bool TaskManager::ShouldShowTaskRewardWindow() const {
    return GetUnclaimedReward(static_cast<int32_t>(CompletedTasks().size())).has_value();
}

bool TaskManager::TryShowRewardWindow() {
    const auto reward = GetUnclaimedReward(static_cast<int32_t>(CompletedTasks().size()));
    if (!reward || !RoomWindowsHelper::Instance()) return false;
    {
        const UnsaveGroup together;
        GameState::Instance().Get<RewardsController>().ReceiveRewards(reward->RewardItems());
        Controller().SetMilestoneAsRewarded(_restaurantName, reward->RewardName);
        Tarvik::EventManager::Fire(AnalyticsEvent{"received_chest_task_progress",
                                                  {{"reason", "received_chest_task_progress"},
                                                   {"episode_name", _restaurantName},
                                                   {"completed_tasks_count", reward->CountCompletedTasks}},
                                                  reward->RewardInfos});
    }
    RoomWindowsHelper::TryShowTaskRewardWindow(TryGetTaskRewardLocaleId(*reward));
    return true;
}

GiftBoxType TaskManager::GetBoxTypeFromRewardIndex(int32_t index) const {
    const std::vector<TaskRewardInfo> rewards = TaskRewards();
    // Later rewards in the list may have nothing to do with tasks.
    const auto next = std::min(static_cast<size_t>(std::max(index, 0)) + 1, rewards.size());
    const bool isLast = std::all_of(rewards.begin() + static_cast<ptrdiff_t>(next), rewards.end(),
                                    [](const TaskRewardInfo& reward) {
                                        return reward.CountCompletedTasks == TaskRewardInfo::NotByTasks;
                                    });
    if (isLast) return GiftBoxType::Big;
    return index == 0 ? GiftBoxType::Small : GiftBoxType::Medium;
}

// ---- Texts and the window ----------------------------------------------------------------------------

std::string TaskManager::GetTaskNameLocaleId(const TaskInfo& task) const {
    return Engine::Format("Restaurants.{0}.Tasks.{1}", _restaurantName, task.Name);
}
std::string TaskManager::TryGetTaskRewardLocaleId(const TaskRewardInfo& reward) const {
    if (reward.RewardName.empty()) return "";
    return Engine::Format("Restaurants.{0}.Windows.RoomRewardWindow.{1}", _restaurantName, reward.RewardName);
}

void TaskManager::ShowTasksWindow() {
    RoomWindowsHelper::TryShowTasksWindow(
        [restaurant = _restaurantName] { Controller().LastTaskHidden(restaurant); });
}

// ---- For the debug panel -----------------------------------------------------------------------------

void TaskManager::Cheat_ResetTaskProgress(const TaskInfo& task) {
    Controller().Cheat_ResetTaskProgress(_restaurantName, task);
}

void TaskManager::Cheat_MaxTasksProgress() {
    const Infos tasks = Tasks();
    for (const Info& task : tasks) TaskWatched(*task);
    for (size_t i = 0; i < tasks.size(); ++i) {
        CompleteTask(tasks[i]);
        if (const auto reward = GetUnclaimedReward(static_cast<int32_t>(i)))
            Controller().SetMilestoneAsRewarded(_restaurantName, reward->RewardName);
    }
}

}  // namespace Zadodir
