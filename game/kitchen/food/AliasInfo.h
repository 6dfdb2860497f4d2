// A dish: the foods that make it.
#pragma once

#include <string>
#include <vector>

namespace Zadodir {

struct AliasFoodIngredient {
    std::string Name;
};

struct AliasInfo {
    std::string Name;
    std::vector<AliasFoodIngredient> Foods;
};

}  // namespace Zadodir
