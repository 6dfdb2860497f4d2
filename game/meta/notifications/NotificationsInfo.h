// When the player may be reminded, and which reminders give way to others.
#pragma once

#include <vector>

#include "engine/data/Type.h"
#include "game/meta/notifications/NotificationType.h"

namespace Zadodir {

struct NotificationStartTimeInfo {
    NotificationType Id = NotificationType::TestNotification;
    int32_t StartHour = 0;       // of those that come at an hour of the day
    bool IsLowPriority = false;  // left out when another one comes within the hour

    static void Describe(Engine::Fields<NotificationStartTimeInfo>& f);
};

struct NotificationsInfo {
    int32_t MinNotificationHour = 9, MaxNotificationHour = 21;  // nobody is woken up; both hours are allowed
    std::vector<NotificationStartTimeInfo> NotificationsStartTime;

    const NotificationStartTimeInfo* Find(NotificationType type) const;  // or none

    static void Describe(Engine::Fields<NotificationsInfo>& f);
};

}  // namespace Zadodir
