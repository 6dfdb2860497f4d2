/*
 * Decides where bundles lie and writes the two lists that describe them: a config of their scenes
 * and tags, and a list of their sizes and hashes. Publishing needs the finished bundles in the
 * shipped folder, as it measures and links them there.
 */
#include "tools/bundles/BundleLists.h"

#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "framework/app/VersionInfo.h"
#include "framework/bundles/BundlesInfoHolder.h"
#include "framework/serializer/CustomXmlSerializer.h"
#include "framework/serializer/XmlExtensions.h"
#include "game/core/bundles/BundleConfig.h"
#include "game/core/bundles/BundlesLoaderInitializer.h"
#include "game/core/bundles/NetUtils.h"

namespace Tools {

fs::path ShippedPath(const std::string& bundle) {
    return Zadodir::NetUtils::GetClientPath(Zadodir::BundlesLoaderInitializer::GetBundlesType(), bundle);
}

std::string WriteBundleConfig(const std::map<std::string, std::vector<std::string>>& scenes,
                              const std::map<std::string, std::string>& tags) {
    Zadodir::BundleConfig config;
    // A bundle without a tag of its own gets its name as the tag.
    for (const auto& [name, inIt] : scenes)
        config.Bundles.Set(name, {name, {tags.contains(name) ? tags.at(name) : name}, true, inIt});
    return Tarvik::CustomXmlSerializer().SerializeToNewDocument(config).ToText();
}

void PublishBundles(const fs::path& shipped, const std::vector<std::string>& bundles,
                    const fs::path& server) {
    // This becomes the current device. Its platform, Android, is part of the server's paths.
    Engine::Device device;
    Tarvik::BundlesInfoHolder list{Tarvik::VersionInfo::ClientVerString(), {}};
    fs::path listFile =
        server / Zadodir::NetUtils::GetBundlesLink(Zadodir::BundlesLoaderInitializer::GetBundlesType());
    // Clears out bundles of earlier builds. The links below also need this, since creating one
    // fails if the name is taken.
    fs::remove_all(listFile.parent_path());
    fs::create_directories(listFile.parent_path());
    Engine::DiskFiles files(server, shipped);
    for (const std::string& name : bundles) {
        fs::path file = shipped / ShippedPath(name);
        list.AssetBundles.push_back(
            {name, fs::file_size(file), Engine::BundleHash::Of(files.View(file).Bytes)});
        // A second name for the same bytes, which saves a copy but needs both folders on one file
        // system.
        fs::create_hard_link(file, listFile.parent_path() / name);
    }
    const std::string text = Tarvik::CreateFrom(list).ToText();
    // The same list goes to the server and beside the shipped bundles, after all the entries are
    // complete.
    files.Write(listFile, text);
    files.Write(shipped / ShippedPath(listFile.filename()), text);
}

}  // namespace Tools
