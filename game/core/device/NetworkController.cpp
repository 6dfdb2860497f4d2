#include "game/core/device/NetworkController.h"

#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"

namespace Zadodir {

bool NetworkController::IsAvailable() const {
    return Engine::Device::Current().IsOnline();
}

void NetworkController::PostInit() {
    BaseStateController::PostInit();
    _lastNetworkReachability = Engine::Device::Current().GetReachability();
    PlanNextCheck();
}

void NetworkController::Update() {
    BaseStateController::Update();
    if (Engine::Clock::Current().RealTime() < _checkNetworkTime) return;
    PlanNextCheck();
    Engine::Reachability present = Engine::Device::Current().GetReachability();
    if (present == _lastNetworkReachability) return;
    _lastNetworkReachability = present;
    Tarvik::EventManager::Fire(NetworkReachabilityChanged{present});
}

void NetworkController::PlanNextCheck() {
    _checkNetworkTime = Engine::Clock::Current().RealTime() +
                        Owner().Get<DefsController>().CommonInfo().NetworkCheckInterval.Sec();
}

}  // namespace Zadodir
