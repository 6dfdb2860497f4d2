// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/upgrades/UpgradeDialogHandler.h"
#include "game/meta/upgrades/UpgradesSpriteSetup.h"

namespace Zadodir {

void RegisterMetaUpgradesTypes() {
    ADD_TYPES(UpgradeDialogHandler, UpgradesSpriteSetup);
}

}  // namespace Zadodir
