/*
 * Keeps the player's tutorial progress per restaurant and holds in memory the settings that the
 * coming scene may need. LoadTutorials drives the loading: it filters the config's tutorials by
 * progress, scene type and level, drops the settings of those that fail, and fetches what is
 * missing along with the shared view. Results arrive later through promises, which put them into
 * _settings and _view, where GetTutorialSettings and TutorialView find them. Until such a promise
 * resolves, a lookup may still give null.
 */
#include "game/tutorial/TutorialsController.h"

#include "engine/core/Text.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/bundles/BundleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/messages/RoomEvents.h"
#include "game/tutorial/TutorialView.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;
using Tarvik::Contains;
using Tarvik::Log;

void TutorialsRestaurantState::Describe(Engine::Fields<TutorialsRestaurantState>& f) {
    f.List("ShownTutorials", &TutorialsRestaurantState::ShownTutorials);
    f.Value("LastShownStep", &TutorialsRestaurantState::LastShownStep);
}
void TutorialsControllerState::Describe(Engine::Fields<TutorialsControllerState>& f) {
    f.Base<RestaurantDependentState<TutorialsRestaurantState>>();
    f.Value("Enabled", &TutorialsControllerState::Enabled);
}

void TutorialsController::Init() {
    StateControllerOf::Init();
    TryRefreshConfig();
}
void TutorialsController::TryRefreshConfig() {
    StateControllerOf::TryRefreshConfig();
    if (!Tarvik::IConfigsLoader::Exists()) return;
    // Replaced only by a config that was really found, so _config, which starts as a default
    // object, is never null and the other methods use it unchecked.
    if (auto config = Tarvik::IConfigsLoader::Current().GetLatest<TutorialsConfig>()) _config = config;
}
// Drops what was loaded but keeps _config. The view has to be destroyed explicitly, because it was
// made to outlive scene changes.
void TutorialsController::Reset() {
    StateControllerOf::Reset();
    _settings.clear();
    _bundles.reset();
    if (_view) _view->Owner().Destroy();
    _view = nullptr;
}

void TutorialsController::SetEnabled(bool enabled) {
    State->Enabled = enabled;
    Owner().Save(true);
    // Enabled() also needs the config's own flag, so the view is hidden if either of the two is
    // off. The event below carries just the saved flag.
    if (!Enabled() && _view) _view->Hide();
    Tarvik::EventManager::Fire(Tutorials_StateChanged{State->Enabled});
}

// ---- Progress ----------------------------------------------------------------------------------------

bool TutorialsController::IsShownTutorial(const std::string& tutorialName,
                                          const std::string& restaurantName) const {
    if (tutorialName.empty()) return false;
    const TutorialsRestaurantState* state = State->GetOrCreateState(restaurantName);
    return state && Contains(state->ShownTutorials, tutorialName);
}

void TutorialsController::CompleteTutorial(const std::string& tutorialName,
                                           const std::string& restaurantName) {
    TutorialsRestaurantState* state = State->GetOrCreateState(restaurantName);
    // A tutorial already in the list is not added twice, and nothing is saved again.
    if (!state || IsShownTutorial(tutorialName, restaurantName)) return;
    state->ShownTutorials.push_back(tutorialName);
    // The step matters only while the tutorial is unfinished; from here on GetLastShownStep gives
    // -1 for it again.
    state->LastShownStep.Erase(tutorialName);
    Owner().Save(true);
}

int32_t TutorialsController::GetLastShownStep(const std::string& tutorialName,
                                              const std::string& restaurantName) const {
    const TutorialsRestaurantState* state = State->GetOrCreateState(restaurantName);
    const int32_t* step = state ? state->LastShownStep.Find(tutorialName) : nullptr;
    return step ? *step : -1;
}

void TutorialsController::SetupLastShownStep(const std::string& tutorialName, int32_t step,
                                             const std::string& restaurantName) {
    if (TutorialsRestaurantState* state = State->GetOrCreateState(restaurantName))
        state->LastShownStep[tutorialName] = step;
    Owner().Save(true);
}

// ---- Tutorials of the config -------------------------------------------------------------------------

