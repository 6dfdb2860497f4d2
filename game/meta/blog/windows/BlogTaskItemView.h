// The row of a task in the blog's window, with its progress, its reward and its buttons.
#pragma once

#include <functional>

#include "engine/core/Math.h"
#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/GameComponent.h"

namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine

namespace Zadodir {

class BlogTaskButtonsGroup;
class BlogTaskIconsGroup;
class BlogTasksSubManager;
class ButtonWrapper;
class ParticlesWrapper;
class RewardItemView;
class TextWrapper;
struct ActiveBlogTaskItem;
struct BlogTask_CooldownTick;

// Shows the time until the next task.
class BlogCooldownTimer final : public GameComponent {
public:
    // Key of a text with a place for the formatted time. The "text" field can set another key.
    std::string TimerLocale = "Windows.BlogWindow.NextTaskTimer";
    Engine::Ref<TextWrapper> TimerText;

    // Only stores the task; the text changes when the timer is enabled or at the next tick.
    void Setup(std::shared_ptr<ActiveBlogTaskItem> taskItem);

    static void Describe(Engine::Fields<BlogCooldownTimer>& f);

    void Enabled() override;
    void Disabled() override;

private:
    void OnTick(const BlogTask_CooldownTick& e);
    void ShowTime(Tarvik::TimeDelta time);

    // The same object as the row's `TaskItem`, since ticks are matched by pointer.
    std::shared_ptr<ActiveBlogTaskItem> _taskItem;
    Tarvik::Subscriptions _subscriptions;
};

// Bound in three steps: `Setup` once for the callbacks, `SetupTaskItem` for the task, then `Init`
// to show it. Rows are reused, so state left by one task has to be reset or recomputed for the
// next.
class BlogTaskItemView final : public GameComponent {
public:
    // `SkipTask` is the row's own choice and isn't recorded in the task; the other three can be
    // derived from the task at any moment.
    enum class ItemState { Default = 0, GetReward = 1, SkipTask = 2, WaitUntilNextTask = 3 };
    using Task = std::shared_ptr<ActiveBlogTaskItem>;
    using Action = std::function<void(bool byAds)>;
    using SkipTaskAction = std::function<void(const Task& taskItem, bool isCooldownSkip, bool byAds)>;
    using CollectRewardAction = std::function<void(const Task& taskItem, bool doubleRewardByAds,
                                                   const Engine::Callback<>& onComplete)>;

    // Quick taps needed for the testers' shortcut, which does nothing in production.
    static constexpr int CheatButtonClickCount = 5;
    static constexpr float CheatAmountResetCooldown = 2;  // seconds

    Engine::Ref<BlogTaskIconsGroup> IconsGroup;
    Engine::Ref<BlogTaskButtonsGroup> ButtonsGroup;
    Engine::Ref<ButtonWrapper> RootButton, RefreshButton;
    Engine::Ref<Engine::Image> Back;
    Engine::Color DefaultBackColor, CooldownBackColor;
    Engine::Ref<Engine::Object> RefreshButtonIcon, RefreshButtonIconsRoot;
    Engine::Ref<Engine::Image> CloseButtonIcon;
    Engine::Ref<TextWrapper> TaskDescription;
    Engine::Ref<Engine::Object> SkipText, OtherEpisodeArrow, AttentionIcon;
    Engine::Ref<Zadodir::RewardItemView> RewardItemView;
    Engine::Ref<BlogCooldownTimer> CooldownTimer;
    Engine::Ref<Engine::Object> RootTransform;
    // The strength applies to both axes. The duration also sets how long a replaced task stays
    // hidden, as `PlayTaskChangeAnimation` waits for the punch to end.
    float PunchStrength = 0.1f, PunchDuration = 0.6f;
    Engine::Ref<Engine::CanvasGroup> ContentCanvasGroup, RefreshButtonCanvasGroup;
    Engine::Ref<ParticlesWrapper> ChangeTaskParticles;
    // Scale of the refresh icon while the skip choice is open; closing returns it to 1.
    float RefreshIconEndScale = 0.9f;

    Task TaskItem;
    // Public because the panel reads it to find a row with a reward due. Change it only together
    // with a call to `UpdateStateView`, or the visible parts no longer match.
    ItemState State = ItemState::Default;

    static Engine::Ref<BlogTasksSubManager> Tasks();
    // Asks about the row's own switch, so a row can count as active inside a hidden container.
    bool IsActive() const { return Owner().IsActiveSelf(); }
    bool IsDailyTask() const { return _isDailyTask; }
    bool CanTaskRefresh() const;

    void Setup(bool isDailyTask, SkipTaskAction skipTaskAction, CollectRewardAction collectRewardAction);
    // Doesn't redraw the row beyond its task icon; `Init` must follow.
    void SetupTaskItem(const Task& taskItem);
    void Init(bool updateState);
    void DeInit();
    // Does nothing without a task.
    void UpdateStateView(bool updateState);
    void OnUpdate();  // called every second
    void MakeButtonsInteractable(bool interactable);

    // The actions of the buttons, bound to the present task: the row may show another task when they run.
    Action SkipAction();
    Action GetRewardAction();

    static void Describe(Engine::Fields<BlogTaskItemView>& f);

    void Enabled() override;
    void Disabled() override;

private:
    void OnCreate();
    void UpdateState();
    void UpdateRefreshButton();
    void OnLanguageChanged();
    void PlayTaskChangeAnimation();
    void EndTaskChange();
    void PlayShowRefreshAnim(bool isRefreshOpened);
    Engine::Tween PlayTapAnimation();
    void OnClickTaskItem();
    void OnClickRefreshButton();
    void Cheat_AddProgress();

    bool _isDailyTask = false;
    // Set when a reward has been collected; the next `Enabled` or `OnUpdate` clears it and
    // recomputes `State`.
    bool _updateStateWhenEnabled = false;
    bool _areButtonsInteractable = true;  // false while the row changes to another task or to its reward
    double _lastCheatClickTime = 0;
    int _cheatCount = 0;
    // Both fade `ContentCanvasGroup`, so starting a task change kills the refresh sequence first.
    Engine::OwnedSequence _changeTaskSeq, _showRefreshSeq;
    Engine::OwnedTween _tapTween;
    Task _prevTaskItem;  // the row's earlier task, with which `Init` compares `TaskItem`
    SkipTaskAction _skipTaskAction;
    CollectRewardAction _collectRewardAction;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
