#include "game/room/tasks/TaskItem.h"

#include "engine/object/Object.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/rewards/views/RewardEffects.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowBackground.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;

void TasksIconsHolder::Describe(Engine::Fields<TasksIconsHolder>& f) {
    f.List("icons", &TasksIconsHolder::Icons);
}
std::shared_ptr<const Engine::Sprite> TasksIconsHolder::GetIcon(const TaskInfo& task) const {
    const auto icon =
        std::ranges::find_if(Icons, [&](auto& sprite) { return sprite->Name == task.TaskIcon; });
    return icon == Icons.end() ? nullptr : *icon;
}

void TaskItem::Describe(Engine::Fields<TaskItem>& f) {
    PARTS(f, PerformTaskButton, PerformTaskMaxButton, NotEnoughStarsButton, PerformTaskText,
          NotEnoughStarsText, CollectEffect, TaskImage, Checkmark, FadeGroup);
    f.Value("StarsText", &TaskItem::StarsText);
    f.Value("collect_sound", &TaskItem::StarsCollectSound);
    f.Value("TaskName", &TaskItem::TaskNameLocale).Required();
    f.Value("delay", &TaskItem::DelayBeforeAnimation);
    f.Value("hide_time", &TaskItem::HideAnimDuration);
    f.Value("move_time", &TaskItem::MoveItemsDuration);
}

// ---- Content -----------------------------------------------------------------------------------------

void TaskItem::Setup(const Info& task, float layoutSpacing, Ref<WindowController> controller,
                     const TasksIconsHolder& icons) {
    if (_defaultWidth == 0) _defaultWidth = Owner().Size().X;
    Owner().SetActive(task != nullptr);
    const Ref<TaskManager> tasks = TaskManager::Instance();
    if (!task || !tasks) return;
    _controller = controller;
    _task = task;
    TaskImage->SetupSprite(icons.GetIcon(*task), false);
    TaskNameLocale->SetupId(tasks->GetTaskNameLocaleId(*task));
    Checkmark->SetActive(false);
    if (!tasks->IsTaskCompleted(*task)) return SetupOpen();
    PerformTaskButton->Owner().SetActive(false);
    NotEnoughStarsButton->Owner().SetActive(false);
    PerformTaskMaxButton->Button()->SetInteractable(false);
    StartHidingAnimation(layoutSpacing);
}

void TaskItem::SetupOpen() {
    const bool isEnough = TaskManager::Instance()->IsEnoughStars(*_task);
    PerformTaskButton->Owner().SetActive(isEnough);
    PerformTaskMaxButton->Button()->SetInteractable(isEnough);
    NotEnoughStarsButton->Owner().SetActive(!isEnough);
    PerformTaskText->SetupText(_task->Price);
    NotEnoughStarsText->SetupText(_task->Price);
    if (StarsText) StarsText->SetupText({std::to_string(TaskManager::Instance()->TaskPoints()), "/"});
    NotEnoughStarsButton->RemoveAllAndAddListener({this, &TaskItem::OnNotEnoughStars}, true);
    PerformTaskButton->RemoveAllAndAddListener({this, &TaskItem::OnPerform}, true);
    PerformTaskMaxButton->RemoveAllAndAddListener({this, &TaskItem::OnPerform}, true);
}

void TaskItem::SetupCallbacks(const PerformTask& performTaskAction,
                              const std::function<void()>& onLastTaskHidden) {
    _performTaskAction = performTaskAction;
    _onLastTaskHidden = onLastTaskHidden;
}

void TaskItem::SetInteractable(bool interactable) {
    PerformTaskButton->Button()->SetInteractable(interactable);
    PerformTaskMaxButton->Button()->SetInteractable(interactable &&
                                                    PerformTaskButton->Owner().IsActiveSelf());
    NotEnoughStarsButton->Button()->SetInteractable(interactable);
}

void TaskItem::DeInit() {
    for (const auto& button : {PerformTaskButton, PerformTaskMaxButton, NotEnoughStarsButton})
        button->RemoveAllListeners();
}

