// The players of a division, as this device has loaded them last.
#pragma once

#include "engine/core/DateTime.h"
#include "game/core/state/BaseState.h"
#include "game/meta/events/tournaments/PlayerInfo.h"

namespace Zadodir {

struct TournamentDivision {
    using Player = std::shared_ptr<PlayerInfo>;

    std::string DivisionId;
    Engine::DateTime UpdateTime;  // when the scores were requested
    Engine::OrderedMap<std::string, Player> Players;
    std::vector<Player> Places;  // ordered by rank

    Player Find(const std::string& playerId) const;
    // Adds the player at the end of `Places`. Returns false if the player is in the division already.
    bool Add(PlayerInfo player);
    // Call this after loading: makes `Players` and `Places` share their objects again.
    void Relink();

    static void Describe(Engine::Fields<TournamentDivision>& f);
};

// Tournament data that is saved on the device only.
class TournamentLocalStorage : public BaseState {
public:
    Engine::OrderedMap<std::string, std::shared_ptr<TournamentDivision>> Divisions;

    std::shared_ptr<TournamentDivision> GetDivisionInfo(const std::string& divisionId) const;
    void TryClearDivisionData(const std::string& divisionId) { Divisions.Erase(divisionId); }

    void PostLoad() override;
    static void Describe(Engine::Fields<TournamentLocalStorage>& f);
};

}  // namespace Zadodir
