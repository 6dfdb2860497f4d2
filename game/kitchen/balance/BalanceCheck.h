// Finds mistakes in the configs of kitchens, shows, the shop and the autobalance, such as dishes that can't
// be made and goals that can't be reached.
#pragma once

#include <string>
#include <vector>

namespace Tarvik {
class IConfig;
}

namespace Zadodir {

struct DefsConfig;

// Returns one line for each mistake, and none for kinds of configs that it has no rules for.
std::vector<std::string> MistakesIn(const Tarvik::IConfig& config, const DefsConfig& defs);

}  // namespace Zadodir
