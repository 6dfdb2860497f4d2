#include "game/meta/shop/SpecialOffersController.h"

#include <algorithm>
#include <array>

#include "framework/logger/Log.h"
#include "framework/utils/Collections.h"
#include "game/ads/AdvertisementController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/meta/events/star_tournament/StarTournamentController.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/shop/PurchasesController.h"

namespace Zadodir {

using Engine::DateTime;
using Tarvik::TimeDelta;
using Offers = SpecialOffersController::Offers;

static constexpr DateTime Unset;

PurchasesController& SpecialOffersController::Purchases() const {
    return Owner().Get<PurchasesController>();
}
PurchasesControllerState& SpecialOffersController::Record() const {
    return Purchases().Record();
}
bool SpecialOffersController::HasClock() const {
    return Owner().Get<TimeController>().IsAvailable();
}
DateTime SpecialOffersController::Now() const {
    return Owner().Get<TimeController>().InterpolatedTime();
}

// ---- Active offers -----------------------------------------------------------------------------------

Offers SpecialOffersController::AllOffers() const {
    Offers all;
    for (const SpecialOfferInfo* offer : Purchases().Config()->SpecialOffers())
        all.push_back(PartOf(Purchases().Config(), offer));
    return all;
}

Offers SpecialOffersController::GetActiveSpecialOffers(const Checks& without) const {
    Offers active;
    for (const SharedOffer& offer : AllOffers())
        if (!Tarvik::Contains(active, offer->Name, [](const auto& each) { return each->Name; }) &&
            IsValidSpecialOffer(offer, without))
            active.push_back(offer);
    return active;
}

static SharedOffer WithName(const Offers& offers, const std::string& name) {
    for (const SharedOffer& offer : offers)
        if (!name.empty() && offer->Name == name) return offer;
    return nullptr;
}
SharedOffer SpecialOffersController::GetActiveSpecialOffer(const std::string& offerName) const {
    return WithName(GetActiveSpecialOffers(), offerName);
}
SharedOffer SpecialOffersController::GetSpecialOfferOfOfferName(const std::string& offerName) const {
    return WithName(AllOffers(), offerName);
}

std::shared_ptr<const SpecialOfferViewInfo> SpecialOffersController::TryGetSpecialOfferView(
    const SharedOffer& offer) const {
    const auto& catalogue = Purchases().Config();
    return offer ? PartOf(catalogue, catalogue->FindSpecialOfferViewWithName(offer->View)) : nullptr;
}

// ---- Conditions --------------------------------------------------------------------------------------

bool SpecialOffersController::IsValidSpecialOffer(const SharedOffer& offer, const Checks& without) const {
    if (!offer || offer->Disabled) return false;
    for (const auto& row : Engine::TableOf<OfferCheck>().Rows) {
        const auto check = static_cast<OfferCheck>(row.Value);
        if (without.contains(check)) continue;
        // `Block` and `Wave` run this function again, without the checks that are already running: otherwise,
        // the recursion could be endless.
        Checks running = without;
        running.insert(check);
        if (!Passes(check, offer, running)) return false;
    }
    return true;
}

bool SpecialOffersController::Passes(OfferCheck check, const SharedOffer& offer,
                                     const Checks& running) const {
    Period period;
    switch (check) {
        case OfferCheck::Time:
            return CheckTime(offer);
        case OfferCheck::Purchases: {
            const size_t count = GetPurchasesForSpecialOffer(offer).size();
            return count >= 1 && static_cast<int32_t>(count) >= offer->MinPurchasesCount;
        }
        case OfferCheck::ShowWhen:
            return CheckShowWhen(offer);
        case OfferCheck::UserSegments:
            return Purchases().IsInSegments(offer->UserSegments);
        case OfferCheck::Block: {
            if (offer->BlockSpecialOffers.empty()) return true;
            const Offers active = GetActiveSpecialOffers(running);
            return std::ranges::none_of(offer->BlockSpecialOffers, [&](const NameContainer& other) {
                return WithName(active, other.Name) != nullptr;
            });
        }
        case OfferCheck::Wave:
            return CheckWave(offer, running);
        case OfferCheck::PurchasesLimit: {
            const int32_t* count = Record().PurchasesInOfferCount.Find(offer->Name);
            return !count || *count < offer->PurchasesLimit;
        }
        case OfferCheck::Event:
            return CheckEvent(*offer, period);
    }
    return false;
}

bool SpecialOffersController::IsForPlayer(const SharedOffer& offer) const {
    using enum OfferCheck;
    return offer && std::ranges::all_of(std::array{Purchases, UserSegments, PurchasesLimit},
                                        [&](OfferCheck check) { return Passes(check, offer, {}); });
}

bool SpecialOffersController::ShouldShowSpecialOffer(const SharedOffer& offer, bool autoShow) const {
    return IsValidSpecialOffer(offer) && !(autoShow && _shownSpecialOffers.contains(offer->Name));
}

bool SpecialOffersController::CheckTime(const SharedOffer& offer) const {
    if (!HasClock()) return false;
    const DateTime start = PeriodOf(*offer).Start;
    if (start != Unset && Now() < start) return false;
    if (IsEndlessSpecialOffer(offer)) return true;
    const DateTime completed = GetSpecialOfferCompleteTime(offer);
    return (WasShown(offer) || CheckEndTime(offer)) && !GetSpecialOfferDuration(offer).IsZero() &&
           (completed == Unset || Now() <= completed);
}

bool SpecialOffersController::CheckShowWhen(const SharedOffer& offer) const {
    const auto& session = Owner().Get<ProgressController>().SessionInfo();
    const DateTime* shown = Record().OfferShowTimes.Find(offer->Name);
    const bool wasShown = shown && *shown != Unset;
    const auto& adverts = Owner().Get<AdvertisementController>();
    switch (offer->ShowWhen) {
        case SpecialOfferShowWhen::Level:
            return wasShown || session.LevelsCount > 0;
        case SpecialOfferShowWhen::Lose:
            return wasShown || session.LoseCount > 0;
        case SpecialOfferShowWhen::Interstitial:
            return adverts.IsAvailableAnyInterstitial() && adverts.InterstitialWasWatched();
        default:
            return true;
    }
}

// ---- Waves ----------------------------------------------------------------------------------------------

bool SpecialOffersController::CheckWave(const SharedOffer& offer, const Checks& running) const {
    const SpecialOffersWaveInfo* wave = Purchases().Config()->FindWaveWithName(offer->WaveName);
    if (!wave) return true;
    if (!HasClock() || !IsValidSpecialOffer(offer, running)) return false;
    if (IsRunning(offer)) return true;
    if ((wave->StartTime != Unset && Now() < wave->StartTime) ||
        (wave->EndTime != Unset && Now() > wave->EndTime))
        return false;

    const auto& offers = wave->SpecialOffers;
    const auto shared = [&](size_t i) { return PartOf(Purchases().Config(), &offers[i]); };
    size_t next = offers.size();  // becomes the index of the offer whose turn it is
    while (next > 0 && !WasShown(shared(next - 1))) --next;
    const bool isFirst = next == 0;
    const DateTime lastStart = isFirst ? Unset : GetSpecialOfferShowDate(shared(next - 1));
    while (next < offers.size() && !IsValidSpecialOffer(shared(next), running)) ++next;
    if (next == offers.size() || offers[next].Name != offer->Name) return false;
    return isFirst || (Now() >= lastStart + wave->Interval.Span && IsWithinDailyLimit(*wave));
}

bool SpecialOffersController::IsWithinDailyLimit(const SpecialOffersWaveInfo& wave) const {
    const auto& day = Record().DayInfo;
    const bool isOver = !day || Now() - day->LastRefreshTime >= Engine::TicksPerDay;
    const int32_t* count = isOver ? nullptr : day->SpecialOffersWaveShowCount.Find(wave.Name);
    return wave.DailyLimit <= 0 || !count || *count < wave.DailyLimit;
}

void SpecialOffersController::TryResetDayInfo() {
    if (!HasClock()) return;
    std::optional<PurchasesDayInfo>& day = Record().DayInfo;
    if (day && Now() - day->LastRefreshTime < Engine::TicksPerDay) return;
    day = PurchasesDayInfo{Now(), {}};
    Owner().Save(false);
}

// ---- Events ------------------------------------------------------------------------------------------

template <class T>
static std::shared_ptr<const BaseEventInfo> InfoOf(const T& events) {
    return events.IsAvailable() ? events.CurrentEventInfo() : nullptr;
}

std::shared_ptr<const BaseEventInfo> SpecialOffersController::GetEventInfo(EventType type) const {
    const StarTournamentController& stars = Owner().Get<StarTournamentController>();
    switch (type) {
        case EventType::StarTournament:
            return stars.IsAvailable() ? stars.GetSubTournamentInfo() : nullptr;
        case EventType::StrikeEvent:
            return InfoOf(Owner().Get<StrikeEventController>());
        case EventType::SubscribersEvent:
            return InfoOf(Owner().Get<SubscribersEventController>());
        case EventType::Tournaments:
            return InfoOf(Owner().Get<TournamentsController>());
        default:
            return nullptr;
    }
}

bool SpecialOffersController::CheckEvent(const SpecialOfferInfo& offer, Period& period) const {
    const auto* eventOffer = dynamic_cast<const EventOfferInfo*>(&offer);
    if (!eventOffer) return true;
    const auto event = HasClock() ? GetEventInfo(eventOffer->Event) : nullptr;
    if (!event) return false;
    period = {event->StartTime + eventOffer->StartOffset.Span, event->EndTime + eventOffer->EndOffset.Span};
    return period.Start <= Now() && Now() <= period.End;
}

// The offer's `StartTime` and `EndTime` take precedence over the dates of its event.
SpecialOffersController::Period SpecialOffersController::PeriodOf(const SpecialOfferInfo& offer) const {
    Period period;
    if (!CheckEvent(offer, period))
        if (const auto known = _eventPeriods.find(offer.Name); known != _eventPeriods.end())
            period = known->second;
    if (offer.StartTime != Unset) period.Start = offer.StartTime;
    if (offer.EndTime != Unset) period.End = offer.EndTime;
    return period;
}

void SpecialOffersController::TryApplyEventOffers() {
    if (!HasClock()) return;
    for (const SharedOffer& offer : AllOffers()) {
        Period period;
        if (!dynamic_cast<const EventOfferInfo*>(offer.get()) || !CheckEvent(*offer, period)) continue;
        _eventPeriods[offer->Name] = period;
        if (WasShown(offer) && GetSpecialOfferShowDate(offer) < period.Start) ResetSpecialOffer(offer);
    }
}

// ---- Purchases ---------------------------------------------------------------------------------------

SharedPurchase SpecialOffersController::GetPurchaseFromGroup(const SpecialOfferInfo& offer,
                                                             const PurchaseGroup& group,
                                                             int32_t tierOffset) const {
    if (const auto* chosen = Record().OfferPurchases.Find(offer.Name))
        if (const std::string* name = chosen->Find(group.Name))
            if (SharedPurchase purchase = Purchases().GetPurchaseInfo(*name)) return purchase;
    return Purchases().GetPurchaseFromGroup(&group, Purchases().GetCurrentPlayerTier(tierOffset));
}

std::vector<SharedPurchase> SpecialOffersController::GetPurchasesForSpecialOffer(const SharedOffer& offer,
                                                                                 bool savePurchases) const {
    std::vector<SharedPurchase> purchases;
    if (!offer) return purchases;
    for (const PurchaseLink& link : offer->PurchaseLinks) {
        SharedPurchase purchase;
        if (link.GroupName.empty()) {
            purchase = Purchases().GetPurchaseInfo(link.PurchaseName);
        } else if (const auto* group = Purchases().Config()->FindPurchaseGroupWithName(link.GroupName)) {
            purchase = GetPurchaseFromGroup(*offer, *group, link.TierOffset);
            if (purchase && savePurchases) SaveSpecialOfferPurchases(*offer, *group, *purchase);
        } else {
            Tarvik::Log::TraceErrorFormat(Tarvik::LogTag::IAP,
                                          "SpecialOffersController.GetPurchasesForSpecialOffer: "
                                          "purchaseGroup with name '{0}' not found",
                                          link.GroupName);
        }
        if (purchase) purchases.push_back(purchase);
    }
    return purchases;
}

void SpecialOffersController::SaveSpecialOfferPurchases(const SpecialOfferInfo& offer,
                                                        const PurchaseGroup& group,
                                                        const PurchaseInfo& purchase) const {
    Record().OfferPurchases[offer.Name].Set(group.Name, purchase.Name);
    Owner().Save(false);
}

// ---- Times -------------------------------------------------------------------------------------------

// The offer's own entry in `OfferShowTimes` takes precedence over that of `PreviousName`, even if a reset has
// left it unset.
DateTime SpecialOffersController::GetSpecialOfferShowDate(const SharedOffer& offer) const {
    if (!offer) return Unset;
    const PurchasesControllerState& record = Record();
    const DateTime* shown = record.OfferShowTimes.Find(offer->Name);
    if (!shown && !offer->PreviousName.empty()) shown = record.OfferShowTimes.Find(offer->PreviousName);
    if (offer->FirstStarterPack && record.StarterPackShowDate != Unset) shown = &record.StarterPackShowDate;
    return shown ? std::min(*shown, Now()) : Unset;  // a damaged save can hold any date
}

bool SpecialOffersController::WasShown(const SharedOffer& offer) const {
    return GetSpecialOfferShowDate(offer) != Unset;
}

bool SpecialOffersController::IsEndlessSpecialOffer(const SharedOffer& offer) const {
    return offer && offer->Duration.IsZero() && PeriodOf(*offer).End == Unset;
}

TimeDelta SpecialOffersController::GetSpecialOfferDuration(const SharedOffer& offer) const {
    if (!offer || !HasClock()) return {};
    if (offer->IsOneTimeOffer()) return TimeDelta::FromSec(0.5f);
    if (IsEndlessSpecialOffer(offer)) return {};
    const DateTime end = PeriodOf(*offer).End;
    const DateTime start = WasShown(offer) ? GetSpecialOfferShowDate(offer) : Now();
    const bool isCut = offer->Duration.IsZero() || (end != Unset && start + offer->Duration.Span > end);
    return isCut ? TimeDelta::FromSpan(end - start) : offer->Duration;
}

DateTime SpecialOffersController::GetSpecialOfferCompleteTime(const SharedOffer& offer) const {
    if (!WasShown(offer) || IsEndlessSpecialOffer(offer)) return Unset;
    return GetSpecialOfferShowDate(offer) + GetSpecialOfferDuration(offer).Span;
}

bool SpecialOffersController::CheckEndTime(const SharedOffer& offer) const {
    static constexpr int64_t Least = 30 * Engine::TicksPerMinute;
    const DateTime end = offer ? PeriodOf(*offer).End : Unset;
    return end == Unset || (HasClock() && end - Now() > Least);
}

bool SpecialOffersController::IsRunning(const SharedOffer& offer) const {
    return WasShown(offer) && HasClock() &&
           (IsEndlessSpecialOffer(offer) || Now() < GetSpecialOfferCompleteTime(offer));
}

// ---- Start and end -----------------------------------------------------------------------------------

void SpecialOffersController::OnSpecialOfferShown(const SharedOffer& offer) {
    if (!offer) return;
    if (!offer->Name.empty()) _shownSpecialOffers.insert(offer->Name);
    if (WasShown(offer)) return;
    SetupSpecialOfferShownDate(*offer, Now());
    TryResetDayInfo();  // a day may have passed since the scene began
    if (offer->WaveName.empty() || !Record().DayInfo) return;
    ++Record().DayInfo->SpecialOffersWaveShowCount[offer->WaveName];
    Owner().Save(false);
}

void SpecialOffersController::SetupSpecialOfferShownDate(const SpecialOfferInfo& offer, DateTime date) {
    if (offer.FirstStarterPack) Record().StarterPackShowDate = date;
    Record().OfferShowTimes[offer.Name] = date;
    Owner().Save(false);
}

void SpecialOffersController::ResetSpecialOffer(const SharedOffer& offer) {
    if (!offer) return;
    SetupSpecialOfferShownDate(*offer, Unset);
    _shownSpecialOffers.erase(offer->Name);
    Record().OfferPurchases.Erase(offer->Name);
    Record().PurchasesInOfferCount.Erase(offer->Name);
}

void SpecialOffersController::TryRepeatSpecialOffers() {
    if (!HasClock()) return;
    for (const SharedOffer& offer : AllOffers()) {
        const DateTime completed = GetSpecialOfferCompleteTime(offer);
        if (!offer->Loop.IsZero() && completed != Unset && Now() >= completed + offer->Loop.Span &&
            !IsValidSpecialOffer(offer) && CheckEndTime(offer))
            ResetSpecialOffer(offer);
    }
}

void SpecialOffersController::TryResetSpecialOffersShownDate() {
    if (!HasClock()) return;
    for (const SharedOffer& offer : AllOffers()) {
        const DateTime start = PeriodOf(*offer).Start, completed = GetSpecialOfferCompleteTime(offer);
        if (start != Unset && completed != Unset && GetSpecialOfferShowDate(offer) < start &&
            Now() >= completed && !IsValidSpecialOffer(offer))
            ResetSpecialOffer(offer);
    }
}

}  // namespace Zadodir
