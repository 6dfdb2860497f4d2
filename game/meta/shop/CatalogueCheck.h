// What is wrong with a catalogue, before anybody pays for it.
#pragma once

#include <string>
#include <vector>

namespace Zadodir {

struct PurchasesConfig;

std::vector<std::string> MistakesInCatalogue(const PurchasesConfig& catalogue);

}  // namespace Zadodir
