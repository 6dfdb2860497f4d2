#include "game/meta/shop/PurchaseManager.h"

#include <algorithm>

#include "game/core/bundles/BundleController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/SpecialOffersSubManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

using Purchases = PurchaseManager::Purchases;

PurchaseManager::PurchaseManager() : _bundleManager(Tarvik::IBundlesLoader::Current()) {
    AddSubManager(std::make_unique<SpecialOffersSubManager>(&_bundleManager));
    if (GameState::Instance().Get<BundleController>().HasBundle("shop_icons"))
        _icons.Get();  // loads the pictures in advance
}

PurchasesController& PurchaseManager::Shop() {
    return GameState::Instance().Get<PurchasesController>();
}
Engine::Ref<SpecialOffersSubManager> PurchaseManager::SpecialOffersManager() {
    const Engine::Ref<PurchaseManager> purchases = Instance();
    return purchases ? purchases->TryGetSubManager<SpecialOffersSubManager>() : nullptr;
}

// ---- Buying ------------------------------------------------------------------------------------------

bool PurchaseManager::TryPurchaseItem(const SharedPurchase& purchase, PlacementType placement,
                                      const SharedOffer& offer) {
    if (Shop().TryStartPurchase(purchase, placement, offer)) return true;
    ShowPurchaseUnavailableNotice();
    return false;
}

bool PurchaseManager::CanShowPurchaseResultWindow() const {
    return GameState::Instance().Get<RewardsController>().HasUncollectedRewards(true);
}
void PurchaseManager::ShowPurchaseResultWindow() {
    if (CanShowPurchaseResultWindow()) ShowPurchaseOrderWindow();
}
void PurchaseManager::ShowPurchaseOrderWindow() {
    CommonWindowsHelper::TryShowPurchaseResultWindow();
}
void PurchaseManager::ShowPurchaseErrorWindow(const SharedPurchase& purchase, PurchaseFailReason reason) {
    CommonWindowsHelper::TryShowPurchaseErrorWindow(purchase, reason);
}
void PurchaseManager::ShowPurchaseEnd(const Purchase_Finished& end) {
    end.Result ? ShowPurchaseResultWindow() : ShowPurchaseErrorWindow(end.Product, end.FailReason);
}
void PurchaseManager::ShowPurchaseUnavailableNotice() {
    CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::PurchasingUnavailable);
}

// ---- Texts and pictures ------------------------------------------------------------------------------

std::string PurchaseManager::GetPriceString(const std::string& purchaseName) const {
    const std::string price = Shop().GetPriceString(purchaseName);
    return price.empty() ? LocaleController::Translate("Windows.ShopWindow.BuyButtonDefault") : price;
}

std::string PurchaseManager::GetPurchaseTitle(const SharedPurchase& purchase) const {
    return purchase ? LocaleController::Translate("Windows.ShopWindow.PackTitles." + purchase->Name) : "";
}

Engine::Promise<PurchaseManager::Sprite> PurchaseManager::GetShopSprite(const std::string& imageName) {
    return _icons.Get().Then([imageName](const std::shared_ptr<const ShopSpriteSetup>& icons) -> Sprite {
        return icons ? icons->GetIcon(imageName) : nullptr;
    });
}

// ---- The shop's lists --------------------------------------------------------------------------------

static PackType PackOf(CurrencyType currency) {
    return currency == CurrencyType::Hard ? PackType::HardPack : PackType::SoftPack;
}
static bool IsForAdvert(const SharedPurchase& purchase) {
    return purchase->Name.find("_ad") != std::string::npos;
}

Purchases PurchaseManager::GetBestCurrencyPacks(CurrencyType currency, int32_t minHardCount, int32_t minCount,
                                                int32_t maxCount) const {
    return Shop().GetBestPurchases(PackOf(currency), currency == CurrencyType::Hard ? minHardCount : 0,
                                   minCount, maxCount);
}
Purchases PurchaseManager::GetBestBundles(int32_t minHardCount, int32_t minCount, int32_t maxCount) const {
    return Shop().GetBestPurchases(PackType::Bundle, minHardCount, minCount, maxCount);
}

Purchases PurchaseManager::GetAllBundles() const {
    Purchases bundles = Shop().GetPurchaseInfosByType(PackType::Bundle);
    std::erase_if(bundles, [&](const auto& each) { return !GetRewardPackForPurchase(each); });
    std::ranges::stable_sort(bundles, {}, [](const auto& each) { return each->PriceTier; });
    return bundles;
}

Purchases PurchaseManager::GetCurrencyPacks(CurrencyType currency, int32_t minCount, int32_t maxCount) const {
    const CurrencyType counted = currency == CurrencyType::Hard ? currency : CurrencyType::Soft;
    Purchases packs;
    for (const SharedPurchase& purchase : Shop().GetPurchaseInfosByType(PackOf(currency))) {
        const SharedPack pack = GetRewardPackForPurchase(purchase);
        if (pack && pack->CurrencyCount(counted) >= minCount && std::ssize(packs) < maxCount)
            packs.push_back(purchase);
    }
    const float direction = Shop().SortPriceByDescending() ? -1 : 1;
    std::ranges::stable_sort(packs, {}, [=](const SharedPurchase& each) {
        return std::pair(IsForAdvert(each), direction * each->PriceTier);
    });
    return packs;
}

SharedPurchase PurchaseManager::GetCurrencyAdPacks(CurrencyType currency) const {
    for (const SharedPurchase& purchase : Shop().GetPurchaseInfosByType(PackOf(currency)))
        if (IsForAdvert(purchase) && GetRewardPackForPurchase(purchase)) return purchase;
    return nullptr;
}

}  // namespace Zadodir
