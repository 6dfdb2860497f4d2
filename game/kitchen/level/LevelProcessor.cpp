#include "game/kitchen/level/LevelProcessor.h"

#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/rewards/RewardsController.h"

namespace Zadodir {

bool NormalLevelProcessor::IsContinueUnlocked() {
    const auto& unlock = GameState::Instance().Get<DefsController>().FtueInfo().ContinueUnlockInfo;
    return GameState::Instance()
               .Get<ProgressController>()
               .GetCurrentEpisodeLevel(unlock.Restaurant)
               .LevelIndex >= unlock.FromLevel;
}

bool NormalLevelProcessor::ContinueOnWin(const LevelId& levelId) const {
    if (!LevelId::CheckLevelValid(levelId, true) || !IsContinueUnlocked()) return false;
    return levelId.IsPrestigeLevel() ||
           !GameState::Instance().Get<ProgressController>().IsEpisodeCompleted(levelId.RestaurantName());
}

bool NormalLevelProcessor::CanStartLevel(const LevelId&) const {
    return GameState::Instance().Get<EnergyController>().CanStartLevel();
}

void NormalLevelProcessor::StartLevel(const LevelId& levelId, const std::vector<BoosterType>&) {
    GameState::Instance().Get<LevelController>().OpenKitchen(levelId.RestaurantName());
}

void NormalLevelProcessor::FinishLevel(const LevelId& levelId, bool win, LevelFinishReason finishReason,
                                       const RewardItems& additionalReward, LevelLimitType levelLostLimit) {
    UnsaveGroup changes = GameState::Instance().BeginGroupSave();
    GameState::Instance().Get<ProgressController>().FinishLevel(levelId, win, finishReason, levelLostLimit,
                                                                additionalReward);
    if (win) AddLevelReward(levelId, additionalReward);
}

void NormalLevelProcessor::AddLevelReward(const LevelId& levelId, const RewardItems& additionalReward) {
    GameState::Instance().Get<LevelController>().AddLevelRewards(levelId, additionalReward);
}

void NormalLevelProcessor::ReturnFromLevel(const LevelId& levelId) {
    BrothwickContext::Instance().LoadingService().LoadRoomScene(levelId.RestaurantName());
}

void PrestigeLevelProcessor::AddLevelReward(const LevelId& levelId, const RewardItems&) {
    auto level = LevelProcessManager::Instance();
    auto prestige = PrestigeKitchenLevelManager::Instance();
    auto energy = EnergyManager::Instance();
    if (!level || !prestige || !energy) return;
    const int32_t score = prestige->ConvertDishesToScore(level->ServedDishesCount());
    std::vector<RewardItemInfo> rewards = {
        {.Name = Engine::EnumName(CurrencyType::Prestige), .Type = RewardItemType::Currency, .Value = score}};
    for (const RewardItemInfo& reward : prestige->WinRewards())
        if (reward.Type != RewardItemType::Energy || !energy->IsEndlessEnergy()) rewards.push_back(reward);
    GameState::Instance().Get<RewardsController>().ReceiveRewards(rewards, "other");
    prestige->OnPrestigeLevelCompleted(levelId, score);
}

}  // namespace Zadodir
