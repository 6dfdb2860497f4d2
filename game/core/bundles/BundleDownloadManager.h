// Loads assets from bundles for one feature, and keeps these bundles in use.
#pragma once

#include "framework/bundles/IBundlesLoader.h"

namespace Zadodir {

class BundleDownloadManager final : public Engine::Referable {
public:
    using Bundle = std::shared_ptr<Tarvik::BundleWrapper>;
    template <class T>
    using Loaded = Tarvik::BundleWrapper::Loaded<T>;  // an asset, or a component on a template

    explicit BundleDownloadManager(Tarvik::IBundlesLoader& loader) : _loader(loader) {}

    void ClearDownloadedBundles();
    bool IsBundleDownloaded(const std::string& bundleName) const {
        return _downloadedBundles.contains(bundleName);
    }
    Bundle TryGetDownloadedBundle(const std::string& bundleName) const;

    // Resolves with null for an empty name.
    Engine::Promise<Bundle> DownloadBundle(const std::string& bundleName);
    Engine::Promise<> DownloadBundles(const std::vector<std::string>& bundleNames);

    template <class T>
    static Loaded<T> TryGetAssetFromBundle(const Bundle& bundle, const std::string& assetPath) {
        return bundle ? bundle->LoadAsset<T>(assetPath) : Loaded<T>();
    }
    template <class T>
    Loaded<T> TryGetAssetFromLoadedBundle(const std::string& bundleName, const std::string& assetPath) const {
        return TryGetAssetFromBundle<T>(TryGetDownloadedBundle(bundleName), assetPath);
    }
    template <class T>
    Engine::Promise<Loaded<T>> LoadAssetFromBundleAsync(const std::string& bundleName,
                                                        const std::string& assetPath) {
        return DownloadBundle(bundleName).Then([assetPath](const Bundle& bundle) {
            return TryGetAssetFromBundle<T>(bundle, assetPath);
        });
    }

    template <class T>
    static Engine::Promise<std::vector<Loaded<T>>> GetAllAssetsFromBundle(const Bundle& bundle) {
        if (!bundle) throw Engine::Error("GetAllAssetsFromBundle: bundle wrapper is null");
        return bundle->LoadAllAssetAsync<T>();
    }
    template <class T>
    Engine::Promise<std::vector<Loaded<T>>> GetAllAssetsFromBundle(const std::string& bundleName) {
        return DownloadBundle(bundleName).Then([](const Bundle& bundle) {
            return GetAllAssetsFromBundle<T>(bundle);
        });
    }
    // The assets are in the same order as the bundles.
    template <class T>
    Engine::Promise<std::vector<Loaded<T>>> GetAllAssetsFromBundles(
        const std::vector<std::string>& bundleNames) {
        auto lists = std::make_shared<std::vector<std::vector<Loaded<T>>>>(bundleNames.size());
        std::vector<Engine::Promise<>> loads;
        for (size_t i = 0; i < bundleNames.size(); ++i)
            loads.push_back(GetAllAssetsFromBundle<T>(bundleNames[i]).Then([lists, i](const auto& assets) {
                (*lists)[i] = assets;
            }));
        return Engine::All(loads).Then([lists] {
            std::vector<Loaded<T>> all;
            for (const auto& list : *lists) all.insert(all.end(), list.begin(), list.end());
            return all;
        });
    }

private:
    Tarvik::IBundlesLoader& _loader;
    std::map<std::string, Bundle> _downloadedBundles;
    std::map<std::string, Engine::Promise<Bundle>> _pendingDownloads;
};

}  // namespace Zadodir
