/*
 * Puts the dependencies of bundles in front of the bundles themselves. A download first drops
 * outdated knowledge, then reads the manifest if some bundle is neither known nor open, then
 * downloads the dependencies, and only then passes the request on to the inner loader. What the
 * manifest said is cached in `_dependencies`, which the questions about state and size also use.
 * These questions never fetch the manifest, so their answers cover only what is known by then.
 */
#include "framework/bundles/DependentAssetBundleLoader.h"

#include "framework/utils/Collections.h"

namespace Tarvik {

using Engine::Promise;

// ---- Downloads --------------------------------------------------------------------------------------------

Promise<> DependentAssetBundleLoader::DownloadTag(const std::string& bundleTag, DownloadingOpts opts) {
    Engine::Ref<DependentAssetBundleLoader> self = this;
    return PreloadDependencies(BundlesOf({bundleTag}), opts).Then([=](const Wrappers&) {
        return self->_bundleLoader.DownloadTag(bundleTag, opts);
    });
}

// The bundles of all tags are gathered first, so a dependency that several tags share is requested
// once. The wrappers of the dependencies aren't attached to a bundle here, as they are in
// DownloadBundle.
Promise<> DependentAssetBundleLoader::DownloadTags(const Names& bundleTags, DownloadingOpts opts) {
    Engine::Ref<DependentAssetBundleLoader> self = this;
    return PreloadDependencies(BundlesOf(bundleTags), opts).Then([=](const Wrappers&) {
        return self->_bundleLoader.DownloadTags(bundleTags, opts);
    });
}

// CustomHandle is written only when there are dependencies to keep. For a bundle that is already
// open the list can be empty merely because the manifest wasn't consulted, and storing it would
// release the dependencies that an earlier call attached.
IBundlesLoader::BundlePromise DependentAssetBundleLoader::DownloadBundle(const std::string& bundleName,
                                                                         DownloadingOpts opts) {
    Engine::Ref<DependentAssetBundleLoader> self = this;
    return PreloadDependencies({bundleName}, opts).Then([=](const Wrappers& dependencies) {
        return self->_bundleLoader.DownloadBundle(bundleName, opts)
            .Then([dependencies](const std::shared_ptr<BundleWrapper>& bundle) {
                // The dependencies stay in use as long as the bundle.
                if (!dependencies.empty()) bundle->CustomHandle = dependencies;
                return bundle;
            });
    });
}

// Tries the newest versions on the device first and then the shipped ones, each time with the
// manifest of the same pass. If the manifest or one of the bundles can't be opened as newest, the
// whole set is opened as shipped. The lambda returns true for shipped bundles, so the second pass
// is the last word.
void DependentAssetBundleLoader::OpenFromDevice(const Names& bundleNames) {
    const std::string manifestBundle = Engine::EnumName(BundlesType());
    for (bool newest : {true, false}) {
        auto open = [&](const Names& names) {
            if (newest) return _bundleLoader.TryOpenNewest(names);
            _bundleLoader.OpenShipped(names);
            return true;
        };
        // Starts afresh in each pass, because the two manifests may list different needs. If
        // "kitchen" needs "shared", the list grows from "kitchen" to "kitchen", "shared". Without
        // a readable manifest it stays as requested.
        Names names = bundleNames;
        if (!open({manifestBundle})) continue;
        if (std::shared_ptr<BundleWrapper> bundle = _bundleLoader.Holder.Find(manifestBundle))
            if (auto manifest = bundle->LoadAsset<Engine::Manifest>(Engine::Manifest::FixedName))
                for (const std::string& name : bundleNames)
                    for (const std::string& need : manifest->AllNeedsOf(name)) AddOnce(names, need);
        _bundleLoader.Holder.UnloadBundle(manifestBundle);  // a server may have a newer manifest
        if (open(names)) return;
    }
}

// ---- What bundles depend on -------------------------------------------------------------------------------

// Forgets the known dependencies when the manifest has changed: new versions of bundles can need other
// bundles.
void DependentAssetBundleLoader::ForgetOldDependencies() {
    // The manifest's bundle is named after the current type, so a change of type also leads to
    // another hash being looked up here.
    const std::string manifestBundle = Engine::EnumName(BundlesType());
    Engine::BundleHash hash = _bundleLoader.HashOf(manifestBundle);
    // Stores the new hash and compares the old one with it in a single step; when they are equal,
    // the caches stay valid.
    if (std::exchange(_manifestHash, hash) == hash) return;
    _dependencies.clear();
    _manifests.clear();
    // BundlesHolder::Hold keeps a bundle that is already open under a name, so the old manifest
    // has to be closed before a new one can take its place.
    _bundleLoader.Holder.UnloadBundle(manifestBundle);
}

// The order matters: outdated entries must go before GetAllDependencies checks what is known, and
// DependenciesOf may run only after the manifest has filled the gaps.
Promise<DependentAssetBundleLoader::Wrappers> DependentAssetBundleLoader::PreloadDependencies(
    const Names& bundleNames, DownloadingOpts opts) {
    ForgetOldDependencies();
    Engine::Ref<DependentAssetBundleLoader> self = this;
    // The capture copies `bundleNames` although it is a reference parameter. The callback can run
    // after the caller's list is gone, so a capture by reference would dangle.
    return GetAllDependencies(bundleNames).Then([=] {
        return self->DownloadDependencyBundles(self->DependenciesOf(bundleNames), opts);
    });
}

Promise<> DependentAssetBundleLoader::GetAllDependencies(const Names& bundleNames) {
    // A bundle that is already open was opened with its dependencies: the manifest isn't needed.
    auto isKnown = [this](const std::string& name) {
        return _dependencies.contains(name) || _bundleLoader.Holder.Contains(name);
    };
    // One unknown name is enough to need the manifest, and then the entries of all the names are
    // written again.
    if (std::all_of(bundleNames.begin(), bundleNames.end(), isKnown)) return Promise<>::Resolved();
    Engine::Ref<DependentAssetBundleLoader> self = this;
    return DownloadManifest().Then([=](const std::shared_ptr<const Engine::Manifest>& manifest) {
        for (const std::string& name : bundleNames) self->_dependencies[name] = manifest->AllNeedsOf(name);
    });
}

Promise<DependentAssetBundleLoader::Wrappers> DependentAssetBundleLoader::DownloadDependencyBundles(
    const Names& dependencies, DownloadingOpts opts) {
    // The vector has its full size from the start, and each download fills its own slot. If the
    // second dependency arrives first, it still lands in slot 1, so the result follows the order
    // of `dependencies`.
    auto wrappers = std::make_shared<Wrappers>(dependencies.size());
    std::vector<Promise<>> downloads;
    for (size_t i = 0; i < dependencies.size(); ++i)
        downloads.push_back(_bundleLoader.DownloadBundle(dependencies[i], opts)
                                .Then([wrappers, i](const std::shared_ptr<BundleWrapper>& wrapper) {
                                    (*wrappers)[i] = wrapper;
                                }));
    return Engine::All(downloads).Then([wrappers] { return *wrappers; });
}

// The promise itself is cached, so calls that come while the manifest is still loading share one
// download.
DependentAssetBundleLoader::ManifestPromise DependentAssetBundleLoader::DownloadManifest() {
    std::string name = Engine::EnumName(BundlesType());
    auto known = _manifests.find(name);
    // After a failure the next call tries again.
    if (known != _manifests.end() && known->second.State() != Engine::PromiseState::Rejected)
        return known->second;
    // This goes straight to the inner loader. The DownloadBundle of this class would ask for the
    // dependencies of the manifest's bundle, and so for the manifest again, without end.
    ManifestPromise promise = _bundleLoader.DownloadBundle(name, DownloadingOpts::Background())
                                  .Then([name](const std::shared_ptr<BundleWrapper>& bundle) {
                                      auto manifest =
                                          bundle->LoadAsset<Engine::Manifest>(Engine::Manifest::FixedName);
                                      if (!manifest)
                                          throw AssetNotFoundException(name, Engine::Manifest::FixedName);
                                      // The shared pointer keeps the manifest usable after its
                                      // bundle has been closed.
                                      return manifest;
                                  })
                                  .Catch(&Log::TracePromiseException);
    // Replaces the entry of a failed attempt; a plain insert would leave the rejected promise in
    // place.
    _manifests.insert_or_assign(name, promise);
    return promise;
}

DependentAssetBundleLoader::Names DependentAssetBundleLoader::BundlesOf(const Names& bundleTags) const {
    Names bundles;
    for (const std::string& tag : bundleTags)
        for (const std::string& name : _infoProvider.GetBundlesForTag(tag)) AddOnce(bundles, name);
    return bundles;
}

// A name without an entry is skipped, so an empty result can mean "not known yet" as well as
// "needs nothing". If A needs x and y, and B needs y and z, the result for both is x, y, z.
DependentAssetBundleLoader::Names DependentAssetBundleLoader::DependenciesOf(const Names& bundleNames) const {
    Names dependencies;
    for (const std::string& name : bundleNames) {
        auto known = _dependencies.find(name);
        if (known == _dependencies.end()) continue;
        for (const std::string& dependency : known->second) AddOnce(dependencies, dependency);
    }
    return dependencies;
}

// ---- Questions --------------------------------------------------------------------------------------------

bool DependentAssetBundleLoader::IsBundleDownloaded(const std::string& bundleName) {
    // With no known dependencies the check below is true for the empty list, and the bundle alone
    // decides.
    const Names needed = DependenciesOf({bundleName});
    return _bundleLoader.IsBundleDownloaded(bundleName) &&
           std::all_of(needed.begin(), needed.end(),
                       [this](auto& name) { return _bundleLoader.IsBundleDownloaded(name); });
}

bool DependentAssetBundleLoader::IsTagDownloaded(const std::string& bundleTag) {
    const Names needed = DependenciesOf(BundlesOf({bundleTag}));
    return _bundleLoader.IsTagDownloaded(bundleTag) &&
           std::all_of(needed.begin(), needed.end(),
                       [this](auto& name) { return _bundleLoader.IsBundleDownloaded(name); });
}

// One running dependency is enough for a yes, even if the bundle's own download hasn't started.
bool DependentAssetBundleLoader::IsBundleCurrentDownloading(const std::string& bundleName) {
    const Names needed = DependenciesOf({bundleName});
    return _bundleLoader.IsBundleCurrentDownloading(bundleName) ||
           std::any_of(needed.begin(), needed.end(),
                       [this](auto& name) { return _bundleLoader.IsBundleCurrentDownloading(name); });
}

bool DependentAssetBundleLoader::IsTagCurrentDownloading(const std::string& bundleTag) {
    const Names needed = DependenciesOf(BundlesOf({bundleTag}));
    return _bundleLoader.IsTagCurrentDownloading(bundleTag) ||
           std::any_of(needed.begin(), needed.end(),
                       [this](auto& name) { return _bundleLoader.IsBundleCurrentDownloading(name); });
}

uint64_t DependentAssetBundleLoader::GetTagSize(const std::string& bundleTag, bool onlyNonDownloaded) {
    return GetBundlesSize(BundlesOf({bundleTag}), onlyNonDownloaded);
}

// A bundle that is both requested and a dependency counts once. If A has 10 bytes and needs B with
// 4, asking for A and B gives 14, not 18.
uint64_t DependentAssetBundleLoader::GetBundlesSize(const Names& bundleNames, bool onlyNonDownloaded) {
    Names all = DependenciesOf(bundleNames);
    for (const std::string& name : bundleNames) AddOnce(all, name);
    uint64_t size = 0;
    for (const std::string& name : all) size += _bundleLoader.GetBundleSize(name, onlyNonDownloaded);
    return size;
}

}  // namespace Tarvik
