// The subscribers event that runs, as the windows of a scene see it: so many won levels lead from step to step.
#pragma once

#include "framework/utils/TimeDelta.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class SubscribersEventManager : public BaseManager {
public:
    SubscribersEventManager() { Name = "SubscribersEventManager"; }

    virtual bool IsEventActive() const { return false; }
    virtual Tarvik::TimeDelta RemainingTime() const { return {}; }
    virtual int32_t EventProgress() const { return 0; }
    virtual int32_t MaxProgress() const { return 0; }
    virtual int32_t CurrentStep() const { return 0; }
    virtual int32_t RewardToShowIndex() const { return 0; }                  // the step that is shown
    virtual int32_t GetProgressAtStep(int32_t /*step*/) const { return 0; }  // beyond that step
    virtual int32_t GetWinsBetweenSteps(int32_t /*from*/, int32_t /*to*/) const { return 0; }
};

}  // namespace Zadodir
