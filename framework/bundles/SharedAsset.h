// An asset that Load() gets from its bundle. SharedAsset doesn't keep it alive: hold the shared_ptr.
//
//     SharedAsset<BlogTasksSpriteSetup> _sprites{"blog", "BlogTasksSpriteSetup"};
//     _sprites.Load().Then([icon](const std::shared_ptr<const BlogTasksSpriteSetup>& sprites) { ... });
#pragma once

#include "framework/bundles/IBundlesLoader.h"

namespace Tarvik {

template <class T>
class SharedAsset final : public Engine::Referable {
public:
    using Asset = std::shared_ptr<const T>;

    SharedAsset(std::string bundleName, std::string assetName)
        : _bundleName(std::move(bundleName)), _assetName(std::move(assetName)) {}

    // Fails when the bundle can't be had or has no such asset; a later call tries again.
    Engine::Promise<Asset> Load() {
        if (Asset asset = TryGet()) return Engine::Promise<Asset>::Resolved(asset);
        if (_loading) return *_loading;
        Engine::Promise<Asset> loading = *(_loading = Engine::Promise<Asset>());
        auto read = [name = _assetName](const std::shared_ptr<BundleWrapper>& bundle) {
            return bundle->LoadAssetAsync<T>(name);
        };
        Engine::Ref<SharedAsset> self = this;
        auto remember = [self](const Asset& asset) {
            if (self) self->_asset = asset;
        };
        auto forget = [self] {
            if (self) self->_loading.reset();
        };
        Engine::Promise<Asset> asset = IBundlesLoader::Current().DownloadBundle(_bundleName).Then(read);
        asset.Then(remember);
        asset.Finally(forget).PassTo(loading);
        return loading;
    }
    Asset TryGet() const { return _asset.lock(); }

private:
    const std::string _bundleName, _assetName;
    std::weak_ptr<const T> _asset;
    std::optional<Engine::Promise<Asset>> _loading;
};

}  // namespace Tarvik
