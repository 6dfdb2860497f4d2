// Knows the game's scenes: which there are, what goes with each, and how long their loading screens stay.
#pragma once

#include "game/core/bundles/BundleConfig.h"
#include "game/core/scenes/SceneName.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

// A scene exists for the game only when a bundle lists it, but for "EntryPoint".
class SceneController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    SceneName GetScene(const std::string& name) const;  // not valid for an unknown one
    bool IsScenePresentInBundles(const std::string& name) const { return GetBundleInfoForScene(name); }
    static SceneType GetSceneType(std::string_view name);  // throws when its name follows no rule
    SceneName GetCurrentScene() const;
    SceneName GetKitchenScene(const std::string& restaurantName) const;
    SceneName GetRoomScene(const std::string& restaurantName) const;
    SceneName GetLoading(const SceneName& scene) const;  // what shows meanwhile
    SceneName GetCommon(const SceneName& scene) const;   // what all of its kind share

    const BundleInfo* GetBundleInfoForScene(const std::string& name) const;
    std::string GetBundleForScene(const SceneName& scene) const;
    static std::string GetRestaurantName(const std::string& name);

    // In seconds, by the name of the loading scene.
    static float GetMinimumLoadingTime(std::string_view loadingScene);
    static float GetLoadingEnterTransitionTime(std::string_view loadingScene);
    static float GetLoadingTransitionTime(std::string_view loadingScene);

    void Init() override { TryRefreshConfig(); }
    void TryRefreshConfig() override { _config = BundleConfig::GetLatest(); }

private:
    std::shared_ptr<const BundleConfig> _config = std::make_shared<const BundleConfig>();
};

}  // namespace Zadodir
