// Knows the game's scenes, and the loading screens between them.
#pragma once

#include "game/core/bundles/BundleConfig.h"
#include "game/core/scenes/SceneName.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

// A scene exists if a bundle lists it, or if it is "EntryPoint".
class SceneController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    SceneName GetScene(const std::string& name) const;  // not valid for an unknown scene
    bool IsScenePresentInBundles(const std::string& name) const { return GetBundleInfoForScene(name); }
    static SceneType GetSceneType(std::string_view name);  // throws for a name that fits no type
    SceneName GetCurrentScene() const;
    SceneName GetKitchenScene(const std::string& restaurantName) const;
    SceneName GetRoomScene(const std::string& restaurantName) const;
    SceneName GetLoading(const SceneName& scene) const;  // the usual loading scene on the way to `scene`
    SceneName GetCommon(const SceneName& scene) const;   // "Room_Common" for a room

    const BundleInfo* GetBundleInfoForScene(const std::string& name) const;
    std::string GetBundleForScene(const SceneName& scene) const;
    static std::string GetRestaurantName(const std::string& name);

    // Times in seconds.
    static float GetMinimumLoadingTime(std::string_view loadingScene);
    static float GetLoadingEnterTransitionTime(std::string_view loadingScene);
    static float GetLoadingTransitionTime(std::string_view loadingScene);

    void Init() override { TryRefreshConfig(); }
    void TryRefreshConfig() override { _config = BundleConfig::GetLatest(); }

private:
    std::shared_ptr<const BundleConfig> _config = std::make_shared<const BundleConfig>();
};

}  // namespace Zadodir
