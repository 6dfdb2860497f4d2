#include "services/analytics/LocalAnalytics.h"

#include "engine/core/DateTime.h"
#include "engine/core/Join.h"
#include "engine/platform/Files.h"
#include "engine/platform/Json.h"
#include "engine/time/Clock.h"

namespace Services {

std::string LocalAnalytics::Path() {
    return Engine::FileSystem::Current().PersistentData() + "/analytics.txt";
}

static std::string TextOf(const Engine::Json& value) {
    const Engine::Json* items = value.Find("$values");
    if (!items) return value.IsText() ? value.AsText() : value.ToText();
    return Engine::Join(items->GetItems(), "+", &Engine::Json::AsText);
}

static void Describe(std::string& line, const Engine::Json::Members& properties) {
    const char* between = "  ";
    for (const Engine::JsonMember& property : properties) {
        line += between + property.Key + "=" + TextOf(property.Value);
        between = ", ";
    }
}

void LocalAnalytics::Receive(const std::string& eventJson) {
    const Engine::Json event = Engine::Json::Parse(eventJson);
    std::string line =
        Engine::Clock::Current().Utc().ToText("HH:mm:ss") + "  " + event.Find("event_type")->AsText();
    Engine::Json::Members told;
    if (const Engine::Json* properties = event.Find("event_properties")) told = properties->GetMembers();
    for (const char* ofPayment : {"productId", "quantity", "price", "revenue"})
        if (const Engine::Json* value = event.Find(ofPayment)) told.push_back({ofPayment, *value});
    Describe(line, told);

    const Engine::Json player = *event.Find("user_properties");
    Engine::Json::Members changed = player.GetMembers();
    std::erase_if(changed, [this](const Engine::JsonMember& property) {
        const Engine::Json* before = _player.Find(property.Key);
        return before && before->ToText() == property.Value.ToText();
    });
    _player = player;
    if (!changed.empty()) Describe(line += "\n          player", changed);

    if (!_hasBegun) Engine::FileSystem::Current().Delete(Path());
    _hasBegun = true;
    Engine::FileSystem::Current().Append(Path(), line + "\n");
}

}  // namespace Services
