#include "game/analytics/members/LevelAnalytics.h"

#include <cmath>

#include "engine/core/Text.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/player/ProgressController.h"
#include "game/kitchen/balance/AutobalanceManager.h"
#include "game/kitchen/balance/DifficultyEffect.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/strike/StrikeLevelProcessor.h"
#include "game/meta/rewards/RewardItem.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/meta/upgrades/UpgradesInfo.h"

namespace Zadodir {

using Properties = AnalyticsEvent::Properties;

// Rounds halves to the even number.
static float Percent(float part, float whole) {
    return whole == 0 ? 0 : std::nearbyint(part * 100 / whole);
}
static int32_t Seconds(Tarvik::TimeDelta time) {
    return static_cast<int32_t>(std::nearbyint(time.Sec()));
}

// ---- Properties of both events of a level

static void AddEventId(Properties& properties, const LevelId& level) {
    if (!level.IsEventLevel()) return;
    const auto event = GameState::Instance().Get<StrikeEventController>().CurrentEventInfo();
    if (event) properties.emplace_back("event_id", event->Id);
}

static void AddAttempt(Properties& properties, const LevelId& level) {
    GameState& game = GameState::Instance();
    properties.emplace_back("attempt", level.IsEventLevel()
                                           ? game.Get<StrikeEventController>().AttemptCount()
                                           : game.Get<ProgressController>().GetLevelTryCount(level));
}

static int32_t AddUsedBoosters(Properties& properties,
                               const Engine::OrderedMap<BoosterType, UsedBoosterInfo>& usedBoosters) {
    int32_t sum = 0;
    for (const auto& [type, used] : usedBoosters) {
        properties.emplace_back("boost_" + AnalyticsHelper::BoosterTypeToPropertyName(type) + "_used",
                                used.TotalBoostersAmount());
        sum += used.TotalBoostersAmount();
    }
    properties.emplace_back("spent_boosts_in_hard", 0);
    properties.emplace_back("boosts_used", sum);
    return sum;
}

// ---- Levels

void ProgressAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<LevelStarted>(this, &ProgressAnalyticsSubController::OnLevelStarted);
    Listening.When<LevelFinished>(this, &ProgressAnalyticsSubController::OnLevelFinished);
    Listening.When<StrikeLevelLost>(this, [this](const StrikeLevelLost& e) { OnLevelFinished(e.End); });
    Listening.When<Booster_Activated>(this, [this](const Booster_Activated& e) {
        IncreaseUsedBoosterAmount(e.BoosterType);
        // A last chance that was paid with an advert doesn't fire `Level_LastChanceBoosterUsed`.
        if (e.BoosterType == BoosterType::AdTime || e.BoosterType == BoosterType::AdVisitor)
            ++_level.LoseBoosters;
    });
    Listening.When<Level_LastChanceBoosterUsed>(this, [this](const Level_LastChanceBoosterUsed& e) {
        ++(e.LimitType == LevelLimitType::nonLimit ? _level.LoseBoosters : _level.LimitLoseBoosters);
    });
}

void ProgressAnalyticsSubController::UpdateUserProperties() {
    const ProgressController& progress = Get<ProgressController>();
    SetUserProperty("progress_level", progress.FinishedLevelsCount() + 1);
    SetUserProperty("cur_episode_name", progress.CurrentEpisode().KitchenName);
    SetUserProperty("cur_episode_level", progress.MaxProgressLevel().LevelIndex + 1);
    int32_t place = 0;
    for (const std::string& episode : progress.FinishedEpisodes())
        SetUserProperty("episode_" + Engine::ToText(place++), episode);
}

void ProgressAnalyticsSubController::OnLevelStarted(const LevelStarted& e) {
    _level = {.Id = e.CurLevelId, .IsStarted = true, .HasAdBoost = e.HasAdBoost};
    for (const BoosterType booster : e.ActiveBoosters) {
        IncreaseUsedBoosterAmount(booster);
        ++_level.PreLevelBoosts;
    }
    _level.GlobalIndex = Get<ProgressController>().FinishedLevelsCount();
    UpdateUserProperties();

    AnalyticsEvent event{e.CurLevelId.IsEventLevel() ? "event_level_start" : "level_start",
                         {{"episode", e.CurLevelId.RestaurantName()},
                          {"episode_level_number", e.CurLevelId.LevelIndex + 1},
                          {"level_number", _level.GlobalIndex + 1},
                          {"ad_boost", _level.HasAdBoost},
                          {"level_kind", Engine::EnumName(e.CurLevelId.LevelType)}}};
    AddUsedBoosters(event.EventProperties, _level.UsedBoosters);
    AddEventId(event.EventProperties, e.CurLevelId);
    AddAttempt(event.EventProperties, e.CurLevelId);
    Log(event);
}

