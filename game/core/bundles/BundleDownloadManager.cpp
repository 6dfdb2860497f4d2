#include "game/core/bundles/BundleDownloadManager.h"

namespace Zadodir {

using Engine::Promise;

void BundleDownloadManager::ClearDownloadedBundles() {
    _downloadedBundles.clear();
    _pendingDownloads.clear();
}

BundleDownloadManager::Bundle BundleDownloadManager::TryGetDownloadedBundle(
    const std::string& bundleName) const {
    auto bundle = _downloadedBundles.find(bundleName);
    return bundle == _downloadedBundles.end() ? nullptr : bundle->second;
}

Promise<BundleDownloadManager::Bundle> BundleDownloadManager::DownloadBundle(const std::string& bundleName) {
    if (bundleName.empty()) return Promise<Bundle>::Resolved();
    if (Bundle bundle = TryGetDownloadedBundle(bundleName)) return Promise<Bundle>::Resolved(bundle);
    auto pending = _pendingDownloads.find(bundleName);
    if (pending != _pendingDownloads.end()) return pending->second;

    Promise<Bundle> promise;
    _pendingDownloads[bundleName] = promise;
    Engine::Ref<BundleDownloadManager> self = this;
    auto keep = [self, bundleName](const Bundle& bundle) {
        if (self) self->_downloadedBundles[bundleName] = bundle;
        return bundle;
    };
    auto forget = [self, bundleName] {
        if (self) self->_pendingDownloads.erase(bundleName);
    };
    _loader.DownloadBundle(bundleName).Then(keep).Finally(forget).PassTo(promise);
    return promise;
}

Promise<> BundleDownloadManager::DownloadBundles(const std::vector<std::string>& bundleNames) {
    std::vector<Promise<>> downloads;
    for (const std::string& name : bundleNames) downloads.push_back(DownloadBundle(name).Then([](auto&) {}));
    return Engine::All(downloads);
}

}  // namespace Zadodir
