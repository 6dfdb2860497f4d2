#include "game/kitchen/level/KitchenLevelManager.h"

#include "game/core/configs/DefsController.h"
#include "game/core/player/PrestigeLevelController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/AutobalanceManager.h"
#include "game/kitchen/balance/DifficultyEffect.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/messages/LevelEvents.h"
#include "game/room/tasks/TasksController.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

static LevelController& Levels() {
    return GameState::Instance().Get<LevelController>();
}

// ---- BaseLevelManager

BaseLevelManager::BaseLevelManager(const LevelId& currentLevel) : CurrentLevelId(currentLevel) {
    _subscriptions.When<UpdateProgress>(this, &BaseLevelManager::OnUpdateProgress);
}

std::shared_ptr<const LevelInfo> BaseLevelManager::GetLevelInfoById(const LevelId& levelId) const {
    return GameState::Instance().Get<KitchenController>().GetLevelInfoById(levelId);
}
std::shared_ptr<const KitchenBalance> BaseLevelManager::KitchenBalance() const {
    return GameState::Instance().Get<KitchenController>().TryGetKitchenConfig(CurrentLevelId);
}

void BaseLevelManager::StartLevel(const LevelId& level, const std::vector<BoosterType>& activeBoosters) {
    Levels().StartLevel(level, activeBoosters);
}
bool BaseLevelManager::CanStartLevel(const LevelId& level) const {
    return Levels().CanStartLevel(level);
}
bool BaseLevelManager::IsLevelHasUserControlledUpgrades(const LevelId& level) const {
    return Levels().HasUserControlledUpgrades(level);
}
bool BaseLevelManager::ShouldWarnOnLeave() const {
    return Levels().ShouldWarnOnLeave(CurrentLevelId);
}

void BaseLevelManager::ShowStartLevelWindow() {
    if (const auto windows = CommonWindowsHelper::Instance()) windows->TryShowStartLevelWindow();
}
void BaseLevelManager::ShowStartLevelWindowWithRecommendation(BoosterType boosterType) {
    if (const auto windows = CommonWindowsHelper::Instance())
        windows->TryShowStartLevelWindowWithRecommendation(boosterType);
}
void BaseLevelManager::ShowSettingsWindow() {
    CommonWindowsHelper::TryShowSettingsWindow();
}

void BaseLevelManager::OnUpdateProgress(const UpdateProgress& e) {
    CurrentLevelId = e.NextLevel;
}

// ---- KitchenLevelManager

std::shared_ptr<const LevelTargetInfo> KitchenLevelManager::TargetInfo() const {
    auto info = CurrentLevelInfo();
    return info && info->TargetInfo ? std::shared_ptr<const LevelTargetInfo>(info, &*info->TargetInfo)
                                    : nullptr;
}

LevelType KitchenLevelManager::LevelType() const {
    auto info = CurrentLevelInfo();
    return info && info->HasClock() ? Zadodir::LevelType::Time : Zadodir::LevelType::Visitors;
}

int32_t KitchenLevelManager::VisitorsAmount() const {
    if (auto balance = AutobalanceManager::Instance()) return static_cast<int32_t>(balance->Orders().size());
    auto info = CurrentLevelInfo();
    return info ? static_cast<int32_t>(info->Orders.size()) : 0;
}

bool KitchenLevelManager::IsLevelLimitActive(LevelLimitType type) const {
    auto target = TargetInfo();
    if (!target) return false;
    const std::vector<LevelLimitType> limits = DifficultyDataUtil::GetDiffEffLimitsList(*target);
    return std::count(limits.begin(), limits.end(), type) > 0;
}

bool KitchenLevelManager::CanContinue() const {
    return Levels().CanContinueOnWin();
}

int32_t KitchenLevelManager::TaskPoints() const {
    return GameState::Instance().Get<TasksController>().GetTaskPoints(CurrentLevelId.RestaurantName());
}

bool KitchenLevelManager::TryShowLeaveWarning(const LevelId& level, BoosterType suggestedBooster,
                                              Engine::Ref<ILoseByLimitFixable> fixable,
                                              LevelLimitType limit) {
    return Levels().ShowLeaveWarning(level, suggestedBooster, fixable, limit);
}

void KitchenLevelManager::ExitLevel() {
    Levels().ReturnFromLevel();
}

void KitchenLevelManager::OnUpdateProgress(const UpdateProgress& e) {
    PreviousLevelId = CurrentLevelId;
    BaseLevelManager::OnUpdateProgress(e);
}

// ---- PrestigeKitchenLevelManager

PrestigeKitchenLevelManager::PrestigeKitchenLevelManager(const LevelId& currentLevel)
    : KitchenLevelManager(currentLevel) {
    _subscriptions.When<PrestigeLevelChanged>(this, &PrestigeKitchenLevelManager::OnPrestigeLevelChanged);
}

const std::vector<RewardItemInfo>& PrestigeKitchenLevelManager::WinRewards() const {
    return GameState::Instance().Get<DefsController>().PrestigeLevelsInfo().WinRewards;
}
int32_t PrestigeKitchenLevelManager::ConvertDishesToScore(int32_t dishes) const {
    return GameState::Instance().Get<PrestigeLevelController>().ConvertServedDishesToScore(CurrentLevelId,
                                                                                           dishes);
}
void PrestigeKitchenLevelManager::OnPrestigeLevelCompleted(const LevelId& level, int32_t) {
    GameState::Instance().Get<PrestigeLevelController>().GenerateNewPrestigeLevel(level.RestaurantName());
}
void PrestigeKitchenLevelManager::OnPrestigeLevelChanged(const PrestigeLevelChanged& e) {
    PreviousLevelId = CurrentLevelId;
    CurrentLevelId = e.Level;
}

}  // namespace Zadodir
