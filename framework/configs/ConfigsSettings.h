// Lists the configs with their packs and file names, and has the settings for downloading them.
//
// A pack is known by its name, "Main"; a config by the class name of its record, "TasksConfig". A config can have
// several files, one for each variant: "TasksConfig_Daybreak.xml".
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Type.h"
#include "framework/configs/IConfig.h"
#include "framework/utils/TimeDelta.h"

namespace Tarvik {

struct ConfigSetup {
    std::string Name;
    std::string Pack;
    std::shared_ptr<IConfig> (*Create)() = nullptr;
    // The description of the config's class; nullptr when the class has no Describe.
    const Engine::Type* Record = nullptr;
};

class ConfigsSettings {
public:
    bool EnableConfigs = true;  // off: only the configs that ship with the game are read
    bool EnableEncryptConfigs = false;
    bool EnableRuntimeValidate = true;
    bool EnableDetailedSummary = false;
    std::string ConfigsFilename = "configs.xml";
    std::vector<std::string> Packs;
    // Identifies the configs that ship with the game. When it changes, configs that were downloaded before
    // are ignored: they could be older than the game's own.
    std::string Edition;
    bool EnableETagChangedCheck = false;
    TimeDelta RequestPeriod;  // least time between two downloads; zero: no limit
    std::function<std::string(const std::string& pack)> PackToLink;  // gives the pack's path on the servers

    template <class T>
    void RegisterConfig(const std::string& pack) {
        constexpr bool isDescribed = requires {
            &T::Describe;
        };
        Register({NameOf(Engine::TypeOf<T>()), pack,
                  []() -> std::shared_ptr<IConfig> { return std::make_shared<T>(); },
                  isDescribed ? &Engine::TypeOf<T>() : nullptr});
    }

    const std::map<std::string, ConfigSetup, std::less<>>& GetConfigs() const { return _registeredConfigs; }
    const ConfigSetup* TryCreateSetup(std::string_view configName) const;

    static std::string NameOf(const Engine::Type& config);

private:
    void Register(ConfigSetup setup);

    std::map<std::string, ConfigSetup, std::less<>> _registeredConfigs;
};

struct ConfigsUtils {
    static std::string GetUniqueConfigFileName(std::string_view configName, std::string_view variant);
    // Parses "Name.xml" and "Name_Variant.xml". False, with an error in the console, for a name that can't be
    // parsed.
    static bool TryParseConfigFileName(std::string_view fileName, std::string& configName,
                                       std::string& variant);

    // Names of text assets that ship with the game.
    static std::string GetEmbeddedConfigPath(const ConfigSetup& setup, std::string_view variant);
    static std::string GetSchemaPath(std::string_view configName) {
        return "ConfigSchemas/" + std::string(configName);
    }
    static constexpr std::string_view BaseSchemaPath = "ConfigSchemas/BaseSchema";
    static constexpr std::string_view EditionPath = "Configs/Edition";
};

}  // namespace Tarvik
