// The classes of this folder that files can name.
#include "game/app/GameTypes.h"
#include "game/meta/upgrades/UpgradeDialogHandler.h"
#include "game/meta/upgrades/UpgradesSpriteSetup.h"

namespace Zadodir {

void RegisterMetaUpgradesTypes() {
    ADD_TYPES(UpgradeDialogHandler, UpgradesSpriteSetup);
}

}  // namespace Zadodir
