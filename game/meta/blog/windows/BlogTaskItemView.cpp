/*
 * Runs a task's row from the moment the panel binds a task to it until the row is hidden again.
 * The owner calls `Setup` once, then `SetupTaskItem` and `Init` for each task. `State` decides
 * what the row shows: `UpdateState` derives it from the task, while the skip choice is set by
 * `PlayShowRefreshAnim` alone, and `UpdateStateView` turns it into visible parts. Two sequences
 * change the look over time, and `Disabled` completes by hand whatever they leave half done.
 * Skipping and collecting go out through the callbacks given to `Setup`, and a collected reward
 * comes back as a flag that the next update consumes.
 */
#include "game/meta/blog/windows/BlogTaskItemView.h"

#include "engine/time/Clock.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/configs/Configs.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/locale/TimeTexts.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogTasksSubManager.h"
#include "game/meta/blog/windows/BlogTaskButtonsGroup.h"
#include "game/meta/blog/windows/BlogTaskIconsGroup.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardItemView.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ParticlesWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::FadeTo;
using Engine::Ref;
using Engine::ScaleTo;
using Engine::SpinTo;

// ---- BlogCooldownTimer -------------------------------------------------------------------------------

void BlogCooldownTimer::Describe(Engine::Fields<BlogCooldownTimer>& f) {
    f.Value("text", &BlogCooldownTimer::TimerLocale);
    PARTS(f, TimerText);
}

void BlogCooldownTimer::Setup(std::shared_ptr<ActiveBlogTaskItem> taskItem) {
    _taskItem = std::move(taskItem);
}

// Shows the time at once rather than leaving the old text until the first tick. This needs the
// task beforehand, so `BlogTaskItemView::Init` calls `Setup` before it activates the timer.
void BlogCooldownTimer::Enabled() {
    _subscriptions.When<BlogTask_CooldownTick>(this, &BlogCooldownTimer::OnTick);
    const Ref<BlogTasksSubManager> tasks = BlogTaskItemView::Tasks();
    if (tasks && _taskItem) ShowTime(tasks->GetActiveTaskRemainingCooldown(_taskItem));
}

void BlogCooldownTimer::Disabled() {
    _subscriptions.End();
}

void BlogCooldownTimer::OnTick(const BlogTask_CooldownTick& e) {
    // The tick event names its task, and timers of other rows receive it too, so ticks for other
    // tasks are dropped. The comparison is by pointer, not by content.
    if (e.TaskItem == _taskItem) ShowTime(e.RemainingTime);
}

void BlogCooldownTimer::ShowTime(Tarvik::TimeDelta time) {
    TimerText->SetupText(
        LocaleController::TranslateFormat(TimerLocale, GetTimeString(time, 2, TimePrecision::Seconds)));
}

// ---- BlogTaskItemView --------------------------------------------------------------------------------

void BlogTaskItemView::Describe(Engine::Fields<BlogTaskItemView>& f) {
    PARTS(f, IconsGroup, ButtonsGroup, RootButton, RefreshButton, Back, RefreshButtonIcon,
          RefreshButtonIconsRoot, CloseButtonIcon, TaskDescription, SkipText, OtherEpisodeArrow,
          AttentionIcon, RewardItemView, CooldownTimer, RootTransform, ChangeTaskParticles);
    f.Value("back_color", &BlogTaskItemView::DefaultBackColor);
    f.Value("cooldown_color", &BlogTaskItemView::CooldownBackColor);
    f.Value("punch_strength", &BlogTaskItemView::PunchStrength);
    f.Value("punch_duration", &BlogTaskItemView::PunchDuration);
    f.Value("Content", &BlogTaskItemView::ContentCanvasGroup).Required();
    f.Value("RefreshButtonGroup", &BlogTaskItemView::RefreshButtonCanvasGroup).Required();
    f.Value("refresh_icon_end_scale", &BlogTaskItemView::RefreshIconEndScale);
}

