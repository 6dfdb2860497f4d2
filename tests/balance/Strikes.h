// Checks by simulated play whether the levels of the strike event are too hard or too easy.
#pragma once

#include <string>

// Prints how often good, average and beginning players win each round at the first try, and all of them in a
// row. `only` is the id of a `StrikeBalanceInfo`; empty: all. Returns how many rounds are too hard or too
// easy.
int CheckStrikes(const std::string& only = "");
