// Finds mistakes in a kitchen's config, such as dishes that can't be made and goals that can't be reached.
#pragma once

#include <string>
#include <vector>

namespace Tarvik {
class IConfig;
}

namespace Zadodir {

struct DefsConfig;

// Answers one line for each mistake. Configs of other types have none.
std::vector<std::string> MistakesIn(const Tarvik::IConfig& config, const DefsConfig& defs);

}  // namespace Zadodir