void ProgressAnalyticsSubController::IncreaseUsedBoosterAmount(BoosterType type) {
    const Engine::Ref<BoosterManager> boosters = BoosterManager::Instance();
    if (!boosters) return;
    UsedBoosterInfo& used = _level.UsedBoosters[type];
    const bool isEndless = boosters->IsBoosterActive(type) && boosters->IsEndlessBooster(type);
    ++(isEndless ? used.EndlessBoostersAmount : used.ActivatedBoostersAmount);
}

void ProgressAnalyticsSubController::OnLevelFinished(const LevelFinished& e) {
    if (!_level.IsStarted || e.FinishReason == LevelFinishReason::Cheat) return;
    const auto info = Get<KitchenController>().GetLevelInfoById(_level.Id);
    if (!info || !info->TargetInfo || !LevelProcessManager::Instance() || !KitchenLevelManager::Instance()) {
        _level = {};
        return;
    }
    Report(e, *info);
    if (e.FinishReason == LevelFinishReason::LevelWon) UpdateUserProperties();
    if (e.FinishReason != LevelFinishReason::ClosedApp) _level = {};
}

void ProgressAnalyticsSubController::OnAppPause(bool inPause) {
    if (inPause) OnAppQuit();
}

// Reports the level as left, though the player may still finish it after a pause.
void ProgressAnalyticsSubController::OnAppQuit() {
    if (!_level.IsStarted || _level.IsQuitEventSent) return;
    _level.IsQuitEventSent = true;
    OnLevelFinished({.CurLevelId = _level.Id,
                     .Win = false,
                     .FinishReason = LevelFinishReason::ClosedApp,
                     .AttemptCount = 1,
                     .LimitLossReason = LevelLimitType::nonLimit,
                     .AdditionalReward = {}});
}

namespace {

// Of the upgrade levels that are recommended for a kitchen level, the percentage that the player has.
// `Efficiency` is for upgrades that change portions or times, `Money` for all others.
struct RecommendedUpgrades {
    float Efficiency = 0, Money = 0;
};

RecommendedUpgrades GetRecommendedUpgrades(GameState& game, const LevelId& level) {
    float recommended[2]{}, reached[2]{};
    for (const auto& upgrade : game.Get<KitchenController>().GetUpgradableUpgrades(level)) {
        const int32_t bought = game.Get<UpgradesController>().GetUpgradeLevel(upgrade->Name, level);
        const bool kind = upgrade->IsEfficiencyUpgrade();
        for (int32_t i = 0; i <= upgrade->MaxLevel(); ++i) {
            if (level.LevelIndex < upgrade->Levels[static_cast<size_t>(i)].RecommendationLevel) break;
            ++recommended[kind];
            if (i <= bought) ++reached[kind];
        }
    }
    const auto part = [&](bool kind) {
        return recommended[kind] == 0 ? 0 : std::ceil(reached[kind] * 100 / recommended[kind]);
    };
    return {.Efficiency = part(true), .Money = part(false)};
}

void AddBalance(Properties& properties, const LevelInfo& info, float timer) {
    const Engine::Ref<AutobalanceManager> balance = AutobalanceManager::Instance();
    const bool isGenerated = balance && balance->IsAutobalanceLevel();
    const LevelParamsGeneratorResult result =
        isGenerated ? balance->LevelParamsGeneratorResult().value_or(LevelParamsGeneratorResult())
                    : LevelParamsGeneratorResult();
    properties.emplace_back("difficulty", isGenerated ? balance->Difficulty() : 0.0f);
    properties.emplace_back("den_sec", isGenerated ? balance->DenSec() : 0.0f);
    properties.emplace_back("den_order", result.DenOrder);
    properties.emplace_back("spawn", isGenerated ? result.Spawn : info.Spawn.Sec());
    properties.emplace_back("balance_wait", (isGenerated ? balance->Wait() : info.Wait).Sec());
    properties.emplace_back("balance_timer", timer);
    properties.emplace_back("combo_level", result.ComboLevel);
}

std::string ListLimits(const LevelTargetInfo& target) {
    std::string list;
    for (const LevelLimitType limit : DifficultyDataUtil::GetDiffEffLimitsList(target))
        list += (list.empty() ? "" : ",") + Engine::ToLower(Engine::EnumName(limit));
    return list.empty() ? "none" : list;
}

std::string NameOfEnd(const LevelId& level, LevelFinishReason reason) {
    const char* name = reason == LevelFinishReason::LevelWon    ? "level_won"
                       : reason == LevelFinishReason::LevelLost ? "level_losed"
                                                                : "level_quit";
    return (level.IsEventLevel() ? "event_" : "") + std::string(name);
}

float TimeOf(const KitchenLevelManager& level, const LevelProcessManager& process) {
    if (level.LevelType() != LevelType::Time) return 0;
    const auto* clock = dynamic_cast<const TimeLevelTypeHandler*>(process.CurLevelTypeHandler().Get());
    return clock ? clock->LevelTime() : 0;
}

}  // namespace

