#include "game/room/tasks/TasksConfig.h"

#include "framework/logger/Log.h"
#include "game/core/state/GameState.h"
#include "game/meta/rewards/RewardsController.h"

namespace Zadodir {

using Engine::Fields;

void TaskRequirement::Describe(Fields<TaskRequirement>& f) {
    f.Value("name", &TaskRequirement::Name).Custom({"TaskName"});
}

void TaskInfo::Describe(Fields<TaskInfo>& f) {
    f.Value("name", &TaskInfo::Name);
    f.Value("info", &TaskInfo::Info);
    f.Value("price", &TaskInfo::Price).KeepDefault();
    f.Value("type", &TaskInfo::Type);
    f.Value("task_icon", &TaskInfo::TaskIcon);
    f.List("requirement", &TaskInfo::Requirements);
}

void TaskRewardInfo::Describe(Fields<TaskRewardInfo>& f) {
    f.Value("reward_name", &TaskRewardInfo::RewardName);
    f.Value("count_completed_tasks", &TaskRewardInfo::CountCompletedTasks);
    f.List("reward", &TaskRewardInfo::RewardInfos);
}

std::vector<std::shared_ptr<RewardItem>> TaskRewardInfo::RewardItems() const {
    return GameState::Instance().Get<RewardsController>().ConvertRewardInfosToRewardItems(
        RewardInfos, "room_task", DifficultyGrade::Normal);
}

void TasksConfig::Describe(Fields<TasksConfig>& f) {
    f.Element("root");
    f.Value("version", &TasksConfig::Version);
    f.List("task", &TasksConfig::TasksInfo).Parent("tasks");
    f.List("task_reward", &TasksConfig::TaskRewards).Parent("task_rewards");
}

void TasksConfig::OnAfterParsing() {
    for (const TaskRewardInfo& reward : TaskRewards)
        if (reward.RewardName.empty())
            Tarvik::Log::TraceErrorFormat(
                Tarvik::LogTag::Configs,
                "The reward for {0} tasks has no reward_name, so nobody can ever get it",
                reward.CountCompletedTasks);
}

}  // namespace Zadodir
