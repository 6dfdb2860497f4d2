// The energy as a scene uses it: it comes back while somebody is there, and more can be bought.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/energy/EnergyController.h"

namespace Zadodir {

struct EnergyPackageInfo;

class EnergyManager final : public SceneManager<EnergyManager> {
public:
    EnergyManager();
    void DeInit() override;

    int32_t MaxEnergy() const { return Controller().MaxEnergy(); }
    int32_t CurrentEnergy() const { return Controller().EnergyAmount(); }
    bool IsMaxEnergy() const { return Controller().IsMaxEnergy(); }
    bool CanStartLevel() const { return Controller().CanStartLevel(); }
    int32_t LevelStartCostEnergy() const { return Controller().LevelStartCostEnergy(); }
    bool IsEndlessEnergy() const { return Controller().IsEndlessEnergy(); }
    Tarvik::TimeDelta EndlessEnergyDelta() const { return Controller().GetEndlessEnergyDelta(); }
    Tarvik::TimeDelta DeliveryDelta() const { return Controller().GetDeliveryTimeDelta(); }

    const EnergyPackageInfo* GetEnergyPackage(const std::string& name) const;  // or none
    bool CanBuyPackage(const EnergyPackageInfo* package, bool byAds) const;
    // Whoever has too little for it is shown where there is more.
    bool TryBuyPackage(const EnergyPackageInfo* package, bool byAds);

    void ShowEnergyWindow(bool fromWindow);  // fromWindow: a level can't start

private:
    static EnergyController& Controller();
    void CheckEnergyDelivery();
    void CheckEndlessEnergy();

    Tarvik::IntervalAsyncUpdater _delivery, _endlessEnergy;
};

}  // namespace Zadodir
