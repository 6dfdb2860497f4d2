// Downloads and opens bundles, but not those that they depend on: DependentAssetBundleLoader adds these.
#pragma once

#include "engine/core/OrderedMap.h"
#include "framework/bundles/BundlesHolder.h"
#include "framework/bundles/BundlesType.h"
#include "framework/bundles/DownloadingOpts.h"

namespace Tarvik {

class CdnRequest;
class ICdnUtility;

struct AssetBundleLoaderSettings {
    bool EnableRemoteBundles = false;  // false: every bundle ships with the game
    std::string InfoFilename = "bundles.xml";
    float DownloadTimeout = 25;  // seconds without a new byte before a request for a bundle is given up
    float InfoTimeout = 5;  // seconds that a request for the bundle list may take; retries may take longer
    float InfoExpirationTime = 3600;  // seconds after which the bundle list counts as outdated
    // Like InfoExpirationTime, but after a failed request for a newer list.
    float InfoRetryTime = 60;
    bool EnableParallelTagDownload = true;
    int RetryAttempts = 2;  // how many times all servers are asked again at most
};

// Tells the loader where the game's bundles are, and which tags they have.
class IBundleInfoProvider {
public:
    virtual ~IBundleInfoProvider() = default;

    virtual std::string GetBundlesInfoUrl(BundlesType type) = 0;
    virtual BundlesSource GetBundleSource(const std::string& bundleName) = 0;
    // `source` chooses between the path on the servers and the path of the file that ships with the game.
    virtual std::string GetBundleUrl(BundlesType type, BundlesSource source,
                                     const std::string& bundleName) = 0;
    // The path that a bundle or the bundle list has if it ships with the game.
    virtual std::string GetShippedPath(BundlesType, const std::string& /*fileName*/) { return {}; }
    virtual std::vector<std::string> GetBundlesForTag(const std::string& bundleTag) = 0;
    virtual std::string GetTagForBundle(const std::string& bundleName) = 0;
};

class AssetBundleLoader final : public Engine::Referable {
public:
    using Names = std::vector<std::string>;
    using BundlePromise = Engine::Promise<std::shared_ptr<BundleWrapper>>;

    AssetBundleLoader(AssetBundleLoaderSettings settings, IBundleInfoProvider& infoProvider,
                      ICdnUtility& cdnUtility, CdnRequest& cdnRequest, BundlesHolder& holder,
                      const DiskSpaceResolver& diskSpaceResolver, BundlesType type);

    BundlesHolder& Holder;

    BundlesType Type = BundlesType::None;
    Engine::Promise<> DownloadTag(const std::string& bundleTag, DownloadingOpts opts = {});
    Engine::Promise<> DownloadTags(const Names& bundleTags, DownloadingOpts opts = {});
    BundlePromise DownloadBundle(const std::string& bundleName, DownloadingOpts opts = {});

    // Opens the bundles within this call, in the versions that the bundle list names. False when one of these
    // versions isn't on the device.
    bool TryOpenNewest(const Names& bundleNames);
    void OpenShipped(const Names& bundleNames);

    bool HasAnyVersion(const std::string& bundleName);
    bool IsTagDownloaded(const std::string& bundleTag);
    bool IsBundleDownloaded(const std::string& bundleName);
    bool IsTagCurrentDownloading(const std::string& tag) const { return _downloadingTags.Contains(tag); }
    bool IsBundleCurrentDownloading(const std::string& name) const {
        return _downloadingBundles.Contains(name);
    }
    int GetDownloadingTagCount(bool onlyForeground) const;
    int GetDownloadingBundleCount(bool onlyForeground) const;
    uint64_t GetBundleSize(const std::string& bundleName, bool onlyNonDownloaded);
    // The hash of the version in the bundle list; not valid when the bundle isn't listed.
    Engine::BundleHash HashOf(const std::string& bundleName) const;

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
    Engine::Task LoadNewest(const std::string& bundleName, std::unique_ptr<Engine::Bundle>& bundle);
    Engine::Task LoadAnyVersion(const std::string& bundleName, std::unique_ptr<Engine::Bundle>& bundle);
    Engine::Task OpenFile(const std::string& bundleName, const std::string& path, Engine::BundleHash hash,
                          std::unique_ptr<Engine::Bundle>& bundle);
    Engine::Task Fetch(const std::string& bundleName, Engine::BundleHash& hash, std::string& path);
    Engine::Task Receive(const std::string& bundleName, Engine::BundleDownload& request, bool& isTimeOut);
    Engine::Task FetchForNextStart();

    // BundlesInfo is the bundle list: it names the versions that the servers have.
    void LoadBundlesInfo();
    Engine::Promise<> WaitBundlesInfo();
    Engine::Promise<> FetchBundlesInfo();
    Engine::Task GetBundlesInfo(Engine::Promise<> promise);
    void OnBundlesInfoLoaded(const WebResponse& response);
    void UseBundlesInfo(BundlesInfoHolder info);
    void SaveBundlesInfo(const std::string& text) const;
    const AssetBundleInfo* FindBundleInfo(const std::string& bundleName) const;

    // The path of the bundle's version with this hash on the device; empty when it is missing.
    std::string FindFile(const std::string& bundleName, Engine::BundleHash hash);
    std::string ShippedFile(const std::string& bundleName);
    BundlesSource GetBundleSource(const std::string& bundleName);
    void RequireSpaceFor(const Names& bundleNames);  // throws when the disk is too full
    // Ignores bundles of which the device has any version.
    void RequireSpaceForMissing(const Names& bundleNames);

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

    std::optional<BundlesInfoHolder> _bundlesInfo, _shippedInfo;
    std::string _edition;      // hash of the bundle list that ships with the game
    double _nextInfoTime = 0;  // value of Clock::RealTime() from which the bundle list counts as outdated
    bool _hasInfoFailed = false;
    std::optional<Engine::Promise<>> _waitBundlesInfoPromise;

    std::set<std::string> _openFromStart;
    Engine::TaskHandle _fetchingForNextStart;
};

}  // namespace Tarvik
