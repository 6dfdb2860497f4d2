// The bundle loader that the game uses: with a bundle, it also opens those that the bundle depends on.
#pragma once

#include "engine/assets/Manifest.h"
#include "framework/bundles/AssetBundleLoader.h"
#include "framework/bundles/IBundlesLoader.h"

namespace Tarvik {

// Wraps an AssetBundleLoader, which does the actual downloading and opening, and adds the
// knowledge of what bundles need. Functions for which dependencies make no difference are passed
// straight on.
class DependentAssetBundleLoader final : public IBundlesLoader {
public:
    // `infoProvider` is kept as a reference and must outlive this object.
    DependentAssetBundleLoader(AssetBundleLoaderSettings settings, IBundleInfoProvider& infoProvider,
                               ICdnUtility& cdnUtility, CdnRequest& cdnRequest, BundlesHolder& holder,
                               const DiskSpaceResolver& diskSpaceResolver, Tarvik::BundlesType type)
        : _infoProvider(infoProvider),
          _bundleLoader(std::move(settings), infoProvider, cdnUtility, cdnRequest, holder, diskSpaceResolver,
                        type) {}

    // The enum is written with its namespace because this function hides its name inside the
    // class.
    Tarvik::BundlesType BundlesType() override { return _bundleLoader.Type; }
    // The caches aren't cleared here. The next download compares the hash of the new type's
    // manifest with the stored one and drops them if it differs.
    void SetBundlesType(Tarvik::BundlesType type) override { _bundleLoader.Type = type; }

    using IBundlesLoader::DownloadBundle;
    Engine::Promise<> DownloadTag(const std::string& bundleTag, DownloadingOpts opts) override;
    Engine::Promise<> DownloadTags(const Names& bundleTags, DownloadingOpts opts) override;
    BundlePromise DownloadBundle(const std::string& bundleName, DownloadingOpts opts) override;

    void OpenFromDevice(const Names& bundleNames) override;
    // Closes just this bundle. Its dependencies lose the hold that its wrapper had on them, but
    // stay open until they are unloaded too.
    void UnloadBundle(const std::string& bundleName) override {
        _bundleLoader.Holder.UnloadBundle(bundleName);
    }
    void UnloadBundles() override { _bundleLoader.Holder.UnloadBundles(); }

    // Except for HasAnyVersion, the functions of this block include the known dependencies.
    bool IsTagDownloaded(const std::string& bundleTag) override;
    bool IsBundleDownloaded(const std::string& bundleName) override;
    bool HasAnyVersion(const std::string& bundleName) override {
        return _bundleLoader.HasAnyVersion(bundleName);
    }
    bool IsTagCurrentDownloading(const std::string& bundleTag) override;
    bool IsBundleCurrentDownloading(const std::string& bundleName) override;
    uint64_t GetTagSize(const std::string& bundleTag, bool onlyNonDownloaded) override;
    uint64_t GetBundlesSize(const Names& bundleNames, bool onlyNonDownloaded) override;

    // Dependencies are downloaded through the same inner loader, which does the counting.
    int GetDownloadingTagCount(bool onlyForeground) override {
        return _bundleLoader.GetDownloadingTagCount(onlyForeground);
    }
    int GetDownloadingBundleCount(bool onlyForeground) override {
        return _bundleLoader.GetDownloadingBundleCount(onlyForeground);
    }

private:
    using Wrappers = std::vector<std::shared_ptr<BundleWrapper>>;
    using ManifestPromise = Engine::Promise<std::shared_ptr<const Engine::Manifest>>;

    // Entry point for the helpers below, used by the three download functions. It resolves with
    // the wrappers of the dependencies, which stay in use only while somebody holds them.
    Engine::Promise<Wrappers> PreloadDependencies(const Names& bundleNames, DownloadingOpts opts);
    void ForgetOldDependencies();
    Engine::Promise<> GetAllDependencies(const Names& bundleNames);
    Engine::Promise<Wrappers> DownloadDependencyBundles(const Names& dependencies, DownloadingOpts opts);
    ManifestPromise DownloadManifest();

    Names BundlesOf(const Names& bundleTags) const;
    Names DependenciesOf(const Names& bundleNames) const;  // as far as dependencies are known; each name once

    IBundleInfoProvider& _infoProvider;
    AssetBundleLoader _bundleLoader;
    // From a bundle's name to what it needs. A missing entry means that the manifest wasn't asked
    // about this bundle, not that it needs nothing.
    std::map<std::string, Names> _dependencies;
    // Keyed by the name of the bundles' type. An entry may be pending, and a rejected one is
    // replaced by the next call of DownloadManifest.
    std::map<std::string, ManifestPromise> _manifests;
    // The manifest version that both maps belong to; they are cleared together when it changes.
    Engine::BundleHash _manifestHash;
};

}  // namespace Tarvik
