// Turns touches of its object, such as a place, a box or a guest, into taps, and quick taps into throwing
// away. A refused tap shakes the object, and is answered after all if ready food comes there a moment later.
#pragma once

#include "engine/input/Pointer.h"
#include "framework/events/EventBus.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/KitchenStarter.h"

namespace Zadodir {

struct OnPauseChanged;

class TapListener final : public BaseKitchenComponent,
                          public Engine::TakesPresses,
                          public Engine::TakesReleases {
public:
    static constexpr double MaxDurationBetweenTaps = 0.3;
    // A refused tap is answered after all if ready food comes within so many seconds.
    static constexpr double TooEarly = 0.35;

    bool HandleMultiTaps = false;

    Tarvik::EventBus<> OnTap;  // fired for each tap, also for those that throw food away
    Tarvik::EventBus<> OnTryToThrowAway;

    // Taps that throw away burnt food needn't be quick.
    void SetCharred(bool isCharred);

    // The listener whose tap is being answered now; absent at all other times.
    static Engine::Ref<TapListener> Answering() { return _answering; }

    // ---- Taps shortly before there is food
    void AwaitFood() { ++_earlyTaps; }
    void ForgetEarlyTaps() { _earlyTaps = 0; }
    bool IsRefused() const { return _isRefused; }  // the last tap was refused
    // True if a tap of the last moments waits for food. False while a later tap is answered, as that tap
    // brings the food.
    bool HasEarlyTap() const;
    void AnswerEarlyTap();  // answers one of the waiting taps

    void PointerPressed(const Engine::Pointer& pointer) override;
    void PointerReleased(const Engine::Pointer& pointer) override;

    static void Describe(Engine::Fields<TapListener>& f);
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    void OnLevelFinished() { SetEnabled(false); }
    void OnPause(const OnPauseChanged&) { ForgetEarlyTaps(); }
    void OnTapInVain();
    void Answer();

    static inline Engine::Ref<TapListener> _answering;
    Engine::Sequence _press, _shake;
    KitchenMotion _motion;
    double _tapTime = 0;
    int _earlyTaps = 0;
    bool _isRefused = false;
    double _lastTapTime = -MaxDurationBetweenTaps;
    int _quickTaps = 0;
    bool _isCharred = false;
    int _tapsForThrowingAway = 2;
};

}  // namespace Zadodir
