#include "game/meta/events/tournaments/TournamentTargetHandler.h"

#include "game/core/player/PrestigeLevelController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/LevelController.h"

namespace Zadodir {

template <int32_t LevelOutcome::*Count>
static int32_t CountOfLevel() {
    return GameState::Instance().Get<LevelController>().Outcome().*Count;
}

static int32_t PrestigePoints() {
    const LevelOutcome level = GameState::Instance().Get<LevelController>().Outcome();
    return level.Level.IsPrestigeLevel()
               ? GameState::Instance().Get<PrestigeLevelController>().ConvertServedDishesToScore(level.Level,
                                                                                                 level.Dishes)
               : 0;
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
        {Dishes, "events_tournaments_dishes", Always, CountOfLevel<&LevelOutcome::Dishes>},
        {Levels, "", Always, [] { return 1; }},
        {Visitors, "events_tournaments_visitors", Always, CountOfLevel<&LevelOutcome::Visitors>},
        {Combo, "", Always, CountOfLevel<&LevelOutcome::ComboMoney>},
        {Prestige, "", AfterAnyEpisode, PrestigePoints},
        {Unknown, "", [](const GameState&) { return false; }, [] { return 0; }},
    };
    for (const TournamentTargetHandler& handler : handlers)
        if (handler.Target == target) return handler;
    return *std::rbegin(handlers);
}

}  // namespace Zadodir
