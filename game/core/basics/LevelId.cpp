/*
 * Converts kitchens and levels to text and back. `ToString` joins kitchen, index and, unless it is
 * normal, the type with commas, and `TryParse` splits the text there again. The `TextForm`
 * functions pass their work on to these and report success for every text, so a level without a
 * comma shows up as an invalid `LevelId`, not as a failed read.
 */
#include "game/core/basics/LevelId.h"

#include "engine/core/Text.h"
#include "framework/logger/Log.h"
#include "framework/utils/EnumFactory.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

bool LevelId::CheckLevelValid(const LevelId& level, bool logError) {
    if (!level.IsValid() && logError)
        Tarvik::Log::TraceErrorFormat(GameLogTag::State,
                                      "LevelId.CheckLevelValid: level id \"{0}\" is null or invalid", level);
    return level.IsValid();
}

std::string LevelId::ToString() const {
    // Without a comma, this text is read back by `TryParse` as `Empty`.
    if (!IsValid()) return "Unknown";
    std::string text = KitchenId.ToString() + "," + Engine::ToText(LevelIndex);
    return IsNormalLevel() ? text : text + "," + Engine::EnumName(LevelType);
}

LevelId LevelId::TryParse(std::string_view text) {
    std::vector<std::string_view> parts = Engine::Split(text, ',');
    if (parts.size() < 2) return Empty;
    LevelId level(std::string(parts[0]), 0);
    std::string_view index = Engine::Trim(parts[1]);
    // The comparison counts as 1 or 0, so one leading plus sign is cut off: "+4" gives 4.
    Engine::TryParse(index.substr(index.starts_with('+')), level.LevelIndex);
    if (parts.size() > 2) level.LevelType = Engine::ReadEnum<LevelHandlerType>(parts[2]);
    return level;
}

std::string LevelId::ToStartLevelString() const {
    return IsValid() ? Engine::Format("Scene {0}", LevelIndex + 1) : "Unknown";
}

}  // namespace Zadodir

using Zadodir::KitchenId;
using Zadodir::LevelId;

bool Engine::TextForm<KitchenId>::Read(std::string_view text, std::string_view, KitchenId& out) {
    out.KitchenName = text;
    return true;
}
std::string Engine::TextForm<KitchenId>::Write(const KitchenId& id, std::string_view) {
    return id.KitchenName;
}

bool Engine::TextForm<LevelId>::Read(std::string_view text, std::string_view, LevelId& out) {
    out = LevelId::TryParse(text);
    return true;
}
std::string Engine::TextForm<LevelId>::Write(const LevelId& id, std::string_view) {
    return id.ToString();
}
