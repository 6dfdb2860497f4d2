// The tasks of all restaurants' rooms: which are completed, and how many stars the player has for further
// ones.
#pragma once

#include "game/core/configs/RestaurantConfigs.h"
#include "game/core/state/BaseStateController.h"
#include "game/room/tasks/TasksConfig.h"

namespace Zadodir {

struct TasksRestaurantState {
    std::vector<std::string> CompletedTasks;  // in the order in which they were done
    std::vector<std::string> TaskWatched;     // tasks that the tasks window has shown
    std::vector<std::string> RewardedMilestones;
    int32_t TaskPoints = 0;  // the player's stars in this restaurant
    bool SeenLastTaskHideAnim = true;
    bool IsEndingDue = false;  // true from the last task until the window with the restaurant's ending closes

    static void Describe(Engine::Fields<TasksRestaurantState>& f);
};
class TasksControllerState final : public RestaurantDependentState<TasksRestaurantState> {};

class TasksController final : public StateControllerOf<TasksControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
    using Info = std::shared_ptr<const TaskInfo>;
    using Infos = std::vector<Info>;
    using Config = std::shared_ptr<const TasksConfig>;

    // ---- Tasks
    Infos GetTasksInfo(const std::string& restaurantName) const;
    Info GetTaskInfo(const std::string& restaurantName, const std::string& taskName) const;
    const std::vector<std::string>& GetCompletedTasks(const std::string& restaurantName) const;
    bool IsTaskCompleted(const std::string& restaurantName, const TaskInfo& task) const;
    bool IsAllTasksCompleted(const std::string& episodeName) const;
    // False if the task was completed before. After the last task, the player may unlock another restaurant.
    bool CompleteTask(const std::string& restaurantName, const TaskInfo& task);

    bool IsTaskWatched(const std::string& restaurantName, const TaskInfo& task) const;
    void TaskShown(const std::string& restaurantName, const TaskInfo& task);
    bool SeenLastTaskHideAnim(const std::string& restaurantName) const;
    void LastTaskHidden(const std::string& restaurantName);
    bool IsEndingDue(const std::string& restaurantName) const;
    void EndingSeen(const std::string& restaurantName);

    // ---- Rewards for completed tasks, including the blog's
    std::vector<TaskRewardInfo> GetTaskRewards(const std::string& restaurantName) const;
    static void AddBlogReward(std::vector<TaskRewardInfo>& taskRewards);
    bool IsMilestoneRewarded(const std::string& restaurantName, const std::string& milestoneName) const;
    void SetMilestoneAsRewarded(const std::string& restaurantName, const std::string& milestoneName);

    // ---- Stars, which pay for tasks. Each change fires an event.
    int32_t GetTaskPoints(const std::string& restaurantName) const;
    void AddTaskPoints(const std::string& restaurantName, int32_t points);
    void SpendTaskPoints(const std::string& restaurantName, int32_t count);
    // Adds the stars that the player lacks for the remaining tasks.
    void GiveStarsForNewTasks(const std::string& restaurantName);

    Config TryGetRoomConfig(const std::string& restaurantName) const;

    void Cheat_ResetTaskProgress(const std::string& restaurantName, const TaskInfo& task);
    void Cheat_ResetTasksProgress(const std::string& restaurantName);

    void Init() override;
    void TryRefreshConfig() override;

private:
    // Empty if there is no state; doesn't create one.
    const TasksRestaurantState& Progress(const std::string& restaurantName) const;
    void ChangePoints(const std::string& restaurantName, int32_t change, bool isGain);

    RestaurantConfigs<TasksConfig> _configs{"TasksConfig"};
};

}  // namespace Zadodir
