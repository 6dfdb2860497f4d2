// The statuses of restaurants, which are also called episodes, and the groups in which `EpisodesWindow` lists
// them.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

// `Active` is the restaurant that the player is working on. Another restaurant that was begun but not
// completed is `Locked`, too.
NAMED_ENUM(EpisodeStatus, Unknown = 0, Locked = 1, Available = 2, Completed = 3, Active = 4)
// `All` leaves the completed episodes out.
NAMED_ENUM(EpisodesGroup, None = 0, All = 1, Completed = 2)

}  // namespace Zadodir
