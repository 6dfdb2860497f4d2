// The saved progress in the running star tournament, and the player's places in earlier ones.
#pragma once

#include "game/meta/events/star_tournament/LeaderboardState.h"
#include "game/meta/events/star_tournament/StarTournamentConfig.h"
#include "game/meta/events/tournaments/BaseTournamentState.h"
#include "game/meta/events/tournaments/TournamentDivision.h"

namespace Zadodir {

// `Idle`: no short tournament runs.
NAMED_ENUM(StarTournamentStateEnum, Started = 0, Idle = 1, Active = 2, InnerTournamentReward = 3,
           EndWithReward = 4, EndNoReward = 5, Completed = 6, Invalid = -1)

using SubTournamentState = BaseTournamentState;

struct StarTournamentState final : BaseEventState<StarTournamentStateEnum> {
    bool HasIntroduced = false;
    std::shared_ptr<LeaderboardState> GlobalLeaderboardState;
    std::shared_ptr<Zadodir::SubTournamentState> SubTournamentState;
    std::vector<std::string> FinishedSubTournaments;
    int32_t TempScoreBuffer = 0;  // points won between two short tournaments, for the next one
    // Prestige points from before the event, which count in the first short tournament.
    int32_t InitialScore = 0;

    bool IsInActiveState() const;
    bool IsInScoringState() const;

    static void Describe(Engine::Fields<StarTournamentState>& f);
};

struct CompletedStarTournamentInfo {
    int32_t Place = 0;  // on the leaderboard for all players; 0: unknown
    Engine::DateTime EndTime;

    static void Describe(Engine::Fields<CompletedStarTournamentInfo>& f);
};

class StarTournamentControllerState final
    : public BaseEventControllerState<StarTournamentState, StarTournamentEventInfo> {
public:
    bool HasStartedEventOnce = false;  // the player has seen the introduction of any star tournament
    Engine::OrderedMap<std::string, CompletedStarTournamentInfo> FinishedEventInfos;

    static void Describe(Engine::Fields<StarTournamentControllerState>& f);
};

class StarTournamentControllerLocalState final : public TournamentLocalStorage {
public:
    std::shared_ptr<LeaderboardLocalStorage> LocalStorage = std::make_shared<LeaderboardLocalStorage>();

    void PostLoad() override;
    static void Describe(Engine::Fields<StarTournamentControllerLocalState>& f);
};

}  // namespace Zadodir
