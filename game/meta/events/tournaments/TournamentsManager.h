// The league tournament that runs, as the windows of a scene see it.
#pragma once

#include "engine/time/Promise.h"
#include "framework/events/EventBus.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/events/tournaments/TournamentTarget.h"

namespace Engine {
class Sprite;
}

namespace Zadodir {

class TournamentsManager : public BaseManager {
public:
    using Icon = std::shared_ptr<const Engine::Sprite>;

    Tarvik::EventBus<> OnRatingUpdated;

    TournamentsManager() { Name = "TournamentsManager"; }

    virtual bool HasActiveEventInState() const { return false; }  // though nobody may know how it stands
    virtual bool IsEventActive() const { return false; }
    virtual bool IsContentReady() const { return false; }
    virtual Zadodir::TournamentTarget TournamentTarget() const { return Zadodir::TournamentTarget::Unknown; }
    virtual bool CanEarnScores() const { return false; }  // levels count for it now
    virtual int32_t PlayerLocalScore() const { return 0; }
    virtual int32_t MinScore() const { return 0; }  // from here on the player takes part
    virtual Engine::Promise<Icon> GetTargetIcon() { return {}; }
};

}  // namespace Zadodir
