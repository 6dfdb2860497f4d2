// The subscribers event's own window: how many people follow the cook by now, and the gifts on the way to more.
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

// What the cook shows and says, by how the event stands.
struct SubsEventSceneInfo {
    SubsEventSceneType Type = SubsEventSceneType::Introduction;
    std::shared_ptr<const Engine::Sprite> SceneSprite;
    bool ShowSubscribers = false;
    std::string MirvetteAnimation;
    SubsEventBubbleType BubbleType = SubsEventBubbleType::None;
    TextId BubbleLocale, NobodyYetLocale;  // the second, if there is one, until the first step is reached

    static void Describe(Engine::Fields<SubsEventSceneInfo>& f);
};

// How a gift of that size looks.
struct SubsRewardAnimInfo {
    GiftBoxType Type = GiftBoxType::Small;
    std::string Skin, IdleAnimation;
    Engine::Vec3 Position, Scale{1, 1, 1};

    static void Describe(Engine::Fields<SubsRewardAnimInfo>& f);
};

// A gift on the bar. Before its step it tells what is in it, and then it can be opened.
class SubscribersEventRewardView final : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> Animation;
    Engine::Ref<Engine::Image> GiftFailed;  // it came too late
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<Engine::Object> CheckmarkGO;
    Engine::Ref<Engine::Object> ReadyView;  // what says that it can be opened
    Engine::Ref<Engine::Object> HintPlace;  // above it, however large it is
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

    std::vector<Engine::Ref<SubscribersEventRewardView>> _rewards;  // only ever more
};

// Somebody who follows the cook as soon as a step is reached. Until then only their outline can be seen.
class SubscribersEventSubscriberView final : public Engine::Component {
public:
    float DelayBeforeFade = 0.3f, FadeDuration = 0.6f;
    Engine::Ref<Engine::Image> SubSilhouette, SubImage;

    void Init(const BaseWindow& owner, int32_t step);

    static void Describe(Engine::Fields<SubscribersEventSubscriberView>& f);

    void Disabled() override;

private:
    void SubAppearAnimation();

    Engine::Sequence _fadeSeq;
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
    float BigTimerWidth = 320, SmallTimerWidth = 260, TinyTimerWidth = 220;  // by the length of its text
    Engine::Ref<Engine::Image> EventWonIcon;
    Engine::Ref<SubscribersEventRewardsHolder> RewardsHolder;
    std::vector<Engine::Ref<SubscribersEventSubscriberView>> Subscribers;  // one for each step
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
