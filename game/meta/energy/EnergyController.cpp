#include "game/meta/energy/EnergyController.h"

#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/EconomyEvents.h"
#include "game/publisher/PublisherStatistics.h"

namespace Zadodir {

using Engine::DateTime;
using Tarvik::EventManager;
using Tarvik::TimeDelta;

void EnergyControllerState::Describe(Engine::Fields<EnergyControllerState>& f) {
    f.Base<BaseState>();
    f.Value("FirstDelivery", &EnergyControllerState::FirstDelivery);
    f.Value("EnergyAmount", &EnergyControllerState::EnergyAmount);
    f.Value("DeliveryTime", &EnergyControllerState::DeliveryTime);
    f.Value("EndlessEnergyTime", &EnergyControllerState::EndlessEnergyTime);
}

void EnergyController::PostLoad() {
    StateControllerOf::PostLoad();
    if (std::exchange(State->FirstDelivery, true)) return;
    AddEnergyAmount(MaxEnergy(), false, true, 0);
}

const EnergyInfo& EnergyController::Info() const {
    return Owner().Get<DefsController>().EnergyInfo();
}
DateTime EnergyController::Now() const {
    return Owner().Get<TimeController>().InterpolatedTime();
}
TimeDelta EnergyController::Until(DateTime time) const {
    return Now() >= time ? TimeDelta() : TimeDelta::FromSpan(time.Ticks() - Now().Ticks());
}

int32_t EnergyController::MaxEnergy() const {
    return Info().MaxEnergy;
}
int32_t EnergyController::LevelStartCostEnergy() const {
    return Info().LevelStartCost;
}

// ---- Changes of the amount ---------------------------------------------------------------------------

bool EnergyController::AddEnergyAmount(int32_t amount, bool isPurchase, bool checkMaxValue,
                                       int32_t priceHard) {
    const int32_t before = EnergyAmount();
    State->EnergyAmount = before + amount;
    if (checkMaxValue) State->EnergyAmount = std::clamp(before + amount, 0, std::max(before, MaxEnergy()));
    const bool isBought = priceHard > 0 || isPurchase;
    TokenChange{.Token = TokenChange::Token::Energy,
                .Before = before,
                .Change = amount,
                .After = EnergyAmount(),
                .IsGain = true,
                .Reason = priceHard > 0 ? "get_hard"
                          : isPurchase  ? "get_ad"
                                        : "get_level",
                .InShop = isBought}
        .Send();
    EventManager::Fire(EnergyChanged{EnergyAmount(), amount, IsMaxEnergy(), isPurchase, priceHard});
    Owner().Save(false);
    return true;
}

void EnergyController::DecreaseEnergyAmount(int32_t amount) {
    const int32_t before = EnergyAmount(), taken = std::clamp(amount, 0, before);
    State->EnergyAmount = before - taken;
    TokenChange{.Token = TokenChange::Token::Energy,
                .Before = before,
                .Change = taken,
                .After = EnergyAmount(),
                .IsGain = false,
                .Reason = "cost_level"}
        .Send();
    EventManager::Fire(EnergyChanged{EnergyAmount(), -taken, IsMaxEnergy(), false, 0});
}

void EnergyController::TrySpendEnergy() {
    if (IsEndlessEnergy() || !IsEnoughEnergy(LevelStartCostEnergy())) return;
    DecreaseEnergyAmount(LevelStartCostEnergy());
    Owner().Save(false);
}

void EnergyController::MaximizeEnergyAmount() {
    const int32_t missing = MaxEnergy() - EnergyAmount();
    if (missing >= 0) AddEnergyAmount(missing, false, true, 0);
}

// ---- Refilling ---------------------------------------------------------------------------------------

void EnergyController::StartDelivery() {
    State->DeliveryTime = DateTime(Now().Ticks() + Info().AddEnergyTime.Span);
    Owner().Save(false);
}

TimeDelta EnergyController::GetDeliveryTimeDelta() const {
    return Until(State->DeliveryTime);
}

void EnergyController::CompleteDelivery() {
    if (IsCompleteDelivery() || Now() < State->DeliveryTime) return;
    const int64_t step = std::max<int64_t>(Info().AddEnergyTime.Span, 1);
    const int64_t steps = (Now().Ticks() - State->DeliveryTime.Ticks()) / step + 1;
    const int64_t gained = steps * Info().AddEnergyAmount;
    const bool isFull = EnergyAmount() + gained >= MaxEnergy();
    State->DeliveryTime = isFull ? DateTime() : DateTime(State->DeliveryTime.Ticks() + steps * step);
    AddEnergyAmount(static_cast<int32_t>(gained), false, true, 0);
}

TimeDelta EnergyController::GetDeliveryTimeForEnergy(int32_t energyCount) const {
    if (IsEnoughEnergy(energyCount) || IsEndlessEnergy() || Info().AddEnergyAmount == 0) return {};
    const int32_t steps = (energyCount - EnergyAmount()) / Info().AddEnergyAmount;
    return Info().AddEnergyTime * static_cast<float>(steps);
}

// ---- Endless energy ----------------------------------------------------------------------------------

bool EnergyController::AddEndlessEnergy(TimeDelta timeSpan) {
    State->EndlessEnergyTime = std::max(State->EndlessEnergyTime, Now()) + timeSpan.Span;
    MaximizeEnergyAmount();
    EventManager::Fire(EndlessEnergy_Changed{GetEndlessEnergyDelta(), timeSpan});
    Owner().Save(true);
    return true;
}

TimeDelta EnergyController::GetEndlessEnergyDelta() const {
    return Until(State->EndlessEnergyTime);
}

void EnergyController::CompleteEndlessEnergy() {
    State->EndlessEnergyTime = {};
    EventManager::Fire(EndlessEnergy_Changed{});
    Owner().Save(false);
}

}  // namespace Zadodir
