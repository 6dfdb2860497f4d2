// Where things lie on the game's servers, and where bundles lie that ship with it.
#pragma once

#include "framework/bundles/AssetBundleLoader.h"
#include "game/core/basics/CoreTypes.h"

namespace Zadodir {

struct NetUtils {
    static constexpr float WWWTimeout = 5;  // seconds
    static constexpr float WWWBundleTimeout = 25;
    static constexpr float WWWTimeTimeout = 60;
    static constexpr float WWWBundlesXmlExpirationTime = 3600;
    static constexpr const char* ConfigsFilename = "configs.xml";
    static constexpr const char* BundlesFilename = "bundles.xml";

    static std::string OriginCdn();              // the address of the first server
    static std::string RuntimePlatformPrefix();  // "ANDROID"

    // Relative to a server's address.
    static std::string GetBundlesLink(Tarvik::BundlesType type);
    static std::string GetCdnUrlByBundleName(Tarvik::BundlesType type, const std::string& bundleName);
    static std::string GetLegacyConfigsPackLink(ConfigPack pack);

    // A file beside the game. Throws for a name that leads elsewhere.
    static std::string GetClientUrlByBundleName(Tarvik::BundlesType type, const std::string& bundleName);
    // The same file's path in the game's folder.
    static std::string GetClientPath(Tarvik::BundlesType type, const std::string& bundleName);

    static float BytesToMegabytes(uint64_t bytes) { return static_cast<float>(bytes) / (1 << 20); }
};

// Tells the bundle loader what the newest config says.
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
