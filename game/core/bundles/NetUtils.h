// Addresses of files on the game's servers, and paths of the bundles that ship with the game.
#pragma once

#include "framework/bundles/AssetBundleLoader.h"
#include "game/core/basics/CoreTypes.h"

namespace Zadodir {

struct NetUtils {
    static constexpr float WWWTimeout = 5;  // in seconds, like the next three
    static constexpr float WWWBundleTimeout = 25;
    static constexpr float WWWTimeTimeout = 60;
    static constexpr float WWWBundlesXmlExpirationTime = 3600;
    static constexpr const char* ConfigsFilename = "configs.xml";
    static constexpr const char* BundlesFilename = "bundles.xml";

    static std::string OriginCdn();              // the address of the first server in `CdnSettings`
    static std::string RuntimePlatformPrefix();  // such as "ANDROID"

    // These links are relative to the server's address.
    static std::string GetBundlesLink(Tarvik::BundlesType type);
    static std::string GetCdnUrlByBundleName(Tarvik::BundlesType type, const std::string& bundleName);
    static std::string GetLegacyConfigsPackLink(ConfigPack pack);

    // The path of a bundle that ships with the game. Throws for a name that DownloadCache::IsName refuses.
    static std::string GetClientUrlByBundleName(Tarvik::BundlesType type, const std::string& bundleName);
    // The path of `GetClientUrlByBundleName`, relative to the folder of the files that ship with the game.
    static std::string GetClientPath(Tarvik::BundlesType type, const std::string& bundleName);

    static float BytesToMegabytes(uint64_t bytes) { return static_cast<float>(bytes) / (1 << 20); }
};

class BundleInfoProvider final : public Tarvik::IBundleInfoProvider {
public:
    std::string GetBundlesInfoUrl(Tarvik::BundlesType type) override {
        return NetUtils::GetBundlesLink(type);
    }
    Tarvik::BundlesSource GetBundleSource(const std::string& bundleName) override;
    std::string GetBundleUrl(Tarvik::BundlesType type, Tarvik::BundlesSource source,
                             const std::string& bundleName) override;
    std::string GetShippedPath(Tarvik::BundlesType type, const std::string& fileName) override {
        return NetUtils::GetClientUrlByBundleName(type, fileName);
    }
    std::vector<std::string> GetBundlesForTag(const std::string& bundleTag) override;
    std::string GetTagForBundle(const std::string& bundleName) override;
};

}  // namespace Zadodir
