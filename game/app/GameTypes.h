// Registers all classes of the game that files in `content/` can name. The engine registers its own.
#pragma once

#include "engine/data/Type.h"

namespace Zadodir {

// Further calls do nothing. The classes are listed in the files KnownTypes.cpp.
void RegisterGameTypes();

}  // namespace Zadodir
