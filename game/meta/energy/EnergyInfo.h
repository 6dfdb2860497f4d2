// The settings for energy in `DefsConfig`: maximum, refilling, a level's cost, and packages for sale.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Type.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

struct EnergyPackageInfo {
    std::string Name;
    int32_t EnergyAmount = 0;
    int32_t Price = 0;  // in gems
    bool Ads = false;   // true: can also be paid with an advert

    static void Describe(Engine::Fields<EnergyPackageInfo>& f);
};

struct EnergyInfo {
    int32_t MaxEnergy = 0;  // energy refills up to this amount
    Tarvik::TimeDelta AddEnergyTime;
    int32_t AddEnergyAmount = 0;
    int32_t LevelStartCost = 0;
    std::vector<EnergyPackageInfo> EnergyPackages;

    static void Describe(Engine::Fields<EnergyInfo>& f);
    void OnAfterParsing();
};

}  // namespace Zadodir
