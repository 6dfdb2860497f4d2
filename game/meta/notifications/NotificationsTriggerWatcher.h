// Knows what the player could be reminded of, and how long that still takes. Each area of the game has a watcher, which
// works that out anew from its state whenever the player leaves.
#pragma once

#include <map>
#include <memory>

#include "engine/core/DateTime.h"
#include "framework/utils/TimeDelta.h"
#include "game/meta/notifications/NotificationsInfo.h"

namespace Zadodir {

class BaseNotificationsSubWatcher;
class NotificationsController;
class TimeController;

class NotificationsTriggerWatcher final {
public:
    using Table = std::map<NotificationType, Tarvik::TimeDelta>;  // the time left until each is due

    explicit NotificationsTriggerWatcher(NotificationsController& controller);
    ~NotificationsTriggerWatcher();

    void PlanTimedNotifications();
    void AddNotification(NotificationType notificationType, Tarvik::TimeDelta timeLeft);
    void RemoveNotification(NotificationType notificationType);  // on the device, too
    void Clear() { _notifications.clear(); }
    const Table& Notifications() const { return _notifications; }

    const NotificationStartTimeInfo* GetNotificationInfo(NotificationType notification) const;  // or none
    std::pair<int32_t, int32_t> GetNotificationsSleepZone() const;  // the first and the last waking hour

    Engine::DateTime ServerTime() const;
    Engine::DateTime ServerTimeZoneTime() const;
    static Engine::DateTime DeviceTime();

private:
    const Zadodir::TimeController& TimeController() const;

    NotificationsController& _controller;
    std::vector<std::unique_ptr<BaseNotificationsSubWatcher>> _subWatchers;
    Table _notifications;
};

}  // namespace Zadodir
