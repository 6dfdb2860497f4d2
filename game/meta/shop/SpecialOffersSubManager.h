// The special offers in a scene, with their windows and icons.
#pragma once

#include <map>

#include "engine/time/Promise.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/shop/SpecialOffersController.h"

namespace Zadodir {

class BaseSpecialOfferSubWindow;
class BundleDownloadManager;
class SpecialOfferIcon;

class SpecialOffersSubManager final : public BaseSubManager {
public:
    template <class T>
    using Template = Engine::Promise<Engine::Ref<T>>;  // resolves with null if the template can't be loaded

    explicit SpecialOffersSubManager(Engine::Ref<BundleDownloadManager> bundleManager);

    SpecialOffersController::Offers GetActiveSpecialOffers() const;
    std::vector<SharedPurchase> GetPurchasesForSpecialOffer(const SharedOffer& offer, bool savePurchases);
    std::shared_ptr<const SpecialOfferViewInfo> TryGetSpecialOfferView(const SharedOffer& offer) const;
    std::string GetSpecialOfferTitle(const SharedOffer& offer) const;

    // ---- Times
    bool SpecialOfferWasShown(const SharedOffer& offer) const;
    Engine::DateTime GetSpecialOfferShowDate(const SharedOffer& offer) const;
    // Zero if the offer is over or has no countdown.
    Tarvik::TimeDelta GetSpecialOfferRemainingTime(const SharedOffer& offer) const;

    // ---- The window. With `autoShow`, it opens at most once after each start of the game.
    bool ShouldShowSpecialOffer(const SharedOffer& offer, bool autoShow) const;
    // `force` skips `ShouldShowSpecialOffer`.
    bool ShowSpecialOfferWindow(const SharedOffer& offer, bool force);

    Template<BaseSpecialOfferSubWindow> GetOrLoadSpecialOfferWindowTemplate(const SharedOffer& offer);
    Template<SpecialOfferIcon> GetOrLoadSpecialOfferIconTemplate(const SharedOffer& offer);

private:
    template <class T>
    using Templates = std::map<std::string, Engine::Ref<T>>;

    template <class T>
    Template<T> GetOrLoad(const std::string& name, Templates<T> SpecialOffersSubManager::*templates);
    bool IsHere(const std::string& templateName) const;
    bool HasAnyViewForSpecialOfferWindow(const SharedOffer& offer) const;
    void OnSpecialOfferShown(const SharedOffer& offer);

    Engine::Ref<BundleDownloadManager> _bundleManager;
    Templates<BaseSpecialOfferSubWindow> _specialOfferSubWindows;
    Templates<SpecialOfferIcon> _specialOfferIcons;
};

}  // namespace Zadodir
