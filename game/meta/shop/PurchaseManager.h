// Purchases in a scene: the lists and pictures of the shop, and the windows with the result of a purchase.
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

    static Engine::Ref<SpecialOffersSubManager> SpecialOffersManager();  // null without a `PurchaseManager`

    // ---- Buying. Returns false and tells the player if the purchase can't start.
    bool TryPurchaseItem(const SharedPurchase& purchase, PlacementType placement, const SharedOffer& offer);

    // ---- Windows
    bool CanShowPurchaseResultWindow() const;  // true if bought goods were not shown yet
    void ShowPurchaseResultWindow();           // does nothing without such goods
    void ShowPurchaseOrderWindow();            // opens the result window even without such goods
    void ShowPurchaseErrorWindow(const SharedPurchase& purchase, PurchaseFailReason reason);
    void ShowPurchaseEnd(const Purchase_Finished& end);  // shows the bought goods or the error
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
    // The price with its currency, or the word "Buy" while the price is unknown.
    std::string GetPriceString(const std::string& purchaseName) const;
    std::string GetPurchaseTitle(const SharedPurchase& purchase) const;
    Engine::Promise<Sprite> GetShopSprite(const std::string& imageName);

    // ---- The shop's lists
    Purchases GetBestCurrencyPacks(CurrencyType currency, int32_t minHardCount, int32_t minCount,
                                   int32_t maxCount) const;
    Purchases GetBestBundles(int32_t minHardCount, int32_t minCount, int32_t maxCount) const;
    Purchases GetAllBundles() const;  // the cheapest first
    // Packs with at least `minCount` of the currency; those for adverts come last.
    Purchases GetCurrencyPacks(CurrencyType currency, int32_t minCount, int32_t maxCount) const;
    // The first pack that is paid with an advert.
    SharedPurchase GetCurrencyAdPacks(CurrencyType currency) const;

private:
    static PurchasesController& Shop();

    BundleDownloadManager _bundleManager;
    KeptAsset<ShopSpriteSetup> _icons{"shop_icons", "ShopIconSetup", "LoadShopIconSetup"};
};

}  // namespace Zadodir
