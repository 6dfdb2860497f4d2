// Shows a reward with its picture and amount, and flies it to its counter.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"
#include "game/meta/rewards/RewardItem.h"

namespace Engine {
class Canvas;
class Image;
}  // namespace Engine

namespace Zadodir {

class DifficultyGradeViewsGroup;
class FlyingRewardBehaviour;
class FlyingRewardTarget;
class RewardCountView;
class RewardEffect;
class ShowRewardAnimation;

class BaseRewardItemView : public GameComponent {
public:
    // Before the picture flies, the parts around it fade out for this many seconds.
    static constexpr float FadeTime = 0.5f;

    Zadodir::RewardItemInfo RewardItemInfo;
    Engine::Ref<Engine::Canvas> Canvas;

    virtual Engine::Ref<RewardCountView> ActiveCountView() const = 0;
    virtual void Init(const std::shared_ptr<RewardItem>& rewardItem) = 0;
    virtual void ShowGlow() = 0;
    virtual void HideGlow() = 0;
    // May return an empty sequence, for example if the HUD has no counter for the reward.
    virtual Engine::Sequence GetFlyingAnimation(float startDelay, bool autoHideTarget) = 0;
    virtual Engine::Ref<ShowRewardAnimation> GetShowRewardAnimation() const = 0;
    virtual Engine::Ref<RewardEffect> GetRewardEffect() const = 0;
};

class RewardItemView final : public BaseRewardItemView {
public:
    Engine::Ref<FlyingRewardBehaviour> RewardBehaviour;  // default: the one on this view's own object
    Engine::Ref<Engine::Image> RewardImage;
    Engine::Ref<Engine::Object> GlowView;
    bool ShowGlowForAllTypes = false;  // false: only stars have a glow
    std::vector<Engine::Ref<RewardCountView>> CountViews;
    Engine::Ref<Zadodir::DifficultyGradeViewsGroup> DifficultyGradeViewsGroup;
    Engine::Ref<Zadodir::ShowRewardAnimation> ShowRewardAnimation;
    Engine::Ref<Zadodir::RewardEffect> RewardEffect;

    Engine::Ref<RewardCountView> ActiveCountView() const override;
    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;
    void ShowGlow() override;
    void HideGlow() override;
    Engine::Sequence GetFlyingAnimation(float startDelay, bool autoHideTarget) override;
    Engine::Ref<Zadodir::ShowRewardAnimation> GetShowRewardAnimation() const override;
    Engine::Ref<Zadodir::RewardEffect> GetRewardEffect() const override;

    // Returns the beginning of a flight, in which the parts around the picture fade out.
    Engine::Sequence PrepareFlyingAnimation(float startDelay);
    static void DoRewardCounterAction(FlyingRewardTarget& target);
    void SetupSprite(std::shared_ptr<const Engine::Sprite> sprite);
    void DeInit();

    static void Describe(Engine::Fields<RewardItemView>& f);

    void Destroyed() override { DeInit(); }

private:
    void LeaveParts();

    Engine::OwnedSequence _flyingSeq;
    bool _isShowGlow = false;
    // The current reward. Pictures of earlier rewards may still be loading.
    std::shared_ptr<RewardItem> _shown;
};

}  // namespace Zadodir
