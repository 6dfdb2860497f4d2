/*
 * Creates a notification by picking one pair of texts for its type and translating both. If the
 * type has no complete pair, the constructor logs an error and leaves `Title` and `Message` empty,
 * so that `IsValid()` returns false; the ids are set in either case.
 */
#include "game/meta/notifications/Notification.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/locale/LocaleController.h"

namespace Zadodir {

// `add` should stay within 0 to 999, or the id runs into those of another type: type 3 with `add`
// 5 gives 3005, but with 1000 it gives 4000, the first id of type 4.
Notification::Notification(NotificationType type, int32_t add)
    : Id(CreateId(type, add)), GroupId(static_cast<int32_t>(type)) {
    const std::optional<NotificationText> text = GetLocaleId(type);
    if (!text) {
        Tarvik::Log::TraceErrorFormat(GameLogTag::Notifications,
                                      "Locales for notification with type {0} is null", type);
        return;
    }
    Type = type;
    Title = LocaleController::TranslateFormat(text->TitleId);
    Message = LocaleController::TranslateFormat(text->MessageId);
}

// Returns one of the type's texts at random, for example "Notifications.DailyReward_0.Title" with
// "Notifications.DailyReward_0.Message".
std::optional<NotificationText> Notification::GetLocaleId(NotificationType type) {
    static constexpr int Variants = 10;
    const std::string base = Engine::Format(BaseTextIdTemplate, Engine::EnumName(type));
    std::vector<NotificationText> texts;
    // -1 stands for the text without a number, followed by `_0` to `_9`. Gaps in the numbers do no
    // harm, since each variant is tested separately.
    for (int i = -1; i < Variants; ++i) {
        const std::string id = i < 0 ? base : Engine::Format("{0}_{1}", base, i);
        // A variant counts only if both its title and its message can be translated.
        if (LocaleController::CanTranslate(id + TitleSuffix) &&
            LocaleController::CanTranslate(id + MessageSuffix))
            texts.push_back({id + TitleSuffix, id + MessageSuffix});
    }
    if (texts.empty()) return {};
    return texts[Engine::Random::Current().Int(0, static_cast<int32_t>(texts.size()))];
}

}  // namespace Zadodir
