// The player's language and its texts.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class LocaleControllerState final : public BaseState {};

class LocaleController final : public StateControllerOf<LocaleControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
