// Two counters that show how coins become experience for the blog.
#pragma once

#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

class AnimatedCounter;

class SoftToBlogXpIndicator final : public FlyingRewardTarget, public IRewardCounterUi {
public:
    Engine::Ref<AnimatedCounter> CoinsCountText, BlogXpCountText;

    int32_t SpendSoft() const { return _spendSoft; }
    bool IsPlaying() const;

    void Init(int32_t spendSoft, int32_t addBlogXp);
    void ForceCompleteAnimations();

    // The indicator is part of a window, so it isn't registered as part of the HUD.
    void Init() override { ResetStartLocalPosition(); }
    RewardItemType Type() const override { return RewardItemType::Currency; }
    void SetupCounterAnimation(int /*changeAmount*/) override {}
    void StartAnimation() override;

    static void Describe(Engine::Fields<SoftToBlogXpIndicator>& f);

private:
    void Convert();

    int32_t _spendSoft = 0, _addBlogXp = 0;
    Engine::OwnedSequence _sequence;
};

}  // namespace Zadodir
