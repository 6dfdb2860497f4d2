// Shows the additional rewards of a hard level.
#pragma once

#include "game/kitchen/windows/DifficultyGradeView.h"

namespace Zadodir {

class BaseRewardItemView;

class DifficultyGradeRewardView final : public BaseDifficultyGradeView {
public:
    std::vector<Engine::Ref<BaseRewardItemView>> RewardItemViews;

    void Setup(DifficultyGrade difficultyGrade) override;
    void Setup(const LevelInfo& levelInfo) override;
    void DeInit() override;

    static void Describe(Engine::Fields<DifficultyGradeRewardView>& f);
};

}  // namespace Zadodir
