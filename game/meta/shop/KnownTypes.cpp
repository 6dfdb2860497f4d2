// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/shop/ShopSpriteSetup.h"

namespace Zadodir {

void RegisterMetaShopTypes() {
    ADD_TYPES(ShopSpriteSetup);
}

}  // namespace Zadodir