// Null when there is no `BlogManager`, so callers test the result before they use it.
Ref<BlogTasksSubManager> BlogTaskItemView::Tasks() {
    const Ref<BlogManager> blog = BlogManager::Instance();
    return blog ? blog->TasksManager() : nullptr;
}

bool BlogTaskItemView::CanTaskRefresh() const {
    return Tasks() && Tasks()->CanTaskRefresh(TaskItem);
}

void BlogTaskItemView::Setup(bool isDailyTask, SkipTaskAction skipTaskAction,
                             CollectRewardAction collectRewardAction) {
    _isDailyTask = isDailyTask;
    _skipTaskAction = std::move(skipTaskAction);
    _collectRewardAction = std::move(collectRewardAction);
    OnCreate();
}

void BlogTaskItemView::OnCreate() {
    // Replaces earlier listeners instead of adding to them, so a repeated `Setup` doesn't make one
    // tap run the handler twice.
    RefreshButton->RemoveAllAndAddListener({this, &BlogTaskItemView::OnClickRefreshButton});
    RootButton->RemoveAllAndAddListener({this, &BlogTaskItemView::OnClickTaskItem});
    ButtonsGroup->OnCreate(*this);
    IconsGroup->OnCreate(*this);
    ChangeTaskParticles->Hide();
}

void BlogTaskItemView::SetupTaskItem(const Task& taskItem) {
    // Keeps the outgoing task so that `Init` can tell a replacement from a refresh. On first use
    // it is null, and when the same task is set again both pointers are equal; neither case counts
    // as a change.
    _prevTaskItem = std::exchange(TaskItem, taskItem);
    IconsGroup->SetupTaskIcon(TaskItem ? TaskItem->TaskType : BlogTaskType::Unknown);
}

// Needs a task: `TaskItem` is dereferenced without a test, so `SetupTaskItem` must have stored one
// before.
void BlogTaskItemView::Init(bool updateState) {
    // An interrupted punch can leave the row at an odd scale, and an open skip choice leaves the
    // refresh icon at `RefreshIconEndScale`.
    RootTransform->SetLocalScale({1, 1, 1});
    RefreshButtonIcon->SetLocalScale({1, 1, 1});
    Show();
    if (_prevTaskItem && _prevTaskItem != TaskItem) {
        // Must be cleared before the animation starts, because `PlayTaskChangeAnimation` calls
        // `Init` again while `State` is still the old one. Otherwise the two would call each other
        // without end.
        _prevTaskItem = nullptr;
        // Only a row that was offering a skip or waiting out a cooldown plays the change. From the
        // other states the new task is filled in directly below.
        if (State == ItemState::SkipTask || State == ItemState::WaitUntilNextTask)
            return PlayTaskChangeAnimation();
    }
    const std::shared_ptr<RewardItem> reward =
        RewardsController::ConvertRewardInfoToRewardItem(TaskItem->RewardItemInfo);
    if (reward) RewardItemView->Init(reward);
    // Comes before `UpdateStateView`, which may activate the timer and so make it read its task.
    CooldownTimer->Setup(TaskItem);
    IconsGroup->Init(reward, TaskItem->Progress, TaskItem->MaxProgress);
    AttentionIcon->SetActive(TaskItem->Attention);
    // While the reward animation plays, `State` keeps its value, so the row doesn't jump to its
    // next look too early. The parts are still redrawn from the present `State`.
    UpdateStateView(updateState && !IconsGroup->IsGetRewardAnimPlaying());
    if (Tasks()) Tasks()->ApplyView(*this, TaskItem->TaskType);
    _subscriptions.When<Settings_LanguageChanged>(this, &BlogTaskItemView::OnLanguageChanged);
    ButtonsGroup->UpdateButtonTexts();
}

// Hides the row but keeps `TaskItem` and the button listeners, so the same row can be bound to
// another task later.
void BlogTaskItemView::DeInit() {
    IconsGroup->DeInit();
    RewardItemView->DeInit();
    _subscriptions.End();
    Hide();
}

void BlogTaskItemView::OnLanguageChanged() {
    ButtonsGroup->UpdateButtonTexts();
    if (Tasks()) Tasks()->ApplyView(*this, TaskItem->TaskType);
}

