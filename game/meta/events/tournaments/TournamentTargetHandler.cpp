#include "game/meta/events/tournaments/TournamentTargetHandler.h"

#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelProcessManager.h"

namespace Zadodir {

template <int32_t (LevelProcessManager::*Count)() const>
static int32_t CountOfLevel() {
    const Engine::Ref<LevelProcessManager> level = LevelProcessManager::Instance();
    return level ? (*level.*Count)() : 0;
}

static int32_t PrestigePoints() {
    const auto level = LevelProcessManager::Instance();
    const auto prestige = PrestigeKitchenLevelManager::Instance();
    return level && prestige ? prestige->ConvertDishesToScore(level->ServedDishesCount()) : 0;
}

static bool Always(const GameState&) {
    return true;
}
static bool AfterAnyEpisode(const GameState& game) {
    return game.Get<ProgressController>().IsCompletedAnyEpisode();
}

const TournamentTargetHandler& TournamentTargetHandler::Of(TournamentTarget target) {
    using enum TournamentTarget;
    static const TournamentTargetHandler handlers[] = {
        {Dishes, "events_tournaments_dishes", Always, CountOfLevel<&LevelProcessManager::ServedDishesCount>},
        {Levels, "", Always, [] { return 1; }},
        {Visitors, "events_tournaments_visitors", Always,
         CountOfLevel<&LevelProcessManager::ServedVisitorsCount>},
        {Combo, "", Always, CountOfLevel<&LevelProcessManager::TotalComboMoney>},
        {Prestige, "", AfterAnyEpisode, PrestigePoints},
        {Unknown, "", [](const GameState&) { return false; }, [] { return 0; }},
    };
    for (const TournamentTargetHandler& handler : handlers)
        if (handler.Target == target) return handler;
    return *std::rbegin(handlers);
}

}  // namespace Zadodir