std::vector<TutorialInfo> TutorialsController::GetTutorials(const std::string& restaurantName) const {
    std::vector<TutorialInfo> found;
    if (!restaurantName.empty())
        std::ranges::copy_if(_config->Tutorials, std::back_inserter(found),
                             [&](const TutorialInfo& info) { return info.Restaurant == restaurantName; });
    return found;
}

std::vector<TutorialInfo> TutorialsController::GetAllTutorials(const std::string& restaurantName) const {
    std::vector<TutorialInfo> found = GetTutorials(restaurantName);
    // The restaurant's own tutorials come first, the common ones after them. Moving is fine
    // because GetTutorials returns copies, not the config's entries.
    for (TutorialInfo& info : GetTutorials(CommonRestaurant)) found.push_back(std::move(info));
    return found;
}

// A lower limit written in Level wins over the machine. Otherwise the way leads from the machine's
// name to its upgrade and on to the level that opens it; if a link is missing, the result is -1
// and the lower limit falls away.
int32_t TutorialsController::FirstLevel(const TutorialInfo& info) const {
    if (info.Machine.empty() || info.FromLevel >= 0) return info.FromLevel;
    const auto kitchen = Owner().Get<KitchenController>().TryGetEpisodeConfig(info.Restaurant);
    if (!kitchen || !kitchen->UpgradesInfo) return -1;
    const auto machine = std::ranges::find(kitchen->Machines, info.Machine, &MachineInfo::Name);
    const UpgradeInfo* upgrade = machine == kitchen->Machines.end()
                                     ? nullptr
                                     : kitchen->UpgradesInfo->GetUpgradeByName(machine->Upgrade);
    return upgrade ? upgrade->OpenLevel : -1;
}

bool TutorialsController::IsRequiredLevelReached(const TutorialInfo& info) const {
    const ProgressController& progress = Owner().Get<ProgressController>();
    // Common tutorials are measured by the count of finished levels, others by the current level
    // in their restaurant. A negative index counts as 0, or a tutorial meant for level 0 would
    // fail its lower limit.
    const int32_t level = info.Restaurant == CommonRestaurant
                              ? progress.FinishedLevelsCount()
                              : std::max(progress.GetCurrentEpisodeLevel(info.Restaurant).LevelIndex, 0);
    // Both ends belong to the range: with "3-9", levels 3 and 9 pass while 2 and 10 don't. With
    // "7+" ToLevel is -1 and only the lower limit counts.
    return level >= FirstLevel(info) && (info.ToLevel < 0 || level <= info.ToLevel);
}

bool TutorialsController::CanLoadTutorialSettings(const SceneName& scene) {
    return scene.IsValid() && (scene.Type == SceneType::Kitchen || scene.Type == SceneType::Room);
}

bool TutorialsController::CheckSceneType(const TutorialInfo& info, SceneType type) {
    switch (info.TutorialSceneType) {
        case TutorialSceneType::All:
            return true;
        case TutorialSceneType::Kitchen:
            return type == SceneType::Kitchen;
        case TutorialSceneType::Room:
            return type == SceneType::Room;
    }
    return false;
}

// ---- Settings ----------------------------------------------------------------------------------------

TutorialsController::Settings TutorialsController::GetTutorialSettings(const TutorialInfo& info) const {
    const auto ofRestaurant = _settings.find(info.Restaurant);
    if (ofRestaurant == _settings.end()) return nullptr;
    const auto found = std::ranges::find(ofRestaurant->second, info.Name, &TutorialSettings::Name);
    return found == ofRestaurant->second.end() ? nullptr : *found;
}

void TutorialsController::Add(const std::string& restaurantName, const Settings& settings) {
    std::vector<Settings>& known = _settings[restaurantName];
    // Settings count as known only once they have arrived, so two overlapping loads can bring the
    // same ones; the second is ignored.
    if (!Contains(known, settings->Name, &TutorialSettings::Name)) known.push_back(settings);
}
// Removes the settings by name, and the restaurant's entry too once its list is empty. Whoever
// still shares the settings keeps them alive.
void TutorialsController::Forget(const TutorialInfo& info) {
    const auto known = _settings.find(info.Restaurant);
    if (known == _settings.end()) return;
    std::erase_if(known->second, [&](const Settings& settings) { return settings->Name == info.Name; });
    if (known->second.empty()) _settings.erase(known);
}

