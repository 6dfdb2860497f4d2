// Tells whether the device has a network, and announces changes.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Engine {
enum class Reachability;
}

namespace Zadodir {

class NetworkController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;

    bool IsAvailable() const;

    void PostInit() override;
    void Update() override;

private:
    void PlanNextCheck();

    Engine::Reachability _lastNetworkReachability{};
    // The next check, in seconds of `Clock::RealTime`.
    double _checkNetworkTime = 0;
};

}  // namespace Zadodir
