#pragma once

// Prints how often people of each skill win each round at the first try, and all of them in a row. Answers how many
// rounds are too hard or too easy.
int CheckStrikes();
