#include "game/core/locale/LocaleConfig.h"

#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

bool LocaleConfig::Load(Engine::XmlNode root) {
    for (Engine::XmlNode child : root.Children()) LoadTransText(child, "");
    return true;
}

void LocaleConfig::LoadTransText(Engine::XmlNode node, const std::string& prefix) {
    std::string id(node.Attribute("name").value_or(""));
    if (!prefix.empty()) id = prefix + "." + id;
    if (std::string_view text = node.Attribute("text").value_or(""); !text.empty()) {
        bool isNew = Translations.insert_or_assign(id, std::string(text)).second;
        if (!isNew)
            Tarvik::Log::TraceErrorFormat(GameLogTag::Locale, "Duplicate entries in loc file for '{0}'", id);
    }
    for (Engine::XmlNode child : node.Children()) LoadTransText(child, id);
}

}  // namespace Zadodir
