// The part of a blog task's row that shows its picture and progress. When the task is done, its reward
// replaces the picture.
#pragma once

#include <optional>

#include "engine/time/Promise.h"
#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"
#include "game/meta/blog/BlogTypes.h"

namespace Engine {
class CanvasGroup;
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class BlogTaskItemView;
class RewardItem;
class RewardItemView;
class SliderWrapper;
class TextWrapper;
class UiSkeletonWrapper;

// The picture of a task. The type of the task decides which of the three images shows it.
class BlogTaskIcon final : public GameComponent {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    Engine::Ref<Engine::Image> DefaultIcon, EpisodeIcon, RewardIcon;

    void Setup(BlogTaskType type);
    void SetupSprite(Sprite sprite);
    // Ignores the sprite if another one was requested in the meantime.
    void ShowWhenLoaded(const Engine::Promise<Sprite>& sprite);

    static void Describe(Engine::Fields<BlogTaskIcon>& f);

    void Created() override;

private:
    Engine::Ref<Engine::Image> _activeIcon;
    uint32_t _request = 0;
};

class BlogTaskIconsGroup final : public GameComponent {
public:
    Engine::Ref<BlogTaskIcon> Icon;
    Engine::Ref<RewardItemView> GetRewardView;
    Engine::Ref<Engine::Object> RefreshIcon;
    Engine::Ref<SliderWrapper> ProgressSlider;
    Engine::Ref<TextWrapper> ProgressText;
    Engine::Ref<Engine::Image> IconBack;
    std::shared_ptr<const Engine::Sprite> DefaultBackSprite, CooldownBackSprite;
    Engine::Ref<Engine::Object> CheckmarkImage;
    Engine::Ref<UiSkeletonWrapper> ProgressCheckmark;  // the animation that draws the checkmark
    Engine::Ref<Engine::CanvasGroup> IconViewCanvasGroup, ButtonsCanvasGroup;

    bool IsGetRewardAnimPlaying() const { return _showGetRewardSeq.IsPlaying(); }

    void OnCreate(BlogTaskItemView& owner);
    void SetupTaskIcon(BlogTaskType taskType) { Icon->Setup(taskType); }
    void Init(const std::shared_ptr<RewardItem>& rewardItem, int32_t progress, int32_t maxProgress);
    void DeInit();
    void UpdateStateView(bool isSingularAction);
    void UpdateProgressView(int32_t progress, int32_t maxProgress);
    void StopGetRewardAnimation();

    static void Describe(Engine::Fields<BlogTaskIconsGroup>& f);

    void Disabled() override;

private:
    void PlayShowGetRewardAnimation(bool isSingularAction);
    void DrawCheckmark();
    void ShowCheckmark();

    Engine::Ref<BlogTaskItemView> _owner;
    // The progress that the row showed last, which may be that of an earlier task.
    std::optional<int32_t> _prevProgress;
    float _checkmarkAnimDuration = 0;
    Engine::OwnedSequence _showGetRewardSeq;
};

}  // namespace Zadodir
