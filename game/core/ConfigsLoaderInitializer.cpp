/*
 * Sets up the loader of the game's configs and makes it respect the player's test groups.
 * `CreateSettings` collects the build's switches and registers each config with the pack that
 * brings it, and `CreateLoader` builds the loader from these settings. Later, each request for a
 * config passes through `Prepare`, which may swap the requested variant for that of a test group
 * and unload it first, before the base class does the loading.
 */
#include "game/core/ConfigsLoaderInitializer.h"

#include "engine/app/Runtime.h"
#include "engine/assets/TextAsset.h"
#include "framework/configs/CdnConfigPackLoader.h"
#include "game/core/AbTestController.h"
#include "game/core/BundleConfig.h"
#include "game/core/Configs.h"
#include "game/core/DefsConfig.h"
#include "game/core/GameState.h"
#include "game/core/LocaleConfig.h"
#include "game/core/NetUtils.h"
#include "game/core/VersionConfig.h"
#include "game/core/sound/SoundConfig.h"

namespace Zadodir {

using Tarvik::ConfigsSettings;

// A row with only a name is a config that no code reads yet. Whoever writes its record puts the record there:
// Config<TasksConfig>(settings, Room).
template <class T>
static void Config(ConfigsSettings& settings, ConfigPack pack) {
    // From here on the pack is known by its name as text, which `PackToLink` parses back into a
    // `ConfigPack`. Both directions must therefore use the names of the enum.
    settings.RegisterConfig<T>(Engine::EnumName(pack));
}
static void Config(ConfigsSettings& settings, ConfigPack pack, const char* name) {
    settings.RegisterUnread(name, Engine::EnumName(pack));
}

void ConfigsLoaderInitializer::RegisterConfigs(ConfigsSettings& settings) {
    using enum ConfigPack;
    Config<BundleConfig>(settings, Main);
    Config<DefsConfig>(settings, Main);
    Config<AbTestConfig>(settings, Main);
    Config<SoundConfig>(settings, Main);
    Config<MusicConfig>(settings, Main);
    Config(settings, Main, "PurchasesConfig");
    Config(settings, Main, "InboxConfig");
    Config(settings, Main, "AdsConfig");
    Config(settings, Main, "AnalyticsConfig");
    Config(settings, Main, "VanityItemConfig");
    Config(settings, Main, "BlogConfig");
    Config(settings, Main, "VisitorsConfig");
    Config(settings, Balance, "KitchenBalanceConfig");  // one for each restaurant
    Config<LocaleConfig>(settings, Locales);            // one for each language
    Config(settings, Room, "TasksConfig");              // these three again for each restaurant
    Config(settings, Room, "DialogsConfig");
    Config(settings, Room, "ImprovementsConfig");
    Config<VersionConfig>(settings, Version);
    Config(settings, Tutorials, "TutorialsConfig");
    Config(settings, Events, "SubscribersEventConfig");
    Config(settings, Events, "StrikeEventConfig");
    Config(settings, Events, "TournamentsConfig");
    Config(settings, Events, "StarTournamentConfig");
}

ConfigsSettings ConfigsLoaderInitializer::CreateSettings() {
    const ConfigSettings& build = Configs::Current();
    ConfigsSettings settings;
    // `Embedded` is the one mode that switches this off; each other value of `ConfigsMode` leaves
    // it on.
    settings.EnableConfigs = build.ConfigsMode != ConfigsMode::Embedded;
    settings.EnableEncryptConfigs = build.EnableEncryptConfigs;
    settings.EnableRuntimeValidate = build.EnableConfigsRuntimeValidate;
    // The asset is optional: without it, `Edition` keeps its default.
    if (auto edition = Engine::Assets::Current().Find<Engine::TextAsset>(Tarvik::ConfigsUtils::EditionPath))
        settings.Edition = edition->Text();
    settings.ConfigsFilename = NetUtils::ConfigsFilename;
    // Taken from the enum, so a new pack needs no entry here, but `GetLegacyConfigsPackLink` has
    // to handle it.
    settings.Packs = Tarvik::EnumFactory<ConfigPack>::GetNames();
    settings.RequestPeriod = Tarvik::TimeDelta::FromSec(180);
    settings.PackToLink = [](const std::string& pack) {
        return NetUtils::GetLegacyConfigsPackLink(Tarvik::EnumFactory<ConfigPack>::Parse(pack));
    };
    RegisterConfigs(settings);
    return settings;
}

std::unique_ptr<Tarvik::IConfigsLoader> ConfigsLoaderInitializer::CreateLoader(
    const Tarvik::VersionInfo& version, Tarvik::CdnRequest& cdnRequest) {
    auto loader = std::make_unique<GameConfigLoader>(version, CreateSettings());
    // Without a server, the loader gets no source on the CDN. The pack loader uses the settings
    // that the loader holds, so it can only be made after it.
    if (!Engine::Runtime::Current().Server().empty())
        loader->SetPackLoader(std::make_unique<Tarvik::CdnConfigPackLoader>(loader->Settings(), cdnRequest));
    return loader;
}

// ---- Test groups

static const AbTestController* FindAbTests() {
    // Configs can be requested before there is a game state, so this is looked up for each request
    // and not kept. Null means that no tests apply; the cast also gives null if the controller is
    // absent or of another type.
    if (!GameState::HasInstance()) return nullptr;
    return dynamic_cast<const AbTestController*>(GameState::Instance().FindController("abtest"));
}

// Without test groups, the variant comes back unchanged.
std::string GameConfigLoader::TryReplaceConfigVariant(const Engine::Type& config, std::string_view variant) {
    const AbTestController* tests = FindAbTests();
    return tests ? tests->TryReplaceConfigVariant(ConfigsSettings::NameOf(config), variant)
                 : std::string(variant);
}

// Gives the variant to load. If the tests ask for it, the loaded copy is dropped first, so that
// the request that follows can't be answered with it.
std::string GameConfigLoader::Prepare(const Engine::Type& config, std::string_view variant) {
    std::string replaced = TryReplaceConfigVariant(config, variant);
    const AbTestController* tests = FindAbTests();
    // Asks about the replaced variant, since that is the one the base class will look up. The call
    // of the base class's `Unload` is deliberate too: the override below would replace the variant
    // a second time.
    if (tests && tests->CheckNeedUnload(ConfigsSettings::NameOf(config), replaced))
        ConfigsLoader::Unload(config, replaced);
    return replaced;
}

Tarvik::IConfigsLoader::ConfigRef GameConfigLoader::GetLatest(const Engine::Type& config,
                                                              std::string_view variant) {
    return ConfigsLoader::GetLatest(config, Prepare(config, variant));
}
Tarvik::IConfigsLoader::ConfigRef GameConfigLoader::GetEmbedded(const Engine::Type& config,
                                                                std::string_view variant) {
    return ConfigsLoader::GetEmbedded(config, Prepare(config, variant));
}
Tarvik::IConfigsLoader::ConfigRef GameConfigLoader::GetOutdatable(const Engine::Type& config,
                                                                  bool& isOutdated,
                                                                  std::string_view variant) {
    return ConfigsLoader::GetOutdatable(config, isOutdated, Prepare(config, variant));
}
// Callers pass the variant that they requested, so it must be replaced here as well to hit the
// config that was really loaded. `Prepare` isn't needed, as the unloading happens anyway.
void GameConfigLoader::Unload(const Engine::Type& config, std::string_view variant) {
    ConfigsLoader::Unload(config, TryReplaceConfigVariant(config, variant));
}

}  // namespace Zadodir
