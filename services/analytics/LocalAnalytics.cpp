#include "services/analytics/LocalAnalytics.h"

#include "engine/core/DateTime.h"
#include "engine/platform/Files.h"
#include "engine/platform/Json.h"
#include "engine/time/Clock.h"

namespace Services {

std::string LocalAnalytics::Path() {
    return Engine::FileSystem::Current().PersistentData() + "/analytics.txt";
}

LocalAnalytics::LocalAnalytics() {
    Engine::FileSystem::Current().Delete(Path());
}

void LocalAnalytics::Receive(const std::string& eventJson) const {
    const Engine::Json event = Engine::Json::Parse(eventJson);
    std::string line = Engine::DateTime(Engine::Clock::Current().UtcTicks()).ToText("HH:mm:ss") + "  " +
                       event.Find("event_type")->AsText();
    if (const Engine::Json* properties = event.Find("event_properties")) {
        const char* between = "  ";
        for (const Engine::JsonMember& property : properties->GetMembers()) {
            const Engine::Json& value = property.Value;
            line += between + property.Key + "=" + (value.IsText() ? value.AsText() : value.ToText());
            between = ", ";
        }
    }
    Engine::FileSystem::Current().Append(Path(), line + "\n");
}

}  // namespace Services
