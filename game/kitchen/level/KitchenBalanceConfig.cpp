#include "game/kitchen/level/KitchenBalanceConfig.h"

namespace Zadodir {

using Engine::Fields;

void KitchenBalance::Describe(Fields<KitchenBalance>& f) {
    f.Element("kitchen");
    f.Value("name", &KitchenBalance::Name);
    f.Value("spawn_block_time", &KitchenBalance::SpawnBlockTime).Format("cmplx_s");
    f.Value("autobalance", &KitchenBalance::AutobalanceInfo);
    f.Value("autobalance_prestige", &KitchenBalance::AutobalancePrestigeInfo);
    f.Value("upgrades", &KitchenBalance::UpgradesInfo);
    f.List("machine", &KitchenBalance::Machines).Parent("machines");
    f.List("food", &KitchenBalance::Foods).Parent("foods");
    f.List("alias", &KitchenBalance::Aliases).Parent("aliases");
    f.List("level", &KitchenBalance::Levels).Parent("levels");
}

bool KitchenBalance::CanBurnFood(int32_t levelIndex) const {
    return UpgradesInfo && std::ranges::any_of(Machines, [&](const MachineInfo& machine) {
               const UpgradeInfo* upgrade = UpgradesInfo->GetUpgradeByName(machine.Upgrade);
               return upgrade && upgrade->OpenLevel <= levelIndex &&
                      std::ranges::any_of(upgrade->Levels, [](const UpgradeLevelInfo& level) {
                          return !level.OvercookTime.IsZero();
                      });
           });
}

void KitchenBalance::OnAfterParsing() {
    Id = {Name};
    for (size_t i = 0; i < Levels.size(); ++i) Levels[i].Id = LevelId(Id, static_cast<int32_t>(i));
}

void KitchenBalanceConfig::Describe(Fields<KitchenBalanceConfig>& f) {
    f.Element("root");
    f.Value("version", &KitchenBalanceConfig::Version);
    f.Value("kitchen", &KitchenBalanceConfig::KitchenBalance);
}

bool KitchenBalanceConfig::Load(Engine::XmlNode root) {
    return Config::Load(root) && KitchenBalance && !KitchenBalance->Levels.empty();
}

}  // namespace Zadodir
