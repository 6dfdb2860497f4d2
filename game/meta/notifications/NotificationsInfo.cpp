#include "game/meta/notifications/NotificationsInfo.h"

namespace Zadodir {

void NotificationStartTimeInfo::Describe(Engine::Fields<NotificationStartTimeInfo>& f) {
    f.Value("id", &NotificationStartTimeInfo::Id);
    f.Value("start_hour", &NotificationStartTimeInfo::StartHour);
    f.Value("is_low_priority", &NotificationStartTimeInfo::IsLowPriority);
}

void NotificationsInfo::Describe(Engine::Fields<NotificationsInfo>& f) {
    f.Value("min_time_local_hours", &NotificationsInfo::MinNotificationHour);
    f.Value("max_time_local_hours", &NotificationsInfo::MaxNotificationHour);
    f.List("notification", &NotificationsInfo::NotificationsStartTime);
}

const NotificationStartTimeInfo* NotificationsInfo::Find(NotificationType type) const {
    const auto found = std::ranges::find(NotificationsStartTime, type, &NotificationStartTimeInfo::Id);
    return found == NotificationsStartTime.end() ? nullptr : &*found;
}

}  // namespace Zadodir
