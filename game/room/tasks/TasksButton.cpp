#include "game/room/tasks/TasksButton.h"

#include "engine/object/Object.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/room/dialogs/DialogWindow.h"
#include "game/room/tasks/TasksWindow.h"
#include "game/ui/hud/AttentionMark.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::AddOnce;
using Tarvik::EventManager;

// The gift that the tasks window offers for an advert.
static Ref<TaskWindowRewardPlacementHandler> Gift() {
    const auto adverts = AdvertisementManager::Instance();
    return adverts ? adverts->GetPlacementHandler<TaskWindowRewardPlacementHandler>() : nullptr;
}
static bool IsGiftNew() {
    return Gift() && Gift()->IsPreAttention();
}

// ---- The buttons -------------------------------------------------------------------------------------

void TasksButton::Describe(Engine::Fields<TasksButton>& f) {
    f.Base<BaseUI>();
    PARTS(f, Attention);
    f.Value("target", &TasksButton::TargetPoint).Required();
    f.Value("Shine", &TasksButton::Shine);
}

void TasksButton::Init() {
    BaseLayoutElementUI::Init();
    _button = Get<ButtonWrapper>();
    _button->RemoveAllAndAddListener({this, &TasksButton::OnClick});
    UpdateVisibility();
    UpdateAttention();
    EventManager::Subscribe<Window_Appear>(this, &TasksButton::OnWindow);
    EventManager::Subscribe<Window_Hide>(this, &TasksButton::OnWindowGone);
    EventManager::Subscribe<TaskCompleted>(this, &TasksButton::UpdateVisibility);
    EventManager::Subscribe<TaskCompleted>(this, &TasksButton::UpdateAttention);
    if (Gift()) Gift()->OnChangeTaskRewardItemState.Subscribe(this, &TasksButton::UpdateVisibility);
}

void TasksButton::OnClick() {
    TellPublisher("self_button_click", {{"notebook_click", ""}});
    if (TaskManager::Instance()) TaskManager::Instance()->ShowTasksWindow();
}

void TasksButton::UpdateVisibility() {
    const bool isNeeded = (TaskManager::Instance() && !TaskManager::Instance()->IsAllTasksCompleted()) ||
                          (Gift() && Gift()->IsPlacementActive());
    if (Owner().IsActiveSelf() != isNeeded) Owner().SetActive(isNeeded);
}

void TasksButton::UpdateAttention() {
    const Ref<TaskManager> tasks = TaskManager::Instance();
    if (!tasks) return;
    const TaskManager::Infos active = tasks->GetActiveTasks(false);
    const bool isAnyNew =
        std::ranges::any_of(active, [&](auto& task) { return !tasks->IsTaskWatched(*task); });
    const bool canDoOne =
        std::ranges::any_of(active, [&](auto& task) { return tasks->IsEnoughStars(*task); });
    Attention->Show(isAnyNew || canDoOne || (Gift() && Gift()->IsAttention()),
                    canDoOne ? AttentionCall::Repair : AttentionCall::None);
    const auto level = BaseLevelManager::Instance();
    if (Shine)
        Shine->SetActive(level && level->CurrentLevelId.IsPrestigeLevel() && tasks->IsAnyTaskAffordable());
}

void TasksButton::OnWindow(const Window_Appear& e) {
    if (e.WindowController && e.WindowController->Get<TasksWindow>()) Attention->Owner().SetActive(false);
}

void TasksButton::OnWindowGone(const Window_Hide& e) {
    if (e.WindowController && e.WindowController->Get<TasksWindow>()) UpdateAttention();
}

void TaskWindowButton::Init(RoomStarter&) {
    const auto open = [] {
        if (TaskManager::Instance()) TaskManager::Instance()->ShowTasksWindow();
    };
    if (const Ref<ButtonWrapper> button = Owner().GetBelow<ButtonWrapper>())
        button->AddListener({this, open});
}

// ---- The new card ------------------------------------------------------------------------------------

