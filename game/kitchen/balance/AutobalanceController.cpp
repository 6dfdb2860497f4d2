#include "game/kitchen/balance/AutobalanceController.h"

#include <numeric>

#include "engine/core/Random.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/BalanceConfigProvider.h"
#include "game/kitchen/balance/DifficultyProcessor.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

using Tarvik::Log;

// ---- What is saved -----------------------------------------------------------------------------------

void AutobalanceState::Describe(Engine::Fields<AutobalanceState>& f) {
    f.List("SavedDifficulty", &AutobalanceState::SavedDifficulty);
}
void AutobalanceControllerState::Describe(Engine::Fields<AutobalanceControllerState>& f) {
    f.Base<BaseState>();
    f.Value("AutobalanceStates", &AutobalanceControllerState::AutobalanceStates);
}

float AutobalanceState::GetDifficulty(float initDifficulty) const {
    if (SavedDifficulty.empty()) return initDifficulty;
    return std::accumulate(SavedDifficulty.begin(), SavedDifficulty.end(), 0.0f) /
           static_cast<float>(SavedDifficulty.size());
}
void AutobalanceState::SaveDifficultyValue(float value, int32_t maxCount) {
    // `maxCount` is the level's `SavedSteps`. It can be smaller than at the last call, as prestige levels can
    // have settings of their own, and new configs can change them.
    if (static_cast<int32_t>(SavedDifficulty.size()) > maxCount)
        SavedDifficulty.erase(SavedDifficulty.begin(), SavedDifficulty.end() - (std::max(maxCount, 1) - 1));
    SavedDifficulty.push_back(value);
    if (static_cast<int32_t>(SavedDifficulty.size()) >= maxCount)
        SavedDifficulty.erase(SavedDifficulty.begin());
}
void AutobalanceState::OverrideDifficultyValue(float value, int32_t maxCount) {
    SavedDifficulty.assign(std::max(maxCount, 0), value);
}

// ---- Start and end -----------------------------------------------------------------------------------

AutobalanceController::AutobalanceController(GameState& owner) : StateControllerOf(owner) {}
AutobalanceController::~AutobalanceController() = default;

void AutobalanceController::PostLoad() {
    StateControllerOf::PostLoad();
    for (LevelHandlerType type :
         {LevelHandlerType::Normal, LevelHandlerType::Prestige, LevelHandlerType::Strike})
        _difficultyProcessors[type] = std::make_unique<BaseDifficultyProcessor>(*this, type);
    _subscriptions.When<LevelStarted>(this, &AutobalanceController::OnLevelStarted);
    _subscriptions.When<LevelFinished>(this, &AutobalanceController::OnLevelFinished);
    _subscriptions.When<Booster_Activated>(this, &AutobalanceController::OnBoosterUsed);
    _usedBoosters.clear();
}

void AutobalanceController::TryRefreshConfig() {
    StateControllerOf::TryRefreshConfig();
    _autobalanceInfoCache.clear();
}

// ---- Events of levels --------------------------------------------------------------------------------

void AutobalanceController::OnLevelStarted(const LevelStarted& e) {
    _usedBoosters.clear();
    for (BoosterType booster : e.ActiveBoosters) _usedBoosters[booster] = 1;
    for (const Engine::EnumTable::Row& row : Engine::TableOf<BoosterType>().Rows) {
        auto booster = static_cast<BoosterType>(row.Value);
        if (Owner().Get<BoostersController>().IsEndlessBoosterActive(booster)) ++_usedBoosters[booster];
    }
    if (BaseDifficultyProcessor* processor = GetProcessor(e.CurLevelId.LevelType))
        processor->OnLevelStart(e.CurLevelId, e.AttemptNumber);
}

void AutobalanceController::OnBoosterUsed(const Booster_Activated& e) {
    ++_usedBoosters[e.BoosterType];
}

