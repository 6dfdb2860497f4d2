// Plans notifications when the player leaves the game, for example for the time when the energy is full.
#pragma once

#include "game/meta/events/tournaments/TournamentsConfig.h"
#include "game/meta/notifications/NotificationsTriggerWatcher.h"
#include "game/meta/shop/SpecialOffersController.h"

namespace Zadodir {

class BaseNotificationsSubWatcher {
public:
    explicit BaseNotificationsSubWatcher(NotificationsTriggerWatcher& owner) : Owner(owner) {}
    virtual ~BaseNotificationsSubWatcher() = default;

    virtual void PlanTimedNotifications() = 0;
    virtual void RemoveTimedNotifications() = 0;

    static bool IsTimeSpanTooShort(Tarvik::TimeDelta span) { return span < Tarvik::TimeDelta::FromMin(10); }
    static Tarvik::TimeDelta FixTimeSpanLength(Tarvik::TimeDelta span) {
        return std::max(span, Tarvik::TimeDelta::FromMin(10));
    }

protected:
    using Events = std::vector<BaseEventInfo>;

    void Remove(std::initializer_list<NotificationType> types) {
        for (const NotificationType type : types) Owner.RemoveNotification(type);
    }
    void AddIfSooner(NotificationType type, Tarvik::TimeDelta timeLeft);
    // For a notification that says how much time is left, and so can't wait for the morning.
    void AddIfSoonerAndByDay(NotificationType type, Tarvik::TimeDelta timeLeft);

    NotificationsTriggerWatcher& Owner;
};

// Plans the notifications for upgrades, energy and daily rewards.
class GameplayNotificationsSubWatcher final : public BaseNotificationsSubWatcher {
public:
    // `EnergyRestoredSmall` comes at this energy, or at the cost of one level if `MaxEnergy` isn't higher.
    static constexpr int32_t SmallEnergy = 20;

    using BaseNotificationsSubWatcher::BaseNotificationsSubWatcher;
    void PlanTimedNotifications() override;
    void RemoveTimedNotifications() override;

private:
    void PlanEnergy();
    void PlanDailyReward();
};

class SubscribersEventNotificationsSubWatcher final : public BaseNotificationsSubWatcher {
public:
    using BaseNotificationsSubWatcher::BaseNotificationsSubWatcher;
    void PlanTimedNotifications() override;
    void RemoveTimedNotifications() override;
    void Plan(const Events& events);
};

class StrikeEventNotificationsSubWatcher final : public BaseNotificationsSubWatcher {
public:
    using BaseNotificationsSubWatcher::BaseNotificationsSubWatcher;
    void PlanTimedNotifications() override;
    void RemoveTimedNotifications() override;
    void Plan(const Events& events);
};

class TournamentNotificationsSubWatcher final : public BaseNotificationsSubWatcher {
public:
    static constexpr int32_t DefaultStartHour = 13, DefaultEndHour = 19;
    struct Current {
        std::string Id;
        bool IsActive = false, IsIntroduced = false;
        int32_t PlayerScore = 0;
    };

    using BaseNotificationsSubWatcher::BaseNotificationsSubWatcher;
    void PlanTimedNotifications() override;
    void RemoveTimedNotifications() override;
    void Plan(const std::vector<TournamentsConfig::EventInfo>& events, const Current& current,
              Engine::DateTime serverTime, Engine::DateTime deviceTime);

    static NotificationType GetNotificationType(bool isStart, const TournamentsConfig::EventInfo& info);

private:
    // The time until the configured hour (by default `DefaultStartHour`) on the day of the start, or on the
    // next day if the tournament starts at that hour or later.
    Tarvik::TimeDelta GetStartNotificationSpan(Engine::DateTime startTime) const;
    // The time until two hours before the end. If no notifications may come at that hour, the time until the
    // configured hour (by default `DefaultEndHour`) of the last evening before it.
    Tarvik::TimeDelta GetEndSoonNotificationSpan(Engine::DateTime endSoonTime) const;
    int32_t HourOf(NotificationType type, int32_t usual) const;

    Engine::DateTime _currentTime, _deviceTime;
};

// Invites players back on the next day and on some later days.
class RetentionNotificationsSubWatcher final : public BaseNotificationsSubWatcher {
public:
    using BaseNotificationsSubWatcher::BaseNotificationsSubWatcher;
    void PlanTimedNotifications() override;
    void RemoveTimedNotifications() override;

private:
    void PlanRetentionNotification(NotificationType type, int32_t daysLater);
};

class AdvertisementNotificationsSubWatcher final : public BaseNotificationsSubWatcher {
public:
    using BaseNotificationsSubWatcher::BaseNotificationsSubWatcher;
    void PlanTimedNotifications() override;
    void RemoveTimedNotifications() override;
};

class SpecialOfferNotificationsSubWatcher final : public BaseNotificationsSubWatcher {
public:
    // The offer ends `Duration` after `ShowDate`.
    struct Offer {
        SharedOffer Info;
        Engine::DateTime ShowDate;
        Tarvik::TimeDelta Duration;
    };

    using BaseNotificationsSubWatcher::BaseNotificationsSubWatcher;
    void PlanTimedNotifications() override;
    void RemoveTimedNotifications() override;
    void Plan(const std::vector<Offer>& offers);

private:
    static bool IsValidSpecialOffer(const SharedOffer& offerInfo);
};

std::vector<std::unique_ptr<BaseNotificationsSubWatcher>> CreateNotificationWatchers(
    NotificationsTriggerWatcher& owner);

}  // namespace Zadodir
