// The tasks that turn stars into a nicer restaurant.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct TasksRestaurantState {
    int32_t TaskPoints = 0;  // the player's stars there

    static void Describe(Engine::Fields<TasksRestaurantState>& f) {
        f.Value("TaskPoints", &TasksRestaurantState::TaskPoints);
    }
};
class TasksControllerState final : public RestaurantDependentState<TasksRestaurantState> {};

class TasksController final : public StateControllerOf<TasksControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    std::vector<std::string> GetCompletedTasks(const std::string& /*restaurantName*/) const { return {}; }

    // Stars pay for tasks. Adding some saves at once and announces the new count.
    int32_t GetTaskPoints(const std::string& restaurantName) const;
    void AddTaskPoints(const std::string& restaurantName, int32_t points);
};

}  // namespace Zadodir
