// The window of the subscribers event, with the cook's subscribers and the gifts for the steps.
#pragma once

#include "game/core/locale/TextId.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class Image;
class Slider;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class LocaleText;
class RewardHintsHolder;
class SubscribersEventRewardView;
class SubscribersEventWindow;
class TextWrapper;
class TimerView;
class UiSkeletonWrapper;

NAMED_ENUM(SubsEventSceneType, Introduction = 0, EventProgress = 1, EventAlmostLost = 2, EventLost = 3,
           EventEnded = 4, EventWon = 5)
NAMED_ENUM(SubsEventBubbleType, None = 0, Intro = 1, Normal = 2)

// What SubscribersEventWindow shows in one state of the event.
struct SubsEventSceneInfo {
    SubsEventSceneType Type = SubsEventSceneType::Introduction;
    std::shared_ptr<const Engine::Sprite> SceneSprite;
    bool ShowSubscribers = false;
    std::string MirvetteAnimation;
    SubsEventBubbleType BubbleType = SubsEventBubbleType::None;
    // `NobodyYetLocale`, if set, replaces `BubbleLocale` until the first step is reached.
    TextId BubbleLocale, NobodyYetLocale;

    static void Describe(Engine::Fields<SubsEventSceneInfo>& f);
};

// The look of a gift box of this `Type`.
struct SubsRewardAnimInfo {
    GiftBoxType Type = GiftBoxType::Small;
    std::string Skin, IdleAnimation;
    Engine::Vec3 Position, Scale{1, 1, 1};

    static void Describe(Engine::Fields<SubsRewardAnimInfo>& f);
};

// The gift of a step on the progress bar. Until the step is reached, a tap shows the gift's content.
class SubscribersEventRewardView final : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> Animation;
    Engine::Ref<Engine::Image> GiftFailed;  // shown when the time ended before the step was reached
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<Engine::Object> CheckmarkGO;
    Engine::Ref<Engine::Object> ReadyView;
    Engine::Ref<Engine::Object> HintPlace;  // the hint with the gift's content appears here
    std::vector<SubsRewardAnimInfo> AnimInfos;

    void Init(SubscribersEventWindow& owner, int32_t eventStep, Engine::Vec3 position, GiftBoxType type);
    void UpdateView();
    void SetRewardPreviewAction(std::function<void()> action) { _previewAction = std::move(action); }

    static void Describe(Engine::Fields<SubscribersEventRewardView>& f);

private:
    void SetupRewardAnimation(bool startAnimation);
    void ShowRewardPreview() const;
    void ShowRewardWindow();
    static void OnRewardWindowHidden();

    Engine::Ref<SubscribersEventWindow> _owner;
    SubsRewardAnimInfo _currentAnim;
    std::function<void()> _previewAction;
    int32_t _eventStep = 0;
};

class SubscribersEventRewardsHolder final : public Engine::Component {
public:
    Engine::Ref<RewardHintsHolder> HintsHolder;
    Engine::Ref<SubscribersEventRewardView> RewardFab;

    void Init(SubscribersEventWindow& owner);
    void UpdateRewardsView();

    static void Describe(Engine::Fields<SubscribersEventRewardsHolder>& f);

private:
    Engine::Vec3 GetRewardPosition(float progressRatio) const;

    // May hold more views than the event has steps.
    std::vector<Engine::Ref<SubscribersEventRewardView>> _rewards;
};

// A subscriber, of whom only an outline is visible until the step is reached.
class SubscribersEventSubscriberView final : public Engine::Component {
public:
    float DelayBeforeFade = 0.3f, FadeDuration = 0.6f;
    Engine::Ref<Engine::Image> SubSilhouette, SubImage;

    void Init(const BaseWindow& owner, int32_t step);

    static void Describe(Engine::Fields<SubscribersEventSubscriberView>& f);

    void Disabled() override;

private:
    void SubAppearAnimation();

    Engine::OwnedSequence _fadeSeq;
};

class SubscribersEventWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::Slider> ProgressBar;
    Engine::Ref<TextWrapper> ProgressText;
    Engine::Ref<Engine::Image> Scene;
    Engine::Ref<UiSkeletonWrapper> Mirvette;
    Engine::Ref<Engine::Object> IntroBubble, NormalBubble;
    Engine::Ref<LocaleText> BubbleLocale;
    Engine::Ref<TimerView> Timer;
    Engine::Ref<Engine::Image> TimerBack;
    std::shared_ptr<const Engine::Sprite> ActiveTimerSprite, InactiveTimerSprite;
    // The width of `TimerBack` for texts of at least four, of three and of fewer characters.
    float BigTimerWidth = 320, SmallTimerWidth = 260, TinyTimerWidth = 220;
    Engine::Ref<Engine::Image> EventWonIcon;
    Engine::Ref<SubscribersEventRewardsHolder> RewardsHolder;
    std::vector<Engine::Ref<SubscribersEventSubscriberView>> Subscribers;  // in the order of the steps
    std::vector<SubsEventSceneInfo> Scenes;

    void Init() override;
    static SubsEventSceneType GetExpectedSceneType();

    static void Describe(Engine::Fields<SubscribersEventWindow>& f);

private:
    void InitScene(SubsEventSceneType sceneType);
    void InitSubs(bool showSubs);
    void InitTimer();
    void UpdateTimerView();
    void UpdateWindow();
    void SetupEventWonIcon();
    bool IsEndScene() const { return _currentScene >= SubsEventSceneType::EventLost; }
    bool IsSceneNeedUpdating(SubsEventSceneType expected) const;

    SubsEventSceneType _currentScene = SubsEventSceneType::Introduction;
};

}  // namespace Zadodir
