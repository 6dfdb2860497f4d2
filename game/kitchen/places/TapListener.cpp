#include "game/kitchen/places/TapListener.h"

#include "engine/time/Clock.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

void TapListener::Describe(Engine::Fields<TapListener>& f) {
    f.Value("multi_taps", &TapListener::HandleMultiTaps);
}

void TapListener::Init(KitchenStarter&) {
    _tapsForThrowingAway = GameState::Instance().Get<TripleTapController>().TapsForThrowingAway();
    Tarvik::EventManager::Subscribe<LevelFinished>(this, &TapListener::OnLevelFinished);
    Tarvik::EventManager::Subscribe<Kitchen_TapInVain>(this, &TapListener::OnTapInVain);
}

void TapListener::PointerPressed(const Engine::Pointer&) {
    TweenHelper::ReplaceSequence(this, _press);
    const Engine::Vec3 scale = Owner().LocalScale();
    _press.Append(Engine::PunchScale(&Owner(), {scale.X * -0.05f, scale.Y * -0.05f}, 0.2f, {.Swings = 1}));
    _motion.Hold(_press);
}

void TapListener::PointerReleased(const Engine::Pointer&) {
    const double tapTime = Engine::Clock::Current().RealTime();
    Engine::Ref<TapListener> self = this;
    _answering = this;
    OnTap.Fire();
    _answering = {};
    if (!self) return;
    if (!HandleMultiTaps) return;
    const bool isQuick = _isCharred || tapTime - _lastTapTime < MaxDurationBetweenTaps;
    _lastTapTime = Engine::Clock::Current().RealTime();
    _quickTaps = isQuick ? _quickTaps + 1 : 1;
    if (_quickTaps < _tapsForThrowingAway) return;
    _quickTaps = 0;
    OnTryToThrowAway.Fire();
}

// Taps before a change of `isCharred` don't count towards throwing food away.
void TapListener::SetCharred(bool isCharred) {
    if (std::exchange(_isCharred, isCharred) != isCharred) _quickTaps = 0;
}

// Kitchen_TapInVain is fired while a tap is being answered, so _answering tells whose tap was refused.
void TapListener::OnTapInVain() {
    if (_answering.Get() != this || _shake.IsPlaying()) return;
    TweenHelper::ReplaceSequence(this, _shake);
    _shake.Append(Engine::PunchMove(&Owner(), {32, 0}, 0.3f, {.Swings = 4}));
    _motion.Hold(_shake);
}

}  // namespace Zadodir
