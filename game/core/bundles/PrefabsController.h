// Keeps the templates and data from which a kitchen is built, until the next scene is loaded.
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/assets/Template.h"
#include "game/core/bundles/BundleDownloadManager.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class CookingTimerView;
class UpgradeEffectView;

class PrefabsController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;

    // Loads the kitchen's templates and data, and adds a promise for each load.
    void CachePrefabsForKitchen(const std::string& kitchenName, std::vector<Engine::Promise<>>& promises);
    // Only downloads the kitchen's bundles. Does nothing for an empty name.
    void DownloadPrefabsForKitchen(const std::string& kitchenName, std::vector<Engine::Promise<>>& promises);

    // The templates with a component T at their top. For `CookingTimerView` and `UpgradeEffectView`, these
    // are the templates that all kitchens share, otherwise the kitchen's own.
    template <class T>
    std::vector<Engine::Ref<T>> GetPrefabsFromCache() const {
        constexpr bool isShared = std::is_same_v<T, CookingTimerView> || std::is_same_v<T, UpgradeEffectView>;
        std::vector<Engine::Ref<T>> fitting;
        for (const auto& prefab : isShared ? _kitchen->Shared : _kitchen->Own)
            if (Engine::Ref<T> component = prefab->Root()->template Get<T>()) fitting.push_back(component);
        return fitting;
    }
    template <class T>
    Engine::Ref<T> GetPrefabFromCache() const {
        std::vector<Engine::Ref<T>> fitting = GetPrefabsFromCache<T>();
        return fitting.empty() ? Engine::Ref<T>() : fitting[0];
    }

    template <class T>
    std::vector<std::shared_ptr<const T>> GetDataFromCache() const {
        std::vector<std::shared_ptr<const T>> fitting;
        for (const auto& data : _kitchen->Data)
            if (auto fit = std::dynamic_pointer_cast<const T>(data)) fitting.push_back(fit);
        return fitting;
    }

    void ClearCache();
    void Reset() override;

private:
    using Templates = std::vector<std::shared_ptr<const Engine::Template>>;
    using Data = std::vector<std::shared_ptr<const Engine::DataAsset>>;
    struct Kitchen {
        Templates Own, Shared;
        PrefabsController::Data Data;
    };

    BundleDownloadManager& BundleManager();
    template <class T>
    Engine::Promise<> Cache(const std::string& bundleName,
                            std::vector<std::shared_ptr<const T>> Kitchen::*list);

    std::unique_ptr<BundleDownloadManager> _bundleManager;
    std::shared_ptr<Kitchen> _kitchen = std::make_shared<Kitchen>();
};

}  // namespace Zadodir
