// The game's entry to the cloud back end.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class CloudController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