// ---- Hiding the last completed task ------------------------------------------------------------------

void TaskItem::StartHidingAnimation(float layoutSpacing) {
    const Ref<Engine::Object> card = &Owner();
    TweenHelper::ReplaceSequence(this, _hideSequence);
    _hideSequence.Wait(DelayBeforeAnimation)
        .Call({this,
               [this] {
                   Checkmark->SetActive(true);
                   Checkmark->SetLocalScale({0, 0, 0});
               }})
        .Append(ScaleTo(Checkmark, 1, 0.45f).Ease(Engine::Ease::OutBack))
        .Append(FadeTo(FadeGroup, 0, HideAnimDuration))
        .Join(ScaleTo(card, 0.8f, HideAnimDuration).Ease(Engine::Ease::InQuad))
        .Append(SizeTo(card, {-layoutSpacing, Owner().Size().Y}, MoveItemsDuration)
                    .Ease(Engine::Ease::InOutCubic))
        .Call({this, &TaskItem::EndHiding});
}

void TaskItem::EndHiding() {
    Checkmark->SetActive(false);
    FadeGroup->SetAlpha(1);
    Owner().SetSize({_defaultWidth, Owner().Size().Y});
    Owner().SetLocalScale({1, 1, 1});
    Owner().SetActive(false);
    if (_onLastTaskHidden) _onLastTaskHidden();
}

void TaskItem::Disabled() {
    TweenHelper::ResetSequence(_hideSequence, Engine::Callbacks::Run);
}

// ---- Performing the task -----------------------------------------------------------------------------

void TaskItem::OnNotEnoughStars() {
    const auto playLevel = [] {
        if (const auto room = ImprovementManager::Instance()) room->ShowStartLevelWindow();
    };
    _controller->Hidden().Then(playLevel);
    _controller->Hide();
}

void TaskItem::OnPerform() {
    TaskManager::Instance()->DisplaySpendTaskPoints(_task->Price);
    if (_performTaskAction) _performTaskAction(this);
}

// Fades out the blur and the background before the window closes.
static void LightUpRoom(const WindowController& window) {
    if (!WindowManager::Exists() || window.IsSuspended()) return;
    if (const auto background = WindowManager::Current().Background()) background->Hide(false);
    Tarvik::EventManager::Fire(Window_ShowBlur{false, false, window.ApplyColorCorrection});
}

void TaskItem::ShowUICollectEffect() {
    SoundHelper::PlaySound(StarsCollectSound);
    LightUpRoom(*_controller);
    if (Owner().IsActive()) CollectEffect->Play();  // the card is inactive while another window covers it
    TweenHelper::ReplaceSequence(this, _collectSequence);
    const auto close = [this] {
        const Info task = _task;
        _controller->Hidden().Then([task] { SetUpImprovement(task); });
        _controller->IsSuspended() ? _controller->HideWhenSeen() : _controller->Hide(true);
    };
    _collectSequence.Wait(0.6f).Call({this, close});
}

void TaskItem::SetUpImprovement(const Info& task) {
    const Ref<TaskManager> tasks = TaskManager::Instance();
    const Ref<ImprovementManager> room = ImprovementManager::Instance();
    if (!tasks) return;
    if (task->Type != TaskType::Improvement) return tasks->DisplaySpendTaskPoints(0);
    const auto info = room ? room->GetImprovementInfo(task->Info) : nullptr;
    if (!info || info->ImprovementVariants.empty()) {
        Tarvik::Log::TraceErrorFormat(GameLogTag::Room, "The task {0} has nothing to set up", task->Name);
        return tasks->DisplaySpendTaskPoints(0);
    }
    Tarvik::EventManager::Fire(ScrollMoveToPointer{info->ImprovementName, false});
    if (info->ImprovementVariants.size() > 1) return room->ShowImprovementWindow(task);
    const UnsaveGroup together;
    room->SetupImprovement(info->ImprovementName, info->ImprovementVariants.front().Name, true);
    tasks->CompleteTask(task);
}

}  // namespace Zadodir
