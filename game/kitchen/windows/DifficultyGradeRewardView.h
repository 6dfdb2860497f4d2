// What a hard level gives on top.
#pragma once

#include "game/kitchen/windows/DifficultyGradeView.h"

namespace Zadodir {

class BaseRewardItemView;

class DifficultyGradeRewardView final : public BaseDifficultyGradeView {
public:
    std::vector<Engine::Ref<BaseRewardItemView>> RewardItemViews;  // one for each reward; the others hide

    void Setup(DifficultyGrade difficultyGrade) override;
    void Setup(const LevelInfo& levelInfo) override;
    void DeInit() override;

    static void Describe(Engine::Fields<DifficultyGradeRewardView>& f);
};

}  // namespace Zadodir
