// The special offers as a scene sees them.
#pragma once

#include "game/core/state/BaseManager.h"
#include "game/meta/shop/SpecialOffersController.h"

namespace Zadodir {

class BundleDownloadManager;
class CommonWindowsHelper;

class SpecialOffersSubManager final : public BaseSubManager {
public:
    SpecialOffersSubManager(Engine::Ref<CommonWindowsHelper> windowsHelper,
                            Engine::Ref<BundleDownloadManager> bundleManager);

    SpecialOffersController::Offers GetActiveSpecialOffers() const;
    std::vector<SharedPurchase> GetPurchasesForSpecialOffer(const SharedOffer& offer, bool savePurchases);

private:
    Engine::Ref<CommonWindowsHelper> _windowsHelper;
    Engine::Ref<BundleDownloadManager> _bundleManager;
};

}  // namespace Zadodir
