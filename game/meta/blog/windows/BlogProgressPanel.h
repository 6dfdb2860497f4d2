// Shows the progress in the blog's level, and the rewards still ahead. A guest among the rewards at the
// level's end has a picture of his own. New progress is animated.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/GameComponent.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/blog/BlogLevelId.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class BlogProgressRewardView;
class BlogProgressSubManager;
class BlogWindow;
class ButtonWrapper;
class SliderWrapper;
class TextWrapper;
struct Window_Disappear;

class BlogProgressPanel final : public GameComponent {
public:
    static constexpr float ProgressSequenceDuration = 0.5f;
    static constexpr const char* XpLocaleId = "Windows.BlogWindow.BlogLevelTitle";

    Engine::Ref<Engine::Object> BlogLevelRoot;
    Engine::Ref<TextWrapper> BlogLevelText, BlogXpText;
    Engine::Ref<SliderWrapper> ProgressSlider;
    Engine::Ref<BlogProgressRewardView> ProgressRewardViewFab;
    Engine::Ref<Engine::Object> NewCustomerRoot, ComingSoonRoot;  // one of them is shown
    Engine::Ref<Engine::Image> NewCustomerImage;
    Engine::Ref<ButtonWrapper> MainRewardButton;
    float PunchStrength = 0.1f, PunchDuration = 0.6f;

    void Init(BlogWindow& blogWindow);
    void DeInit();
    void UpdateBlogProgress();

    static void Describe(Engine::Fields<BlogProgressPanel>& f);

    void Disabled() override;
    void Step() override;

private:
    static Engine::Ref<BlogProgressSubManager> Progress();
    static int32_t LevelNumber(BlogLevelId levelId) { return levelId.LevelIndex() + 1; }

    float GetProgressValue(BlogLevelId levelId) const;
    float ShownXp() const { return _shownXp; }
    void SetShownXp(float xp);
    float ShownLevel() const { return _shownLevel; }
    void SetShownLevel(float level);
    void ShowAt(BlogLevelId levelId, float xp);
    void CountUp(BlogLevelId from, BlogLevelId to, float xp);
    void OnSeen();

    void CreateAndUpdateProgressRewardViews(BlogLevelId levelId);
    Engine::Sequence PlayRewardCompleteAnimations(BlogLevelId levelId);
    void DestroyRewardViews();
    void SetupCustomerView(const std::vector<RewardItemInfo>& rewards);
    void ShowVisitorPreview();
    void PlayTapAnimation();
    void OnWindowDisappear(const Window_Disappear& e);

    Engine::Ref<BlogWindow> _blogWindow;
    float _shownXp = 0, _shownLevel = 1;
    int32_t _maxXp = 0;  // the total experience at the end of the current level
    Engine::OwnedSequence _progressSequence;
    Engine::OwnedTween _tapTween;
    std::string _newVisitorName;
    std::vector<Engine::Ref<BlogProgressRewardView>> _progressRewardViews;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
