// Turns touches of its object, such as a place, a box or a guest, into taps, and quick taps into throwing
// away. A refused tap shakes the object.
#pragma once

#include "engine/input/Pointer.h"
#include "framework/events/EventBus.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/KitchenStarter.h"

namespace Zadodir {

class TapListener final : public BaseKitchenComponent,
                          public Engine::TakesPresses,
                          public Engine::TakesReleases {
public:
    static constexpr double MaxDurationBetweenTaps = 0.3;

    bool HandleMultiTaps = false;

    Tarvik::EventBus<> OnTap;  // fired for each tap, also for those that throw food away
    Tarvik::EventBus<> OnTryToThrowAway;

    // Taps that throw away burnt food needn't be quick.
    void SetCharred(bool isCharred);

    // The listener whose tap is being answered now; absent at all other times.
    static Engine::Ref<TapListener> Answering() { return _answering; }

    void PointerPressed(const Engine::Pointer& pointer) override;
    void PointerReleased(const Engine::Pointer& pointer) override;

    static void Describe(Engine::Fields<TapListener>& f);
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    void OnLevelFinished() { SetEnabled(false); }
    void OnTapInVain();

    static inline Engine::Ref<TapListener> _answering;
    Engine::OwnedSequence _press, _shake;
    KitchenMotion _motion;
    double _lastTapTime = -MaxDurationBetweenTaps;
    int _quickTaps = 0;
    bool _isCharred = false;
    int _tapsForThrowingAway = 2;
};

}  // namespace Zadodir
