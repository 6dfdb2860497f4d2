#include "game/core/bundles/PrefabsController.h"

#include "framework/utils/MemoryManager.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/bundles/BundleConfig.h"

namespace Zadodir {

// The kitchen's own, and what all kitchens share.
static std::vector<std::string> BundlesOf(const std::string& kitchenName) {
    return {Engine::Format(BundlesHelper::KitchenPrefabsFormat, Engine::ToLower(kitchenName)),
            BundlesHelper::KitchenCommon};
}

BundleDownloadManager& PrefabsController::BundleManager() {
    if (!_bundleManager)
        _bundleManager = std::make_unique<BundleDownloadManager>(Tarvik::IBundlesLoader::Current());
    return *_bundleManager;
}

void PrefabsController::CachePrefabsForKitchen(const std::string& kitchenName,
                                               std::vector<Engine::Promise<>>& promises) {
    Engine::Ref<PrefabsController> self = this;
    auto keep = [self](const std::vector<std::shared_ptr<const Engine::Template>>& prefabs) {
        auto& cached = self->_cachedAssets;
        cached.insert(cached.end(), prefabs.begin(), prefabs.end());
    };
    auto tell = [kitchenName](const std::exception& failure) {
        Tarvik::Log::TraceErrorFormat(GameLogTag::Bundles, "CachePrefabsForKitchen: Download failed {0}: {1}",
                                      kitchenName, failure.what());
    };
    promises.push_back(BundleManager()
                           .GetAllAssetsFromBundles<Engine::Template>(BundlesOf(kitchenName))
                           .Then(keep)
                           .Catch(tell));
}

void PrefabsController::DownloadPrefabsForKitchen(const std::string& kitchenName,
                                                  std::vector<Engine::Promise<>>& promises) {
    if (!kitchenName.empty()) promises.push_back(BundleManager().DownloadBundles(BundlesOf(kitchenName)));
}

void PrefabsController::ClearCache() {
    _cachedAssets.clear();
    Tarvik::MemoryManager::Instance().TrySafeClearMemory(false);
}

void PrefabsController::Reset() {
    BaseStateController::Reset();
    ClearCache();
}

}  // namespace Zadodir