void NewTaskCard::Describe(Engine::Fields<NewTaskCard>& f) {
    f.Base<BaseUI>();
    PARTS(f, Icon);
    f.Value("TaskAdIcon", &NewTaskCard::TaskAdIcon);
    f.Value("icons", &NewTaskCard::TasksIcons).Required();
    f.Value("sound", &NewTaskCard::AppearSound);
}

void NewTaskCard::Init() {
    BaseUI::Init();
    Hide(true);
    EventManager::Subscribe<TaskCompleted>(this, &NewTaskCard::OnTaskCompleted);
    EventManager::Subscribe<UiShown>(this, &NewTaskCard::OnUiShown);
    EventManager::Subscribe<Window_Appear>(this, &NewTaskCard::OnWindow);
    if (Gift()) Gift()->OnChangeTaskRewardItemState.Subscribe(this, &NewTaskCard::OnGiftChanged);
}

Ref<TasksButton> NewTaskCard::Goal() {
    return UiManager::FindUi<TasksButton>();
}

void NewTaskCard::OnTaskCompleted() {
    for (const TaskManager::Info& task : TaskManager::Instance()->GetActiveTasks(false))
        if (!TaskManager::Instance()->IsTaskWatched(*task)) AddOnce(_tasks, task);
}
void NewTaskCard::OnUiShown(const UiShown& e) {
    if (e.Ui == Goal()) Show(false);
}
void NewTaskCard::OnGiftChanged() {
    if (IsGiftNew() && !WindowManager::Current().HasWindows()) Show(false);
}
void NewTaskCard::OnWindow(const Window_Appear& e) {
    if (!e.WindowController || e.WindowController->Get<DialogWindow>()) return;
    _tasks.clear();
    Hide(false);
    if (Goal()) Goal()->UpdateAttention();
}

void NewTaskCard::Reset() {
    Owner().SetAnchoredPosition((StartLocalPosition() + MoveDirectionVector).XY());
    Owner().SetLocalScale({1, 1, 1});
    if (const auto group = Get<Engine::CanvasGroup>()) group->SetAlpha(1);
    Owner().SetSiblingIndex(SIZE_MAX);  // in front of the button to which the card flies
    Owner().SetActive(false);
}
void NewTaskCard::Hide(bool) {
    _flight.Kill();
    Reset();
}

bool NewTaskCard::HasNews() const {
    return !_tasks.empty() || (TaskAdIcon && IsGiftNew());
}

void NewTaskCard::Show(bool) {
    if (_flight.IsPlaying()) return;
    if (!HasNews() || !Goal()) return Hide(false);
    ShowNext();
}

void NewTaskCard::ShowNext() {
    Reset();
    Owner().SetActive(true);
    const bool isGift = TaskAdIcon && IsGiftNew();
    if (TaskAdIcon) TaskAdIcon->SetActive(isGift);
    Icon->Owner().SetActive(!isGift);
    if (!isGift) Icon->SetupSprite(TasksIcons->GetIcon(*_tasks.front()), false);
    SoundHelper::PlaySound(AppearSound);
    const Ref<Engine::Object> card = &Owner();
    const Engine::Vec3 goal = Goal()->TargetPoint->Position();
    const auto arrive = [this, isGift] {
        if (Goal()) Goal()->Attention->Owner().SetActive(true);
        if (isGift && Gift()) Gift()->OnTaskCardAdItemSetup();
        // The task is only removed now, so that its card is shown again if a dialog has interrupted it.
        if (!isGift) _tasks.pop_front();
        HasNews() ? ShowNext() : Hide(false);
    };
    TweenHelper::ReplaceSequence(this, _flight);
    _flight.Append(MoveAnchoredTo(card, StartLocalPosition().XY(), 0.5f))
        .Wait(0.5f)
        .Append(MoveTo(card, goal, 0.5f))
        .Join(FadeTo(Get<Engine::CanvasGroup>(), 0, 0.5f))
        .Join(ScaleTo(card, 0, 0.5f))
        .Call({this, arrive});
}

}  // namespace Zadodir
