// Creates the game's config loader, which gives players in A/B tests their own variants of the configs.
#pragma once

#include "framework/configs/ConfigsLoader.h"

namespace Zadodir {

class BrothwickContext;

struct ConfigsLoaderInitializer {
    static Tarvik::ConfigsSettings CreateSettings();
    // The context must outlive the loader.
    static std::unique_ptr<Tarvik::IConfigsLoader> CreateLoader(const Tarvik::VersionInfo& version,
                                                                BrothwickContext& context);
};

// Loads configs in the variants that the player's test groups ask for. A config in which such a group changes
// values is read anew for every request.
class GameConfigLoader final : public Tarvik::ConfigsLoader {
public:
    using ConfigsLoader::ConfigsLoader;
    using ConfigsLoader::GetEmbedded;
    using ConfigsLoader::GetLatest;
    using ConfigsLoader::GetOutdatable;
    using ConfigsLoader::Unload;

    ConfigRef GetLatest(const Engine::Type& config, std::string_view variant) override;
    ConfigRef GetEmbedded(const Engine::Type& config, std::string_view variant) override;
    ConfigRef GetOutdatable(const Engine::Type& config, bool& isOutdated, std::string_view variant) override;
    void Unload(const Engine::Type& config, std::string_view variant) override;

private:
    static std::string TryReplaceConfigVariant(const Engine::Type& config, std::string_view variant);
    std::string Prepare(const Engine::Type& config, std::string_view variant);
};

}  // namespace Zadodir
