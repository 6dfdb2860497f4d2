// The classes of this folder that files can name.
#include "game/GameTypes.h"
#include "game/kitchen/windows/LevelLimitView.h"

namespace Zadodir {

void RegisterKitchenWindowsTypes() {
    ADD_TYPES(LevelLimitAssetsHolder, LevelLimitView);
}

}  // namespace Zadodir
