/*
 * Keeps the players of a division in two containers that share their objects: a map to find a
 * player by id and a list in rank order. `Add` fills both, so a change made through one is seen in
 * the other. Loading breaks this sharing, and `PostLoad` restores it for each stored division.
 */
#include "game/meta/events/tournaments/TournamentDivision.h"

namespace Zadodir {

TournamentDivision::Player TournamentDivision::Find(const std::string& playerId) const {
    const Player* found = Players.Find(playerId);
    return found ? *found : nullptr;
}

bool TournamentDivision::Add(PlayerInfo player) {
    if (Players.Contains(player.BrainCloudId)) return false;
    Places.push_back(std::make_shared<PlayerInfo>(std::move(player)));
    // Reads the id from the stored object, because `player` has been moved from.
    Players.Set(Places.back()->BrainCloudId, Places.back());
    return true;
}

// Rebuilds both containers from `Places` alone, so a player found only in `Players` is dropped.
// Null entries are skipped, and of two with the same id the first stays.
void TournamentDivision::Relink() {
    const std::vector<Player> read = std::exchange(Places, {});
    Players.clear();
    for (const Player& player : read)
        if (player) Add(std::move(*player));
}

void TournamentDivision::Describe(Engine::Fields<TournamentDivision>& f) {
    f.Value("DivisionId", &TournamentDivision::DivisionId);
    f.Value("UpdateTime", &TournamentDivision::UpdateTime);
    f.Value("Players", &TournamentDivision::Players);
    f.List("Places", &TournamentDivision::Places);
}

std::shared_ptr<TournamentDivision> TournamentLocalStorage::GetDivisionInfo(
    const std::string& divisionId) const {
    const std::shared_ptr<TournamentDivision>* found = Divisions.Find(divisionId);
    return found ? *found : nullptr;
}

void TournamentLocalStorage::PostLoad() {
    BaseState::PostLoad();
    for (auto& [id, division] : Divisions) {
        if (!division) division = std::make_shared<TournamentDivision>();
        // The map's key decides the id, whatever was loaded in the field.
        division->DivisionId = id;
        division->Relink();
    }
}

void TournamentLocalStorage::Describe(Engine::Fields<TournamentLocalStorage>& f) {
    f.Base<BaseState>();
    f.Value("Divisions", &TournamentLocalStorage::Divisions);
}

}  // namespace Zadodir
