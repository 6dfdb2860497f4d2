// How reminders reach the device.
#pragma once

#include "engine/core/DateTime.h"
#include "game/meta/notifications/Notification.h"

namespace Zadodir {

class INotificationsController {
public:
    virtual ~INotificationsController() = default;

    virtual bool IsNotificationsPermitted() const = 0;  // by the player, in the device's own settings
    virtual void RegisterForNotifications() = 0;
    virtual void ProcessReceivedNotifications() = 0;  // the player has come through one: all may go
    virtual void DiscardReceivedNotifications() = 0;  // those that show now
    virtual void CancelScheduledNotification(int32_t id) = 0;
    virtual void CancelAllScheduledNotifications() = 0;
    virtual void ScheduleNotification(Engine::DateTime fireDate, const Notification& notification) = 0;
    virtual void RedirectToNotificationsSettings() = 0;
};

// Takes everything and shows nothing.
class LoggerNotificationController : public INotificationsController {
public:
    bool IsNotificationsPermitted() const override { return true; }
    void RegisterForNotifications() override {}
    void ProcessReceivedNotifications() override {}
    void DiscardReceivedNotifications() override {}
    void CancelScheduledNotification(int32_t /*id*/) override {}
    void CancelAllScheduledNotifications() override {}
    void ScheduleNotification(Engine::DateTime /*fireDate*/, const Notification& /*notification*/) override {}
    void RedirectToNotificationsSettings() override {}
};

// Through the device's notifications, in a channel of the game's own.
class AndroidNotificationController final : public LoggerNotificationController {
public:
    static constexpr const char* ChannelId = "Simmerloft_0";

    AndroidNotificationController();

    bool IsNotificationsPermitted() const override;
    void ProcessReceivedNotifications() override;
    void DiscardReceivedNotifications() override;
    void CancelScheduledNotification(int32_t id) override;
    void CancelAllScheduledNotifications() override;
    void ScheduleNotification(Engine::DateTime fireDate, const Notification& notification) override;
};

}  // namespace Zadodir
