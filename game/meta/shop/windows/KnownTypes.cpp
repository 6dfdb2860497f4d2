// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/shop/windows/BoosterShopItem.h"
#include "game/meta/shop/windows/HardPriceButtonView.h"
#include "game/meta/shop/windows/PurchaseWindows.h"
#include "game/meta/shop/windows/ShopAdItems.h"
#include "game/meta/shop/windows/ShopButton.h"
#include "game/meta/shop/windows/ShopItem.h"
#include "game/meta/shop/windows/ShopWindow.h"
#include "game/meta/shop/windows/SoftByHardCurrencyShopItem.h"
#include "game/meta/shop/windows/SpecialOfferIcon.h"
#include "game/meta/shop/windows/SpecialOfferWindow.h"

namespace Zadodir {

void RegisterMetaShopWindowsTypes() {
    ADD_TYPES(BoosterShopItem, HardPriceButtonView, PurchaseConfirmWindow, PurchaseErrorWindow,
              PurchaseResultWindow);
    ADD_TYPES(CurrencyText, NoAdsBundleView, PlaceholderHudButton, PurchaseItemHeader, ShopAdItem, ShopAdView,
              ShopButton, ShopWindowAttention, ShopBundleView, ShopCurrencyPackView, ShopFilter,
              ShopItemBadge, ShopMainWindow, ShopMomentOfNeedWindow, ShopWindow, SoftByHardCurrencyShopItem);
    ADD_TYPES(NoAdsOfferSubWindow, OfferClosingConfirmationWindow, RegularSpecialOfferSubWindow,
              RegularSpecialOfferWindowElement, SpecialOfferIcon, SpecialOffersIconsScrollView,
              SpecialOfferSubWindow, SpecialOfferTimerView, SpecialOfferWindow, StarterPackOfferSubWindow);
}

}  // namespace Zadodir
