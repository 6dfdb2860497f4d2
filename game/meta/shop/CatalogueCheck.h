// Finds mistakes in the shop's catalogue, such as unknown names and exaggerated discounts.
#pragma once

#include <string>
#include <vector>

namespace Zadodir {

struct DefsConfig;
struct PurchasesConfig;

// `defs` has the prices of boosters and energy in gems.
std::vector<std::string> MistakesInCatalogue(const PurchasesConfig& catalogue, const DefsConfig& defs);

}  // namespace Zadodir
