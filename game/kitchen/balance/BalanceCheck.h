// Finds mistakes in a kitchen's config, such as dishes that can't be made and goals that can't be reached.
#pragma once

#include <string>
#include <vector>

namespace Tarvik {
class IConfig;
}

namespace Zadodir {

struct DefsConfig;

// One line for each mistake; none for other configs.
std::vector<std::string> MistakesIn(const Tarvik::IConfig& config, const DefsConfig& defs);

}  // namespace Zadodir
