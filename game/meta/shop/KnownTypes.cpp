// The classes of this folder that files can name.
#include "game/app/GameTypes.h"
#include "game/meta/shop/BoosterShopItem.h"
#include "game/meta/shop/HardPriceButtonView.h"
#include "game/meta/shop/PurchaseWindows.h"
#include "game/meta/shop/ShopSpriteSetup.h"

namespace Zadodir {

void RegisterMetaShopTypes() {
    ADD_TYPES(BoosterShopItem, HardPriceButtonView, PurchaseConfirmWindow, PurchaseErrorWindow,
              PurchaseResultWindow, ShopSpriteSetup);
}

}  // namespace Zadodir
