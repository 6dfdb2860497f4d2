// The game's entry to the cloud back end.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class CloudController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // Resolves when the player is logged in, or never will be.
    Engine::Promise<> EnsureLogin();
    // As the player whom these ids name.
    void ReLogin(const std::string& /*profileId*/, const std::string& /*anonymousId*/) {}
    void UpdatePlayerInfo() {}                    // as other players see them
    std::string ProfileId() const { return {}; }  // empty while there is none
    std::string AnonymousId() const { return {}; }
};

}  // namespace Zadodir
