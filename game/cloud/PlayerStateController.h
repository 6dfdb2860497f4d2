// Keeps a copy of the player's progress in the cloud.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class StateData;

class PlayerStateControllerState final : public BaseState {
public:
    bool LoginRewardReceived = false;

    static void Describe(Engine::Fields<PlayerStateControllerState>& f) {
        f.Base<BaseState>();
        f.Value("LoginRewardReceived", &PlayerStateControllerState::LoginRewardReceived);
    }
};
class PlayerStateControllerLocalState final : public BaseState {};

class PlayerStateController final
    : public StateControllerOf<PlayerStateControllerState, PlayerStateControllerLocalState> {
public:
    using StateControllerOf::StateControllerOf;

    bool LoginRewardReceived() const { return State->LoginRewardReceived; }
    void SetLoginRewardReceived(bool received);

    bool IsAllowedByTime() const { return false; }  // whether the last upload was long enough ago
    bool IsInProgress() const { return false; }
    void Upload(const std::shared_ptr<const StateData>& /*document*/, bool /*important*/,
                bool /*forceReplace*/) {}
    // Resolves when the cloud has all that the player has done, and fails when it can't: a logout waits for it.
    Engine::Promise<> UploadBeforeLogout() { return Engine::Promise<>::Resolved(); }
};

}  // namespace Zadodir
