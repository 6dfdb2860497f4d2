#include "game/room/tasks/TasksController.h"

#include "framework/events/EventManager.h"
#include "game/core/state/GameState.h"
#include "game/events/RoomEvents.h"
#include "game/publisher/PublisherStatistics.h"

namespace Zadodir {

int32_t TasksController::GetTaskPoints(const std::string& restaurantName) const {
    const auto* state = State->RestaurantStatesByName.Find(restaurantName);
    return state ? (*state)->TaskPoints : 0;
}

void TasksController::AddTaskPoints(const std::string& restaurantName, int32_t points) {
    TasksRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state) return;
    const int32_t before = state->TaskPoints;
    state->TaskPoints += points;
    TokenChange{.Token = TokenChange::Token::TaskPoints,
                .Before = before,
                .Change = points,
                .After = state->TaskPoints,
                .IsGain = true,
                .Reason = "get_level"}
        .Send();
    Tarvik::EventManager::Fire(TaskPointsChanged{state->TaskPoints});
    Owner().Save(true);
}

}  // namespace Zadodir
