// A kitchen's foods, machines and dishes, as its config lists them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Type.h"

namespace Zadodir {

struct FoodInfo {
    static constexpr const char* NoneString = "None";

    std::string Name;
    std::string Upgrade = NoneString;  // the upgrade that unlocks the food and sets its price
    std::string Machine = NoneString;

    static void Describe(Engine::Fields<FoodInfo>& f);
};

struct MachineInfo {
    std::string Name = FoodInfo::NoneString;
    std::string Upgrade = FoodInfo::NoneString;

    bool Equals(std::string_view name) const { return Name == name; }
    static void Describe(Engine::Fields<MachineInfo>& f);
};

struct AliasFoodIngredient {
    std::string Name;

    static void Describe(Engine::Fields<AliasFoodIngredient>& f);
};

// A dish with its foods. Orders contain its name.
struct AliasInfo {
    std::string Name;
    std::vector<AliasFoodIngredient> Foods;

    static void Describe(Engine::Fields<AliasInfo>& f);
};

}  // namespace Zadodir
