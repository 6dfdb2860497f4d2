// Opens bundles, and downloads them first if need be. A tag names a group of bundles.
#pragma once

#include "engine/core/Service.h"
#include "framework/bundles/BundlesHolder.h"
#include "framework/bundles/BundlesType.h"
#include "framework/bundles/DownloadingOpts.h"

namespace Tarvik {

class IBundlesLoader : public Engine::Service<IBundlesLoader>, public Engine::Referable {
public:
    using Names = std::vector<std::string>;
    using BundlePromise = Engine::Promise<std::shared_ptr<BundleWrapper>>;

    virtual Tarvik::BundlesType BundlesType() = 0;
    virtual void SetBundlesType(Tarvik::BundlesType type) = 0;

    // Calls for the same tag or bundle at the same time share one download.
    virtual Engine::Promise<> DownloadTag(const std::string& bundleTag, DownloadingOpts opts = {}) = 0;
    virtual Engine::Promise<> DownloadTags(const Names& bundleTags, DownloadingOpts opts = {}) = 0;
    virtual BundlePromise DownloadBundle(const std::string& bundleName, DownloadingOpts opts = {}) = 0;

    // Opens bundles and their dependencies within this call, from files on the device.
    virtual void OpenFromDevice(const Names& /*bundleNames*/) {}

    virtual void UnloadBundle(const std::string& bundleName) = 0;
    virtual void UnloadBundles() = 0;

    virtual bool IsTagDownloaded(const std::string& bundleTag) = 0;
    virtual bool IsBundleDownloaded(const std::string& bundleName) = 0;
    // Whether the device has the bundle, if only in an older version.
    virtual bool HasAnyVersion(const std::string& bundleName) { return IsBundleDownloaded(bundleName); }

    virtual bool IsTagCurrentDownloading(const std::string& bundleTag) = 0;
    virtual bool IsBundleCurrentDownloading(const std::string& bundleName) = 0;
    virtual int GetDownloadingTagCount(bool onlyForeground) = 0;
    virtual int GetDownloadingBundleCount(bool onlyForeground) = 0;
    bool IsDownloadingAnyTags(bool onlyForeground) { return GetDownloadingTagCount(onlyForeground) > 0; }
    bool IsDownloadingAnyBundles(bool onlyForeground) {
        return GetDownloadingBundleCount(onlyForeground) > 0;
    }

    // Sizes in bytes. Dependencies that several bundles share count once.
    virtual uint64_t GetBundlesSize(const Names& bundleNames, bool onlyNonDownloaded) = 0;
    virtual uint64_t GetTagSize(const std::string& bundleTag, bool onlyNonDownloaded) = 0;
    uint64_t GetBundleSize(const std::string& bundleName, bool onlyNonDownloaded) {
        return GetBundlesSize({bundleName}, onlyNonDownloaded);
    }

    // An empty `error` means success; `neededMegabytes` is only set when the disk is too full.
    using TagCallback = std::function<void(const std::string& error, uint64_t neededMegabytes)>;
    using BundleCallback = std::function<void(std::shared_ptr<BundleWrapper> bundle, const std::string& error,
                                              uint64_t neededMegabytes)>;
    void DownloadTagWithCallback(const std::string& bundleTag, TagCallback act, DownloadingOpts opts = {});
    void DownloadTagsWithCallback(const Names& bundleTags, TagCallback act, DownloadingOpts opts = {});
    void DownloadBundle(const std::string& bundleName, BundleCallback act, DownloadingOpts opts = {});
};

}  // namespace Tarvik
