// The phases of a tournament for the player.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM(TournamentStateEnum, Invalid = -1, FirstScore = 0, Active = 1, ScoringLocked = 2,
           EndWithReward = 3, EndNoReward = 4, Completed = 5)

}  // namespace Zadodir
