#include "game/kitchen/level/ComboManager.h"

#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/balance/AutobalanceManager.h"
#include "game/kitchen/balance/BalanceInfo.h"
#include "game/messages/KitchenEvents.h"

namespace Zadodir {

using Tarvik::EventManager;

ComboManager::ComboManager() : _updater({this, &ComboManager::Update}) {
    CheckUnlock();
    _updater.Start();
}

void ComboManager::CheckUnlock() {
    const auto& unlock = GameState::Instance().Get<DefsController>().FtueInfo().ComboUnlockInfo;
    const LevelId level =
        GameState::Instance().Get<ProgressController>().GetCurrentEpisodeLevel(unlock.Restaurant);
    if (!level.IsValid()) return;
    _isUnlocked = level.LevelIndex + 1 >= unlock.FromLevel;
    if (_isUnlocked) _subscriptions.When<Order_CompleteOrderItem>(this, &ComboManager::OnCompleteOrder);
}

static const ComboInfo* Config() {
    return GameState::Instance().Get<DefsController>().ComboInfo();
}

float ComboManager::Cooldown() const {
    if (auto balance = AutobalanceManager::Instance()) return balance->ComboCooldown().Sec();
    return Config() ? Config()->Cooldown.Sec() : 0;
}

int32_t ComboManager::MaxStepIndex() const {
    return Config() ? static_cast<int32_t>(Config()->ComboSteps.size()) - 1 : 0;
}

int32_t ComboManager::GetMoneyForStep(int32_t step) const {
    return Config() && step >= 0 && step <= MaxStepIndex() ? Config()->ComboSteps[step].Money : 0;
}

void ComboManager::OnCompleteOrder() {
    _currentStepIndex = _currentStepIndex < MaxStepIndex() ? _currentStepIndex + 1 : 0;
    EventManager::Fire(Combo_StepChanged{_currentStepIndex, GetMoneyForStep(_currentStepIndex), Cooldown()});
    _cooldownTimer = Cooldown();
}

void ComboManager::Update() {
    if (_cooldownTimer >= 0) {
        auto pause = PauseController::Instance();
        _cooldownTimer -= (pause ? pause->CurDeltaTime() : 0) * TimeScale;
    } else if (_currentStepIndex >= 0) {
        _currentStepIndex = -1;
        EventManager::Fire(Combo_StepChanged{-1, 0, Cooldown()});
    }
}

}  // namespace Zadodir
