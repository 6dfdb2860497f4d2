#include "game/meta/energy/EnergyInfo.h"

#include "framework/logger/Log.h"

namespace Zadodir {

void EnergyPackageInfo::Describe(Engine::Fields<EnergyPackageInfo>& f) {
    f.Value("name", &EnergyPackageInfo::Name);
    f.Value("energy_amount", &EnergyPackageInfo::EnergyAmount);
    f.Value("price", &EnergyPackageInfo::Price).KeepDefault();
    f.Value("ads", &EnergyPackageInfo::Ads);
}

void EnergyInfo::Describe(Engine::Fields<EnergyInfo>& f) {
    f.Value("max_energy", &EnergyInfo::MaxEnergy);
    f.Value("add_energy_time", &EnergyInfo::AddEnergyTime).Format("cmplx");
    f.Value("add_energy_amount", &EnergyInfo::AddEnergyAmount);
    f.Value("level_start_cost", &EnergyInfo::LevelStartCost);
    f.List("energy_package", &EnergyInfo::EnergyPackages);
}

void EnergyInfo::OnAfterParsing() {
    if (MaxEnergy == 0 || AddEnergyTime > Tarvik::TimeDelta()) return;
    Tarvik::Log::TraceError(Tarvik::LogTag::Configs, "energy needs an add_energy_time above 0");
    AddEnergyTime = Tarvik::TimeDelta::FromMin(10);
}

}  // namespace Zadodir
