// Interface of the notifications that the device shows by itself. Any function here may throw.
#pragma once

#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Service.h"
#include "engine/data/Enum.h"

namespace Services {

NAMED_ENUM(NotificationImportance, None = 0, Low = 2, Default = 3, High = 4)
NAMED_ENUM(LockScreenVisibility, Secret = -1, Private = 0, Public = 1)

struct NotificationChannel {
    std::string Id, Name, Description;
    NotificationImportance Importance = NotificationImportance::Default;
    bool CanBypassDnd = false, CanShowBadge = false, EnableLights = false, EnableVibration = false;
    LockScreenVisibility Visibility = LockScreenVisibility::Private;
};

struct DeviceNotification {
    int32_t Id = 0;  // scheduling another notification with this id replaces this one
    std::string ChannelId, Title, Text;
    std::string SmallIcon, LargeIcon;
    Engine::DateTime FireTime;  // in the device's local time
};

class Notifications : public Engine::Service<Notifications> {
public:
    virtual ~Notifications() = default;

    virtual void RegisterChannel(const NotificationChannel& channel) = 0;
    virtual bool IsChannelEnabled(const std::string& channelId) const = 0;
    virtual void Schedule(const DeviceNotification& notification) = 0;
    virtual void Cancel(int32_t id) = 0;
    virtual void CancelAll() = 0;
    virtual void RemoveDisplayed() = 0;
    virtual int32_t OpenedBy() const = 0;  // the id of the notification that opened the game; 0 for none
};

}  // namespace Services
