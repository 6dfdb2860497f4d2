#include "game/app/LoadingBundlesComposer.h"

#include "engine/core/Text.h"
#include "framework/bundles/IBundlesLoader.h"
#include "game/core/bundles/BundleController.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/visitors/VisitorsController.h"
#include "game/meta/shop/SpecialOffersController.h"

namespace Zadodir {

using Names = std::set<std::string>;

static void Add(const std::vector<std::string>& names, Names& bundles) {
    bundles.insert(names.begin(), names.end());
}
static void AddTag(const std::string& tag, Names& bundles) {
    Add(GameState::Instance().Get<BundleController>().GetBundlesForTag({tag}), bundles);
}

// ---- Further bundles of rooms and kitchens. The restaurant's name is in lower case. --------------------------

static void AddUpgrades(const std::string& restaurant, Names& bundles) {
    bundles.insert("upgrades_" + restaurant);
}
static void AddImprovements(const std::string& restaurant, Names& bundles) {
    if (!restaurant.empty()) bundles.insert(restaurant + "_improvements_spritesetup");
}
static void AddTutorials(const std::string& restaurant, Names& bundles) {
    bundles.insert("tutorials");
    AddTag("tutorials_common", bundles);
    AddTag("tutorials_" + restaurant, bundles);
}
static void AddDialogs(const std::string& restaurant, Names& bundles) {
    AddTag("dialogscharacters_common", bundles);
    AddTag("dialogscharacters_" + restaurant, bundles);
}
static void AddSpecialOffers(const std::string&, Names& bundles) {
    const SpecialOffersController& offers = GameState::Instance().Get<SpecialOffersController>();
    for (const SharedOffer& offer : offers.GetActiveSpecialOffers()) {
        const auto view = offers.TryGetSpecialOfferView(offer);
        if (!view || view->Window.empty()) continue;
        for (const std::string& name : {view->Window, view->Icon})
            bundles.insert(LoadingBundlesComposer::GetSpecialOfferBundle(name));
    }
}

static constexpr struct {
    bool ForKitchens;  // true: for rooms and kitchens; false: only for rooms
    void (*Add)(const std::string& restaurant, Names& bundles);
} Extras[] = {{true, AddUpgrades},
              {false, AddImprovements},
              {true, AddTutorials},
              {false, AddDialogs},
              {true, AddSpecialOffers}};

static void AddVisitors(const std::string& restaurant, Names& bundles) {
    const VisitorsController& visitors = GameState::Instance().Get<VisitorsController>();
    for (const auto& names :
         {visitors.GetRestaurantVisitorNames(restaurant, false), visitors.GetNonDefaultVisitorNames()})
        for (const std::string& name : names)
            bundles.insert(Engine::ToLower(VisitorsController::VisitorBundleName(name)));
}

std::string LoadingBundlesComposer::GetSpecialOfferBundle(std::string_view viewName) {
    std::string_view first = viewName.substr(0, viewName.find('_'));
    return first.empty() ? "" : Engine::ToLower(first) + SpecialOfferEnd;
}

// ---------------------------------------------------------------------------------------------------------------

std::vector<SceneName> LoadingBundlesComposer::GetScenes() const {
    const SceneController& controller = GameState::Instance().Get<SceneController>();
    std::vector<SceneName> scenes{_scene, _loadingScene, controller.GetCommon(_scene)};
    if (_scene.Type == SceneType::Room) {
        SceneName kitchen = controller.GetKitchenScene(_scene.GetRestaurantName());
        scenes.push_back(kitchen);
        scenes.push_back(controller.GetCommon(kitchen));
    }
    return scenes;
}

Names LoadingBundlesComposer::GetBundlesToDownload() const {
    const BundleController& controller = GameState::Instance().Get<BundleController>();
    Names bundles;
    for (const SceneName& scene : GetScenes()) {
        std::string bundle = GameState::Instance().Get<SceneController>().GetBundleForScene(scene);
        BundleTag tag = controller.GetTagForBundle(bundle);
        bundles.insert(bundle);
        if (tag.IsValid()) Add(controller.GetBundlesForTag(tag), bundles);
    }
    Add(controller.GetEmbeddedBundles(), bundles);

    bool isKitchen = _scene.Type == SceneType::Kitchen;
    if (isKitchen || _scene.Type == SceneType::Room) {
        std::string restaurant = _scene.GetRestaurantName();
        for (const auto& extra : Extras)
            if (extra.ForKitchens || !isKitchen) extra.Add(Engine::ToLower(restaurant), bundles);
        AddVisitors(restaurant, bundles);
    }
    bundles.erase("");
    return bundles;
}

Names LoadingBundlesComposer::ComposeRequiredBundles() const {
    Names bundles = GetBundlesToDownload();
    Tarvik::IBundlesLoader& loader = Tarvik::IBundlesLoader::Current();
    std::erase_if(bundles, [&loader](const std::string& name) { return loader.IsBundleDownloaded(name); });
    return bundles;
}

bool LoadingBundlesComposer::IsOnDevice() const {
    const BundleController& known = GameState::Instance().Get<BundleController>();
    return std::ranges::all_of(ComposeRequiredBundles(), [&](const std::string& name) {
        return IsSpecialOfferBundle(name) || !known.HasBundle(name) ||
               Tarvik::IBundlesLoader::Current().HasAnyVersion(name);
    });
}

}  // namespace Zadodir
