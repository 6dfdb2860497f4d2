// The tasks and rewards of a restaurant's room. There is one file for each restaurant.
#pragma once

#include "framework/configs/IConfig.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/core/version/VersionConfig.h"
#include "game/room/RoomTypes.h"

namespace Zadodir {

class RewardItem;

struct TaskRequirement {
    std::string Name = "None";

    static void Describe(Engine::Fields<TaskRequirement>& f);
};

struct TaskInfo {
    std::string Name = "None";
    std::string Info = "None";  // the improvement that the task sets up
    int32_t Price = 0;          // in stars
    TaskType Type = TaskType::None;
    std::string TaskIcon;
    std::vector<TaskRequirement> Requirements;

    bool Equals(const std::string& name) const { return Name == name; }
    static void Describe(Engine::Fields<TaskInfo>& f);
};

struct TaskRewardInfo {
    static constexpr int32_t NotByTasks = -1;

    std::string RewardName;
    int32_t CountCompletedTasks = NotByTasks;
    std::vector<RewardItemInfo> RewardInfos;

    std::vector<std::shared_ptr<RewardItem>> RewardItems() const;
    static void Describe(Engine::Fields<TaskRewardInfo>& f);
};

struct TasksConfig final : Tarvik::Config<TasksConfig> {
    VersionInfo Version;
    std::vector<TaskInfo> TasksInfo;
    std::vector<TaskRewardInfo> TaskRewards;

    static void Describe(Engine::Fields<TasksConfig>& f);
    void OnAfterParsing();
};

}  // namespace Zadodir
