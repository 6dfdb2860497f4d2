// Knows the game's bundles and what is in them.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class BundleController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
