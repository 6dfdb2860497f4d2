#include "game/core/device/VibrationController.h"

#include "engine/platform/Device.h"
#include "framework/events/EventManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"

namespace Zadodir {

void VibrationControllerState::Describe(Engine::Fields<VibrationControllerState>& f) {
    f.Base<BaseState>();
    f.Value("Enabled", &VibrationControllerState::Enabled);
}

void VibrationController::SetEnabled(bool enabled) {
    LocalState->Enabled = enabled;
    Tarvik::EventManager::Fire(Settings_VibrationChanged{enabled});
    Owner().SaveLocalOnly();
}

void VibrationController::Vibrate() const {
    if (Enabled()) Engine::Device::Current().Vibrate();
}

}  // namespace Zadodir
