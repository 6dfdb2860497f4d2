// The settings for notifications in `DefsConfig`, such as the hours in which they may come.
#pragma once

#include <vector>

#include "engine/data/Type.h"
#include "game/meta/notifications/NotificationType.h"

namespace Zadodir {

struct NotificationStartTimeInfo {
    NotificationType Id = NotificationType::TestNotification;
    int32_t StartHour = 0;  // the hour of the day at which types such as `NextDay` come
    // True: left out if another notification is planned less than an hour before or after this one.
    bool IsLowPriority = false;

    static void Describe(Engine::Fields<NotificationStartTimeInfo>& f);
};

struct NotificationsInfo {
    int32_t MinNotificationHour = 9, MaxNotificationHour = 21;  // both hours are allowed
    std::vector<NotificationStartTimeInfo> NotificationsStartTime;

    const NotificationStartTimeInfo* Find(NotificationType type) const;

    static void Describe(Engine::Fields<NotificationsInfo>& f);
};

}  // namespace Zadodir
