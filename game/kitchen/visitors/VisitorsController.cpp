#include "game/kitchen/visitors/VisitorsController.h"

#include "framework/bundles/IBundlesLoader.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/utils/Collections.h"
#include "game/app/LoadingBundlesComposer.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/bundles/BundleController.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

using Engine::Promise;
using Tarvik::AddOnce;
using Tarvik::Contains;
using Tarvik::Log;

using Names = std::vector<std::string>;

// ---- The player's guests -----------------------------------------------------------------------------

void VisitorsControllerState::Describe(Engine::Fields<VisitorsControllerState>& f) {
    f.Base<BaseState>();
    f.List("UnlockedVisitors", &VisitorsControllerState::UnlockedVisitors);
    f.List("SelectedVisitors", &VisitorsControllerState::SelectedVisitors);
    f.List("NewVisitors", &VisitorsControllerState::NewVisitors);
}

void VisitorsControllerState::PostLoad() {
    for (Names* names : {&UnlockedVisitors, &SelectedVisitors, &NewVisitors}) {
        Names once;
        for (const std::string& name : *names) AddOnce(once, name);
        *names = std::move(once);
    }
}

bool VisitorsController::IsVisitorUnlocked(const std::string& name) const {
    return Contains(State->UnlockedVisitors, name);
}
bool VisitorsController::IsVisitorSelected(const std::string& name) const {
    return Contains(State->SelectedVisitors, name);
}
bool VisitorsController::IsVisitorViewed(const std::string& name) const {
    return !Contains(State->NewVisitors, name);
}

int32_t VisitorsController::GetVisitorUnlockIndex(const std::string& name) const {
    const Names& names = State->UnlockedVisitors;
    auto at = std::find(names.begin(), names.end(), name);
    return at == names.end() ? -1 : static_cast<int32_t>(at - names.begin());
}

std::string VisitorsController::GetFirstUnlockedVisitor() const {
    return State->UnlockedVisitors.empty() ? "" : State->UnlockedVisitors.front();
}

void VisitorsController::UnlockVisitor(const std::string& name) {
    if (!IsVisitorUnlocked(name)) {
        State->UnlockedVisitors.push_back(name);
        AddOnce(State->NewVisitors, name);
    }
    Owner().Save(false);
}

void VisitorsController::LockVisitor(const std::string& name) {
    if (IsVisitorUnlocked(name))
        for (Names* names : {&State->UnlockedVisitors, &State->SelectedVisitors, &State->NewVisitors})
            std::erase(*names, name);
    Owner().Save(false);
}

void VisitorsController::SetVisitorAsViewed(const std::string& name) {
    std::erase(State->NewVisitors, name);
    Owner().Save(false);
}

void VisitorsController::SetVisitorSelection(const std::string& name, bool selected) {
    std::erase(State->NewVisitors, name);  // selecting or deselecting a guest also marks him as viewed
    if (selected && HasMaxVisitors()) return;
    if (IsVisitorUnlocked(name)) {
        if (selected)
            AddOnce(State->SelectedVisitors, name);
        else
            std::erase(State->SelectedVisitors, name);
        Owner().Get<PlayerStateController>().CountChoice();
    }
    Owner().Save(false);
}

// ---- All guests --------------------------------------------------------------------------------------

void VisitorsController::Init() {
    StateControllerOf::Init();
    LoadConfig();
}

void VisitorsController::TryRefreshConfig() {
    StateControllerOf::TryRefreshConfig();
    LoadConfig();
}

void VisitorsController::LoadConfig() {
    if (!Tarvik::IConfigsLoader::Exists()) return;
    if (auto latest = Tarvik::IConfigsLoader::Current().GetLatest<VisitorsConfig>()) _config = latest;
}

std::shared_ptr<const std::vector<VisitorInfo>> VisitorsController::GetAllVisitorInfos() const {
    return {_config, &_config->VisitorInfos};
}

std::shared_ptr<const VisitorInfo> VisitorsController::GetVisitorInfo(const std::string& name) const {
    for (const VisitorInfo& visitor : _config->VisitorInfos)
        if (visitor.Name == name) return {_config, &visitor};
    return nullptr;
}

Names VisitorsController::GetNonDefaultVisitorNames() const {
    Names names;
    for (const VisitorInfo& visitor : _config->VisitorInfos)
        if (visitor.IsNonDefaultType()) names.push_back(visitor.Name);
    return names;
}

