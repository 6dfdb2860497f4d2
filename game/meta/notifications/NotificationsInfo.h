// The settings for notifications in `DefsConfig`: the hours in which they may come, and their priority.
#pragma once

#include <vector>

#include "engine/data/Type.h"
#include "game/meta/notifications/NotificationType.h"

namespace Zadodir {

struct NotificationStartTimeInfo {
    NotificationType Id = NotificationType::TestNotification;
    int32_t StartHour = 0;       // for types that come at a fixed hour
    bool IsLowPriority = false;  // left out if another notification comes less than an hour before or after

    static void Describe(Engine::Fields<NotificationStartTimeInfo>& f);
};

struct NotificationsInfo {
    int32_t MinNotificationHour = 9, MaxNotificationHour = 21;  // both hours are allowed
    std::vector<NotificationStartTimeInfo> NotificationsStartTime;

    const NotificationStartTimeInfo* Find(NotificationType type) const;

    static void Describe(Engine::Fields<NotificationsInfo>& f);
};

}  // namespace Zadodir
