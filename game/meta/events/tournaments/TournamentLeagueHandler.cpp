#include "game/meta/events/tournaments/TournamentLeagueHandler.h"

#include "engine/core/Math.h"

namespace Zadodir {

using enum LeagueMoveDirection;

// What a config lacks leaves one league.
static int32_t FromOneTo(int32_t most, int32_t number) {
    return std::clamp(number, 1, std::max(most, 1));
}

void TournamentLeagueHandler::TrySetDefaultLeagueForNewPlayer() {
    if (_state.CurrentLeague > 0) return;
    _state.CurrentLeague = _config.StartLeague;
    _state.CurrentSubLeague = 1;
}

void TournamentLeagueHandler::UpdateLeague(TournamentWrapper& tournament) {
    if (!tournament.GetOrCreateDivisionInfo()) return;
    const auto direction = static_cast<int32_t>(GetPlayerLeagueMoveDirection(tournament));
    _state.CurrentLeague = FromOneTo(_config.MaxLeague, _state.CurrentLeague + direction);
    const int32_t rank = tournament.PlayerRank();
    if (rank >= 1 && rank <= LastRankThatCounts)
        _state.CurrentSubLeague = FromOneTo(_config.MaxSubleague, _state.CurrentSubLeague);
}

LeagueMoveDirection TournamentLeagueHandler::GetPlayerLeagueMoveDirection(
    TournamentWrapper& tournament) const {
    const int32_t rank = tournament.PlayerRank();
    const BaseTournamentWrapper::Division division = tournament.GetOrCreateDivisionInfo();
    if (rank < 0 || rank > LastRankThatCounts || !division || division->Places.empty() ||
        std::ssize(division->Places) < _config.MinLeaguePlayerCount)
        return None;

    const float percent = GetRatingPercent(rank, division->Places.size());
    const auto up = static_cast<float>(_config.LeagueUpPercent),
               down = static_cast<float>(_config.LeagueDownPercent);
    const int32_t league = tournament.LeagueIndex();
    if (league < _config.MaxLeague && (percent >= up || Engine::Approximately(percent, up))) return Up;
    if (league > 1 && (percent <= down || Engine::Approximately(percent, down))) return Down;
    return None;
}

float TournamentLeagueHandler::GetRatingPercent(int32_t rank, size_t players) {
    if (rank < 1) return 50;
    const float step = 100 / static_cast<float>(players);
    return std::clamp(100 - step * static_cast<float>(rank - 1), 0.0f, 100.0f);
}

}  // namespace Zadodir
