// Reads numbers in forms such as "1,000", "5-" or "(5)" for -5, and rounds and writes numbers.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Tarvik {

// False, with `result` unchanged, when the text is no number or the type of `result` can't hold it. "12.0"
// and "1e3" are whole numbers, "12.5" is not.
bool TrySafeParseToInt(std::string_view text, int32_t& result);
bool TrySafeParseToUint(std::string_view text, uint32_t& result);
bool TrySafeParseToLong(std::string_view text, int64_t& result);
bool TrySafeParseToUlong(std::string_view text, uint64_t& result);
bool TrySafeParseToFloat(std::string_view text, float& result);
bool TrySafeParseToDouble(std::string_view text, double& result);

// Rounds halves to the even neighbour.
double RoundToPlaces(double value, int places);
// Writes "2.5", not "2.50".
std::string NumberText(double value, int significantDigits);

}  // namespace Tarvik
