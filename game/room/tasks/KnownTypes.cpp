// The classes of this folder that files can name.
#include "game/GameTypes.h"
#include "game/room/tasks/ImprovementPointsUI.h"

namespace Zadodir {

void RegisterRoomTasksTypes() {
    ADD_TYPES(ImprovementPointsUI);
}

}  // namespace Zadodir
