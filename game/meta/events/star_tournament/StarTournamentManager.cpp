#include "game/meta/events/star_tournament/StarTournamentManager.h"

#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"

namespace Zadodir {

bool StarTournamentManager::IsTargetRestaurant() const {
    const auto level = GameState::TryGetManager<BaseLevelManager>();
    return level && IsTargetRestaurant(level->CurrentLevelId.RestaurantName());
}

bool StarTournamentManager::IsTargetRestaurant(const std::string& restaurantName) const {
    return !restaurantName.empty() && restaurantName == GetCurrentTargetRestaurantName();
}

}  // namespace Zadodir
