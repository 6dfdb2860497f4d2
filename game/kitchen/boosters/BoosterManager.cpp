#include "game/kitchen/boosters/BoosterManager.h"

#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/CallbackTimer.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/balance/DifficultyEffect.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/visitors/VisitorsHolder.h"
#include "game/kitchen/windows/KitchenWindowsHelper.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

using Tarvik::EventManager;

BoosterManager::BoosterManager(const LevelId& currentLevel)
    : _currentLevel(currentLevel), _endlessCheck({this, &BoosterManager::CheckEndlessBoosters}, 1) {
    Name = "BoosterManager: room";
    _endlessCheck.Start();
}

BoosterManager::BoosterManager(const LevelId& currentLevel, KitchenStarter& starter)
    : BoosterManager(currentLevel) {
    Name = "BoosterManager: kitchen";
    _starter = &starter;
}

BoosterManager::~BoosterManager() = default;

BoostersController& BoosterManager::Boosters() {
    return GameState::Instance().Get<BoostersController>();
}

// ---- In the level ------------------------------------------------------------------------------------

bool BoosterManager::IsBoosterActive(BoosterType type) const {
    return GameState::Instance().Get<LevelController>().BoosterActive(type);
}

bool BoosterManager::IsFreeNow(BoosterType type) const {
    return IsEndlessBooster(type) || (IsInLevelBoost(type) && IsFreeInLevelBoostActivation(type));
}

bool BoosterManager::TryUseBooster(BoosterType type) {
    if (IsBoosterActive(type)) return false;
    if (!IsFreeNow(type) && !Boosters().TrySpendBoosterParts(type)) return false;
    return ActivateBooster(type);
}

static void TellState(BoosterType type, bool isActive, bool isPaused) {
    if (type == BoosterType::Waiter) EventManager::Fire(Booster_Waiter{isActive, isPaused});
    if (type == BoosterType::TastyTime) EventManager::Fire(Booster_TastyTime{isActive, isPaused});
}

bool BoosterManager::ActivateBooster(BoosterType type) {
    if (type == BoosterType::None || IsBoosterActive(type)) return false;
    // The booster is added first, so that subscribers of Booster_Activated find it in ActiveBoosters.
    if (!IsAdditionalBoost(type)) GameState::Instance().Get<LevelController>().ActiveBoosters.push_back(type);
    EventManager::Fire(Booster_Activated{type});
    if (type == BoosterType::NoOvercook) EventManager::Fire(Booster_NoOvercook{});
    if (type == BoosterType::DoubleIncome) EventManager::Fire(Booster_DoubleIncome{});
    if (type == BoosterType::InstantCooking) EventManager::Fire(Booster_InstantCooking{});
    if (IsInLevelBoost(type)) StartInLevelBooster(type);
    return true;
}

void BoosterManager::StartInLevelBooster(BoosterType type) {
    TellState(type, true, false);
    const int32_t seconds = GetInLevelBoosterDuration(type);
    if (seconds <= 0 || !_starter) return;  // works until the level ends
    _timers[type] =
        Engine::MakeOwned<CallbackTimer>(_starter->VisitorsHolder, static_cast<float>(seconds),
                                         Engine::Callback<>(this, [this, type] { EndInLevelBooster(type); }));
}

void BoosterManager::EndInLevelBooster(BoosterType type) {
    GameState::Instance().Get<LevelController>().RemoveBooster(type);
    TellState(type, false, false);
}

void BoosterManager::SetPaused(BoosterType type, bool isPaused) {
    auto found = _timers.find(type);
    if (found == _timers.end() || !found->second->IsActive() || found->second->IsPaused() == isPaused) return;
    Engine::Ref<CallbackTimer> timer = found->second.get();
    TellState(type, true, isPaused);
    if (!timer) return;
    isPaused ? timer->PauseTimer() : timer->PlayTimer();
}

void BoosterManager::CheckEndlessBoosters() {
    for (BoosterType type : Boosters().EndlessBoosters()) {
        const Tarvik::TimeDelta left = GetEndlessBoosterTimeDelta(type);
        EventManager::Fire(EndlessBooster_Tick{type, left});
        if (left.IsZero()) Boosters().CompleteEndlessBooster(type);
    }
}

// ---- Properties --------------------------------------------------------------------------------------

