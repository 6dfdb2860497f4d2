// A tournament's owner, as the tournament itself sees it.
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
    virtual int32_t MinScore() const = 0;  // from here on the player takes part
    virtual std::shared_ptr<TournamentLocalStorage> LocalStorage() const = 0;
    virtual TournamentStateEnum CurrentState() const = 0;        // Invalid when there is none
    virtual void ChangeState(TournamentStateEnum newState) = 0;  // is saved and announced
    virtual void OnTournamentFinished() = 0;                     // it has ended, and is to go
};

}  // namespace Zadodir
