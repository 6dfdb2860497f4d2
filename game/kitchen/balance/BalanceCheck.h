// Finds mistakes in a kitchen's config, such as dishes that can't be made and goals that can't be reached.
#pragma once

#include <string>
#include <vector>

namespace Tarvik {
class IConfig;
}

namespace Zadodir {

struct DefsConfig;

// Returns one line per mistake. Configs that it has no rules for have none.
std::vector<std::string> MistakesIn(const Tarvik::IConfig& config, const DefsConfig& defs);

}  // namespace Zadodir
