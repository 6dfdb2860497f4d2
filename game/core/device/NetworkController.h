// Knows whether the device can reach the internet, and announces changes.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Engine {
enum class Reachability;
}

namespace Zadodir {

class NetworkController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;

    bool IsAvailable() const;  // asks the device at this moment

    void PostInit() override;
    void Update() override;

private:
    void PlanNextCheck();

    Engine::Reachability _lastNetworkReachability{};
    // When the network is checked next, in real seconds since the start.
    double _checkNetworkTime = 0;
};

}  // namespace Zadodir
