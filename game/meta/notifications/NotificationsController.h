// Calls the player back while nobody plays: what is due is planned on the device when the game loses the focus, and all of
// it is cancelled when the player is back.
#pragma once

#include "game/core/state/BaseStateController.h"
#include "game/meta/notifications/NotificationsTriggerWatcher.h"

namespace Zadodir {

class INotificationsController;
struct Notification;

class NotificationsControllerState final : public BaseState {
public:
    bool NotificationsEnabled = true;  // by the player, in the game's settings

    static void Describe(Engine::Fields<NotificationsControllerState>& f);
};

class NotificationsController final : public StateControllerOf<BaseState, NotificationsControllerState> {
public:
    using FireDates = std::map<NotificationType, Engine::DateTime>;

    explicit NotificationsController(GameState& owner);
    ~NotificationsController() override;

    bool IsNotificationsPermitted() const;        // by the device
    bool IsNotificationsLocallyEnabled() const;   // and by the game's settings
    bool IsNotificationsEnabled() const;          // and by the configs
    void SetNotificationsState(bool state);       // on: from the next time on that the player leaves
    void RedirectToNotificationSettings() const;  // of the device
    const Zadodir::NotificationsInfo& NotificationsInfo() const;

    void CancelScheduledNotificationByType(NotificationType type, int32_t add);
    void Cheat_ScheduleTestNotifications();  // all of them, one every five seconds

    void OnAppFocus(bool inFocus) override;
    // A game may be closed while it has the focus.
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
    std::unique_ptr<INotificationsController> _notificationsController;  // the device
    Engine::DateTime _currentDeviceTime;                                 // when the player left
};

}  // namespace Zadodir
