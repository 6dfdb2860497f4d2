// The players among whom somebody competes, as this device saw them last.
#pragma once

#include "engine/core/DateTime.h"
#include "game/core/state/BaseState.h"
#include "game/meta/events/tournaments/PlayerInfo.h"

namespace Zadodir {

struct TournamentDivision {
    using Player = std::shared_ptr<PlayerInfo>;

    std::string DivisionId;
    Engine::DateTime UpdateTime;  // when the scores came; the first moment of all until then
    Engine::OrderedMap<std::string, Player> Players;  // by their ids
    std::vector<Player> Places;                       // the same, by rank

    Player Find(const std::string& playerId) const;  // or none
    bool Add(PlayerInfo player);                     // as the last; false for who is there already
    // The document holds each row twice. Afterwards both are one again, and what names nobody is gone.
    void Relink();

    static void Describe(Engine::Fields<TournamentDivision>& f);
};

// What the two kinds of tournament keep on the device alone.
class TournamentLocalStorage : public BaseState {
public:
    Engine::OrderedMap<std::string, std::shared_ptr<TournamentDivision>> Divisions;

    std::shared_ptr<TournamentDivision> GetDivisionInfo(const std::string& divisionId) const;  // or none
    void TryClearDivisionData(const std::string& divisionId) { Divisions.Erase(divisionId); }

    void PostLoad() override;
    static void Describe(Engine::Fields<TournamentLocalStorage>& f);
};

}  // namespace Zadodir
