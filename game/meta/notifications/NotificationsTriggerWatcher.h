// Collects the planned notifications with the time until they are due. They are calculated when the player
// leaves the game.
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
    using Table = std::map<NotificationType, Tarvik::TimeDelta>;

    explicit NotificationsTriggerWatcher(NotificationsController& controller);
    ~NotificationsTriggerWatcher();

    void PlanTimedNotifications();
    void AddNotification(NotificationType notificationType, Tarvik::TimeDelta timeLeft);
    // Also cancels the notification on the device.
    void RemoveNotification(NotificationType notificationType);
    void Clear() { _notifications.clear(); }
    const Table& Notifications() const { return _notifications; }

    const NotificationStartTimeInfo* GetNotificationInfo(NotificationType notification) const;
    // The first and the last hour in which notifications may come.
    std::pair<int32_t, int32_t> GetNotificationsSleepZone() const;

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
