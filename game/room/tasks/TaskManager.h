// The tasks of the restaurant in which the player is.
#pragma once

#include "game/core/state/BaseManager.h"

namespace Zadodir {

class TaskManager final : public BaseManager {
public:
    TaskManager() { Name = "TaskManager"; }

    int32_t TaskPoints() const { return 0; }  // the player's stars
};

}  // namespace Zadodir
