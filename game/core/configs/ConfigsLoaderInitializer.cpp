/*
 * Builds the config loader from the build's settings and puts A/B test variants between the
 * callers and the base loader. `CreateLoader` makes the settings, then the loader, then the source
 * of downloaded packs, if there is one. After that, each request to `GameConfigLoader` has its
 * variant translated, and a copy that the tests call stale dropped, before the base class looks
 * the config up.
 */
#include "game/core/configs/ConfigsLoaderInitializer.h"

#include "engine/assets/TextAsset.h"
#include "framework/configs/CdnConfigPackLoader.h"
#include "game/app/GameConfigs.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/configs/BrainCloudConfigPackLoader.h"
#include "game/core/abtests/AbTestController.h"
#include "game/core/bundles/NetUtils.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

using Tarvik::ConfigsSettings;

ConfigsSettings ConfigsLoaderInitializer::CreateSettings() {
    const ConfigSettings& build = Configs::Current();
    ConfigsSettings settings;
    settings.EnableConfigs = build.ConfigsMode != ConfigsMode::Embedded;
    settings.EnableEncryptConfigs = build.EnableEncryptConfigs;
    settings.EnableRuntimeValidate = build.EnableConfigsRuntimeValidate;
    // The edition is optional: without its asset, `Edition` keeps its default.
    if (auto edition = Engine::Assets::Current().Find<Engine::TextAsset>(Tarvik::ConfigsUtils::EditionPath))
        settings.Edition = edition->Text();
    settings.ConfigsFilename = NetUtils::ConfigsFilename;
    settings.Packs = Tarvik::EnumFactory<ConfigPack>::GetNames();
    settings.RequestPeriod = Tarvik::TimeDelta::FromSec(180);
    // The loader knows packs by the names listed in `Packs`, so the name is parsed back into its
    // `ConfigPack` to find the link.
    settings.PackToLink = [](const std::string& pack) {
        return NetUtils::GetLegacyConfigsPackLink(Tarvik::EnumFactory<ConfigPack>::Parse(pack));
    };
    RegisterGameConfigs(settings);
    return settings;
}

// Null when there is no server to download configs from.
static std::unique_ptr<Tarvik::IConfigPackLoader> CreatePackLoader(const ConfigsSettings& settings,
                                                                   const Tarvik::VersionInfo& version,
                                                                   BrothwickContext& context) {
    // Checked before the server address, since this mode doesn't use that address. The login
    // function looks up `GameState` only when it is called, not while the loader is being made.
    if (Configs::Current().ConfigsMode == ConfigsMode::BrainCloud)
        return std::make_unique<BrainCloudConfigPackLoader>(
            context.JsonSerializer(), context.RequestManager(), NetUtils::RuntimePlatformPrefix(), version,
            [] { return GameState::Instance().Get<CloudController>().EnsureLogin(); });
    if (Configs::Current().ServerAddress.empty()) return nullptr;
    return std::make_unique<Tarvik::CdnConfigPackLoader>(settings, context.CdnRequest());
}

std::unique_ptr<Tarvik::IConfigsLoader> ConfigsLoaderInitializer::CreateLoader(
    const Tarvik::VersionInfo& version, BrothwickContext& context) {
    auto loader = std::make_unique<GameConfigLoader>(version, CreateSettings());
    // Needs the finished loader, because the pack loader is built from the settings that the
    // loader holds.
    loader->SetPackLoader(CreatePackLoader(loader->Settings(), version, context));
    return loader;
}

// ---- Test groups

static const AbTestController* FindAbTests() {
    // Configs can be requested before there is a game state. No test groups are known then, and
    // variants stay as they were asked for.
    if (!GameState::HasInstance()) return nullptr;
    // The cast gives null if the controller found under this name is of another type, which
    // callers treat as having no tests.
    return dynamic_cast<const AbTestController*>(GameState::Instance().FindController("abtest"));
}

std::string GameConfigLoader::TryReplaceConfigVariant(const Engine::Type& config, std::string_view variant) {
    const AbTestController* tests = FindAbTests();
    return tests ? tests->TryReplaceConfigVariant(ConfigsSettings::NameOf(config), variant)
                 : std::string(variant);
}

// Gives the variant to load. The order matters: the tests are asked about the replaced variant,
// since that is the one the base loader is about to look up.
std::string GameConfigLoader::Prepare(const Engine::Type& config, std::string_view variant) {
    std::string replaced = TryReplaceConfigVariant(config, variant);
    const AbTestController* tests = FindAbTests();
    if (tests && tests->CheckNeedUnload(ConfigsSettings::NameOf(config), replaced))
        ConfigsLoader::Unload(config, replaced);
    return replaced;
}

Tarvik::IConfigsLoader::ConfigRef GameConfigLoader::GetLatest(const Engine::Type& config,
                                                              std::string_view variant) {
    // The qualified call reaches the base lookup; an unqualified one would come back to this
    // override and never end. The other getters do the same.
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
// Translates the variant just as the getters do, so that it drops the copy they loaded. `Prepare`
// isn't used, as it may unload the same copy itself.
void GameConfigLoader::Unload(const Engine::Type& config, std::string_view variant) {
    ConfigsLoader::Unload(config, TryReplaceConfigVariant(config, variant));
}

}  // namespace Zadodir
