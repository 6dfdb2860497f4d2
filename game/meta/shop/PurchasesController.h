// The shop's products, and what the player has bought.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class PurchasesControllerState final : public BaseState {
public:
    float TotalMoneySpent() const { return 0; }
};

class PurchasesController final : public StateControllerOf<PurchasesControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    bool IsPayer() const { return false; }
    float TotalMoneySpent() const { return State->TotalMoneySpent(); }
};

}  // namespace Zadodir
