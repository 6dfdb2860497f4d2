// The classes of this folder that files can name.
#include "game/app/GameTypes.h"
#include "game/meta/shop/BoosterShopItem.h"
#include "game/meta/shop/HardPriceButtonView.h"
#include "game/meta/shop/PurchaseWindows.h"
#include "game/meta/shop/ShopAdItems.h"
#include "game/meta/shop/ShopButton.h"
#include "game/meta/shop/ShopItem.h"
#include "game/meta/shop/ShopSpriteSetup.h"
#include "game/meta/shop/ShopWindow.h"
#include "game/meta/shop/SoftByHardCurrencyShopItem.h"
#include "game/meta/shop/SpecialOfferIcon.h"
#include "game/meta/shop/SpecialOfferWindow.h"

namespace Zadodir {

void RegisterMetaShopTypes() {
    ADD_TYPES(BoosterShopItem, HardPriceButtonView, PurchaseConfirmWindow, PurchaseErrorWindow,
              PurchaseResultWindow, ShopSpriteSetup);
    ADD_TYPES(CurrencyText, NoAdsBundleView, PlaceholderHudButton, PurchaseItemHeader, ShopAdItem, ShopAdView,
              ShopButton, ShopWindowAttention, ShopBundleView, ShopCurrencyPackView, ShopFilter,
              ShopItemBadge, ShopMainWindow, ShopMomentOfNeedWindow, ShopWindow, SoftByHardCurrencyShopItem);
    ADD_TYPES(NoAdsOfferSubWindow, OfferClosingConfirmationWindow, RegularSpecialOfferSubWindow,
              RegularSpecialOfferWindowElement, SpecialOfferIcon, SpecialOffersIconsScrollView,
              SpecialOfferSubWindow, SpecialOfferTimerView, SpecialOfferWindow, StarterPackOfferSubWindow);
}

}  // namespace Zadodir
