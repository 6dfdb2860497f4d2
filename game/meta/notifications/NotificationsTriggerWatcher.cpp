#include "game/meta/notifications/NotificationsTriggerWatcher.h"

#include "engine/time/Clock.h"
#include "framework/logger/Log.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/meta/notifications/NotificationWatchers.h"
#include "game/meta/notifications/NotificationsController.h"

namespace Zadodir {

using Engine::DateTime;

NotificationsTriggerWatcher::NotificationsTriggerWatcher(NotificationsController& controller)
    : _controller(controller), _subWatchers(CreateNotificationWatchers(*this)) {}

NotificationsTriggerWatcher::~NotificationsTriggerWatcher() = default;

void NotificationsTriggerWatcher::PlanTimedNotifications() {
    for (const auto& watcher : _subWatchers) try {
            watcher->RemoveTimedNotifications();
            watcher->PlanTimedNotifications();
        } catch (const std::exception& failure) {
            Tarvik::Log::TraceException(failure, true);
        }
}

void NotificationsTriggerWatcher::AddNotification(NotificationType notificationType,
                                                  Tarvik::TimeDelta timeLeft) {
    _notifications[notificationType] = timeLeft;
}

void NotificationsTriggerWatcher::RemoveNotification(NotificationType notificationType) {
    _notifications.erase(notificationType);
    _controller.CancelScheduledNotificationByType(notificationType, 0);
}

const NotificationStartTimeInfo* NotificationsTriggerWatcher::GetNotificationInfo(
    NotificationType notification) const {
    return _controller.NotificationsInfo().Find(notification);
}

std::pair<int32_t, int32_t> NotificationsTriggerWatcher::GetNotificationsSleepZone() const {
    const NotificationsInfo& info = _controller.NotificationsInfo();
    return {info.MinNotificationHour, info.MaxNotificationHour};
}

const TimeController& NotificationsTriggerWatcher::TimeController() const {
    return _controller.Owner().Get<Zadodir::TimeController>();
}
DateTime NotificationsTriggerWatcher::ServerTime() const {
    return TimeController().InterpolatedTime();
}
DateTime NotificationsTriggerWatcher::ServerTimeZoneTime() const {
    return TimeController().TimeZoneTime();
}
DateTime NotificationsTriggerWatcher::DeviceTime() {
    return Engine::Clock::Current().Local();
}

}  // namespace Zadodir
