// Episodes as the player sees them. Each is played in the restaurant of its name.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

// Active is the one that the player is busy with; another that was begun waits locked until that is done.
NAMED_ENUM(EpisodeStatus, Unknown = 0, Locked = 1, Available = 2, Completed = 3, Active = 4)
// All: but the completed ones.
NAMED_ENUM(EpisodesGroup, None = 0, All = 1, Completed = 2)

}  // namespace Zadodir