bool BoosterManager::CanHelpIn(BoosterType type, const LevelId& level) {
    const KitchenController& kitchens = GameState::Instance().Get<KitchenController>();
    // In prestige levels, coins only matter if they are the goal.
    if (type == BoosterType::DoubleIncome && level.IsPrestigeLevel()) {
        const auto info = kitchens.GetLevelInfoById(level);
        return info && info->TargetInfo && info->TargetInfo->Type == LevelTarget::money;
    }
    if (type != BoosterType::NoOvercook) return true;
    const auto kitchen = kitchens.TryGetKitchenConfig(level);
    return !kitchen || kitchen->Machines.empty() || kitchen->CanBurnFood(level.LevelIndex);
}

bool BoosterManager::HasAdBoosterForLevel(BoosterType type, const LevelId& level) const {
    return type == GetCurrentPreLevelAdBoost() && Boosters().HasPreLevelAdBooster(level);
}

int32_t BoosterManager::GetBoosterPackPrice(BoosterType type, bool isMomentOfNeed) const {
    const auto info = Boosters().GetBoosterInfo(type);
    return info ? info->GetPackPrice(isMomentOfNeed) : 0;
}
int32_t BoosterManager::GetBoosterPackCount(BoosterType type, bool isMomentOfNeed) const {
    const auto info = Boosters().GetBoosterInfo(type);
    return info ? info->GetPackCount(isMomentOfNeed) : 1;
}
int32_t BoosterManager::GetBoosterPartsAmountToBuy(BoosterType type, bool isMomentOfNeed) const {
    const auto info = Boosters().GetBoosterInfo(type);
    return info ? info->GetPackParts(isMomentOfNeed) : 0;
}
const std::vector<BoosterInfo>& BoosterManager::AllBoosters() const {
    return GameState::Instance().Get<DefsController>().AllBoosters();
}
Engine::DateTime BoosterManager::CurrentTime() const {
    return GameState::Instance().Get<TimeController>().InterpolatedTime();
}

// ---- Offers ------------------------------------------------------------------------------------------

void BoosterManager::ShowBoosterWindow(BoosterType type, bool isMomentOfNeed) {
    CommonWindowsHelper::TryShowBoosterWindow(type, isMomentOfNeed);
}

void BoosterManager::TryShowPostLevelRecommendWindow() {
    KitchenWindowsHelper::TryShowBoosterRecommendWindow(GetRecommendedBooster());
}

BoosterType BoosterManager::GetRecommendedBooster(const LevelInfo& level) {
    if (level.RecommendedBooster != BoosterType::None) return level.RecommendedBooster;
    const auto boosters = BoosterManager::Instance();
    return boosters ? boosters->GetRecommendedBooster() : BoosterType::None;
}

BoosterType BoosterManager::GetRecommendedBooster() const {
    auto levels = BaseLevelManager::Instance();
    if (!levels) return BoosterType::None;
    const auto level = levels->CurrentLevelInfo();
    if (!level) return BoosterType::InstantCooking;

    LevelLimitType lost = GameState::Instance().Get<ProgressController>().LastLoseReason();
    if (lost == LevelLimitType::Unknown) {
        std::vector<LevelLimitType> limits;
        if (level->TargetInfo) limits = DifficultyDataUtil::GetDiffEffLimitsList(*level->TargetInfo);
        lost = limits.empty() ? LevelLimitType::nonLimit : limits.front();
    }
    const bool isForMoney = level->TargetInfo && level->TargetInfo->Type == LevelTarget::money;
    switch (lost) {
        case LevelLimitType::burn:
            return BoosterType::NoOvercook;
        case LevelLimitType::visitor:
            return BoosterType::InstantCooking;
        case LevelLimitType::trash:
            if (isForMoney) return BoosterType::DoubleIncome;
            return level->HasClock() ? BoosterType::InstantCooking : BoosterType::NoOvercook;
        case LevelLimitType::nonLimit:
            return isForMoney ? BoosterType::DoubleIncome : BoosterType::InstantCooking;
        default:
            throw Engine::Error("No booster is for this limitType: " + Engine::EnumName(lost));
    }
}

bool BoosterManager::ShouldShowPostLevelRecommendation() const {
    const GameState& state = GameState::Instance();
    if (!Boosters().PostLevelRecommendationEnabled ||
        state.Get<ProgressController>().LevelTryAttempts() <=
            state.Get<DefsController>().CommonInfo().BoosterAttemptRecommends)
        return false;
    const BoosterType recommended = GetRecommendedBooster();
    return IsBoosterUnlocked(recommended) && !IsEndlessBooster(recommended);
}

}  // namespace Zadodir
