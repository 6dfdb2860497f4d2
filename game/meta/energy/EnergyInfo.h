// How much energy there is, how fast it comes back, and what more of it costs.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Type.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

struct EnergyPackageInfo {
    std::string Name;
    int32_t EnergyAmount = 0;
    int32_t Price = 0;  // in hard currency
    bool Ads = false;   // or for an advert

    static void Describe(Engine::Fields<EnergyPackageInfo>& f);
};

struct EnergyInfo {
    int32_t MaxEnergy = 0;  // up to which it comes back
    Tarvik::TimeDelta AddEnergyTime;
    int32_t AddEnergyAmount = 0;  // each time
    int32_t LevelStartCost = 0;
    std::vector<EnergyPackageInfo> EnergyPackages;

    static void Describe(Engine::Fields<EnergyInfo>& f);
    void OnAfterParsing();  // without a step of time nothing comes back
};

}  // namespace Zadodir