void ProgressAnalyticsSubController::Report(const LevelFinished& e, const LevelInfo& info) const {
    const LevelProcessManager& process = *LevelProcessManager::Instance();
    const KitchenLevelManager& manager = *KitchenLevelManager::Instance();
    const LevelTargetInfo& target = *info.TargetInfo;
    const std::string name = NameOfEnd(_level.Id, e.FinishReason);

    AnalyticsEvent event{name,
                         {{"reason", name},
                          {"level_kind", Engine::EnumName(_level.Id.LevelType)},
                          {"episode", _level.Id.RestaurantName()},
                          {"episode_level_number", _level.Id.LevelIndex + 1},
                          {"level_number", _level.GlobalIndex + 1}}};
    Properties& properties = event.EventProperties;
    AddAttempt(properties, _level.Id);
    properties.emplace_back("closeness", Percent(static_cast<float>(process.CurLevelTargetProgress()),
                                                 static_cast<float>(process.CurLevelTarget())));
    AddBoosters(properties);
    properties.emplace_back("level_goal", Engine::ToLower(Engine::EnumName(target.Type)));
    properties.emplace_back("level_type", Engine::ToLower(Engine::EnumName(manager.LevelType())));
    properties.emplace_back("level_limit", ListLimits(target));

    AddBalance(properties, info, TimeOf(manager, process));
    AddUpgrades(properties);
    properties.emplace_back("ad_boost", _level.HasAdBoost);

    const auto prestige = PrestigeKitchenLevelManager::Instance();
    const bool hasScore = e.Win && e.CurLevelId.IsPrestigeLevel() && prestige;
    properties.emplace_back("prestige_score",
                            hasScore ? prestige->ConvertDishesToScore(process.ServedDishesCount()) : 0);

    AddOutcome(event, e, info);
    AddEventId(event.PropertiesAfterRewards, _level.Id);
    Log(event);
}

void ProgressAnalyticsSubController::AddBoosters(Properties& properties) const {
    const int32_t used = AddUsedBoosters(properties, _level.UsedBoosters);
    const int32_t afterwards = _level.LoseBoosters + _level.LimitLoseBoosters;
    properties.emplace_back("boosts_pre_level_used", _level.PreLevelBoosts);
    properties.emplace_back("boosts_in_level_used", used - _level.PreLevelBoosts - afterwards);
    properties.emplace_back("boosts_post_level_used", afterwards);
}

void ProgressAnalyticsSubController::AddUpgrades(Properties& properties) const {
    const RecommendedUpgrades recommended = GetRecommendedUpgrades(Owner->Owner(), _level.Id);
    properties.emplace_back("balance_upgrade_money",
                            Percent(AnalyticsHelper::GetMoneyUpgradesPart(_level.Id), 1));
    properties.emplace_back("balance_upgrade_efficiency",
                            Percent(AnalyticsHelper::GetEfficiencyUpgradesPart(_level.Id), 1));
    properties.emplace_back("balance_recommend_upgrade_efficiency", recommended.Efficiency);
    properties.emplace_back("balance_recommend_upgrade_money", recommended.Money);
}

