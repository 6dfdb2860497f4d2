#include "game/meta/notifications/NotificationsController.h"

#include "framework/utils/EnumFactory.h"
#include "framework/utils/Result.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/meta/notifications/NotificationBackEnds.h"

namespace Zadodir {

using Engine::DateTime;
using Tarvik::SafeCallWrapper;
using Tarvik::TimeDelta;

void NotificationsControllerState::Describe(Engine::Fields<NotificationsControllerState>& f) {
    f.Base<BaseState>();
    f.Value("NotificationsEnabled", &NotificationsControllerState::NotificationsEnabled);
}

// Keeps the `LoggerNotificationController` if the device's notifications fail to start.
NotificationsController::NotificationsController(GameState& owner)
    : StateControllerOf(owner), _notificationsController(std::make_unique<LoggerNotificationController>()) {
    const auto create = [this] {
        _notificationsController = std::make_unique<AndroidNotificationController>();
    };
    SafeCallWrapper::Call(create, "CreateNotificationImplementation");
    CancelAll();
}

NotificationsController::~NotificationsController() = default;

// ---- Conditions --------------------------------------------------------------------------------------

const NotificationsInfo& NotificationsController::NotificationsInfo() const {
    return Owner().Get<DefsController>().NotificationsInfo();
}
bool NotificationsController::IsNotificationsPermitted() const {
    const auto ask = [this] { return _notificationsController->IsNotificationsPermitted(); };
    return SafeCallWrapper::Call(ask, "IsNotificationsPermitted").ValueOrDefault(false);
}
bool NotificationsController::IsNotificationsLocallyEnabled() const {
    return LocalState->NotificationsEnabled && IsNotificationsPermitted();
}
bool NotificationsController::IsNotificationsEnabled() const {
    return Owner().Get<DefsController>().FeaturesInfo().Notifications && IsNotificationsLocallyEnabled() &&
           Owner().Get<TimeController>().IsAvailable();
}

void NotificationsController::SetNotificationsState(bool state) {
    LocalState->NotificationsEnabled = state;
    Owner().SaveLocalOnly();
    if (!state) CancelAll();
}
void NotificationsController::RedirectToNotificationSettings() const {
    const auto redirect = [this] { _notificationsController->RedirectToNotificationsSettings(); };
    SafeCallWrapper::Call(redirect, "RedirectToNotificationSettings");
}

// ---- Times -------------------------------------------------------------------------------------------

void NotificationsController::OnAppFocus(bool inFocus) {
    StateControllerOf::OnAppFocus(inFocus);
    if (!inFocus) return ScheduleAllNotifications();
    _triggerWatcher.Clear();
    CancelAll();
}

void NotificationsController::ScheduleAllNotifications() {
    const auto isEnabled = [this] { return IsNotificationsEnabled(); };
    if (!SafeCallWrapper::Call(isEnabled, "ScheduleAllNotifications").ValueOrDefault(false)) {
        _triggerWatcher.Clear();
        return CancelAll();
    }
    _triggerWatcher.PlanTimedNotifications();
    const FireDates fireDates = GetNotificationFireDates();
    for (const auto& [type, fireDate] : fireDates) {
        const NotificationStartTimeInfo* info = NotificationsInfo().Find(type);
        const bool givesWay = info && info->IsLowPriority;
        if (!givesWay || !IsNotificationOverlapping(type, fireDates, TimeDelta::FromHours(1)))
            ScheduleNotificationWithSleepZone(type, fireDate);
    }
    _triggerWatcher.Clear();
}

NotificationsController::FireDates NotificationsController::GetNotificationFireDates() {
    _currentDeviceTime = NotificationsTriggerWatcher::DeviceTime();
    FireDates dates;
    for (const auto& [type, timeLeft] : _triggerWatcher.Notifications())
        dates[type] = GetNotificationFireDateWithSleepZone(timeLeft);
    return dates;
}

DateTime NotificationsController::GetNotificationFireDateWithSleepZone(TimeDelta span) const {
    DateTime date = _currentDeviceTime + span.Span;
    // If all hours are excluded, the notification comes a day later, at the same time.
    for (int hours = 0; hours < 24 && IsDateInSleepZone(date); ++hours) date = date + Engine::TicksPerHour;
    return date;
}
bool NotificationsController::IsDateInSleepZone(DateTime fireDate) const {
    const int hour = fireDate.Parts().Hour;
    return hour < NotificationsInfo().MinNotificationHour || hour > NotificationsInfo().MaxNotificationHour;
}

bool NotificationsController::IsNotificationOverlapping(NotificationType type, const FireDates& fireDates,
                                                        TimeDelta timeRange) {
    return std::ranges::any_of(fireDates, [&](const auto& other) {
        return other.first != type && std::abs(other.second - fireDates.at(type)) < timeRange.Span;
    });
}

// ---- On the device -----------------------------------------------------------------------------------

std::optional<Notification> NotificationsController::CreateNotification(NotificationType type) {
    Notification notification(type, 0);
    return notification.IsValid() ? std::optional(std::move(notification)) : std::nullopt;
}

void NotificationsController::ScheduleNotificationWithSleepZone(NotificationType type, DateTime fireDate) {
    const std::optional<Notification> notification = CreateNotification(type);
    if (!notification) return;
    CancelScheduledNotificationByType(type, 0);
    const auto schedule = [&] { _notificationsController->ScheduleNotification(fireDate, *notification); };
    SafeCallWrapper::Call(schedule, "ScheduleNotificationWithSleepZone");
}

void NotificationsController::CancelScheduledNotificationByType(NotificationType type, int32_t add) {
    const auto cancel = [&] {
        _notificationsController->CancelScheduledNotification(Notification::CreateId(type, add));
    };
    SafeCallWrapper::Call(cancel, "CancelScheduledNotificationByType");
}

void NotificationsController::CancelAll() {
    const auto cancel = [this] { _notificationsController->CancelAllScheduledNotifications(); };
    SafeCallWrapper::Call(cancel, "CancelAllScheduledNotifications");
}

void NotificationsController::Cheat_ScheduleTestNotifications() {
    static constexpr int64_t Distance = 5 * Engine::TicksPerSecond;
    _notificationsController->DiscardReceivedNotifications();
    _notificationsController->CancelAllScheduledNotifications();
    std::vector<NotificationType> types = Tarvik::EnumFactory<NotificationType>::GetValues();
    std::ranges::sort(types, {}, [](NotificationType type) { return static_cast<uint32_t>(type); });
    DateTime fireDate = NotificationsTriggerWatcher::DeviceTime();
    for (const NotificationType type : types)
        _notificationsController->ScheduleNotification(fireDate = fireDate + Distance, Notification(type, 0));
}

}  // namespace Zadodir
