// Schedules notifications on the device when the player leaves the game, and cancels them when the player
// comes back.
#pragma once

#include "game/core/state/BaseStateController.h"
#include "game/meta/notifications/NotificationsTriggerWatcher.h"

namespace Zadodir {

class INotificationsController;
struct Notification;

class NotificationsControllerState final : public BaseState {
public:
    bool NotificationsEnabled = true;  // set by the player in the game's settings

    static void Describe(Engine::Fields<NotificationsControllerState>& f);
};

class NotificationsController final : public StateControllerOf<BaseState, NotificationsControllerState> {
public:
    using FireDates = std::map<NotificationType, Engine::DateTime>;

    explicit NotificationsController(GameState& owner);
    ~NotificationsController() override;

    bool IsNotificationsPermitted() const;       // permitted by the device
    bool IsNotificationsLocallyEnabled() const;  // permitted by the device and enabled by the player
    // True if the device, the player and the configs allow notifications, and the time is known.
    bool IsNotificationsEnabled() const;
    void SetNotificationsState(bool state);
    void RedirectToNotificationSettings() const;
    const Zadodir::NotificationsInfo& NotificationsInfo() const;

    void CancelScheduledNotificationByType(NotificationType type, int32_t add);
    void Cheat_ScheduleTestNotifications();  // one of each type, five seconds apart

    void OnAppFocus(bool inFocus) override;
    // The game may be closed without losing the focus before.
    void OnAppQuit() override { ScheduleAllNotifications(); }

private:
    void ScheduleAllNotifications();
    void CancelAll();
    FireDates GetNotificationFireDates();
    Engine::DateTime GetNotificationFireDateWithSleepZone(Tarvik::TimeDelta span) const;
    bool IsDateInSleepZone(Engine::DateTime fireDate) const;
    static bool IsNotificationOverlapping(NotificationType type, const FireDates& fireDates,
                                          Tarvik::TimeDelta timeRange);
    void ScheduleNotificationWithSleepZone(NotificationType type, Engine::DateTime fireDate);
    static std::optional<Notification> CreateNotification(NotificationType type);

    NotificationsTriggerWatcher _triggerWatcher{*this};
    std::unique_ptr<INotificationsController> _notificationsController;  // the device's notifications
    Engine::DateTime _currentDeviceTime;  // when notifications were last scheduled
};

}  // namespace Zadodir
