/*
 * Keeps analytics values as text under string keys in the saved state, and passes the calls of the
 * game's life cycle on to a list of sub-controllers. The constructor fills that list and `Reset`
 * empties it; in between, `Init`, `PostLoad`, pausing and quitting reach the sub-controllers in
 * list order. The typed getters and setters all go through `GetStateKey` and `SetStateKey`, and
 * the latter requests a save unless `PostLoad` is still running.
 */
#include "game/analytics/AnalyticsController.h"

#include "engine/core/Text.h"
#include "framework/utils/Numbers.h"
#include "game/analytics/members/EconomyAnalytics.h"
#include "game/analytics/members/EventAnalytics.h"
#include "game/analytics/members/LevelAnalytics.h"
#include "game/analytics/members/PlayerAnalytics.h"
#include "game/core/configs/DefsController.h"
#include "game/meta/shop/PurchasesController.h"

namespace Zadodir {

void AnalyticsControllerState::Describe(Engine::Fields<AnalyticsControllerState>& f) {
    f.Base<BaseState>();
    f.Value("SavedKeys", &AnalyticsControllerState::SavedKeys);
}

// The fold creates the controllers in the order of the template arguments, which is also the order
// in which later calls reach them.
template <class... SubControllers>
void AnalyticsController::AddControllers() {
    (_controllers.push_back(std::make_unique<SubControllers>()), ...);
}

AnalyticsController::AnalyticsController(GameState& owner) : StateControllerOf(owner) {
    AddControllers<
        CountryAnalyticsSubController, SessionAnalyticsSubController, VersionAnalyticsSubController,
        SocialAnalyticsSubController, AbTestAnalyticsSubController, BalanceAnalyticsSubController,
        BoostersAnalyticsSubController, ProgressAnalyticsSubController, UpgradesAnalyticsSubController,
        EnergyAnalyticsSubController, EpisodeProgressAnalyticsSubController,
        SubscribersEventAnalyticsSubController, SystemAnalyticsSubController,
        StrikeEventAnalyticsSubController, TournamentsAnalyticsSubController, VanityAnalyticsSubController,
        StarTournamentsAnalyticsSubController, StarPathAnalyticsSubController,
        PurchasesAnalyticsSubController, BlogAnalyticsSubController>();
}
// Defined here because the header only declares `BaseAnalyticsSubController`, and `unique_ptr`
// needs the complete type to delete it.
AnalyticsController::~AnalyticsController() = default;

// ---- Values by key

std::string AnalyticsController::GetStateKey(const std::string& key) const {
    const std::string* value = State->SavedKeys.Find(key);
    return value ? *value : "";
}

void AnalyticsController::SetStateKey(const std::string& key, const std::string& value) {
    // An unchanged value causes no save. `Contains` is needed because `GetStateKey` returns "" for
    // a missing key too; without it, a new key could never be stored with an empty value.
    if (key.empty() || (State->SavedKeys.Contains(key) && GetStateKey(key) == value)) return;
    State->SavedKeys.Set(key, value);
    // Doesn't save while other controllers are still loading. The next save includes the change.
    if (!_isLoading) Owner().Save(false);
}

int32_t AnalyticsController::GetIntKey(const std::string& key) const {
    int32_t value = -1;
    Tarvik::TrySafeParseToInt(GetStateKey(key), value);
    return value;
}

bool AnalyticsController::GetBoolKey(const std::string& key) const {
    // Case doesn't matter, so "True" counts as well; a missing key or any other text is false.
    return Engine::ToLower(GetStateKey(key)) == "true";
}

// ---- Conditions for sending events

bool AnalyticsController::IsCutoffEnabled() const {
    return Owner().Get<DefsController>().FeaturesInfo().AnalyticsLowTierCutoff;
}
bool AnalyticsController::IsFirstTier() const {
    const int32_t tier = GetIntKey(CountryTierKey);
    return tier == -1 || tier == 1;
}
bool AnalyticsController::IsUserPayer() const {
    return Owner().Get<PurchasesController>().IsPayer() || ForceSetPayerState();
}

// ---- Called by GameState

void AnalyticsController::Init() {
    StateControllerOf::Init();
    for (const auto& controller : _controllers) controller->Init(*this);
}

void AnalyticsController::PostLoad() {
    StateControllerOf::PostLoad();
    // The destructor clears the flag on every way out, even by an exception. If the flag stayed
    // set, `SetStateKey` would no longer request saves.
    const struct Loading {
        bool& Now;
        explicit Loading(bool& now) : Now(now) { Now = true; }
        ~Loading() { Now = false; }
    } loading(_isLoading);
    for (const auto& controller : _controllers) controller->PostInit();
}

void AnalyticsController::Reset() {
    StateControllerOf::Reset();
    // Each sub-controller is reset while the whole list still exists, and only then are they
    // destroyed.
    for (const auto& controller : _controllers) controller->Reset();
    _controllers.clear();
}

void AnalyticsController::OnAppPause(bool inPause) {
    StateControllerOf::OnAppPause(inPause);
    for (const auto& controller : _controllers) controller->OnAppPause(inPause);
}

void AnalyticsController::OnAppQuit() {
    StateControllerOf::OnAppQuit();
    for (const auto& controller : _controllers) controller->OnAppQuit();
}

}  // namespace Zadodir
