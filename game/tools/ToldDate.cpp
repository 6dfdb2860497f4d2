#include "game/tools/ToldDate.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Files.h"
#include "engine/time/Clock.h"
#include "game/core/state/GameStateSerializer.h"
#include "services/cloud/local/CloudFolder.h"

namespace Zadodir {

using Engine::DateTime;
using Engine::Json;

static void MoveTimes(Json& value, int64_t ticks) {
    if (value.IsObject())
        for (auto& [name, member] : value.GetMembers()) MoveTimes(member, ticks);
    if (value.IsList())
        for (Json& item : value.GetItems()) MoveTimes(item, ticks);
    DateTime time;
    if (!value.IsText() || !DateTime::TryParseIso(value.AsText(), time)) return;
    if (time.Parts().Year >= 2000)
        value = (time + ticks).ToIso();  // other times mean that nothing has happened yet
}

void FollowToldDate() {
    const Services::CloudFolder::Lock lock;
    const Json clock = Services::CloudFolder::Read("clock", "servers");
    Services::CloudFolder::Delete("clock", "servers");
    const Json* last = clock.Find("last");
    const int64_t ticks = last ? Engine::Clock::Current().UtcTicks() - last->AsInteger() : 0;
    if (ticks >= 0) return;
    Engine::FileSystem& files = Engine::FileSystem::Current();
    for (const bool isLocal : {false, true}) {
        const std::string path =
            Engine::JoinPath(files.PersistentData(), GameStateSerializer::GetStateName(isLocal));
        if (!files.Exists(path)) continue;
        try {
            Json save = Json::Parse(files.Read(path), path);
            save.Remove("checksum");
            MoveTimes(save, ticks);
            files.Write(path, save.ToText());
        } catch (const Engine::Error& damage) {
            Engine::Console::Warning(damage.what());  // the game has backups
        }
    }
}

}  // namespace Zadodir
