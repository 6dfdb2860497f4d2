// Saves which tutorials the player has seen, and loads the TutorialSettings that a scene needs.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/bundles/BundleDownloadManager.h"
#include "game/core/scenes/SceneName.h"
#include "game/core/state/BaseStateController.h"
#include "game/tutorial/TutorialSettings.h"
#include "game/tutorial/TutorialsConfig.h"

namespace Zadodir {

class TutorialView;

struct TutorialsRestaurantState {
    // Completed tutorials, including skipped ones.
    std::vector<std::string> ShownTutorials;
    Engine::OrderedMap<std::string, int32_t> LastShownStep;

    static void Describe(Engine::Fields<TutorialsRestaurantState>& f);
};
class TutorialsControllerState final : public RestaurantDependentState<TutorialsRestaurantState> {
public:
    bool Enabled = true;  // testers can switch tutorials off

    static void Describe(Engine::Fields<TutorialsControllerState>& f);
};

class TutorialsController final : public StateControllerOf<TutorialsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
    using Settings = std::shared_ptr<const TutorialSettings>;

    static constexpr const char* CommonRestaurant = "Common";  // stands for all restaurants
    static constexpr const char* TutorialSettingsBundleNameFormat = "tutorials_{0}_{1}";
    static constexpr const char* TutorialViewAssetName = "TutorialView";

    bool Enabled() const { return _config->Enabled && State->Enabled; }
    void SetEnabled(bool enabled);

    // ---- Progress
    bool IsShownTutorial(const std::string& tutorialName, const std::string& restaurantName) const;
    bool IsShownTutorial(const TutorialInfo& info) const {
        return IsShownTutorial(info.Name, info.Restaurant);
    }
    void CompleteTutorial(const std::string& tutorialName, const std::string& restaurantName);
    int32_t GetLastShownStep(const std::string& tutorialName, const std::string& restaurantName) const;
    void SetupLastShownStep(const std::string& tutorialName, int32_t step, const std::string& restaurantName);

    // ---- Tutorials of the config
    std::vector<TutorialInfo> GetTutorials(const std::string& restaurantName) const;
    // Includes the tutorials of CommonRestaurant.
    std::vector<TutorialInfo> GetAllTutorials(const std::string& restaurantName) const;
    Settings GetTutorialSettings(const TutorialInfo& info) const;  // null if the settings aren't loaded
    // The won levels that it takes; for a machine, by default those that open it. -1: none.
    int32_t FirstLevel(const TutorialInfo& info) const;
    bool IsRequiredLevelReached(const TutorialInfo& info) const;
    static bool CanLoadTutorialSettings(const SceneName& scene);
    static bool CheckSceneType(const TutorialInfo& info, SceneType type);

    // Resolves even if something couldn't be loaded.
    Engine::Promise<> LoadTutorials(const SceneName& target);

    Engine::Ref<Zadodir::TutorialView> TutorialView() const { return _view; }

    void Init() override;
    void TryRefreshConfig() override;
    void Reset() override;

private:
    void Add(const std::string& restaurantName, const Settings& settings);
    void Forget(const TutorialInfo& info);
    Engine::Promise<> LoadSettings(const TutorialInfo& info);
    Engine::Promise<> LoadView();
    BundleDownloadManager& Bundles();

    std::map<std::string, std::vector<Settings>> _settings;  // by restaurant
    std::shared_ptr<const TutorialsConfig> _config = std::make_shared<const TutorialsConfig>();
    Engine::Owned<BundleDownloadManager> _bundles;
    Engine::Ref<Zadodir::TutorialView> _view;  // survives the change of scenes
};

}  // namespace Zadodir
