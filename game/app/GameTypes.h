// Everything of the game that files can name, beside what the engine has.
#pragma once

#include "engine/data/Type.h"

namespace Zadodir {

// Once is enough, again does no harm. A folder's KnownTypes.cpp lists what its part of the game adds.
void RegisterGameTypes();

}  // namespace Zadodir
