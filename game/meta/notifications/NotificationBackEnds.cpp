/*
 * Passes the calls of the Android controller on to the device's local notifications, which
 * `Device()` provides. The constructor registers the channel, and the permission check and every
 * scheduled notification refer to it by the same `ChannelId`.
 */
#include "game/meta/notifications/NotificationBackEnds.h"

#include "services/notifications/LocalNotifications.h"

namespace Zadodir {

static Services::Notifications& Device() {
    return Services::Provided<Services::Notifications, Services::LocalNotifications>();
}

AndroidNotificationController::AndroidNotificationController() {
    // Android keeps the player's settings for a channel, so changing the importance here doesn't
    // raise it on devices where the channel already exists.
    Device().RegisterChannel({.Id = ChannelId,
                              .Name = "Simmerloft notifications",
                              .Description = "Channel for Simmerloft notifications",
                              .Importance = Services::NotificationImportance::High});
}

bool AndroidNotificationController::IsNotificationsPermitted() const {
    // This asks about the one channel, which the player can switch off separately in the Android
    // settings.
    return Device().IsChannelEnabled(ChannelId);
}
void AndroidNotificationController::ProcessReceivedNotifications() {
    Device().OpenedBy();
    Device().RemoveDisplayed();
}
void AndroidNotificationController::DiscardReceivedNotifications() {
    Device().RemoveDisplayed();
}
void AndroidNotificationController::CancelScheduledNotification(int32_t id) {
    // Expects the `Id` that was passed on by `ScheduleNotification`.
    Device().Cancel(id);
}
void AndroidNotificationController::CancelAllScheduledNotifications() {
    Device().CancelAll();
}

void AndroidNotificationController::ScheduleNotification(Engine::DateTime fireDate,
                                                         const Notification& notification) {
    // A missing title or message is passed on as an empty string. Callers can ask `IsValid()`
    // beforehand to learn whether both are there.
    Device().Schedule({.Id = notification.Id,
                       .ChannelId = ChannelId,
                       .Title = notification.Title.value_or(""),
                       .Text = notification.Message.value_or(""),
                       .SmallIcon = "small_icon",
                       .LargeIcon = "large_icon",
                       .FireTime = fireDate});
}

}  // namespace Zadodir
