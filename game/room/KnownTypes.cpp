// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/room/RoomNextLevelButton.h"

namespace Zadodir {

void RegisterRoomTypes() {
    ADD_TYPES(RoomNextLevelButton);
}

}  // namespace Zadodir
