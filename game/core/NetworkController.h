// Knows whether there is a way to the internet, and announces when that changes.
#pragma once

#include "game/core/BaseStateController.h"

namespace Engine {
enum class Reachability;
}

namespace Zadodir {

class NetworkController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;

    bool IsAvailable() const;  // at this very moment

    void PostInit() override;
    void Update() override;

private:
    void PlanNextCheck();

    Engine::Reachability _lastNetworkReachability{};
    double _checkNetworkTime =
        0;  // in real seconds since the start, so that setting the clock changes nothing
};

}  // namespace Zadodir
