#include "game/meta/shop/SpecialOffersSubManager.h"

#include "framework/events/EventManager.h"
#include "game/app/LoadingBundlesComposer.h"
#include "game/core/bundles/BundleDownloadManager.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/windows/SpecialOfferIcon.h"
#include "game/meta/shop/windows/SpecialOfferWindow.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Engine::DateTime;
using Engine::Ref;
using Tarvik::TimeDelta;

static SpecialOffersController& Offers() {
    return GameState::Instance().Get<SpecialOffersController>();
}

SpecialOffersSubManager::SpecialOffersSubManager(Ref<BundleDownloadManager> bundleManager)
    : _bundleManager(std::move(bundleManager)) {
    Offers().RefreshOffers();
    for (const SharedOffer& offer : GetActiveSpecialOffers()) {
        GetOrLoadSpecialOfferWindowTemplate(offer);
        GetOrLoadSpecialOfferIconTemplate(offer);
    }
}

SpecialOffersController::Offers SpecialOffersSubManager::GetActiveSpecialOffers() const {
    return Offers().GetActiveSpecialOffers();
}
std::vector<SharedPurchase> SpecialOffersSubManager::GetPurchasesForSpecialOffer(const SharedOffer& offer,
                                                                                 bool savePurchases) {
    return Offers().GetPurchasesForSpecialOffer(offer, savePurchases);
}
std::shared_ptr<const SpecialOfferViewInfo> SpecialOffersSubManager::TryGetSpecialOfferView(
    const SharedOffer& offer) const {
    return Offers().TryGetSpecialOfferView(offer);
}

std::string SpecialOffersSubManager::GetSpecialOfferTitle(const SharedOffer& offer) const {
    const auto view = TryGetSpecialOfferView(offer);
    if (!view) return offer ? offer->Name : "";
    return LocaleController::Translate("Windows.SpecialOfferWindow.Titles." +
                                       (view->Title.empty() ? offer->Name : view->Title));
}

// ---- Times -------------------------------------------------------------------------------------------

DateTime SpecialOffersSubManager::GetSpecialOfferShowDate(const SharedOffer& offer) const {
    return Offers().GetSpecialOfferShowDate(offer);
}
bool SpecialOffersSubManager::SpecialOfferWasShown(const SharedOffer& offer) const {
    return GetSpecialOfferShowDate(offer) != DateTime();
}

TimeDelta SpecialOffersSubManager::GetSpecialOfferRemainingTime(const SharedOffer& offer) const {
    const TimeController& clock = GameState::Instance().Get<TimeController>();
    if (!offer || !clock.IsAvailable() || Offers().IsEndlessSpecialOffer(offer)) return TimeDelta::Zero;
    const TimeDelta duration = Offers().GetSpecialOfferDuration(offer);
    if (!SpecialOfferWasShown(offer)) return std::max(duration, TimeDelta::Zero);
    const int64_t passed = clock.InterpolatedTime() - GetSpecialOfferShowDate(offer);
    return TimeDelta::FromSpan(std::max<int64_t>(duration.Span - passed, 0));
}

// ---- Views -------------------------------------------------------------------------------------------

template <class T>
SpecialOffersSubManager::Template<T> SpecialOffersSubManager::GetOrLoad(
    const std::string& name, Templates<T> SpecialOffersSubManager::*templates) {
    Template<T> answer;
    const Ref<T> kept = name.empty() ? nullptr : (this->*templates)[name];
    if (kept || name.empty() || !_bundleManager) {
        answer.Resolve(kept);
        return answer;
    }
    const Ref<SpecialOffersSubManager> self = this;
    const auto keep = [self, name, templates, answer](const Ref<T>& loaded) {
        if (self && loaded) ((*self).*templates)[name] = loaded;
        answer.Resolve(loaded);
    };
    const auto giveUp = [answer](const std::exception&) { answer.Resolve(nullptr); };
    _bundleManager->LoadAssetFromBundleAsync<T>(LoadingBundlesComposer::GetSpecialOfferBundle(name), name)
        .Then(keep)
        .Catch(giveUp);
    return answer;
}

SpecialOffersSubManager::Template<BaseSpecialOfferSubWindow>
SpecialOffersSubManager::GetOrLoadSpecialOfferWindowTemplate(const SharedOffer& offer) {
    const auto view = TryGetSpecialOfferView(offer);
    return GetOrLoad(view ? view->Window : "", &SpecialOffersSubManager::_specialOfferSubWindows);
}
SpecialOffersSubManager::Template<SpecialOfferIcon>
SpecialOffersSubManager::GetOrLoadSpecialOfferIconTemplate(const SharedOffer& offer) {
    const auto view = TryGetSpecialOfferView(offer);
    return GetOrLoad(view ? view->Icon : "", &SpecialOffersSubManager::_specialOfferIcons);
}

// ---- The window --------------------------------------------------------------------------------------

bool SpecialOffersSubManager::IsHere(const std::string& templateName) const {
    const std::string bundle = LoadingBundlesComposer::GetSpecialOfferBundle(templateName);
    return bundle.empty() || (_bundleManager && _bundleManager->IsBundleDownloaded(bundle));
}

bool SpecialOffersSubManager::HasAnyViewForSpecialOfferWindow(const SharedOffer& offer) const {
    const PurchasesController& shop = GameState::Instance().Get<PurchasesController>();
    return std::ranges::any_of(Offers().GetPurchasesForSpecialOffer(offer), [&](const auto& purchase) {
        return shop.GetViewForPurchase(purchase, PlacementType::SpecialOffer) != nullptr;
    });
}

bool SpecialOffersSubManager::ShouldShowSpecialOffer(const SharedOffer& offer, bool autoShow) const {
    const auto view = TryGetSpecialOfferView(offer);
    if (!view || !IsHere(view->Window) || !IsHere(view->Icon)) return false;
    if (!LoadingBundlesComposer::GetSpecialOfferBundle(view->Window).empty() &&
        !HasAnyViewForSpecialOfferWindow(offer))
        return false;
    const bool wasShown = SpecialOfferWasShown(offer);
    if (autoShow && view->WindowShowOnce && wasShown) return false;
    if (!Offers().ShouldShowSpecialOffer(offer, autoShow)) return false;
    // The duration is zero for an endless offer, but half a second for a one-time offer, which isn't shown
    // again.
    const bool isEndless = Offers().GetSpecialOfferDuration(offer).IsZero();
    return !wasShown || isEndless || !GetSpecialOfferRemainingTime(offer).IsZero();
}

bool SpecialOffersSubManager::ShowSpecialOfferWindow(const SharedOffer& offer, bool force) {
    if (!force && !ShouldShowSpecialOffer(offer, false)) return false;
    if (!CommonWindowsHelper::TryShowSpecialOfferWindow(offer)) return false;
    OnSpecialOfferShown(offer);
    return true;
}

void SpecialOffersSubManager::OnSpecialOfferShown(const SharedOffer& offer) {
    std::string products;
    for (const SharedPurchase& purchase : GetPurchasesForSpecialOffer(offer, true))
        products += (products.empty() ? "" : ",") + purchase->ProductId;
    const auto tell = [&](const char* event) {
        Tarvik::EventManager::Fire(
            AnalyticsEvent{event, {{"offer_name", offer->Name}, {"product_id", products}}, {}});
    };
    if (!SpecialOfferWasShown(offer)) tell("sale_enabled");
    tell("sale_window_opened");
    Offers().OnSpecialOfferShown(offer);
}

}  // namespace Zadodir
