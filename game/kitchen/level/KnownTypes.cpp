// The classes of this folder that files can name.
#include "game/GameTypes.h"
#include "game/kitchen/level/PlayLevelButton.h"

namespace Zadodir {

void RegisterKitchenLevelTypes() {
    ADD_TYPES(PlayLevelButton);
}

}  // namespace Zadodir
