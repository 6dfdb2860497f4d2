#include "services/notifications/LocalNotifications.h"

#include "engine/time/Clock.h"

namespace Services {

using Engine::Json;

static constexpr const char *NotificationsFile = "notifications.json", *Pattern = "yyyy-MM-dd HH:mm:ss";

LocalNotifications::LocalNotifications() {
    TakeOwnFile(NotificationsFile, [this](Json& file) {
        if (!file.Find("planned")) return;
        for (Json& note : file["planned"].GetItems()) {
            const auto text = [&](const char* name) { return note[name].AsText(); };
            DeviceNotification planned{.Id = static_cast<int32_t>(note["id"].AsInteger()),
                                       .ChannelId = text("channel"),
                                       .Title = text("title"),
                                       .Text = text("text"),
                                       .SmallIcon = text("small_icon"),
                                       .LargeIcon = text("large_icon")};
            Engine::DateTime::TryParse(text("time"), Pattern, planned.FireTime);
            _planned.push_back(std::move(planned));
        }
    });
}

void LocalNotifications::Save() const {
    Json file;
    Json& notes = file["planned"] = Json::NewList();
    for (const DeviceNotification& each : _planned) {
        Json note;
        note["time"] = each.FireTime.ToText(Pattern);
        note["id"] = each.Id;
        note["channel"] = each.ChannelId;
        note["title"] = each.Title;
        note["text"] = each.Text;
        note["small_icon"] = each.SmallIcon;
        note["large_icon"] = each.LargeIcon;
        notes.Add(note);
    }
    WriteOwnFile(NotificationsFile, file);
}

void LocalNotifications::CheckMood() const {
    if (Answers == Mood::Failing) throw Engine::Error("the device takes no notifications");
}

void LocalNotifications::RegisterChannel(const NotificationChannel& /*channel*/) {
    CheckMood();
}
bool LocalNotifications::IsChannelEnabled(const std::string& channelId) const {
    CheckMood();
    return !DisabledChannels.contains(channelId);
}

void LocalNotifications::Schedule(const DeviceNotification& notification) {
    Cancel(notification.Id);
    _planned.push_back(notification);
    std::ranges::stable_sort(_planned, {}, &DeviceNotification::FireTime);
    Save();
}

template <class Condition>
void LocalNotifications::Remove(const Condition& condition) {
    CheckMood();
    if (std::erase_if(_planned, condition) > 0) Save();
}
void LocalNotifications::Cancel(int32_t id) {
    Remove([&](const DeviceNotification& each) { return each.Id == id; });
}
void LocalNotifications::CancelAll() {
    Remove([](const DeviceNotification&) { return true; });
}
// Removes the notifications whose time has come. A real device would have shown them by then.
void LocalNotifications::RemoveDisplayed() {
    const Engine::DateTime now = Engine::Clock::Current().Local();
    Remove([&](const DeviceNotification& each) { return each.FireTime <= now; });
}

}  // namespace Services
