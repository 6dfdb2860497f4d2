// Fetches and opens single bundles and the bundles of a tag, without what they depend on. The game goes through
// DependentAssetBundleLoader.
#pragma once

#include "engine/core/OrderedMap.h"
#include "framework/bundles/BundlesHolder.h"
#include "framework/bundles/BundlesType.h"
#include "framework/bundles/DownloadingOpts.h"

namespace Tarvik {

class CdnRequest;
class ICdnUtility;

struct AssetBundleLoaderSettings {
    bool EnableRemoteBundles = false;  // otherwise every bundle ships with the game
    std::string InfoFilename = "bundles.xml";
    float DownloadTimeout = 25;       // seconds in which not one byte comes
    float InfoExpirationTime = 3600;  // seconds after which the list is fetched again
    bool EnableParallelTagDownload = true;
    int RetryAttempts = 2;  // how often all servers are asked again
};

// What a loader has to know of the game's bundles.
class IBundleInfoProvider {
public:
    virtual ~IBundleInfoProvider() = default;

    virtual std::string GetBundlesInfoUrl(BundlesType type) = 0;  // of the list, on the server
    virtual BundlesSource GetBundleSource(const std::string& bundleName) = 0;
    // On the server, or the file that ships with the game.
    virtual std::string GetBundleUrl(BundlesType type, BundlesSource source,
                                     const std::string& bundleName) = 0;
    virtual std::vector<std::string> GetBundlesForTag(const std::string& bundleTag) = 0;
    virtual std::string GetTagForBundle(const std::string& bundleName) = 0;
};

class AssetBundleLoader final : public Engine::Referable {
public:
    using Names = std::vector<std::string>;
    using BundlePromise = Engine::Promise<std::shared_ptr<BundleWrapper>>;

    // The references must outlive it.
    AssetBundleLoader(AssetBundleLoaderSettings settings, IBundleInfoProvider& infoProvider,
                      ICdnUtility& cdnUtility, CdnRequest& cdnRequest, BundlesHolder& holder,
                      const DiskSpaceResolver& diskSpaceResolver, BundlesType type);

    BundlesHolder& Holder;

    // The operations of IBundlesLoader.
    BundlesType Type = BundlesType::None;
    Engine::Promise<> DownloadTag(const std::string& bundleTag, DownloadingOpts opts = {});
    Engine::Promise<> DownloadTags(const Names& bundleTags, DownloadingOpts opts = {});
    BundlePromise DownloadBundle(const std::string& bundleName, DownloadingOpts opts = {});

    bool IsTagDownloaded(const std::string& bundleTag);
    bool IsBundleDownloaded(const std::string& bundleName);
    bool IsTagCurrentDownloading(const std::string& tag) const { return _downloadingTags.Contains(tag); }
    bool IsBundleCurrentDownloading(const std::string& name) const {
        return _downloadingBundles.Contains(name);
    }
    int GetDownloadingTagCount(bool onlyForeground) const;
    int GetDownloadingBundleCount(bool onlyForeground) const;
    uint64_t GetBundleSize(const std::string& bundleName, bool onlyNonDownloaded);

private:
    template <class Answer>
    struct Downloading {
        Engine::Promise<Answer> Promise;
        DownloadingOpts Opts;
        float Progress = 0;
    };

    Engine::Task RunTag(std::string bundleTag, DownloadingOpts opts, Engine::Promise<> promise);
    Engine::Task RunTags(Names bundleTags, DownloadingOpts opts, Engine::Promise<> promise);
    Engine::Task RunBundle(std::string bundleName, BundlePromise promise);
    Engine::Task LoadTagBundles(const std::string& bundleTag, DownloadingOpts opts);
    Engine::Task LoadBundle(const std::string& bundleName, std::unique_ptr<Engine::Bundle>& bundle);
    Engine::Task LoadShipped(const std::string& bundleName, const std::string& path,
                             std::unique_ptr<Engine::Bundle>& bundle);
    Engine::Task LoadFromCdn(const std::string& bundleName, const std::string& relativeUrl,
                             Engine::BundleHash hash, std::unique_ptr<Engine::Bundle>& bundle);
    Engine::Task Receive(const std::string& bundleName, Engine::BundleDownload& request, bool& isTimeOut);

    // The list of what can be downloaded
    Engine::Promise<> WaitBundlesInfo();
    Engine::Task GetBundlesInfo(Engine::Promise<> promise);
    void OnBundlesInfoLoaded(const WebResponse& response);
    bool CheckBundlesInfo(bool force);
    bool IsBundlesInfoFresh() const;
    const AssetBundleInfo* FindBundleInfo(const std::string& bundleName) const;

    BundlesSource GetBundleSource(const std::string& bundleName);
    void RequireSpaceFor(const Names& bundleNames);  // throws when the device is too full

    void ChangeBundleProgress(const std::string& bundleName, float progress, bool force);
    void ChangeBundleTagProgress(const std::string& bundleTag);
    float GetBundleDownloadProgress(const std::string& bundleName);
    void TryFireStartEvent(const Names& bundleTags, DownloadingOpts opts);

    const AssetBundleLoaderSettings _settings;
    IBundleInfoProvider& _infoProvider;
    ICdnUtility& _cdnUtility;
    CdnRequest& _cdnRequest;
    const DiskSpaceResolver& _diskSpaceResolver;
    Engine::DownloadCache _cache;
    CacheCleanUtility _cacheCleanUtility;

    Engine::OrderedMap<std::string, Downloading<void>> _downloadingTags;
    Engine::OrderedMap<std::string, Downloading<std::shared_ptr<BundleWrapper>>> _downloadingBundles;

    std::optional<BundlesInfoHolder> _bundlesInfo;
    double _bundlesInfoLastUpdateTime;
    std::optional<Engine::Promise<>> _waitBundlesInfoPromise;
};

}  // namespace Tarvik