// Made at first use, and again at the first use after Reset, so the returned reference must not be
// kept across a Reset.
BundleDownloadManager& TutorialsController::Bundles() {
    if (!_bundles) _bundles = Engine::MakeOwned<BundleDownloadManager>(Tarvik::IBundlesLoader::Current());
    return *_bundles;
}

Promise<> TutorialsController::LoadTutorials(const SceneName& target) {
    if (!CanLoadTutorialSettings(target)) {
        _settings.clear();
        return Promise<>::Resolved();
    }
    const std::string restaurant = target.GetRestaurantName();
    // Settings of the target restaurant and the common ones stay, so moving between its kitchen
    // and room doesn't load them again.
    std::erase_if(_settings, [&](const auto& known) {
        return known.first != restaurant && known.first != CommonRestaurant;
    });
    std::vector<Promise<>> waits;
    for (const TutorialInfo& info : GetAllTutorials(restaurant)) {
        // Conditions are checked anew at each call, so settings loaded earlier go away once their
        // tutorial is completed or its level range has passed.
        if (IsShownTutorial(info) || !CheckSceneType(info, target.Type) || !IsRequiredLevelReached(info))
            Forget(info);
        else if (!GetTutorialSettings(info))
            waits.push_back(LoadSettings(info));
    }
    // The view is needed once for all scenes; later calls skip it while it exists.
    if (!_view) waits.push_back(LoadView());
    return Engine::All(waits);
}

Promise<> TutorialsController::LoadSettings(const TutorialInfo& info) {
    Promise<> over;
    Ref<TutorialsController> self = this;
    // Shared end of every outcome. It holds its own copy of info, since the list in LoadTutorials
    // is gone before an asynchronous load ends, and checks self in case the controller is gone
    // too. A failure is logged and still resolves, so one absent tutorial can't block the wait for
    // the rest.
    const auto take = [self, info, over](const Settings& settings) {
        if (self && settings)
            self->Add(info.Restaurant, settings);
        else
            Log::TraceErrorFormat(GameLogTag::Tutorial, "Tutorial settings for {0}[{1}] is not load",
                                  info.Name, info.Restaurant);
        over.Resolve();
    };
    // Only the bundle's name is in lower case: "Common" and "Intro" give "tutorials_common_intro",
    // while the asset inside is asked for as "Intro".
    const std::string bundle = Engine::Format(TutorialSettingsBundleNameFormat,
                                              Engine::ToLower(info.Restaurant), Engine::ToLower(info.Name));
    if (!Owner().Get<BundleController>().HasBundle(bundle))
        take(nullptr);
    else
        Bundles()
            .LoadAssetFromBundleAsync<TutorialSettings>(bundle, info.Name)
            .Then(take)
            .Catch([take](const std::exception&) { take(nullptr); });
    return over;
}

Promise<> TutorialsController::LoadView() {
    Promise<> over;
    Ref<TutorialsController> self = this;
    const auto take = [self, over](const std::shared_ptr<const Engine::Template>& form) {
        if (!form) Log::TraceError(GameLogTag::Tutorial, "TutorialView is not load");
        // _view is checked again on arrival, because two calls of LoadTutorials may both have
        // started a load before either finished; the later one then makes no second copy.
        if (form && self && !self->_view) {
            Ref<Engine::Object> made = form->Copy();
            made->SurviveSceneLoads();
            self->_view = made->Get<Zadodir::TutorialView>();
            // Hidden at once, so that the copy stays out of sight until a step is shown.
            self->_view->Hide();
        }
        over.Resolve();
    };
    Bundles()
        .LoadAssetFromBundleAsync<Engine::Template>("tutorials", TutorialViewAssetName)
        .Then(take)
        .Catch([over](const std::exception& failure) {
            Log::TraceErrorFormat(GameLogTag::Tutorial, "LoadTutorialViewPrefab failed: {0}", failure.what());
            over.Resolve();
        });
    return over;
}

}  // namespace Zadodir
