// The classes of this folder that files can name.
#include "game/app/GameTypes.h"
#include "game/meta/shop/ShopSpriteSetup.h"

namespace Zadodir {

void RegisterMetaShopTypes() {
    ADD_TYPES(ShopSpriteSetup);
}

}  // namespace Zadodir
