// Registers the classes of the game that files in `content/` can name.
#pragma once

#include "engine/data/Type.h"

namespace Zadodir {

// Can be called more than once.
void RegisterGameTypes();

}  // namespace Zadodir