void BlogTaskItemView::Enabled() {
    // Catches up on a reward that was collected while the row was disabled. The exchange clears
    // the flag, so either this or `OnUpdate` handles it, not both.
    if (std::exchange(_updateStateWhenEnabled, false)) UpdateStateView(true);
}

void BlogTaskItemView::Disabled() {
    // A killed sequence no longer reaches its later callbacks, so their results are applied here.
    // Without this the row could come back transparent and with its buttons locked.
    if (_changeTaskSeq.IsPlaying()) {
        _changeTaskSeq.Kill();
        EndTaskChange();
        MakeButtonsInteractable(true);
    }
    if (_showRefreshSeq.IsPlaying()) {
        _showRefreshSeq.Kill();
        ContentCanvasGroup->SetAlpha(1);
        // `PlayShowRefreshAnim` has already stored the new `State` at its start, so redrawing
        // without recomputing gives the look the sequence was heading for.
        UpdateStateView(false);
    }
}

// ---- State -------------------------------------------------------------------------------------------

void BlogTaskItemView::UpdateState() {
    if (!TaskItem) return;
    // The order matters: a task whose cooldown has started shows the wait even if its reward still
    // counts as due. `SkipTask` is never a result, so recomputing the state also closes an open
    // skip choice.
    State = TaskItem->CooldownStarted ? ItemState::WaitUntilNextTask
            : TaskItem->IsRewardDue() ? ItemState::GetReward
                                      : ItemState::Default;
}

// Pass false to redraw the present `State`, which is the only way to keep `SkipTask`; pass true to
// derive it anew from the task.
void BlogTaskItemView::UpdateStateView(bool updateState) {
    if (!TaskItem) return;
    if (updateState) UpdateState();
    const Ref<BlogTasksSubManager> tasks = Tasks();
    const bool isOpen = State == ItemState::Default, isSkipped = State == ItemState::SkipTask,
               isWaiting = State == ItemState::WaitUntilNextTask;
    CloseButtonIcon->Owner().SetActive(isSkipped);
    // Undoes a fade of the icon that was cut short.
    CloseButtonIcon->SetAlpha(1);
    RefreshButtonIconsRoot->SetLocalRotation({0, 0, isSkipped ? 180.f : 0.f});
    SkipText->SetActive(isSkipped);
    TaskDescription->Owner().SetActive(isOpen || State == ItemState::GetReward);
    RewardItemView->SetActive(isOpen);
    IconsGroup->UpdateStateView(TaskItem->MaxProgress == 1);
    ButtonsGroup->UpdateButtonsState();
    OtherEpisodeArrow->SetActive(isOpen && tasks && tasks->CanGoToOtherRestaurant(TaskItem->Target));
    CooldownTimer->SetActive(isWaiting);
    UpdateRefreshButton();
    Back->SetColor(isWaiting ? CooldownBackColor : DefaultBackColor);
    // Only switches the icon off. `Init` is what switches it on, according to the task.
    if (isWaiting) AttentionIcon->SetActive(false);
    MakeButtonsInteractable(_areButtonsInteractable);
}

void BlogTaskItemView::UpdateRefreshButton() {
    const Ref<AdvertisementManager> adverts = AdvertisementManager::Instance();
    const bool byAdvert =
        TaskItem->RefreshByAds && adverts && adverts->IsPlacementAvailable(AdPlacementType::BlogTaskSkip);
    // Opening the choice needs at least one way to pay. With a price of 0 and no advert ready the
    // button is hidden; with a price of 50 it can show without an advert.
    const bool canOpen =
        State == ItemState::Default && CanTaskRefresh() && (TaskItem->RefreshPrice > 0 || byAdvert);
    // In `SkipTask` the same button closes the choice, so it stays visible there even if an advert
    // has meanwhile run out.
    RefreshButton->Owner().SetActive(State == ItemState::SkipTask || canOpen);
}

