// Refills the player's energy in a scene, and sells packages of energy.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/energy/EnergyController.h"

namespace Zadodir {

struct EnergyPackageInfo;

class EnergyManager final : public SceneManager<EnergyManager> {
public:
    EnergyManager();

    int32_t MaxEnergy() const { return Controller().MaxEnergy(); }
    int32_t CurrentEnergy() const { return Controller().EnergyAmount(); }
    bool IsMaxEnergy() const { return Controller().IsMaxEnergy(); }
    bool CanStartLevel() const { return Controller().CanStartLevel(); }
    int32_t LevelStartCostEnergy() const { return Controller().LevelStartCostEnergy(); }
    bool IsEndlessEnergy() const { return Controller().IsEndlessEnergy(); }
    Tarvik::TimeDelta EndlessEnergyDelta() const { return Controller().GetEndlessEnergyDelta(); }
    Tarvik::TimeDelta DeliveryDelta() const { return Controller().GetDeliveryTimeDelta(); }

    const EnergyPackageInfo* GetEnergyPackage(const std::string& name) const;
    bool CanBuyPackage(const EnergyPackageInfo* package, bool byAds) const;
    // Opens the shop if the player has too little hard currency.
    bool TryBuyPackage(const EnergyPackageInfo* package, bool byAds);

    // Also fires `EnergyDepleted` if `fromWindow` is set, as by `StartLevelWindow`.
    void ShowEnergyWindow(bool fromWindow);

private:
    static EnergyController& Controller();
    void CheckEnergyDelivery();
    void CheckEndlessEnergy();

    Tarvik::IntervalAsyncUpdater _delivery, _endlessEnergy;
};

}  // namespace Zadodir
