// Knows the game's scenes and what each of them needs.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class SceneController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
