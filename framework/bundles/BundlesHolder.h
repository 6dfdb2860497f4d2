// Keeps bundles open. UnloadUnusedBundles closes those whose BundleWrapper nobody holds.
#pragma once

#include <any>

#include "engine/assets/Bundle.h"
#include "engine/assets/Template.h"
#include "engine/time/Task.h"
#include "framework/bundles/BundleExceptions.h"
#include "framework/logger/Log.h"

namespace Tarvik {

namespace Detail {
// Turns an asset of a bundle into a T: the asset itself or, for a component, the one on the root of the
// template.
template <class T>
struct BundleAsset {
    static constexpr bool IsComponent = std::is_base_of_v<Engine::Component, T>;
    using Source = std::conditional_t<IsComponent, Engine::Template, T>;
    using Type = std::conditional_t<IsComponent, Engine::Ref<T>, std::shared_ptr<const T>>;

    static Type From(const std::shared_ptr<const Engine::Asset>& asset) {
        auto source = std::dynamic_pointer_cast<const Source>(asset);
        if constexpr (IsComponent)
            return source ? source->Root()->template Get<T>() : Type();
        else
            return source;
    }
};
}  // namespace Detail

class BundleWrapper : public std::enable_shared_from_this<BundleWrapper> {
public:
    template <class T>
    using Loaded = typename Detail::BundleAsset<T>::Type;

    BundleWrapper(std::weak_ptr<Engine::Bundle> bundle, std::string bundleName)
        : _bundle(std::move(bundle)), _bundleName(std::move(bundleName)) {}

    const std::string& BundleName() const { return _bundleName; }

    std::any CustomHandle;  // DependentAssetBundleLoader keeps the wrappers of the bundle's dependencies here

    // Empty when there is no such asset, whereas LoadAssetAsync fails.
    template <class T>
    Loaded<T> LoadAsset(std::string_view name) const {
        using Kind = Detail::BundleAsset<T>;
        return Kind::From(Find(Engine::FamilyOf<typename Kind::Source>(), name));
    }

    template <class T>
    Engine::Promise<Loaded<T>> LoadAssetAsync(const std::string& name) const {
        using Kind = Detail::BundleAsset<T>;
        auto unpack = [bundle = _bundleName, name](const Assets& assets) {
            Loaded<T> asset = assets.empty() ? Loaded<T>() : Kind::From(assets[0]);
            if (!asset) throw Log::TraceException(AssetNotFoundException(bundle, name), true);
            return asset;
        };
        return Read(EntriesOf(Engine::FamilyOf<typename Kind::Source>(), name)).Then(unpack);
    }

    template <class T>
    Engine::Promise<std::vector<Loaded<T>>> LoadAllAssetAsync() const {
        using Kind = Detail::BundleAsset<T>;
        auto unpack = [](const Assets& assets) {
            std::vector<Loaded<T>> fitting;
            for (const auto& asset : assets)
                if (Loaded<T> fit = Kind::From(asset)) fitting.push_back(std::move(fit));
            return fitting;
        };
        return Read(EntriesOf(Engine::FamilyOf<typename Kind::Source>(), {})).Then(unpack);
    }

private:
    using Assets = std::vector<std::shared_ptr<const Engine::Asset>>;

    std::shared_ptr<const Engine::Asset> Find(std::type_index kind, std::string_view name) const;
    // An empty name fits all assets of the kind.
    Engine::Assets::Entries EntriesOf(std::type_index kind, std::string_view name) const;
    static Engine::Promise<Assets> Read(Engine::Assets::Entries entries);
    static Engine::Task Await(std::shared_ptr<Engine::AssetReading> reading, Engine::Promise<Assets> promise);

    std::weak_ptr<Engine::Bundle> _bundle;
    std::string _bundleName;
};

class BundlesHolder : public Engine::Referable {
public:
    // With `autoClearBundleHolders`, a bundle is closed soon after its last user has let go of the wrapper.
    explicit BundlesHolder(bool autoClearBundleHolders);

    // A bundle that is already held under this name is kept.
    std::shared_ptr<BundleWrapper> Hold(const std::string& bundleName,
                                        std::unique_ptr<Engine::Bundle> bundle);
    bool Contains(const std::string& bundleName) const { return _bundles.contains(bundleName); }
    std::shared_ptr<BundleWrapper> Find(const std::string& bundleName);

    // An asset that was read from the bundle lives on while somebody holds its shared_ptr.
    void UnloadBundle(const std::string& bundleName) { _bundles.erase(bundleName); }
    void UnloadBundles() { _bundles.clear(); }
    void UnloadUnusedBundles();

private:
    struct Held {
        std::shared_ptr<Engine::Bundle> Bundle;
        std::weak_ptr<BundleWrapper> Wrapper;

        // The wrappers of bundles that need each other would otherwise hold each other for ever.
        ~Held() {
            if (std::shared_ptr<BundleWrapper> wrapper = Wrapper.lock()) wrapper->CustomHandle.reset();
        }
    };

    Engine::Task ClearUnused();

    std::unordered_map<std::string, Held> _bundles;
};

}  // namespace Tarvik
