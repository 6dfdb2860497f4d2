#include "game/kitchen/windows/DifficultyGradeRewardView.h"

#include "engine/object/Object.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardItemView.h"

namespace Zadodir {

void DifficultyGradeRewardView::Describe(Engine::Fields<DifficultyGradeRewardView>& f) {
    f.List("rewards", &DifficultyGradeRewardView::RewardItemViews);
}

void DifficultyGradeRewardView::Setup(DifficultyGrade difficultyGrade) {
    Owner().SetActive(difficultyGrade >= DifficultyGrade::Hard);
}

void DifficultyGradeRewardView::Setup(const LevelInfo& levelInfo) {
    Setup(levelInfo.DifficultyGrade);
    const auto rewards = GameState::Instance().Get<RewardsController>().ConvertRewardInfosToRewardItems(
        levelInfo.DifficultRewards, levelInfo.RewardSource(), levelInfo.DifficultyGrade);
    if (rewards.empty()) Owner().SetActive(false);
    for (size_t i = 0; i < RewardItemViews.size(); ++i) {
        if (i >= rewards.size()) {
            RewardItemViews[i]->Hide();
            continue;
        }
        RewardItemViews[i]->Show();
        RewardItemViews[i]->Init(rewards[i]);
    }
}

void DifficultyGradeRewardView::DeInit() {
    for (const Engine::Ref<BaseRewardItemView>& view : RewardItemViews) view->Hide();
}

}  // namespace Zadodir
