// Checks by simulated play whether the levels of the strike event are too hard or too easy.
#pragma once

#include <string>

// Prints how often people of each skill win each round at the first try, and all of them in a row: of the balance with
// this id, or of all. Answers how many rounds are too hard or too easy.
int CheckStrikes(const std::string& only = "");
