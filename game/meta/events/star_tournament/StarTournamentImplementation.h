// A short tournament within a star tournament: the players of a division compete for prestige points.
#pragma once

#include "game/meta/events/star_tournament/StarTournamentConfig.h"
#include "game/meta/events/tournaments/BaseTournamentImplementation.h"

namespace Zadodir {

class StarTournamentController;

// Gives `BaseTournamentImplementation` the state of one short tournament.
class SubTournamentInfoProvider final : public ITournamentEventInfoProvider, public Engine::Referable {
public:
    SubTournamentInfoProvider(StarTournamentController& owner, std::shared_ptr<BaseTournamentState> state,
                              std::shared_ptr<const SubTournamentInfo> info)
        : _owner(owner), _state(std::move(state)), _info(std::move(info)) {}

    bool IsEventActive() const override;
    bool CanEarnScores() const override;
    bool IsTimeEnded() const override;
    int32_t MinScore() const override { return 0; }
    std::shared_ptr<TournamentLocalStorage> LocalStorage() const override;
    TournamentStateEnum CurrentState() const override { return _state->CurrentState; }
    void ChangeState(TournamentStateEnum newState) override;
    void OnTournamentFinished() override;

private:
    StarTournamentController& _owner;
    std::shared_ptr<BaseTournamentState> _state;
    std::shared_ptr<const SubTournamentInfo> _info;
};

class StarTournamentImplementation final : public BaseTournamentImplementation {
public:
    StarTournamentImplementation(StarTournamentController& owner, float postScoreCooldown,
                                 float receiveScoreCooldown, float updateInterval, bool enableDebug);

    const char* TournamentType() const override;
    bool HasUnrewardedProgress() const override { return CanClaimIndividualReward(); }
    void OnLevelWon(const LevelId& level) override;
    Rewards GetFinalRewards() const override;
    Rewards GetIndividualRewardForRank(int32_t rank) const override;
    std::string GetDivisionIdString() const override { return "ST_League1"; }

protected:
    void CreateEventState(const BaseEventInfo& eventInfo) override;
    Tournament CreateWrapper() override;
    void EventFinishActions() override {}
    void LogFinalReward() const override;

private:
    StarTournamentController& _owner;
};

}  // namespace Zadodir
