#include "services/StandIn.h"

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/time/Clock.h"
#include "engine/time/Task.h"

namespace Services {

using Engine::FileSystem;
using Engine::Json;

void StandIn::Later(const std::function<void()>& answer) {
    if (Answers == Mood::Silent) return;
    static constexpr float Shortest = 0.001f;
    for (int32_t i = 0; i < AnswerCount; ++i)
        Engine::Tasks::Current().CallAfter(this, std::max(Delay, Shortest), {this, answer},
                                           Engine::TimeKind::Real);
}

std::string StandIn::MakeId(const std::string& kind, int64_t number) {
    return Engine::Format("{0}-{1}-{2}-{3}", kind, Engine::Device::Current().UniqueId,
                          Engine::Clock::Current().UtcTicks(), number);
}

static std::string PathOf(const std::string& name) {
    return Engine::JoinPath(FileSystem::Current().PersistentData(), name);
}

Json StandIn::ReadOwnFile(const std::string& name) {
    if (!Engine::Service<FileSystem>::Exists() || !FileSystem::Current().Exists(PathOf(name)))
        return Json::NewObject();
    try {
        Json content = Json::Parse(FileSystem::Current().Read(PathOf(name)), name);
        if (content.IsObject()) return content;
    } catch (const Engine::Error& e) {
        Engine::Console::Warning(name + " can't be read and begins anew: " + e.what());
    }
    return Json::NewObject();
}

void StandIn::TakeOwnFile(const std::string& name, const std::function<void(Json& content)>& take) {
    Json content = ReadOwnFile(name);
    try {
        take(content);
    } catch (const Engine::Error& e) {
        Engine::Console::Warning(name + " is damaged, and a part of it is left out: " + e.what());
    }
}

void StandIn::WriteOwnFile(const std::string& name, const Json& content) {
    if (Engine::Service<FileSystem>::Exists()) FileSystem::Current().Write(PathOf(name), content.ToText());
}

}  // namespace Services
