/*
 * Switches objects off and on again with the pause, or off after a countdown. GoneDuringPause
 * relies on its subscriptions while its own object is inactive, since the event that ends the
 * pause has to show it again.
 */
#include "game/kitchen/hud/GoneDuringPause.h"

#include "engine/object/Object.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/core/time/PauseController.h"
#include "game/messages/KitchenEvents.h"

namespace Zadodir {

void GoneDuringPause::Started() {
    Tarvik::EventManager::Subscribe<OnPauseChanged>(this, &GoneDuringPause::OnPause);
    if (auto pause = PauseController::Instance())
        pause->OnCleared.Subscribe(this, &GoneDuringPause::OnCleared);
}

void GoneDuringPause::OnPause(const OnPauseChanged& e) {
    Owner().SetActive(!e.IsPaused);
}
void GoneDuringPause::OnCleared() {
    Owner().SetActive(true);
}

void GoneOnceRead::Describe(Engine::Fields<GoneOnceRead>& f) {
    f.Value("seconds", &GoneOnceRead::Seconds);
}

void GoneOnceRead::Step() {
    // Enabled refills `_left`, so the object gets its full time whenever it is shown again.
    _left -= Engine::Clock::Current().Delta();
    if (_left <= 0) Owner().SetActive(false);
}

}  // namespace Zadodir
