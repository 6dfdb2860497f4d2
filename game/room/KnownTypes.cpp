// The classes of this folder that files can name.
#include "engine/data/Type.h"
#include "game/room/RoomNextLevelButton.h"

namespace Zadodir {

void RegisterRoomTypes() {
    ADD_TYPES(RoomNextLevelButton);
}

}  // namespace Zadodir
