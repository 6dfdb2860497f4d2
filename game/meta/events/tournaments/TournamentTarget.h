// What brings points in a tournament.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM_AS(TournamentTarget, .LowerCase().DefaultTo(Unknown), Dishes = 0, Levels = 1, Visitors = 2,
              Combo = 3, Prestige = 4, Unknown = -1)

}  // namespace Zadodir
