// The interface through which `BaseTournamentImplementation` reads and changes the state of its tournament.
#pragma once

#include <memory>

#include "game/meta/events/tournaments/TournamentStateEnum.h"

namespace Zadodir {

class TournamentLocalStorage;

class ITournamentEventInfoProvider {
public:
    virtual ~ITournamentEventInfoProvider() = default;

    virtual bool IsEventActive() const = 0;
    virtual bool CanEarnScores() const = 0;
    virtual bool IsTimeEnded() const = 0;
    virtual int32_t MinScore() const = 0;  // the score needed to take part
    virtual std::shared_ptr<TournamentLocalStorage> LocalStorage() const = 0;
    virtual TournamentStateEnum CurrentState() const = 0;
    virtual void ChangeState(TournamentStateEnum newState) = 0;
    // Called when the tournament has ended and must be removed.
    virtual void OnTournamentFinished() = 0;
};

}  // namespace Zadodir
