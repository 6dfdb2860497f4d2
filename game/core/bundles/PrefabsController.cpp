/*
 * Loads a kitchen's assets from two bundles, its own and the one that kitchens share, into the
 * lists of the current `Kitchen`. Each load runs on its own and fills one list when it ends, so
 * callers must wait for the promises before they read the lists with the getters. `ClearCache`
 * starts over with an empty `Kitchen`, and `Reset` does the same after the base class has been
 * reset.
 */
#include "game/core/bundles/PrefabsController.h"

#include "framework/app/MemoryManager.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/bundles/BundleConfig.h"

namespace Zadodir {

static std::string OwnBundleOf(const std::string& kitchenName) {
    return Engine::Format(BundlesHelper::KitchenPrefabsFormat, Engine::ToLower(kitchenName));
}

BundleDownloadManager& PrefabsController::BundleManager() {
    // Created at the first use, because it takes the loader that is current at that moment. Later
    // calls keep that manager and its loader.
    if (!_bundleManager)
        _bundleManager = std::make_unique<BundleDownloadManager>(Tarvik::IBundlesLoader::Current());
    return *_bundleManager;
}

// `keep` captures the `Kitchen` from before the download, so assets that arrive after `ClearCache` don't get
// into the next kitchen.
template <class T>
Engine::Promise<> PrefabsController::Cache(const std::string& bundleName,
                                           std::vector<std::shared_ptr<const T>> Kitchen::*list) {
    // The whole list is replaced, not extended, so loading the same kitchen twice leaves no
    // duplicates.
    auto keep = [kitchen = _kitchen, list](const std::vector<std::shared_ptr<const T>>& assets) {
        (*kitchen).*list = assets;
    };
    auto tell = [bundleName](const std::exception& failure) {
        Tarvik::Log::TraceErrorFormat(GameLogTag::Bundles, "CachePrefabsForKitchen: Download failed {0}: {1}",
                                      bundleName, failure.what());
    };
    return BundleManager().GetAllAssetsFromBundle<T>(bundleName).Then(keep).Catch(tell);
}

void PrefabsController::CachePrefabsForKitchen(const std::string& kitchenName,
                                               std::vector<Engine::Promise<>>& promises) {
    // The type of the list decides which assets are taken. The kitchen's own bundle is therefore
    // asked twice, once for templates and once for data.
    promises.push_back(Cache(OwnBundleOf(kitchenName), &Kitchen::Own));
    promises.push_back(Cache(OwnBundleOf(kitchenName), &Kitchen::Data));
    promises.push_back(Cache(BundlesHelper::KitchenCommon, &Kitchen::Shared));
}

void PrefabsController::DownloadPrefabsForKitchen(const std::string& kitchenName,
                                                  std::vector<Engine::Promise<>>& promises) {
    if (kitchenName.empty()) return;
    promises.push_back(
        BundleManager().DownloadBundles({OwnBundleOf(kitchenName), BundlesHelper::KitchenCommon}));
}

void PrefabsController::ClearCache() {
    // The old lists are let go before the memory is cleared, so that their assets can be freed by
    // it.
    _kitchen = std::make_shared<Kitchen>();
    Tarvik::MemoryManager::Instance().TrySafeClearMemory(false);
}

void PrefabsController::Reset() {
    BaseStateController::Reset();
    ClearCache();
}

}  // namespace Zadodir
