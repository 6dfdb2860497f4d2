// Registers classes so that files in `content/` can name them.
#include "engine/data/Type.h"
#include "game/room/RoomNextLevelButton.h"

namespace Zadodir {

void RegisterRoomTypes() {
    ADD_TYPES(RoomNextLevelButton);
}

}  // namespace Zadodir
