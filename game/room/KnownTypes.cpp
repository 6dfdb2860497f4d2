// The classes of this folder that files can name.
#include "game/app/GameTypes.h"
#include "game/room/RoomNextLevelButton.h"

namespace Zadodir {

void RegisterRoomTypes() {
    ADD_TYPES(RoomNextLevelButton);
}

}  // namespace Zadodir