void ProgressAnalyticsSubController::AddOutcome(AnalyticsEvent& event, const LevelFinished& e,
                                                const LevelInfo& info) const {
    Properties& properties = event.EventProperties;
    if (e.FinishReason == LevelFinishReason::LevelLost) {
        const bool missedTarget = e.LimitLossReason == LevelLimitType::nonLimit;
        properties.emplace_back("retry_boost_used", _level.LimitLoseBoosters);
        properties.emplace_back("reason_losed",
                                missedTarget ? "target" : Engine::EnumName(e.LimitLossReason));
    } else if (e.FinishReason == LevelFinishReason::LevelWon) {
        if (!_level.Id.IsPrestigeLevel()) {
            event.Rewards = info.RewardInfos;
            event.Rewards.insert(event.Rewards.end(), info.DifficultRewards.begin(),
                                 info.DifficultRewards.end());
        }
        for (const auto& item : e.AdditionalReward) event.Rewards.push_back(item->ItemInfo());
    } else {
        const bool hasLeft = e.FinishReason == LevelFinishReason::PlayerLeft;
        properties.emplace_back("reason_quit", hasLeft ? "PlayerLeft" : "ClosedApp");
    }
}

// ---- Boosters

static bool IsReported(BoosterType type) {
    return type != BoosterType::None && type != BoosterType::AdVisitor && type != BoosterType::AdTime;
}

void BoostersAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<Booster_AmountChanged>(this, [this] { UpdateUserProperties(); });
    Listening.When<Booster_EndlessChanged>(this, [this] {
        if (!_levelStarted) UpdateUserProperties();
    });
    Listening.When<LevelStarted>(this, [this] {
        UpdateUserProperties();
        _levelStarted = true;
    });
    Listening.When<LevelFinished>(this, [this] { _levelStarted = false; });
    Listening.When<StrikeLevelLost>(this, [this] { _levelStarted = false; });
}

void BoostersAnalyticsSubController::UpdateUserProperties() {
    const BoostersController& boosters = Get<BoostersController>();
    int32_t worth = 0;
    for (const Engine::EnumTable::Row& row : Engine::TableOf<BoosterType>().Rows) {
        const auto type = static_cast<BoosterType>(row.Value);
        if (!IsReported(type)) continue;
        const std::string name = AnalyticsHelper::BoosterTypeToPropertyName(type);
        const int32_t amount = boosters.GetBoosterAmount(type);
        SetUserProperty("boost_" + name + "_endless_active",
                        boosters.IsEndlessBoosterActive(type) ? "true" : "false");
        SetUserProperty("boosts_" + name + "_count", amount);
        const auto info = boosters.GetBoosterInfo(type);
        worth += amount * (info ? info->GetSinglePrice() : 0);
    }
    SetUserProperty("boosters_in_hard", static_cast<float>(worth));
}

// ---- Energy

void EnergyAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<EnergyChanged>(this, &EnergyAnalyticsSubController::OnEnergyChanged);
    Listening.When<EndlessEnergy_Changed>(this, [this] { UpdateUserProperties(); });
    Listening.When<EnergyDepleted>(this, [](const EnergyDepleted& e) {
        Log({"no_energy", {{"count", e.CurrentAmount}, {"source", "level_start"}}});
    });
    Listening.When<LevelFinished>(this, [this] { OnLevelFinished(); });
    Listening.When<StrikeLevelLost>(this, [this] { OnLevelFinished(); });
}

void EnergyAnalyticsSubController::UpdateUserProperties() {
    const EnergyController& energy = Get<EnergyController>();
    SetUserProperty("energy_count", energy.EnergyAmount());
    SetUserProperty("endless_energy_time", Seconds(energy.GetEndlessEnergyDelta()));
}

void EnergyAnalyticsSubController::OnEnergyChanged(const EnergyChanged& e) {
    UpdateUserProperties();
    if (e.IsPurchased)
        Log({"purchase_energy",
             {{"added_energy", e.ChangeAmount}, {"spent_hard", e.PriceHard}, {"reason", "purchase_energy"}}});
}

void EnergyAnalyticsSubController::OnLevelFinished() {
    const EnergyController& energy = Get<EnergyController>();
    if (!energy.CanStartLevel())
        Log({"no_energy", {{"count", energy.EnergyAmount()}, {"source", "level_end"}}});
}

}  // namespace Zadodir
