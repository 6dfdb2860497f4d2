// Checks by simulated play whether the rounds of the strike event are too hard or too easy.
#pragma once

#include <string>

// Returns how many rounds are too hard or too easy. `only` is the id of a `StrikeBalanceInfo`; empty: all.
int CheckStrikes(const std::string& only = "");