void AutobalanceController::OnLevelFinished(const LevelFinished& e) {
    const bool boosterUsed = !_usedBoosters.empty();
    if (BaseDifficultyProcessor* processor = GetProcessor(e.CurLevelId.LevelType))
        processor->OnLevelFinish(e.CurLevelId, e.Win, boosterUsed, e.FinishReason, e.AttemptCount);
}

BaseDifficultyProcessor* AutobalanceController::GetProcessor(LevelHandlerType type) const {
    auto found = _difficultyProcessors.find(type);
    if (found != _difficultyProcessors.end()) return found->second.get();
    Log::TraceErrorFormat(GameLogTag::Autobalance,
                          "AutobalanceController.GetProcessor: processor for level type '{0}' not found",
                          type);
    return nullptr;
}

// ---- For the level that opens ------------------------------------------------------------------------

std::unique_ptr<BalanceConfigProvider> AutobalanceController::GetBalanceConfigProvider(const LevelId& level) {
    const DefsController& defs = Owner().Get<DefsController>();
    const ComboInfo* combo = defs.ComboInfo();
    const BalanceInfo* balance = defs.BalanceInfo();
    return std::make_unique<BalanceConfigProvider>(
        level, GetAutobalanceInfo(level.RestaurantName(), level.LevelType),
        Owner().Get<KitchenController>().TryGetKitchenConfig(level), combo ? *combo : ComboInfo(),
        balance ? *balance : BalanceInfo(), Owner().Get<KitchenController>().GetUpgradesInfo(level));
}

AutobalanceSettingsProvider AutobalanceController::GetSettings(const LevelId& level) {
    const BaseDifficultyProcessor* processor = GetProcessor(level.LevelType);
    return AutobalanceSettingsProvider(processor ? processor->LastDifficulty : std::nullopt);
}

std::optional<DifficultyGenResult> AutobalanceController::GetDifficultyForLevel(const LevelId& level,
                                                                                int32_t addAttempt) {
    const int32_t attempts = Owner().Get<ProgressController>().GetLevelTryCount(level) + addAttempt;
    if (DifficultyMode == Zadodir::DifficultyMode::Fixed)
        return DifficultyGenResult{level, OverrideDifficulty, OverrideDifficulty, attempts};
    BaseDifficultyProcessor* processor = GetProcessor(level.LevelType);
    return processor ? processor->GenerateDifficulty(level, attempts) : std::nullopt;
}

uint64_t AutobalanceController::GetChance(const LevelId& level) {
    if (!_chance || _chance->first != level)
        _chance = {level, Engine::Random::Current().Int(0, std::numeric_limits<int32_t>::max())};
    return _chance->second;
}

std::shared_ptr<const AutobalanceInfoProvider> AutobalanceController::GetAutobalanceInfo(
    const std::string& restaurantName, LevelHandlerType levelType) {
    if (restaurantName.empty()) return nullptr;
    auto& known = _autobalanceInfoCache[{restaurantName, levelType}];
    if (known) return known;
    auto part = [](const std::optional<AutobalanceInfo>& info) { return info ? &*info : nullptr; };
    auto kitchen = Owner().Get<KitchenController>().TryGetKitchenConfig(restaurantName, levelType);
    auto made = std::make_shared<AutobalanceInfoProvider>(
        Owner().Get<DefsController>().AutobalanceInfo(), kitchen ? part(kitchen->AutobalanceInfo) : nullptr,
        kitchen && levelType == LevelHandlerType::Prestige ? part(kitchen->AutobalancePrestigeInfo)
                                                           : nullptr);
    if (const std::vector<std::string> unset = made->UnsetFields(); !unset.empty())
        Log::TraceErrorFormat(GameLogTag::Autobalance,
                              "AutobalanceController: {0} numbers are missing for '{1}', the first is {2}",
                              unset.size(), restaurantName, unset[0]);
    return known = std::move(made);
}

// ---- Initial difficulty ------------------------------------------------------------------------------

