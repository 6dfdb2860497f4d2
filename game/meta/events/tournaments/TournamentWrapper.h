// Adds the player's league to `BaseTournamentWrapper`, for the league tournament.
#pragma once

#include "game/meta/events/tournaments/BaseTournamentWrapper.h"
#include "game/meta/events/tournaments/TournamentsConfig.h"
#include "game/meta/events/tournaments/TournamentsControllerState.h"

namespace Zadodir {

class TournamentWrapper : public BaseTournamentWrapper {
public:
    TournamentWrapper(std::shared_ptr<TournamentState> state, std::shared_ptr<const TournamentEventInfo> info,
                      std::shared_ptr<TournamentLocalStorage> localState)
        : BaseTournamentWrapper(std::move(state), std::move(info), std::move(localState)) {}

    TournamentState& LeagueState() const { return static_cast<TournamentState&>(*State); }
    const TournamentEventInfo& EventInfo() const { return static_cast<const TournamentEventInfo&>(*Info); }
    int32_t LeagueIndex() const { return LeagueState().LeagueIndex; }
    int32_t SubLeagueIndex() const { return LeagueState().SubLeagueIndex; }
    int32_t MinScore() const override { return EventInfo().MinScore; }
};

// Used without a cloud: the player competes with five made-up players.
class DebugTournamentWrapper final : public TournamentWrapper {
public:
    DebugTournamentWrapper(std::shared_ptr<TournamentState> state,
                           std::shared_ptr<const TournamentEventInfo> info,
                           std::shared_ptr<TournamentLocalStorage> localState);

    std::string FakeDivisionId() const { return "fake_" + Info->Id; }
    Division GetOrCreateDivisionInfo() override;
    void ForgetDivision() override { LocalState->TryClearDivisionData(FakeDivisionId()); }
    void Cheat_GenerateFakeCompetitor();  // adds a player slightly better than the best one

private:
    static void PseudoUpdateDivision(TournamentDivision& division);
    Division GenerateFakeDivision() const;
    static PlayerInfo GenerateFakeCompetitor(int32_t index, int32_t score);
};

}  // namespace Zadodir