void BlogTaskItemView::OnUpdate() {
    // The reward may have been collected while the row was visible.
    if (std::exchange(_updateStateWhenEnabled, false)) UpdateStateView(true);
    // Repeated here because advert availability can change without any change to the task.
    UpdateRefreshButton();
    ButtonsGroup->HideSpentAdverts();
}

// Also applies to buttons that `UpdateStateView` shows later.
void BlogTaskItemView::MakeButtonsInteractable(bool interactable) {
    _areButtonsInteractable = interactable;
    RootButton->Button()->SetInteractable(interactable);
    RefreshButton->Button()->SetInteractable(interactable);
    ButtonsGroup->MakeButtonsInteractable(interactable);
}

// ---- Taps --------------------------------------------------------------------------------------------

Engine::Tween BlogTaskItemView::PlayTapAnimation() {
    // The earlier punch is reset first, so quick taps don't run two punches on the same scale.
    TweenHelper::ResetTween(_tapTween);
    _tapTween = PunchScale(RootTransform, {PunchStrength, PunchStrength}, PunchDuration,
                           {.Swings = 5, .Elasticity = 0.5f});
    return _tapTween;
}

void BlogTaskItemView::OnClickTaskItem() {
    PlayTapAnimation();
    // A tap is answered with the punch in each state, but only an open task leads anywhere.
    if (State != ItemState::Default || !TaskItem) return;
    const Ref<BlogTasksSubManager> tasks = Tasks();
    // When no episode is loaded, the tap counts towards the testers' shortcut instead.
    if (!tasks || !tasks->TryLoadEpisodeForTaskTarget(TaskItem->Target)) Cheat_AddProgress();
}

void BlogTaskItemView::OnClickRefreshButton() {
    // `State` changes as soon as the animation starts, so a second tap during it turns the row
    // back. Taps while a reward is due or a cooldown runs do nothing.
    if (State == ItemState::SkipTask)
        PlayShowRefreshAnim(false);
    else if (State == ItemState::Default)
        PlayShowRefreshAnim(true);
}

BlogTaskItemView::Action BlogTaskItemView::SkipAction() {
    // Everything is captured by value, including whether this is a cooldown skip, so a later
    // change of state doesn't alter what is skipped. The row itself isn't captured.
    return [skip = _skipTaskAction, task = TaskItem,
            isWaiting = State == ItemState::WaitUntilNextTask](bool byAds) {
        if (skip) skip(task, isWaiting, byAds);
    };
}

BlogTaskItemView::Action BlogTaskItemView::GetRewardAction() {
    // The completion may arrive after the row is gone, hence the tested reference. It only sets a
    // flag, and `Enabled` or `OnUpdate` redraws the row later.
    Ref<BlogTaskItemView> self = this;
    const auto collected = [self] {
        if (self) self->_updateStateWhenEnabled = true;
    };
    return [collect = _collectRewardAction, task = TaskItem, collected](bool byAds) {
        if (collect && !task->CooldownStarted)
            collect(task, byAds, collected);  // only once, even with several quick taps
    };
}

// For testers: several quick taps complete a task.
void BlogTaskItemView::Cheat_AddProgress() {
    if (Configs::IsProd()) return;
    const double now = Engine::Clock::Current().RealTime();
    // A pause of more than 2 seconds breaks the series, and the late tap itself isn't counted.
    // With taps at 0, 1 and 4 seconds the third resets the count to 0, and five further quick taps
    // are needed. The first tap of a series is never late.
    const bool isLate = _cheatCount > 0 && now - _lastCheatClickTime > CheatAmountResetCooldown;
    _lastCheatClickTime = now;
    if (isLate) {
        _cheatCount = 0;
        return;
    }
    if (++_cheatCount < CheatButtonClickCount) return;
    _cheatCount = 0;
    // Adds the task's full `MaxProgress`, whatever has been reached so far.
    if (Tasks()) Tasks()->AddTaskProgress(TaskItem->TaskType, TaskItem->Target, TaskItem->MaxProgress);
}

// ---- Replacing the task ------------------------------------------------------------------------------

