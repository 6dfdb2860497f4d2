#include "game/meta/shop/SpecialOffersSubManager.h"

#include "game/core/bundles/BundleDownloadManager.h"
#include "game/core/state/GameState.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

static SpecialOffersController& Offers() {
    return GameState::Instance().Get<SpecialOffersController>();
}

SpecialOffersSubManager::SpecialOffersSubManager(Engine::Ref<CommonWindowsHelper> windowsHelper,
                                                 Engine::Ref<BundleDownloadManager> bundleManager)
    : _windowsHelper(std::move(windowsHelper)), _bundleManager(std::move(bundleManager)) {
    Offers().RefreshOffers();
}

SpecialOffersController::Offers SpecialOffersSubManager::GetActiveSpecialOffers() const {
    return Offers().GetActiveSpecialOffers();
}
std::vector<SharedPurchase> SpecialOffersSubManager::GetPurchasesForSpecialOffer(const SharedOffer& offer,
                                                                                 bool savePurchases) {
    return Offers().GetPurchasesForSpecialOffer(offer, savePurchases);
}

}  // namespace Zadodir
