// The classes of this folder that files can name.
#include "game/GameTypes.h"
#include "game/kitchen/boosters/BoosterAssetsHolder.h"

namespace Zadodir {

void RegisterKitchenBoostersTypes() {
    ADD_TYPES(BoosterAssetsHolder);
}

}  // namespace Zadodir
