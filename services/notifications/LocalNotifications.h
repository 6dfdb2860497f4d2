// The stand-in for the device's notifications: it only keeps them in "notifications.json" in the player's folder, each
// with the time at which it would show.
#pragma once

#include <set>
#include <vector>

#include "services/StandIn.h"
#include "services/notifications/Notifications.h"

namespace Services {

class LocalNotifications final : public Notifications, public StandIn {
public:
    std::set<std::string> DisabledChannels;

    LocalNotifications();
    const std::vector<DeviceNotification>& Planned() const { return _planned; }  // the earliest first

    void RegisterChannel(const NotificationChannel& channel) override;
    bool IsChannelEnabled(const std::string& channelId) const override;
    void Schedule(const DeviceNotification& notification) override;
    void Cancel(int32_t id) override;
    void CancelAll() override;
    void RemoveDisplayed() override;
    int32_t OpenedBy() const override { return 0; }

private:
    void CheckMood() const;
    template <class Condition>
    void Remove(const Condition& condition);
    void Save() const;

    std::vector<DeviceNotification> _planned;
};

}  // namespace Services
