// The purchases as a scene sees them: its lists, its pictures, and the windows in which a purchase ends.
#pragma once

#include "game/core/bundles/BundleDownloadManager.h"
#include "game/core/bundles/KeptAsset.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/ShopSpriteSetup.h"

namespace Zadodir {

class SpecialOffersSubManager;
struct Purchase_Finished;

class PurchaseManager final : public SceneManager<PurchaseManager> {
public:
    using Purchases = std::vector<SharedPurchase>;
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    PurchaseManager();

    Engine::Ref<SpecialOffersSubManager> SpecialOffersManager() const;

    // ---- Buying. False, and the player is told, when it can't even begin.
    bool TryPurchaseItem(const SharedPurchase& purchase, PlacementType placement, const SharedOffer& offer);

    // ---- Windows
    bool CanShowPurchaseResultWindow() const;  // something that was bought is still to be shown
    void ShowPurchaseResultWindow();           // if so
    void ShowPurchaseOrderWindow();            // in any case
    void ShowPurchaseErrorWindow(const SharedPurchase& purchase, PurchaseFailReason reason);
    void ShowPurchaseEnd(const Purchase_Finished& end);  // one of the two
    void ShowPurchaseUnavailableNotice();

    // ---- Single purchases
    SharedPurchase GetPurchaseInfoByName(const std::string& name) const {
        return Shop().GetPurchaseInfo(name);
    }
    SharedPack GetRewardPackForPurchase(const SharedPurchase& purchase) const {
        return Shop().GetRewardPackForPurchase(purchase);
    }
    SharedView GetViewForPurchase(const SharedPurchase& purchase, PlacementType placement) const {
        return Shop().GetViewForPurchase(purchase, placement);
    }
    SharedView GetFirstViewForPurchase(const SharedPurchase& purchase) const {
        return Shop().GetFirstViewForPurchase(purchase);
    }
    // As the player pays it: in the store, or at the publisher.
    std::string GetPriceString(const std::string& purchaseName) const;
    std::string GetPurchaseTitle(const SharedPurchase& purchase) const;
    Engine::Promise<Sprite> GetShopSprite(const std::string& imageName);  // or none

    // ---- The shop's lists
    Purchases GetBestCurrencyPacks(CurrencyType currency, int32_t minHardCount, int32_t minCount,
                                   int32_t maxCount) const;
    Purchases GetBestBundles(int32_t minHardCount, int32_t minCount, int32_t maxCount) const;
    Purchases GetAllBundles() const;  // the cheapest first
    // With at least so much of it; those for adverts come last.
    Purchases GetCurrencyPacks(CurrencyType currency, int32_t minCount, int32_t maxCount) const;
    SharedPurchase GetCurrencyAdPacks(CurrencyType currency) const;  // the first; or none

private:
    static PurchasesController& Shop();

    BundleDownloadManager _bundleManager;
    KeptAsset<ShopSpriteSetup> _icons{"shop_icons", "ShopIconSetup", "LoadShopIconSetup"};
};

}  // namespace Zadodir
