// Checks how hard the rounds of the strike event are.
#pragma once

#include <string>

// Prints how often good, average and beginning players win each round at the first try, and all of them in a
// row. `only` is the id of a `StrikeBalanceInfo`; empty: all. Returns how many rounds are too hard or too
// easy.
int CheckStrikes(const std::string& only = "");
