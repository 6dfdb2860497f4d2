// Turns touches of a place, a row of places or a box into taps, and several quick ones into throwing away. A tap that
// finds nothing to do makes it shake a little, and still counts if food comes there a moment later.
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
    static constexpr double TooEarly = 0.35;  // so many seconds before there is food

    bool HandleMultiTaps = false;

    Tarvik::EventBus<> OnTap;  // every tap, also one of those that throw away
    Tarvik::EventBus<> OnTryToThrowAway;

    // Charcoal: nobody can mean anything but the bin, at whatever pace.
    void SetCharred(bool isCharred);

    // Whose tap is being answered right now; mostly nobody's.
    static Engine::Ref<TapListener> Answering() { return _answering; }

    // ---- Taps just before there is food
    void AwaitFood() { ++_earlyTaps; }
    void ForgetEarlyTaps() { _earlyTaps = 0; }
    bool IsRefused() const { return _isRefused; }  // it has been told that there is nothing
    // When food has come, unless it took a later tap to bring it.
    bool HasEarlyTap() const;
    void AnswerEarlyTap();  // each once; it is no further tap towards throwing away

    void PointerPressed(const Engine::Pointer& pointer) override;  // it gives way under the finger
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
    double _tapTime = 0;  // of the one that was answered last
    int _earlyTaps = 0;
    bool _isRefused = false;
    double _lastTapTime = -MaxDurationBetweenTaps;
    int _quickTaps = 0;
    bool _isCharred = false;
    int _tapsForThrowingAway = 2;
};

}  // namespace Zadodir
