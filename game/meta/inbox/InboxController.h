// The player's letters.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class InboxControllerState final : public BaseState {};
class InboxControllerLocalState final : public BaseState {};

class InboxController final : public StateControllerOf<InboxControllerState, InboxControllerLocalState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
