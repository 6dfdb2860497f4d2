// A notification in the player's language. If there are several texts for its type, one is chosen at random.
#pragma once

#include <optional>
#include <string>

#include "game/meta/notifications/NotificationType.h"

namespace Zadodir {

struct NotificationText {
    std::string TitleId, MessageId;
};

struct Notification {
    static constexpr const char *BaseTextIdTemplate = "Notifications.{0}", *TitleSuffix = ".Title",
                                *MessageSuffix = ".Message";
    static constexpr int32_t Distance = 1000;  // how many ids each type has

    Notification(NotificationType type, int32_t add);

    int32_t Id;
    int32_t GroupId;
    NotificationType Type = NotificationType::TestNotification;  // only set if there are texts
    std::optional<std::string> Title, Message;

    bool IsValid() const { return Title && Message; }
    static int32_t CreateId(NotificationType type, int32_t add) {
        return static_cast<int32_t>(type) * Distance + add;
    }
    static std::optional<NotificationText> GetLocaleId(NotificationType type);
};

}  // namespace Zadodir
