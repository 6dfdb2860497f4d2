// The energy that levels cost and time brings back.
#pragma once

#include "engine/core/DateTime.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/state/BaseStateController.h"
#include "game/core/time/KeptAside.h"

namespace Zadodir {

struct EnergyInfo;

class EnergyControllerState final : public BaseState {
public:
    bool FirstDelivery = false;          // a new player has got theirs
    int32_t EnergyAmount = 0;            // may be more than comes back by itself
    Engine::DateTime DeliveryTime;       // of the next one; none while nothing is on its way
    Engine::DateTime EndlessEnergyTime;  // until then levels cost nothing; none without that
    Engine::DateTime EndlessEnergyStart;
    std::vector<PaidTime> EndlessEnergyAsides;  // as it was by another date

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
    void KeepWithinTime();  // the clock may have been wrong, or is so now

    // What comes back or is earned stops at the maximum, if asked to. True: it can always be given.
    bool AddEnergyAmount(int32_t amount, bool isPurchase, bool checkMaxValue, int32_t priceHard);
    void DecreaseEnergyAmount(int32_t amount);  // doesn't save
    void TrySpendEnergy();                      // for a level
    void MaximizeEnergyAmount();

    // ---- It comes back
    bool IsCompleteDelivery() const { return State->DeliveryTime == Engine::DateTime(); }
    void StartDelivery();
    void CompleteDelivery();  // with all that was due in the meantime
    Tarvik::TimeDelta GetDeliveryTimeDelta() const;
    Tarvik::TimeDelta GetDeliveryTimeForEnergy(int32_t energyCount) const;
    Tarvik::TimeDelta GetFullEnergyDeliveryTime() const { return GetDeliveryTimeForEnergy(MaxEnergy()); }

    // ---- Without end, for a while
    bool IsCompleteEndlessEnergy() const { return State->EndlessEnergyTime == Engine::DateTime(); }
    bool IsEndlessEnergy() const { return !GetEndlessEnergyDelta().IsZero(); }
    bool AddEndlessEnergy(Tarvik::TimeDelta timeSpan);
    void CompleteEndlessEnergy();
    Tarvik::TimeDelta GetEndlessEnergyDelta() const;

    void PostLoad() override;

private:
    const EnergyInfo& Info() const;
    Engine::DateTime Now() const;
    PaidTime EndlessEnergy() const;
    void SetEndlessEnergy(const PaidTime& time);
    Tarvik::TimeDelta Until(Engine::DateTime time) const;  // 0 when it has passed
};

}  // namespace Zadodir
