// The kitchen's clock, which stands still while anything holds the game paused.
#pragma once

#include <unordered_set>

#include "framework/events/EventBus.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class PauseController final : public StateControllerOf<BaseState, BaseState> {
public:
    static constexpr float TimeScaleStep = 10;  // the testers' fast speed

    explicit PauseController(GameState& owner);

    static Engine::Ref<PauseController> Instance();  // absent after a reset, until the next load

    // A holder counts once, however often it calls. One that is destroyed without UnpauseBy keeps the game
    // paused.
    void PauseBy(const Engine::Referable& holder);
    // Fires OnPauseChanged even if others still hold the pause.
    void UnpauseBy(const Engine::Referable& holder);
    void Clear();  // ends the pause for all holders, without an OnPauseChanged
    Tarvik::EventBus<> OnCleared;

    bool IsPaused() const { return !_pauseHolders.empty(); }
    float CurTimeScale() const { return IsPaused() ? 0 : _curTimeScale; }
    float CurDeltaTime() const;          // by how much the kitchen's timers advance in this frame
    double Now() const { return _now; }  // the sum of all CurDeltaTime, for waits
    void SpeedUp();                      // switches the testers' fast speed on and off

    void Update() override { _now += CurDeltaTime(); }
    void Reset() override;

private:
    using Holders = std::unordered_set<Engine::Ref<const Engine::Referable>>;

    Holders _pauseHolders;
    float _curTimeScale = 1;
    double _now = 0;
};

}  // namespace Zadodir
