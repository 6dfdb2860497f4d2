// A reward on the progress bar of the blog's level. A tap shows its content.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"
#include "game/meta/blog/BlogConfig.h"
#include "game/meta/blog/BlogLevelId.h"

namespace Engine {
class CanvasGroup;
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;
class RewardHint;

class BlogProgressRewardView final : public GameComponent {
public:
    Engine::Ref<Engine::CanvasGroup> CanvasGroup;
    Engine::Ref<Engine::Image> Image;
    // The pictures for a level's first reward, for those in the middle, and for its last.
    std::vector<std::shared_ptr<const Engine::Sprite>> Sprites;
    Engine::Ref<Zadodir::RewardHint> RewardHint;
    Engine::Ref<ButtonWrapper> Button;
    float PunchStrength = 0.1f, PunchDuration = 0.6f;

    std::shared_ptr<const Zadodir::BlogSubLevelInfo> BlogSubLevelInfo;

    bool IsActive() const { return Owner().IsActiveSelf(); }
    void Init(std::shared_ptr<const Zadodir::BlogSubLevelInfo> subLevelInfo);
    void DeInit();
    // Hides the view unless its reward is still ahead in the present level.
    void UpdateView(BlogLevelId curBlogLevelId);
    Engine::Sequence PlayCompleteAnimation();

    static void Describe(Engine::Fields<BlogProgressRewardView>& f);

    void Step() override;

private:
    void SetupSprite();
    void SetupRewardHint();
    void PlayTapAnimation();
    void OnClick();

    Engine::OwnedSequence _sequence;
    Engine::OwnedTween _tapTween;
    bool _wasHintShown = false;  // the hint was open when the touch began
};

}  // namespace Zadodir
