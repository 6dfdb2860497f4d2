// What is wrong with a catalogue, before anybody pays for it.
#pragma once

#include <string>
#include <vector>

namespace Zadodir {

struct DefsConfig;
struct PurchasesConfig;

// The definitions say what its goods cost elsewhere.
std::vector<std::string> MistakesInCatalogue(const PurchasesConfig& catalogue, const DefsConfig& defs);

}  // namespace Zadodir
