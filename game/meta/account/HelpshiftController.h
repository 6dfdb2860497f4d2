// Sends the player's questions to the support.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class HelpshiftController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    bool IsActive() const { return false; }  // whether there are any pages
    void ShowFaq() {}
    void ShowConversation() {}
};

}  // namespace Zadodir
