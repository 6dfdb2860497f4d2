#include "game/core/bundles/PrefabsController.h"

#include "framework/utils/MemoryManager.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/bundles/BundleConfig.h"

namespace Zadodir {

static std::string OwnBundleOf(const std::string& kitchenName) {
    return Engine::Format(BundlesHelper::KitchenPrefabsFormat, Engine::ToLower(kitchenName));
}

BundleDownloadManager& PrefabsController::BundleManager() {
    if (!_bundleManager)
        _bundleManager = std::make_unique<BundleDownloadManager>(Tarvik::IBundlesLoader::Current());
    return *_bundleManager;
}

void PrefabsController::CachePrefabsForKitchen(const std::string& kitchenName,
                                               std::vector<Engine::Promise<>>& promises) {
    promises.push_back(CachePrefabs(OwnBundleOf(kitchenName), &Kitchen::Own));
    promises.push_back(CachePrefabs(BundlesHelper::KitchenCommon, &Kitchen::Shared));
}

// What comes after the cache was cleared belongs to a switch that has ended.
Engine::Promise<> PrefabsController::CachePrefabs(const std::string& bundleName, Templates Kitchen::*list) {
    auto keep = [kitchen = _kitchen, list](const Templates& prefabs) { (*kitchen).*list = prefabs; };
    auto tell = [bundleName](const std::exception& failure) {
        Tarvik::Log::TraceErrorFormat(GameLogTag::Bundles, "CachePrefabsForKitchen: Download failed {0}: {1}",
                                      bundleName, failure.what());
    };
    return BundleManager().GetAllAssetsFromBundle<Engine::Template>(bundleName).Then(keep).Catch(tell);
}

void PrefabsController::DownloadPrefabsForKitchen(const std::string& kitchenName,
                                                  std::vector<Engine::Promise<>>& promises) {
    if (kitchenName.empty()) return;
    promises.push_back(
        BundleManager().DownloadBundles({OwnBundleOf(kitchenName), BundlesHelper::KitchenCommon}));
}

void PrefabsController::ClearCache() {
    _kitchen = std::make_shared<Kitchen>();
    Tarvik::MemoryManager::Instance().TrySafeClearMemory(false);
}

void PrefabsController::Reset() {
    BaseStateController::Reset();
    ClearCache();
}

}  // namespace Zadodir
