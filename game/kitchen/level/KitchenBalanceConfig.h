// The config of a restaurant's kitchen: its machines, foods and dishes, their upgrades, and its levels.
#pragma once

#include "framework/configs/IConfig.h"
#include "game/core/version/VersionConfig.h"
#include "game/kitchen/balance/AutobalanceInfo.h"
#include "game/kitchen/food/FoodInfo.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/meta/upgrades/UpgradesInfo.h"

namespace Zadodir {

struct KitchenBalance {
    KitchenId Id;
    std::string Name;
    // When a level's clock has less than this time left, no new guests come.
    Tarvik::TimeDelta SpawnBlockTime;
    std::optional<Zadodir::AutobalanceInfo> AutobalanceInfo;
    std::optional<Zadodir::AutobalanceInfo> AutobalancePrestigeInfo;
    std::optional<Zadodir::UpgradesInfo> UpgradesInfo;
    std::vector<MachineInfo> Machines;
    std::vector<FoodInfo> Foods;
    std::vector<AliasInfo> Aliases;
    std::vector<LevelInfo> Levels;

    bool CanBurnFood(int32_t levelIndex) const;

    static void Describe(Engine::Fields<KitchenBalance>& f);
    void OnAfterParsing();
};

struct KitchenBalanceConfig final : Tarvik::Config<KitchenBalanceConfig> {
    VersionInfo Version;
    std::optional<Zadodir::KitchenBalance> KitchenBalance;

    static void Describe(Engine::Fields<KitchenBalanceConfig>& f);
    bool Load(Engine::XmlNode root) override;  // also false if the config has no levels
};

}  // namespace Zadodir
