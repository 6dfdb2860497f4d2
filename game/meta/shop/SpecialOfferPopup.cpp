#include "game/meta/shop/SpecialOfferPopup.h"

#include "engine/platform/Device.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/SpecialOffersSubManager.h"
#include "game/meta/shop/windows/SpecialOfferIcon.h"
#include "game/publisher/PublisherStatistics.h"

namespace Zadodir {

using Engine::Ref;

constexpr auto Offers = &PurchaseManager::SpecialOffersManager;
static bool IsOnline() {
    return Engine::Device::Current().IsOnline();
}

int SpecialOfferPopupHandler::GetTotalPriority() const {
    const int base = PopupHandler::GetTotalPriority();
    const Ref<SpecialOffersSubManager> offers = Offers();
    const auto isNew = [&](const SharedOffer& offer) { return !offers->SpecialOfferWasShown(offer); };
    const bool makesWay =
        offers && !isNew(_specialOfferInfo) && std::ranges::any_of(offers->GetActiveSpecialOffers(), isNew);
    return makesWay ? base : base + _specialOfferInfo->Priority;
}

bool SpecialOfferPopupHandler::ShouldShow() const {
    return Offers() && IsOnline() && Offers()->ShouldShowSpecialOffer(_specialOfferInfo, true);
}

bool SpecialOfferPopupHandler::TryShow() {
    if (_specialOfferInfo->PreviousName.find("noads_") != std::string::npos) return false;
    for (const PurchaseLink& link : _specialOfferInfo->PurchaseLinks)
        TellPublisher("pop_up_window", {{"gift_pop_up_home", SpecialOfferIcon::PayIdOf(link.PurchaseName)},
                                        {"offers_wave", _specialOfferInfo->WaveName}});
    return !TutorialActive() && IsOnline() && Offers() &&
           Offers()->ShowSpecialOfferWindow(_specialOfferInfo, false);
}

bool NoAdsOfferPopupHandler::ShouldShow() const {
    return IsOnline() && PurchaseManager::Instance();
}

}  // namespace Zadodir
