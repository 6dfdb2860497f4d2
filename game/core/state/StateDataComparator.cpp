#include "game/core/state/StateDataComparator.h"

#include "game/core/player/ProgressController.h"
#include "game/core/state/StateData.h"

namespace Zadodir {

static int32_t FinishedLevels(const StateData* copy) {
    const std::shared_ptr<BaseState>* record = copy ? copy->ControllerStates.Find("progress") : nullptr;
    const auto progress = record ? std::dynamic_pointer_cast<ProgressControllerState>(*record) : nullptr;
    return progress ? progress->FinishedLevelsCount() : -1;
}

bool StateDataComparator::HasMoreLevels(const StateData& copy, const StateData* than) {
    return FinishedLevels(&copy) > FinishedLevels(than);
}

}  // namespace Zadodir