Names VisitorsController::GetRestaurantVisitorNames(const std::string& restaurant,
                                                    bool includeSelected) const {
    const Names* own = _config->VisitorsPerRestaurant.Find(restaurant);
    if (!own) {
        Log::TraceErrorFormat(
            GameLogTag::Kitchen,
            "VisitorsController.GetVisitorNames(): visitors for restaurant \"{0}\" not found", restaurant);
        return {};
    }
    if (!includeSelected) return *own;
    Names names;
    for (const std::string& name : State->SelectedVisitors)
        // A newer version of the game may have selected guests that this version doesn't know.
        if (GetVisitorInfo(name)) names.push_back(name);
    const auto places = static_cast<size_t>(std::max(GetMaxVisitorsAmount(), 0));
    const size_t left = places > names.size() ? places - names.size() : 0;
    names.insert(names.end(), own->begin(), own->begin() + std::min(left, own->size()));
    return names;
}

// ---- Templates of guests -----------------------------------------------------------------------------

VisitorsController::Views VisitorsController::GetVisitors(const Names& visitorNames) const {
    Views views;
    for (const std::string& name : visitorNames)
        if (const ViewTemplate* view = _visitorViews->Find(name))
            views.push_back((*view)->Root()->Get<VisitorViewPoolItem>());
        else
            Log::TraceErrorFormat(GameLogTag::Visitor,
                                  "VisitorsController.GetVisitors: could not find visitor '{0}'", name);
    return views;
}

// Loads that are still running fill the old map.
void VisitorsController::ClearVisitorCache() {
    _visitorViews = std::make_shared<Cache>();
}

Promise<> VisitorsController::CacheRestaurantVisitors(const std::string& restaurant, bool downloadOnly) {
    Promise<> cached = CacheVisitors(GetRestaurantVisitorNames(restaurant, true), downloadOnly);
    if (downloadOnly) return cached;
    return cached.Then([views = _visitorViews, restaurant] {
        if (views->empty()) throw LoadException("VisitorController: Nobody visits " + restaurant);
    });
}

static std::function<void(const std::exception&)> Tell(const char* format, const std::string& name) {
    return [format, name](const std::exception&) {
        Log::TraceErrorFormat(Tarvik::LogTag::Bundles, format, name);
    };
}

// Leaves out guests without a bundle, as configs and saves may come from a newer version of the game.
Names VisitorsController::MissingViews(const Names& names) const {
    Names missing;
    for (const std::string& name : names)
        if (!Owner().Get<BundleController>().HasBundle(Engine::ToLower(VisitorBundleName(name))))
            Log::TraceErrorFormat(Tarvik::LogTag::Bundles, "This game has no visitor '{0}'", name);
        else if (!_visitorViews->Contains(name))
            AddOnce(missing, name);
    return missing;
}

Promise<> VisitorsController::CacheVisitors(const Names& names, bool downloadOnly) {
    using Bundle = std::shared_ptr<Tarvik::BundleWrapper>;
    using Templates = std::vector<ViewTemplate>;

    auto loaded = std::make_shared<Cache>();
    std::vector<Promise<>> steps;
    for (const std::string& name : MissingViews(names)) {
        const std::string assetName = VisitorBundleName(name), bundleName = Engine::ToLower(assetName);
        auto download = Tarvik::IBundlesLoader::Current()
                            .DownloadBundle(bundleName)
                            .Catch(Tell("VisitorController: Download visitor failed  {0}", bundleName));
        if (downloadOnly) {
            steps.push_back(download.Then([](const Bundle&) {}));
            continue;
        }
        auto read =
            [tell = Tell("VisitorController: Load visitor failed {0}", bundleName)](const Bundle& bundle) {
                return bundle->LoadAllAssetAsync<Engine::Template>().Catch(tell);
            };
        auto keep = [loaded, name, assetName](const Templates& templates) {
            for (const ViewTemplate& each : templates)
                if (each->Name == assetName && each->Root()->Get<VisitorViewPoolItem>())
                    loaded->Set(name, each);
        };
        steps.push_back(download.Then(read).Then(keep));
    }

    Promise<> all = Engine::All(steps);
    if (downloadOnly) return all;
    return all.Then([views = _visitorViews, loaded, asked = steps.size()] {
        if (loaded->size() < std::min(asked, MinimumLoadedVisitorsCount))
            throw LoadException("VisitorController: Could not load enough visitors");
        for (const auto& [name, view] : *loaded) {
            if (views->Contains(name)) continue;
            view->Root()->Get<VisitorViewPoolItem>()->VisitorName = name;
            views->Set(name, view);
        }
    });
}

}  // namespace Zadodir
