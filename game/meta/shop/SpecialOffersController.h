// The special offers: which of them are active for this player, when they end, and what they sell. Their
// state is saved with that of `PurchasesController`.
#pragma once

#include <map>
#include <set>

#include "game/core/state/BaseStateController.h"
#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

class PurchasesController;
class PurchasesControllerState;
struct BaseEventInfo;

// The conditions of an active offer, in the order of their checks.
NAMED_ENUM(OfferCheck, Time, Purchases, ShowWhen, UserSegments, Block, Wave, PurchasesLimit, Event)

class SpecialOffersController final : public BaseStateController {
public:
    using Checks = std::set<OfferCheck>;
    using Offers = std::vector<SharedOffer>;

    explicit SpecialOffersController(GameState& owner) : BaseStateController(owner) {}

    // ---- Active offers. These functions accept a null offer, which is never active.
    Offers AllOffers() const;
    Offers GetActiveSpecialOffers(const Checks& without = {}) const;
    SharedOffer GetActiveSpecialOffer(const std::string& offerName) const;
    SharedOffer GetSpecialOfferOfOfferName(const std::string& offerName) const;  // even if it isn't active
    bool IsValidSpecialOffer(const SharedOffer& offer, const Checks& without = {}) const;
    // With `autoShow`, false if the offer was shown since the start of the game.
    bool ShouldShowSpecialOffer(const SharedOffer& offer, bool autoShow) const;
    bool IsForPlayer(const SharedOffer& offer) const;  // only checks the offer's purchases and segments
    std::shared_ptr<const SpecialOfferViewInfo> TryGetSpecialOfferView(const SharedOffer& offer) const;

    // ---- Purchases. `savePurchases` keeps the choice from each group until the offer is reset.
    std::vector<SharedPurchase> GetPurchasesForSpecialOffer(const SharedOffer& offer,
                                                            bool savePurchases = false) const;

    // ---- Times. The earliest possible date stands for an unset one.
    Engine::DateTime GetSpecialOfferShowDate(const SharedOffer& offer) const;
    // Counted from the date when the offer was shown, or from now if it wasn't.
    Tarvik::TimeDelta GetSpecialOfferDuration(const SharedOffer& offer) const;
    Engine::DateTime GetSpecialOfferCompleteTime(const SharedOffer& offer) const;
    bool IsEndlessSpecialOffer(const SharedOffer& offer) const;
    // False if the offer's period ends within 30 minutes, which is too soon to start the offer.
    bool CheckEndTime(const SharedOffer& offer) const;

    // ---- The course of an offer
    // Called when the offer's window was shown; starts the countdown the first time.
    void OnSpecialOfferShown(const SharedOffer& offer);
    void ResetSpecialOffer(const SharedOffer& offer);  // the offer begins anew, as if it was never shown

    // Called by `SpecialOffersSubManager` when its scene opens.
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

    std::set<std::string> _shownSpecialOffers;    // the names of offers shown since the start of the game
    std::map<std::string, Period> _eventPeriods;  // the times of the events' offers, by the name of the offer
};

}  // namespace Zadodir
