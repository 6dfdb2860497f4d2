// The player's energy: levels cost some, and it refills with time.
#pragma once

#include "engine/core/DateTime.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct EnergyInfo;

class EnergyControllerState final : public BaseState {
public:
    bool FirstDelivery = false;          // a new player's first energy was granted
    int32_t EnergyAmount = 0;            // may exceed the maximum to which energy refills
    Engine::DateTime DeliveryTime;       // when energy is refilled next, unless it is full by then
    Engine::DateTime EndlessEnergyTime;  // levels cost nothing until this time; empty without endless energy

    static void Describe(Engine::Fields<EnergyControllerState>& f);
};

class EnergyController final : public StateControllerOf<EnergyControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    int32_t EnergyAmount() const { return State->EnergyAmount; }
    int32_t MaxEnergy() const;
    int32_t LevelStartCostEnergy() const;
    bool IsMaxEnergy() const { return IsEnoughEnergy(MaxEnergy()); }
    bool IsEnoughEnergy(int32_t energy) const { return EnergyAmount() >= energy; }
    bool CanStartLevel() const { return IsEnoughEnergy(LevelStartCostEnergy()) || IsEndlessEnergy(); }

    // `checkMaxValue` keeps the amount from rising above the maximum. Always returns true.
    bool AddEnergyAmount(int32_t amount, bool isPurchase, bool checkMaxValue, int32_t priceHard);
    void DecreaseEnergyAmount(int32_t amount);  // doesn't save
    void TrySpendEnergy();  // pays for a level; does nothing with endless or too little energy
    void MaximizeEnergyAmount();

    // ---- Refilling
    bool IsCompleteDelivery() const { return State->DeliveryTime == Engine::DateTime(); }
    void StartDelivery();
    void CompleteDelivery();  // adds the energy that is due, until `MaxEnergy()` is reached
    Tarvik::TimeDelta GetDeliveryTimeDelta() const;
    Tarvik::TimeDelta GetDeliveryTimeForEnergy(int32_t energyCount) const;
    Tarvik::TimeDelta GetFullEnergyDeliveryTime() const { return GetDeliveryTimeForEnergy(MaxEnergy()); }

    // ---- Endless energy
    bool IsCompleteEndlessEnergy() const { return State->EndlessEnergyTime == Engine::DateTime(); }
    bool IsEndlessEnergy() const { return !GetEndlessEnergyDelta().IsZero(); }
    bool AddEndlessEnergy(Tarvik::TimeDelta timeSpan);
    void CompleteEndlessEnergy();
    Tarvik::TimeDelta GetEndlessEnergyDelta() const;

    void PostLoad() override;

private:
    const EnergyInfo& Info() const;
    Engine::DateTime Now() const;
    Tarvik::TimeDelta Until(Engine::DateTime time) const;
};

}  // namespace Zadodir
