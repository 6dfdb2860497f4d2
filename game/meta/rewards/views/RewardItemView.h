// Shows one reward: its picture, how much of it there is, and how it flies to where it counts.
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
    static constexpr float FadeTime = 0.5f;  // in which all but the picture goes before it flies

    Zadodir::RewardItemInfo RewardItemInfo;  // what it shows
    Engine::Ref<Engine::Canvas> Canvas;      // its own, if it has one

    virtual Engine::Ref<RewardCountView> ActiveCountView() const = 0;
    virtual void Init(const std::shared_ptr<RewardItem>& rewardItem) = 0;
    virtual void ShowGlow() = 0;
    virtual void HideGlow() = 0;
    // None when there is no place for such a reward in the HUD.
    virtual Engine::Sequence GetFlyingAnimation(float startDelay, bool autoHideTarget) = 0;
    virtual Engine::Ref<ShowRewardAnimation> GetShowRewardAnimation() const = 0;
    virtual Engine::Ref<RewardEffect> GetRewardEffect() const = 0;
};

class RewardItemView final : public BaseRewardItemView {
public:
    Engine::Ref<FlyingRewardBehaviour> RewardBehaviour;  // not said: that of its own object
    Engine::Ref<Engine::Image> RewardImage;
    Engine::Ref<Engine::Object> GlowView;  // may be absent, like all that follow
    bool ShowGlowForAllTypes = false;      // not only for stars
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

    // The beginning of a flight: the parts round the picture go.
    Engine::Sequence PrepareFlyingAnimation(float startDelay);
    static void DoRewardCounterAction(FlyingRewardTarget& target);
    void SetupSprite(std::shared_ptr<const Engine::Sprite> sprite);
    void DeInit();

    static void Describe(Engine::Fields<RewardItemView>& f);

    void Destroyed() override { DeInit(); }

private:
    void LeaveParts();

    Engine::Sequence _flyingSeq;
    bool _isShowGlow = false;
    std::shared_ptr<RewardItem> _shown;  // pictures of earlier ones may still come
};

}  // namespace Zadodir
