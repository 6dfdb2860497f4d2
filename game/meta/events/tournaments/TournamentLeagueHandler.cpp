/*
 * Moves the player between leagues by turning a final rank into a percentage and comparing it with
 * the configured limits. The results go into the controller state passed to the constructor; the
 * handler holds only references, so a temporary one is enough for a call.
 */
#include "game/meta/events/tournaments/TournamentLeagueHandler.h"

#include "engine/core/Math.h"

namespace Zadodir {

using enum LeagueMoveDirection;

// Clamps `number` to 1 … `most`, or to 1 if `most` is less than 1.
static int32_t FromOneTo(int32_t most, int32_t number) {
    return std::clamp(number, 1, std::max(most, 1));
}

void TournamentLeagueHandler::TrySetDefaultLeagueForNewPlayer() {
    if (_state.CurrentLeague > 0) return;
    _state.CurrentLeague = _config.StartLeague;
    _state.CurrentSubLeague = 1;
}

void TournamentLeagueHandler::UpdateLeague(TournamentWrapper& tournament) {
    const BaseTournamentWrapper::Division division = tournament.GetOrCreateDivisionInfo();
    if (!division) return;
    const bool isKnown = !division->Places.empty();  // false if the players aren't loaded
    // If the list isn't loaded, the count saved with the tournament takes its place.
    const size_t players =
        isKnown ? division->Places.size() : static_cast<size_t>(tournament.LeagueState().Competitors);
    const int32_t rank = tournament.PlayerRank();
    const LeagueMoveDirection direction =
        GetPlayerLeagueMoveDirection(tournament.LeagueIndex(), rank, players);
    // The direction's value is -1, 0 or 1, so adding it moves the player by one league at most
    // before clamping.
    _state.CurrentLeague =
        FromOneTo(_config.MaxLeague, _state.CurrentLeague + static_cast<int32_t>(direction));
    if (rank >= 1 && rank <= LastRankThatCounts)
        _state.CurrentSubLeague = FromOneTo(_config.MaxSubleague, _state.CurrentSubLeague);
}

LeagueMoveDirection TournamentLeagueHandler::GetPlayerLeagueMoveDirection(int32_t league, int32_t rank,
                                                                          size_t players) const {
    // Rank 0 passes this check and is rated as 50 percent.
    if (rank < 0 || rank > LastRankThatCounts || players == 0 ||
        static_cast<int64_t>(players) < _config.MinLeaguePlayerCount)
        return None;
    const float percent = GetRatingPercent(rank, players);
    const auto up = static_cast<float>(_config.LeagueUpPercent),
               down = static_cast<float>(_config.LeagueDownPercent);
    // Tested before `Down`, so promotion wins if the limits overlap. `Approximately` lets a
    // percentage on the limit count despite rounding.
    if (league < _config.MaxLeague && (percent >= up || Engine::Approximately(percent, up))) return Up;
    if (league > 1 && (percent <= down || Engine::Approximately(percent, down))) return Down;
    return None;
}

// `players` must not be 0. With 20 players a step is 5: rank 1 gives 100, rank 5 gives 80 and rank
// 20 gives 5. A rank beyond the count would fall below 0 and is clamped.
float TournamentLeagueHandler::GetRatingPercent(int32_t rank, size_t players) {
    if (rank < 1) return 50;
    const float step = 100 / static_cast<float>(players);
    return std::clamp(100 - step * static_cast<float>(rank - 1), 0.0f, 100.0f);
}

}  // namespace Zadodir
