// The definitions that most features share.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class DefsController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
