// The list "bundles.xml": what can be downloaded for one version of the game.
//
//     <root version="1.2.6.5">
//         <bundle name="kitchen" size="5242880" hash="0123456789abcdef0123456789abcdef"/>
//     </root>
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/platform/DownloadCache.h"
#include "engine/platform/XmlDocument.h"

namespace Tarvik {

struct AssetBundleInfo {
    std::string Name;
    uint64_t Size = 0;  // in bytes; 0 when the size is not known
    Engine::BundleHash Hash;

    void Load(Engine::XmlNode node);  // throws without a name or a hash
    void Save(Engine::XmlNode elem) const;
};

struct BundlesInfoHolder {
    std::string Version;  // the version of the game that the list is for
    std::vector<AssetBundleInfo> AssetBundles;

    void Load(Engine::XmlNode node);
    void Save(Engine::XmlNode elem) const;

    const AssetBundleInfo* Find(std::string_view name) const;

    static std::optional<BundlesInfoHolder> TryParse(const std::string& text, const std::string& origin);
    static std::optional<BundlesInfoHolder> TryLoad(const std::string& path);
    // Reads the list that was downloaded into the player's folder.
    static std::optional<BundlesInfoHolder> TryCreateFromSave(const std::string& bundlesFilename) {
        return TryLoad(PathOf(bundlesFilename));
    }
    static std::string PathOf(const std::string& bundlesFilename);
};

}  // namespace Tarvik
