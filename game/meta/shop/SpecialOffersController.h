// Offers that are open for a while: which of them this player can see now, since when, for how long, and what they sell.
// What is saved of them lies in the record of PurchasesController.
#pragma once

#include <map>
#include <set>

#include "game/core/state/BaseStateController.h"
#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

class PurchasesController;
class PurchasesControllerState;
struct BaseEventInfo;

// What an offer must fulfil, in this order.
NAMED_ENUM(OfferCheck, Time, Purchases, ShowWhen, UserSegments, Block, Wave, PurchasesLimit, Event)

class SpecialOffersController final : public BaseStateController {
public:
    using Checks = std::set<OfferCheck>;
    using Offers = std::vector<SharedOffer>;

    explicit SpecialOffersController(GameState& owner) : BaseStateController(owner) {}

    // ---- Which there are. None for an offer is allowed everywhere, and answers as if it were over.
    Offers AllOffers() const;
    Offers GetActiveSpecialOffers(const Checks& without = {}) const;
    SharedOffer GetActiveSpecialOffer(const std::string& offerName) const;       // or none
    SharedOffer GetSpecialOfferOfOfferName(const std::string& offerName) const;  // active or not
    bool IsValidSpecialOffer(const SharedOffer& offer, const Checks& without = {}) const;
    bool ShouldShowSpecialOffer(const SharedOffer& offer, bool autoShow) const;  // by itself: once a run
    bool IsForPlayer(const SharedOffer& offer) const;  // by what they have bought and how they play
    // None when nothing shows it.
    std::shared_ptr<const SpecialOfferViewInfo> TryGetSpecialOfferView(const SharedOffer& offer) const;

    // ---- What it sells. Once saved, what it chose of a group stays until it is over.
    std::vector<SharedPurchase> GetPurchasesForSpecialOffer(const SharedOffer& offer,
                                                            bool savePurchases = false) const;

    // ---- Its time. The first moment of all stands for never.
    Engine::DateTime GetSpecialOfferShowDate(const SharedOffer& offer) const;
    Tarvik::TimeDelta GetSpecialOfferDuration(const SharedOffer& offer) const;  // from then on
    Engine::DateTime GetSpecialOfferCompleteTime(const SharedOffer& offer) const;
    bool IsEndlessSpecialOffer(const SharedOffer& offer) const;
    bool CheckEndTime(const SharedOffer& offer) const;  // long enough before its end to begin

    // ---- Its life
    void OnSpecialOfferShown(const SharedOffer& offer);  // its window; the first time the countdown begins
    void ResetSpecialOffer(const SharedOffer& offer);    // as if it had never been shown

    // At the start of each scene, in this order.
    void RefreshOffers() {
        TryApplyEventOffers();
        TryResetDayInfo();
        TryRepeatSpecialOffers();
        TryResetSpecialOffersShownDate();
    }
    void TryApplyEventOffers();
    void TryResetDayInfo();
    void TryRepeatSpecialOffers();
    void TryResetSpecialOffersShownDate();

    void PostLoad() override { TryResetDayInfo(); }

private:
    struct Period {
        Engine::DateTime Start, End;
    };

    PurchasesController& Purchases() const;
    PurchasesControllerState& Record() const;
    bool HasClock() const;
    Engine::DateTime Now() const;
    Period PeriodOf(const SpecialOfferInfo& offer) const;
    bool IsRunning(const SharedOffer& offer) const;
    bool WasShown(const SharedOffer& offer) const;
    SharedPurchase GetPurchaseFromGroup(const SpecialOfferInfo& offer, const PurchaseGroup& group,
                                        int32_t tierOffset) const;
    void SaveSpecialOfferPurchases(const SpecialOfferInfo& offer, const PurchaseGroup& group,
                                   const PurchaseInfo& purchase) const;
    void SetupSpecialOfferShownDate(const SpecialOfferInfo& offer, Engine::DateTime date);
    std::shared_ptr<const BaseEventInfo> GetEventInfo(EventType type) const;

    bool Passes(OfferCheck check, const SharedOffer& offer, const Checks& running) const;
    bool CheckTime(const SharedOffer& offer) const;
    bool CheckShowWhen(const SharedOffer& offer) const;
    bool CheckWave(const SharedOffer& offer, const Checks& running) const;
    bool IsWithinDailyLimit(const SpecialOffersWaveInfo& wave) const;
    bool CheckEvent(const SpecialOfferInfo& offer, Period& period) const;

    std::set<std::string> _shownSpecialOffers;    // since the game was started
    std::map<std::string, Period> _eventPeriods;  // of the offers that go with events
};

}  // namespace Zadodir