// Switches the row between the task and the buttons for replacing it.
void BlogTaskItemView::PlayShowRefreshAnim(bool isRefreshOpened) {
    TweenHelper::ReplaceSequence(this, _showRefreshSeq);
    // Draws the old `State` first, as the picture the animation starts from; the new one is stored
    // further down.
    UpdateStateView(false);
    // In the open state `UpdateStateView` has just hidden this icon, but it must be active to fade
    // in. The alpha and the rotation below are the start values: 0 and 0 degrees for opening, 1
    // and 180 degrees for closing.
    CloseButtonIcon->Owner().SetActive(true);
    CloseButtonIcon->SetAlpha(isRefreshOpened ? 0 : 1);
    RefreshButtonIconsRoot->SetLocalRotation({0, 0, isRefreshOpened ? 0.f : 180.f});
    _showRefreshSeq.Append(FadeTo(ContentCanvasGroup, 0, 0.5f));
    if (isRefreshOpened) {
        State = ItemState::SkipTask;
        _showRefreshSeq.Join(SpinTo(RefreshButtonIconsRoot, 180, 0.55f).Ease(Engine::Ease::InOutQuad))
            .Insert(0.45f, ScaleTo(RefreshButtonIcon, RefreshIconEndScale, 0.1f).Ease(Engine::Ease::OutQuad));
    } else {
        // The task may have progressed while the choice was open, so closing can lead to
        // `GetReward` rather than back to `Default`.
        UpdateState();
        _showRefreshSeq.Join(SpinTo(RefreshButtonIconsRoot, 0, 0.55f).Ease(Engine::Ease::InOutSine))
            .Join(ScaleTo(RefreshButtonIcon, 1, 0.1f).Ease(Engine::Ease::OutQuad));
    }
    // The parts are swapped between the two fades, while the content is invisible. The callback
    // passes false because recomputing would lose `SkipTask` just after it was opened.
    _showRefreshSeq.Insert(0.05f, FadeTo(CloseButtonIcon, isRefreshOpened ? 1 : 0, 0.45f))
        .Call({this, [this] { UpdateStateView(false); }})
        .Append(FadeTo(ContentCanvasGroup, 1, 0.5f));
}

// Fills the row with the new task at once, since the animation may be interrupted.
void BlogTaskItemView::PlayTaskChangeAnimation() {
    // Set before `Init`, which applies the lock again to the buttons it shows.
    MakeButtonsInteractable(false);
    // This sequence fades the same content group, so the two must not run together.
    _showRefreshSeq.Kill();
    // Must precede `Init`, which doesn't recompute the state while the reward animation is
    // playing.
    IconsGroup->StopGetRewardAnimation();
    ChangeTaskParticles->Show();
    ChangeTaskParticles->Value()->Play();
    Init(true);
    // The row is already filled but stays transparent until the fade below.
    ContentCanvasGroup->SetAlpha(0);
    RefreshButtonCanvasGroup->SetAlpha(0);
    PlayTapAnimation();
    // With the default `PunchDuration` of 0.6 the wait lasts 1.1 seconds, then the buttons unlock
    // and the 0.8 second fade starts, so the change ends after about 1.9 seconds.
    TweenHelper::ReplaceSequence(this, _changeTaskSeq)
        .Wait(PunchDuration + 0.5f)
        .Call({this, [this] { MakeButtonsInteractable(true); }})
        .Append(FadeTo(ContentCanvasGroup, 1, 0.8f))
        .Join(FadeTo(RefreshButtonCanvasGroup, 1, 0.8f))
        .Call({this, &BlogTaskItemView::EndTaskChange});
}

// `Disabled` calls this in the middle of the change too, so it sets the final alphas itself
// instead of relying on finished fades.
void BlogTaskItemView::EndTaskChange() {
    ContentCanvasGroup->SetAlpha(1);
    RefreshButtonCanvasGroup->SetAlpha(1);
    ChangeTaskParticles->Value()->Stop();
    ChangeTaskParticles->Hide();
}

}  // namespace Zadodir
