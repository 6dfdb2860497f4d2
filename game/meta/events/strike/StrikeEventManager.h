// The strike event that runs, as the windows of a scene see it: levels won without a loss between them.
#pragma once

#include "framework/utils/TimeDelta.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class StrikeEventManager : public BaseManager {
public:
    StrikeEventManager() { Name = "StrikeEventManager"; }

    virtual bool IsEventActive() const { return false; }
    virtual bool CanStartEvent() const { return false; }
    virtual bool IsContentReady() const { return false; }
    // Its own scene.
    virtual bool CanOpenEventScene() const { return false; }
    virtual bool TryOpenEventScene() { return false; }
    virtual Tarvik::TimeDelta RemainingTime() const { return {}; }
    virtual int32_t Progress() const { return 0; }  // levels won in a row
};

}  // namespace Zadodir
