/*
 * Ties the config's keys to the fields of foods, machines and dishes, so the strings here are part
 * of the file format and must match what the config files use.
 */
#include "game/kitchen/food/FoodInfo.h"

namespace Zadodir {

using Engine::Fields;

void FoodInfo::Describe(Fields<FoodInfo>& f) {
    f.Element("food");
    f.Value("name", &FoodInfo::Name);
    f.Value("upgrade", &FoodInfo::Upgrade).Custom({"UpgradeName"});
    f.Value("machine", &FoodInfo::Machine).KeepDefault();
}

void MachineInfo::Describe(Fields<MachineInfo>& f) {
    f.Element("machine");
    f.Value("name", &MachineInfo::Name);
    f.Value("upgrade", &MachineInfo::Upgrade).Custom({"UpgradeName"});
}

void AliasFoodIngredient::Describe(Fields<AliasFoodIngredient>& f) {
    // FoodInfo uses the same element name, but an ingredient holds nothing except a name.
    f.Element("food");
    f.Value("name", &AliasFoodIngredient::Name).Custom({"FoodName"});
}

void AliasInfo::Describe(Fields<AliasInfo>& f) {
    f.Element("alias");
    f.Value("name", &AliasInfo::Name);
    f.List("food", &AliasInfo::Foods);
}

}  // namespace Zadodir
