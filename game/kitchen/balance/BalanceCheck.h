// Finds what a kitchen's config promises and can't keep: dishes that nobody can make, goals that nobody can reach.
#pragma once

#include <string>
#include <vector>

namespace Tarvik {
class IConfig;
}

namespace Zadodir {

struct DefsConfig;

// One line for each mistake. Other configs have none. The definitions are those that it is used with.
std::vector<std::string> MistakesIn(const Tarvik::IConfig& config, const DefsConfig& defs);

}  // namespace Zadodir
