#include "game/room/tasks/TasksController.h"

#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "framework/utils/Collections.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/messages/RoomEvents.h"
#include "game/meta/blog/BlogController.h"
#include "game/publisher/PublisherStatistics.h"

namespace Zadodir {

using Tarvik::Contains;
using Tarvik::Log;
using Names = std::vector<std::string>;

void TasksRestaurantState::Describe(Engine::Fields<TasksRestaurantState>& f) {
    f.List("CompletedTasks", &TasksRestaurantState::CompletedTasks);
    f.List("TaskWatched", &TasksRestaurantState::TaskWatched);
    f.List("RewardedMilestones", &TasksRestaurantState::RewardedMilestones);
    f.Value("TaskPoints", &TasksRestaurantState::TaskPoints);
    f.Value("SeenLastTaskHideAnim", &TasksRestaurantState::SeenLastTaskHideAnim);
    f.Value("IsEndingDue", &TasksRestaurantState::IsEndingDue);
}

void TasksController::Init() {
    StateControllerOf::Init();
    TryRefreshConfig();
}

void TasksController::TryRefreshConfig() {
    _configs.Refresh(Owner());
}

TasksController::Config TasksController::TryGetRoomConfig(const std::string& restaurantName) const {
    Config config = _configs.Find(restaurantName);
    if (!config)
        Log::TraceErrorFormat(GameLogTag::State, "KitchenController.TryGetRoomConfig: Room \"{0}\" not found",
                              restaurantName);
    return config;
}

const TasksRestaurantState& TasksController::Progress(const std::string& restaurantName) const {
    static const TasksRestaurantState none;
    const auto* state = State->RestaurantStatesByName.Find(restaurantName);
    return state ? **state : none;
}

// ---- Tasks -------------------------------------------------------------------------------------------

TasksController::Infos TasksController::GetTasksInfo(const std::string& restaurantName) const {
    if (restaurantName.empty()) {
        Log::TraceError(GameLogTag::State,
                        "RoomController.GetTasksInfo: can't get task infos: input is invalid");
        return {};
    }
    Infos infos;
    if (Config config = TryGetRoomConfig(restaurantName))
        for (const TaskInfo& task : config->TasksInfo) infos.emplace_back(config, &task);
    return infos;
}

TasksController::Info TasksController::GetTaskInfo(const std::string& restaurantName,
                                                   const std::string& taskName) const {
    const Infos infos = GetTasksInfo(restaurantName);
    if (taskName.empty())
        Log::TraceError(GameLogTag::State,
                        "RoomController.GetTaskInfo: can't get task info: input is invalid");
    auto found = std::find_if(infos.begin(), infos.end(), [&](auto& task) { return task->Equals(taskName); });
    return found == infos.end() || taskName.empty() ? nullptr : *found;
}

const Names& TasksController::GetCompletedTasks(const std::string& restaurantName) const {
    return Progress(restaurantName).CompletedTasks;
}

bool TasksController::IsTaskCompleted(const std::string& restaurantName, const TaskInfo& task) const {
    return Contains(GetCompletedTasks(restaurantName), task.Name);
}

bool TasksController::IsAllTasksCompleted(const std::string& episodeName) const {
    const Infos infos = GetTasksInfo(episodeName);
    return std::all_of(infos.begin(), infos.end(),
                       [&](auto& task) { return IsTaskCompleted(episodeName, *task); });
}

bool TasksController::CompleteTask(const std::string& restaurantName, const TaskInfo& task) {
    TasksRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state || Contains(state->CompletedTasks, task.Name)) return false;
    const UnsaveGroup together;
    Owner().Get<PlayerStateController>().CountDeed();
    state->CompletedTasks.push_back(task.Name);
    state->SeenLastTaskHideAnim = false;
    if (IsAllTasksCompleted(restaurantName)) {
        state->IsEndingDue = true;
        Owner().Get<ProgressController>().GrantNewEpisodeToken();
    }
    Owner().Save(true);
    return true;
}

bool TasksController::IsTaskWatched(const std::string& restaurantName, const TaskInfo& task) const {
    return Contains(Progress(restaurantName).TaskWatched, task.Name);
}

