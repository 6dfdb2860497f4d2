#include "game/kitchen/level/LevelProcessor.h"

#include "game/core/configs/DefsController.h"
#include "game/core/player/PrestigeLevelController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/meta/energy/EnergyController.h"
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
    const GameState& state = GameState::Instance();
    PrestigeLevelController& prestige = state.Get<PrestigeLevelController>();
    const int32_t score =
        prestige.ConvertServedDishesToScore(levelId, state.Get<LevelController>().Outcome().Dishes);
    std::vector<RewardItemInfo> rewards = {
        {.Name = Engine::EnumName(CurrencyType::Prestige), .Type = RewardItemType::Currency, .Value = score}};
    for (const RewardItemInfo& reward : state.Get<DefsController>().PrestigeLevelsInfo().WinRewards)
        if (reward.Type != RewardItemType::Energy || !state.Get<EnergyController>().IsEndlessEnergy())
            rewards.push_back(reward);
    state.Get<RewardsController>().ReceiveRewards(rewards, "other");
    prestige.GenerateNewPrestigeLevel(levelId.RestaurantName());
}

}  // namespace Zadodir
