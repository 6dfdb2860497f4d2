/*
 * Keeps the registered configs by name, and converts between a config's name and variant and the
 * names of its files.
 */
#include "framework/configs/ConfigsSettings.h"

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

std::string ConfigsSettings::NameOf(const Engine::Type& config) {
    return ShortTypeName(config.Id);
}

void ConfigsSettings::Register(ConfigSetup setup) {
    // A copy, because the map's key and the error message both need the name while setup itself is
    // moved away.
    std::string name = setup.Name;
    if (!_registeredConfigs.emplace(name, std::move(setup)).second)
        throw Engine::Error("The config \"" + name + "\" is registered twice");
}

const ConfigSetup* ConfigsSettings::TryCreateSetup(std::string_view configName) const {
    auto setup = _registeredConfigs.find(configName);
    return setup == _registeredConfigs.end() ? nullptr : &setup->second;
}

static std::string WithVariant(std::string_view configName, std::string_view variant) {
    return std::string(configName) + (variant.empty() ? "" : "_") + std::string(variant);
}

std::string ConfigsUtils::GetUniqueConfigFileName(std::string_view configName, std::string_view variant) {
    return WithVariant(configName, variant) + ".xml";
}

std::string ConfigsUtils::GetEmbeddedConfigPath(const ConfigSetup& setup, std::string_view variant) {
    return "Configs/" + setup.Pack + "/" + WithVariant(setup.Name, variant);
}

bool ConfigsUtils::TryParseConfigFileName(std::string_view fileName, std::string& configName,
                                          std::string& variant) {
    configName.clear();
    variant.clear();
    std::vector<std::string_view> parts = Engine::Split(fileName, '.');
    // Empty parts don't count, so "TasksConfig..xml" parses like "TasksConfig.xml".
    std::erase(parts, "");
    if (parts.size() != 2 || parts[1] != "xml") {
        Engine::Console::Error(Engine::Format("Can't parse config file name '{0}'", fileName));
        return false;
    }
    // Only the first underscore splits: "TasksConfig_Daybreak_2.xml" gives the variant
    // "Daybreak_2". Without an underscore find returns npos, which min cuts to the length of the
    // name, so the variant stays empty.
    size_t end = std::min(parts[0].find('_'), parts[0].size());
    configName = parts[0].substr(0, end);
    if (end < parts[0].size()) variant = parts[0].substr(end + 1);
    return true;
}

}  // namespace Tarvik