void TasksController::TaskShown(const std::string& restaurantName, const TaskInfo& task) {
    TasksRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state) return;
    state->TaskWatched.push_back(task.Name);
    Owner().Save(false);
}

bool TasksController::SeenLastTaskHideAnim(const std::string& restaurantName) const {
    return Progress(restaurantName).SeenLastTaskHideAnim;
}

void TasksController::LastTaskHidden(const std::string& restaurantName) {
    TasksRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state) return;
    state->SeenLastTaskHideAnim = true;
    Owner().Save(false);
}

bool TasksController::IsEndingDue(const std::string& restaurantName) const {
    return Progress(restaurantName).IsEndingDue && IsAllTasksCompleted(restaurantName);
}
void TasksController::EndingSeen(const std::string& restaurantName) {
    TasksRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state) return;
    state->IsEndingDue = false;
    Owner().Save(false);
}

// ---- Rewards for completed tasks ---------------------------------------------------------------------

std::vector<TaskRewardInfo> TasksController::GetTaskRewards(const std::string& restaurantName) const {
    const Config config = TryGetRoomConfig(restaurantName);
    std::vector<TaskRewardInfo> rewards = config ? config->TaskRewards : std::vector<TaskRewardInfo>();
    AddBlogReward(rewards);
    return rewards;
}

void TasksController::AddBlogReward(std::vector<TaskRewardInfo>& taskRewards) {
    const BlogController& blog = GameState::Instance().Get<BlogController>();
    for (TaskRewardInfo& milestone : taskRewards)
        blog.AddRewardsForPlace(BlogRewardPlaceType::RoomTasksProgress, milestone.RewardInfos);
}

bool TasksController::IsMilestoneRewarded(const std::string& restaurantName,
                                          const std::string& milestoneName) const {
    return Contains(Progress(restaurantName).RewardedMilestones, milestoneName);
}

void TasksController::SetMilestoneAsRewarded(const std::string& restaurantName,
                                             const std::string& milestoneName) {
    if (milestoneName.empty() || restaurantName.empty() || IsMilestoneRewarded(restaurantName, milestoneName))
        return;
    State->GetOrCreateState(restaurantName)->RewardedMilestones.push_back(milestoneName);
    Owner().Save(true);
}

// ---- Stars -------------------------------------------------------------------------------------------

int32_t TasksController::GetTaskPoints(const std::string& restaurantName) const {
    return Progress(restaurantName).TaskPoints;
}

void TasksController::ChangePoints(const std::string& restaurantName, int32_t change, bool isGain) {
    TasksRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state) return;
    const int32_t before = state->TaskPoints;
    state->TaskPoints = isGain ? before + change : std::max(before - change, 0);
    TokenChange{.Token = TokenChange::Token::TaskPoints,
                .Before = before,
                .Change = change,
                .After = state->TaskPoints,
                .IsGain = isGain,
                .Reason = isGain ? "get_level" : "cost_level"}
        .Send();
    Tarvik::EventManager::Fire(TaskPointsChanged{state->TaskPoints});
    Owner().Save(isGain);
}

void TasksController::AddTaskPoints(const std::string& restaurantName, int32_t points) {
    ChangePoints(restaurantName, points, true);
}
void TasksController::SpendTaskPoints(const std::string& restaurantName, int32_t count) {
    ChangePoints(restaurantName, count, false);
}

void TasksController::GiveStarsForNewTasks(const std::string& restaurantName) {
    int32_t missing = -GetTaskPoints(restaurantName);
    for (const Info& task : GetTasksInfo(restaurantName))
        if (!IsTaskCompleted(restaurantName, *task)) missing += task->Price;
    if (missing > 0) AddTaskPoints(restaurantName, missing);
}

// ---- For the debug panel -----------------------------------------------------------------------------

void TasksController::Cheat_ResetTaskProgress(const std::string& restaurantName, const TaskInfo& task) {
    TasksRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state) return;
    std::erase(state->CompletedTasks, task.Name);
    Owner().Save(true);
}

void TasksController::Cheat_ResetTasksProgress(const std::string& restaurantName) {
    TasksRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state) return;
    state->CompletedTasks.clear();
    state->RewardedMilestones.clear();
    Owner().Save(true);
}

}  // namespace Zadodir
