#include "game/meta/notifications/NotificationWatchers.h"

#include "game/ads/AdvertisementController.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/state/GameState.h"
#include "game/meta/daily/DailyRewardController.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/upgrades/UpgradesController.h"

namespace Zadodir {

using enum NotificationType;
using Engine::DateTime;
using Tarvik::TimeDelta;

// Notifications that a subscribers event or a special offer ends soon are planned this long before the end.
static constexpr int64_t SoonBeforeEnd = 8 * Engine::TicksPerHour;

static TimeDelta Between(DateTime from, DateTime to) {
    return TimeDelta::FromSpan(to - from);
}

void BaseNotificationsSubWatcher::AddIfSooner(NotificationType type, TimeDelta timeLeft) {
    const auto& planned = Owner.Notifications();
    const auto earlier = planned.find(type);
    if (earlier == planned.end() || timeLeft < earlier->second) Owner.AddNotification(type, timeLeft);
}

void BaseNotificationsSubWatcher::AddIfSoonerAndByDay(NotificationType type, TimeDelta timeLeft) {
    const int32_t hour = (NotificationsTriggerWatcher::DeviceTime() + timeLeft.Span).Parts().Hour;
    const auto [firstHour, lastHour] = Owner.GetNotificationsSleepZone();
    if (firstHour <= hour && hour <= lastHour) AddIfSooner(type, timeLeft);
}

// ---- Upgrades, energy, daily rewards -----------------------------------------------------------------

void GameplayNotificationsSubWatcher::RemoveTimedNotifications() {
    Remove({UpgradeDelivered, EnergyRestoredAll, EnergyRestoredSmall, DailyReward});
}

void GameplayNotificationsSubWatcher::PlanTimedNotifications() {
    const TimeDelta delivery = GameState::Instance().Get<UpgradesController>().GetNearestDeliveryTime();
    if (!delivery.IsZero()) Owner.AddNotification(UpgradeDelivered, FixTimeSpanLength(delivery));
    PlanEnergy();
    PlanDailyReward();
}

void GameplayNotificationsSubWatcher::PlanEnergy() {
    const EnergyController& energy = GameState::Instance().Get<EnergyController>();
    if (energy.IsEndlessEnergy() || energy.IsMaxEnergy()) return;
    if (!energy.CanStartLevel()) {
        // If `MaxEnergy` isn't above `SmallEnergy`, the energy for one level is enough.
        const int32_t enough = SmallEnergy < energy.MaxEnergy() ? SmallEnergy : energy.LevelStartCostEnergy();
        Owner.AddNotification(EnergyRestoredSmall, energy.GetDeliveryTimeForEnergy(enough));
    }
    const TimeDelta full = energy.GetFullEnergyDeliveryTime();
    if (!full.IsZero()) Owner.AddNotification(EnergyRestoredAll, FixTimeSpanLength(full));
}

// There is no notification while today's reward can still be taken.
void GameplayNotificationsSubWatcher::PlanDailyReward() {
    const DailyRewardController& daily = GameState::Instance().Get<DailyRewardController>();
    if (!daily.IsEnabled() || daily.CanClaimDailyReward()) return;
    const DateTime now = Owner.ServerTimeZoneTime();
    Owner.AddNotification(DailyReward, Between(now, now.Date() + Engine::TicksPerDay));
}

// ---- Events ------------------------------------------------------------------------------------------

template <class T>
static std::vector<BaseEventInfo> TimesOf(const std::vector<T>& events) {
    return {events.begin(), events.end()};
}

void SubscribersEventNotificationsSubWatcher::RemoveTimedNotifications() {
    Remove({SubscribersEventStarted, SubscribersEventEndSoon});
}
void SubscribersEventNotificationsSubWatcher::PlanTimedNotifications() {
    const SubscribersEventController& subscribers = GameState::Instance().Get<SubscribersEventController>();
    if (!subscribers.IsAvailable()) return;
    Events events = TimesOf(subscribers.Events());
    std::erase_if(events,
                  [&](const BaseEventInfo& event) { return subscribers.IsEventAlreadyFinished(event.Id); });
    Plan(events);
}
void SubscribersEventNotificationsSubWatcher::Plan(const Events& events) {
    const DateTime now = Owner.ServerTime();
    for (const BaseEventInfo& event : events) {
        const TimeDelta endSoon = Between(now, event.EndTime - SoonBeforeEnd);
        const TimeDelta start = Between(now, event.StartTime);
        if (endSoon <= TimeDelta::Zero) continue;
        if (start > TimeDelta::Zero) AddIfSooner(SubscribersEventStarted, FixTimeSpanLength(start));
        AddIfSoonerAndByDay(SubscribersEventEndSoon, FixTimeSpanLength(endSoon));
    }
}

void StrikeEventNotificationsSubWatcher::RemoveTimedNotifications() {
    Remove({StrikeEventStarted});
}
void StrikeEventNotificationsSubWatcher::PlanTimedNotifications() {
    const StrikeEventController& show = GameState::Instance().Get<StrikeEventController>();
    if (show.IsAvailable()) Plan(TimesOf(show.Events()));
}
void StrikeEventNotificationsSubWatcher::Plan(const Events& events) {
    const DateTime now = Owner.ServerTime();
    for (const BaseEventInfo& event : events)
        if (event.StartTime >= now && !IsTimeSpanTooShort(Between(now, event.EndTime)))
            AddIfSooner(StrikeEventStarted, FixTimeSpanLength(Between(now, event.StartTime)));
}

// ---- Tournaments -------------------------------------------------------------------------------------

void TournamentNotificationsSubWatcher::RemoveTimedNotifications() {
    Remove({TournamentStartedDishes, TournamentEndSoonDishes, TournamentStartedVisitors,
            TournamentEndSoonVisitors});
}

void TournamentNotificationsSubWatcher::PlanTimedNotifications() {
    const TournamentsController& tournaments = GameState::Instance().Get<TournamentsController>();
    if (!tournaments.IsAvailable()) return;
    const std::shared_ptr<const BaseEventInfo> running = tournaments.CurrentEventInfo();
    Plan(tournaments.Events(),
         {running ? running->Id : "", tournaments.IsEventActive(), tournaments.IsEventIntroduced(),
          tournaments.PlayerScore()},
         Owner.ServerTime(), NotificationsTriggerWatcher::DeviceTime());
}

NotificationType TournamentNotificationsSubWatcher::GetNotificationType(
    bool isStart, const TournamentsConfig::EventInfo& info) {
    if (info.Target == TournamentTarget::Visitors)
        return isStart ? TournamentStartedVisitors : TournamentEndSoonVisitors;
    return isStart ? TournamentStartedDishes : TournamentEndSoonDishes;
}

// Plans at most two notifications: for the next start, and for the end of the current tournament.
void TournamentNotificationsSubWatcher::Plan(const std::vector<TournamentsConfig::EventInfo>& events,
                                             const Current& current, DateTime serverTime,
                                             DateTime deviceTime) {
    _currentTime = serverTime;
    _deviceTime = deviceTime;
    std::optional<std::pair<TimeDelta, NotificationType>> start, endSoon;
    const auto keepNearest = [](auto& best, TimeDelta span, NotificationType type) {
        if (!best || span < best->first) best = {span, type};
    };
    for (const TournamentsConfig::EventInfo& event : events) {
        const bool isCurrent = !current.Id.empty() && event.Id == current.Id && current.IsActive;
        const bool isKnown = isCurrent && current.IsIntroduced;
        if (serverTime < event.StartTime && !isKnown &&
            !IsTimeSpanTooShort(Between(serverTime, event.EndTime)))
            keepNearest(start, FixTimeSpanLength(GetStartNotificationSpan(event.StartTime)),
                        GetNotificationType(true, event));
        if (serverTime < event.EndTime && isCurrent && current.PlayerScore > 0)
            keepNearest(endSoon, FixTimeSpanLength(GetEndSoonNotificationSpan(event.EndTime)),
                        GetNotificationType(false, event));
    }
    for (const auto& best : {start, endSoon})
        if (best) Owner.AddNotification(best->second, best->first);
}

int32_t TournamentNotificationsSubWatcher::HourOf(NotificationType type, int32_t usual) const {
    const NotificationStartTimeInfo* info = Owner.GetNotificationInfo(type);
    return info ? info->StartHour : usual;
}

TimeDelta TournamentNotificationsSubWatcher::GetStartNotificationSpan(DateTime startTime) const {
    const int32_t hour = HourOf(TournamentStartedDishes, DefaultStartHour);
    const DateTime start = startTime + (_deviceTime - _currentTime);
    const int64_t day = start.Parts().Hour >= hour ? Engine::TicksPerDay : 0;
    return Between(_deviceTime, start.Date() + (day + hour * Engine::TicksPerHour));
}

TimeDelta TournamentNotificationsSubWatcher::GetEndSoonNotificationSpan(DateTime endSoonTime) const {
    const int64_t evening = HourOf(TournamentEndSoonDishes, DefaultEndHour) * Engine::TicksPerHour;
    const DateTime soon = endSoonTime + (_deviceTime - _currentTime) - 2 * Engine::TicksPerHour;
    const auto [firstHour, lastHour] = Owner.GetNotificationsSleepZone();
    const int32_t hour = soon.Parts().Hour;
    return Between(_deviceTime, hour < firstHour  ? soon.Date() - Engine::TicksPerDay + evening
                                : hour > lastHour ? soon.Date() + evening
                                                  : soon);
}

// ---- Players who were away ---------------------------------------------------------------------------

void RetentionNotificationsSubWatcher::RemoveTimedNotifications() {
    Remove({NextDay, ReturnToGame1, ReturnToGame2, ReturnToGame3});
}
void RetentionNotificationsSubWatcher::PlanTimedNotifications() {
    PlanRetentionNotification(NextDay, 1);
    PlanRetentionNotification(ReturnToGame1, 2);
    PlanRetentionNotification(ReturnToGame2, 4);
    PlanRetentionNotification(ReturnToGame3, 8);
}

void RetentionNotificationsSubWatcher::PlanRetentionNotification(NotificationType type, int32_t daysLater) {
    const DateTime now = NotificationsTriggerWatcher::DeviceTime();
    const int64_t days = daysLater * Engine::TicksPerDay;
    const NotificationStartTimeInfo* info = Owner.GetNotificationInfo(type);
    const DateTime target = info ? now.Date() + (days + info->StartHour * Engine::TicksPerHour) : now + days;
    Owner.AddNotification(type, FixTimeSpanLength(Between(now, target)));
}

// ---- Adverts -----------------------------------------------------------------------------------------

void AdvertisementNotificationsSubWatcher::RemoveTimedNotifications() {
    Remove({AdGiftAvailable});
}
void AdvertisementNotificationsSubWatcher::PlanTimedNotifications() {
    const std::string& chest = AdvertisementManager::GetPlacementName(AdPlacementType::SponsorChest);
    const TimeDelta left = GameState::Instance().Get<AdvertisementController>().GetRemainingCooldown(chest);
    if (!left.IsZero()) Owner.AddNotification(AdGiftAvailable, FixTimeSpanLength(left));
}

// ---- Special offers ----------------------------------------------------------------------------------

bool SpecialOfferNotificationsSubWatcher::IsValidSpecialOffer(const SharedOffer& offerInfo) {
    const SpecialOffersController& offers = GameState::Instance().Get<SpecialOffersController>();
    return !offerInfo->Disabled && offerInfo->Notification && offers.IsForPlayer(offerInfo);
}

void SpecialOfferNotificationsSubWatcher::RemoveTimedNotifications() {
    for (const SharedOffer& offer : GameState::Instance().Get<SpecialOffersController>().AllOffers())
        if (offer->Notification)
            for (const NotificationType type :
                 {offer->Notification->StartedNotification, offer->Notification->EndSoonNotification})
                if (type != Unknown) Owner.RemoveNotification(type);
}

void SpecialOfferNotificationsSubWatcher::PlanTimedNotifications() {
    const SpecialOffersController& offers = GameState::Instance().Get<SpecialOffersController>();
    std::vector<Offer> all;
    for (const SharedOffer& offer : offers.AllOffers())
        all.push_back({offer, offers.GetSpecialOfferShowDate(offer), offers.GetSpecialOfferDuration(offer)});
    Plan(all);
}

void SpecialOfferNotificationsSubWatcher::Plan(const std::vector<Offer>& offers) {
    const DateTime now = Owner.ServerTime();
    for (const Offer& offer : offers) {
        if (!IsValidSpecialOffer(offer.Info)) continue;
        const auto& [started, endSoon] = *offer.Info->Notification;
        const DateTime start = offer.Info->StartTime;
        if (started != Unknown && start != DateTime() && now <= start)
            AddIfSooner(started, FixTimeSpanLength(Between(now, start)));
        if (endSoon == Unknown || offer.ShowDate == DateTime() || offer.Duration.IsZero()) continue;
        const TimeDelta left = Between(now, offer.ShowDate + (offer.Duration.Span - SoonBeforeEnd));
        if (left > TimeDelta::Zero) AddIfSoonerAndByDay(endSoon, FixTimeSpanLength(left));
    }
}

// ---- Creating all watchers ---------------------------------------------------------------------------

template <class... T>
static std::vector<std::unique_ptr<BaseNotificationsSubWatcher>> Create(NotificationsTriggerWatcher& owner) {
    std::vector<std::unique_ptr<BaseNotificationsSubWatcher>> watchers;
    (watchers.push_back(std::make_unique<T>(owner)), ...);
    return watchers;
}
std::vector<std::unique_ptr<BaseNotificationsSubWatcher>> CreateNotificationWatchers(
    NotificationsTriggerWatcher& owner) {
    return Create<GameplayNotificationsSubWatcher, SubscribersEventNotificationsSubWatcher,
                  StrikeEventNotificationsSubWatcher, TournamentNotificationsSubWatcher,
                  RetentionNotificationsSubWatcher, AdvertisementNotificationsSubWatcher,
                  SpecialOfferNotificationsSubWatcher>(owner);
}

}  // namespace Zadodir
