#include "game/kitchen/places/TapListener.h"

#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/events/LevelEvents.h"
#include "game/kitchen/level/TripleTapController.h"

namespace Zadodir {

void TapListener::Describe(Engine::Fields<TapListener>& f) {
    f.Value("multiTaps", &TapListener::HandleMultiTaps);
}

void TapListener::Init(KitchenStarter&) {
    _tapsForThrowingAway = GameState::Instance().Get<TripleTapController>().TapsForThrowingAway();
    Tarvik::EventManager::Subscribe<LevelFinished>(this, &TapListener::OnLevelFinished);
}

void TapListener::PointerReleased(const Engine::Pointer&) {
    if (!HandleMultiTaps) return OnTap.Fire();
    // Real time: a slow frame doesn't make taps slower.
    const double tapTime = Engine::Clock::Current().RealTime();
    Engine::Ref<TapListener> self = this;
    OnTap.Fire();
    if (!self) return;
    const bool isQuick = tapTime - _lastTapTime < MaxDurationBetweenTaps;
    _lastTapTime = Engine::Clock::Current().RealTime();
    _quickTaps = isQuick ? _quickTaps + 1 : 1;
    if (_quickTaps < _tapsForThrowingAway) return;
    _quickTaps = 0;
    OnTryToThrowAway.Fire();
}

}  // namespace Zadodir