// Never NaN or infinite, as later difficulties are calculated from this one.
static float GlobalInitDifficulty(const DefsController& defs) {
    const AutobalanceInfo* global = defs.AutobalanceInfo();
    return global && std::isfinite(global->DifficultyInit) ? global->DifficultyInit : 0;
}

float AutobalanceController::GetInitDifficulty() {
    const ProgressController& progress = Owner().Get<ProgressController>();
    const std::string& episode = progress.CurrentEpisode().KitchenName;
    const float fromConfig = GetInitDifficultyFromConfig(LevelHandlerType::Normal, episode);
    if (progress.FinishedLevelsCount() < 2) return fromConfig;
    const AutobalanceState* state = GetState(episode);
    if (state && state->HasValidDifficulty()) return state->GetDifficulty(fromConfig);
    const std::vector<std::string>& finished = progress.FinishedEpisodes();
    for (auto name = finished.rbegin(); name != finished.rend(); ++name) {
        state = GetState(*name);
        if (state && state->HasValidDifficulty()) return state->GetDifficulty(0);
    }
    return GlobalInitDifficulty(Owner().Get<DefsController>());
}

float AutobalanceController::GetInitDifficultyFromConfig(LevelHandlerType handlerType,
                                                         const std::string& episodeName) const {
    auto kitchen = episodeName.empty()
                       ? nullptr
                       : Owner().Get<KitchenController>().TryGetKitchenConfig(episodeName, handlerType);
    const float own = kitchen && kitchen->AutobalanceInfo ? kitchen->AutobalanceInfo->DifficultyInit : 0;
    if (std::isfinite(own) && !Engine::Approximately(own, 0)) return own;
    return GlobalInitDifficulty(Owner().Get<DefsController>());
}

// ---- Histories ---------------------------------------------------------------------------------------

// Prestige levels share the AutobalanceState of their restaurant's normal levels; each kind of event has one
// of its own.
std::string AutobalanceController::GetStateKey(const LevelId& level) {
    return level.IsEventLevel() ? Engine::EnumName(level.LevelType) : level.RestaurantName();
}

AutobalanceState* AutobalanceController::GetState(const std::string& stateKey) const {
    const auto* state = State->AutobalanceStates.Find(stateKey);
    return state ? state->get() : nullptr;
}

AutobalanceState* AutobalanceController::GetOrCreateState(const std::string& stateKey) {
    if (stateKey.empty()) return nullptr;
    if (AutobalanceState* known = GetState(stateKey)) return known;
    State->AutobalanceStates.Set(stateKey, std::make_unique<AutobalanceState>());
    Owner().Save(false);
    return GetState(stateKey);
}

void AutobalanceController::Cheat_SetDifficulty(float difficulty, const LevelId& level) {
    OverrideDifficulty = std::clamp(difficulty, 0.0f, 1.0f);
    auto info = GetAutobalanceInfo(level.RestaurantName(), level.LevelType);
    const bool hasWindow = info && info->MergedInfo && info->MergedInfo->SavedSteps > 0;
    if (AutobalanceState* state = GetOrCreateState(GetStateKey(level)))
        state->OverrideDifficultyValue(OverrideDifficulty, hasWindow ? info->MergedInfo->SavedSteps : 1);
}

// ---- AutobalanceSettingsProvider ---------------------------------------------------------------------

AutobalanceSettingsProvider::AutobalanceSettingsProvider(
    std::optional<DifficultyGenResult> difficultyGenResult)
    : _result(std::move(difficultyGenResult)) {
    if (!_result)
        Log::TraceError(GameLogTag::Autobalance,
                        "AutobalanceSettingsProvider.ctor(): DifficultyGenResult is null");
}

float AutobalanceSettingsProvider::Difficulty() const {
    const AutobalanceController& controller = GameState::Instance().Get<AutobalanceController>();
    if (controller.DifficultyMode == DifficultyMode::Fixed && controller.OverrideDifficulty >= 0)
        return controller.OverrideDifficulty;
    return _result ? _result->Difficulty : 0.5f;
}

}  // namespace Zadodir
