// The player's wallet.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class CurrencyControllerState final : public BaseState {};

// Adds nothing to its base class but the inherited constructors and a state type of its own.
class CurrencyController final : public StateControllerOf<CurrencyControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
