// The kitchen's clock: it stands still while anybody holds the game paused.
#pragma once

#include <unordered_set>

#include "framework/events/EventBus.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class PauseController final : public StateControllerOf<BaseState, BaseState> {
public:
    static constexpr float TimeScaleStep = 10;  // the testers' fast speed

    explicit PauseController(GameState& owner);

    static Engine::Ref<PauseController> Instance();  // absent after a reset, until the next profile

    // Everybody counts once, however often they ask. Whoever is destroyed without letting go keeps
    // holding until the next scene has started.
    void PauseBy(const Engine::Referable& holder);
    // OnPauseChanged tells after each release whether others still hold.
    void UnpauseBy(const Engine::Referable& holder);
    void Clear();                  // lets everything run, without an OnPauseChanged
    Tarvik::EventBus<> OnCleared;  // for what has to move on then

    bool IsPaused() const { return !_pauseHolders.empty(); }
    float CurTimeScale() const { return IsPaused() ? 0 : _curTimeScale; }
    float CurDeltaTime() const;          // what the kitchen's timers advance by in this frame
    double Now() const { return _now; }  // the sum of all these, for waits
    void SpeedUp();                      // and back again

    void Update() override { _now += CurDeltaTime(); }
    void Reset() override;

private:
    using Holders = std::unordered_set<Engine::Ref<const Engine::Referable>>;

    Holders _pauseHolders;
    float _curTimeScale = 1;
    double _now = 0;
};

}  // namespace Zadodir
