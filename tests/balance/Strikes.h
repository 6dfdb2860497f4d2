// The rounds of the strike event, played with the kitchen that it lends.
#pragma once

// Prints how often people of each skill win each round at the first try, and all of them in a row. Answers how many are
// too hard or too easy.
int CheckStrikes();
