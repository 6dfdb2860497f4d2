// Interface to the device's notifications, and its implementations.
#pragma once

#include "engine/core/DateTime.h"
#include "game/meta/notifications/Notification.h"

namespace Zadodir {

// Lets the rest of the game schedule and cancel notifications without knowing whether the device
// supports them.
class INotificationsController {
public:
    // Virtual, so that an implementation can be deleted through a pointer to this interface.
    virtual ~INotificationsController() = default;

    virtual bool IsNotificationsPermitted() const = 0;
    virtual void RegisterForNotifications() = 0;
    virtual void ProcessReceivedNotifications() = 0;
    virtual void DiscardReceivedNotifications() = 0;  // removes the visible notifications
    // `id` is the notification's `Id`, made of type and number by `Notification::CreateId`, not
    // its `GroupId`.
    virtual void CancelScheduledNotification(int32_t id) = 0;
    virtual void CancelAllScheduledNotifications() = 0;
    virtual void ScheduleNotification(Engine::DateTime fireDate, const Notification& notification) = 0;
    virtual void RedirectToNotificationsSettings() = 0;
};

// Does nothing. Used if `AndroidNotificationController` can't be created.
class LoggerNotificationController : public INotificationsController {
public:
    // Answers true although nothing will be shown, so callers that ask first carry on as usual.
    bool IsNotificationsPermitted() const override { return true; }
    void RegisterForNotifications() override {}
    void ProcessReceivedNotifications() override {}
    void DiscardReceivedNotifications() override {}
    void CancelScheduledNotification(int32_t /*id*/) override {}
    void CancelAllScheduledNotifications() override {}
    void ScheduleNotification(Engine::DateTime /*fireDate*/, const Notification& /*notification*/) override {}
    void RedirectToNotificationsSettings() override {}
};

// Inherits the empty methods and overrides those that need the device. `RegisterForNotifications`
// and `RedirectToNotificationsSettings` stay empty here; the channel is registered by the
// constructor instead.
class AndroidNotificationController final : public LoggerNotificationController {
public:
    // Android ties the player's choices to this id. A changed id would be a new channel, with its
    // settings back at their defaults.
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
