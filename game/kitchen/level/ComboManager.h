// Runs combos: dishes served in quick succession earn extra money.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class ComboManager final : public SceneManager<ComboManager> {
public:
    float TimeScale = 1;  // how fast the time for the next dish runs out

    ComboManager();

    bool IsUnlocked() const { return _isUnlocked; }
    float Cooldown() const;  // in seconds
    int32_t MaxStepIndex() const;
    int32_t GetMoneyForStep(int32_t step) const;

private:
    void CheckUnlock();
    void OnCompleteOrder();
    void Update();

    Tarvik::EveryFrameAsyncUpdater _updater;
    float _cooldownTimer = -1;  // seconds left for the next dish; below 0 without a combo
    int32_t _currentStepIndex = -1;
    bool _isUnlocked = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
