// The tasks that turn stars into a nicer restaurant.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct TasksRestaurantState {
    static void Describe(Engine::Fields<TasksRestaurantState>&) {}
};
class TasksControllerState final : public RestaurantDependentState<TasksRestaurantState> {};

class TasksController final : public StateControllerOf<TasksControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    std::vector<std::string> GetCompletedTasks(const std::string& /*restaurantName*/) const { return {}; }
    int32_t GetTaskPoints(const std::string& /*restaurantName*/) const { return 0; }
};

}  // namespace Zadodir
