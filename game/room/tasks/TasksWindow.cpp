#include "game/room/tasks/TasksWindow.h"

#include "engine/object/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ListView.h"
#include "engine/ui/ScrollView.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/meta/rewards/views/RewardEffects.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/room/tasks/ImprovementPointsUI.h"
#include "game/room/tasks/ProgressUI.h"
#include "game/room/tasks/TaskAdItem.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

// ---- The cards ---------------------------------------------------------------------------------------

void TaskItemsHolder::Describe(Engine::Fields<TaskItemsHolder>& f) {
    f.Value("icons", &TaskItemsHolder::TasksIcons).Required();
    f.Value("TaskAdItem", &TaskItemsHolder::TaskAdItem);
}

std::vector<Ref<TaskItem>> TaskItemsHolder::TaskItems() const {
    return Get<Engine::ListView>()->Rows<TaskItem>();
}
void TaskItemsHolder::Setup(const TaskManager::Infos& tasks, float layoutSpacing,
                            Ref<WindowController> controller) {
    const auto show = [&](Engine::Object& item, int index) {
        item.Get<TaskItem>()->Setup(tasks[static_cast<size_t>(index)], layoutSpacing, controller,
                                    *TasksIcons);
    };
    Get<Engine::ListView>()->Show(static_cast<int>(tasks.size()), show);
    if (TaskAdItem) TaskAdItem->Setup();
}
void TaskItemsHolder::SetupCallbacks(const TaskItem::PerformTask& performTaskAction,
                                     const std::function<void()>& onLastTaskHidden) {
    for (const Ref<TaskItem>& item : TaskItems()) item->SetupCallbacks(performTaskAction, onLastTaskHidden);
}
void TaskItemsHolder::SetButtonsInteractable(bool interactable) {
    for (const Ref<TaskItem>& item : TaskItems()) item->SetInteractable(interactable);
    if (TaskAdItem) TaskAdItem->SetInteractable(interactable);
}
void TaskItemsHolder::DeInit() {
    for (const Ref<TaskItem>& item : TaskItems()) item->DeInit();
    if (TaskAdItem) TaskAdItem->DeInit();
}

void AllTasksDoneCard::Describe(Engine::Fields<AllTasksDoneCard>& f) {
    PARTS(f, Words, WayOn);
}

void AllTasksDoneCard::Show(const Ref<WindowController>& window) {
    const Ref<BaseLevelManager> level = BaseLevelManager::Instance();
    const bool isEveryLevelWon = level && level->CurrentLevelId.IsPrestigeLevel();
    const Ref<EpisodesManager> restaurants = EpisodesManager::Instance();
    const bool isAllOver = restaurants && restaurants->IsEverythingDone();
    const std::string next = restaurants ? restaurants->GetNextEpisode() : "";
    const char* words = isAllOver         ? "EverythingDone"
                        : isEveryLevelWon ? "AllDone"
                        : next.empty()    ? "LevelsLeft"
                                          : "LevelsToNext";
    const LevelId current = level ? level->CurrentLevelId : LevelId();
    const int32_t levelsLeft =
        GameState::Instance().Get<ProgressController>().GetTotalLevelCount(current.RestaurantName()) -
        current.LevelIndex;
    Words->SetupText(LocaleController::TranslateFormat(
        std::string("Windows.TasksWindow.") + words, levelsLeft,
        next.empty() ? "" : EpisodesManager::GetLocaleCardTextNode(next, "EpisodeName")));
    const auto goOn = [restaurants, isNeededElsewhere = isEveryLevelWon && !isAllOver] {
        const auto room = ImprovementManager::Instance();
        if (isNeededElsewhere && restaurants) return restaurants->ShowEpisodesWindow();
        if (room) room->ShowStartLevelWindow();
    };
    WayOn->RemoveAllAndAddListener({this, [=] {
                                        window->Hidden().Then(goOn);
                                        window->Hide();
                                    }});
}

// ---- The window --------------------------------------------------------------------------------------

void TasksWindow::Describe(Engine::Fields<TasksWindow>& f) {
    f.Value("Items", &TasksWindow::ItemsHolder).Required();
    PARTS(f, FlyingStars);
    f.Value("fly_sound", &TasksWindow::StarFlyingSound);
    f.Value("layout", &TasksWindow::Layout).Required();
    f.Value("AllDone", &TasksWindow::AllDone);
    f.Value("widths", &TasksWindow::Widths);
}

void TasksWindow::InitWindow() {
    const Ref<TaskManager> manager = TaskManager::Instance();
    if (!manager) return;
    const bool hasSeenLast = manager->SeenLastTaskHideAnim();
    const TaskManager::Infos tasks = manager->GetActiveTasks(!hasSeenLast);
    ItemsHolder->Setup(tasks, Layout->Spacing(), Controller());
    ItemsHolder->SetupCallbacks([this](const Ref<TaskItem>& item) { StartFlyingStarAnimation(item); },
                                [this] {
                                    ItemsHolder->SetButtonsInteractable(true);
                                    ShowWhetherAllIsDone();
                                });
    FlyingStars->Owner().SetActive(false);
    Controller()->SetCanBeHiddenByPlayer(true);
    ItemsHolder->SetButtonsInteractable(hasSeenLast);
    for (const TaskManager::Info& task : tasks) manager->TaskWatched(*task);
    ShowWhetherAllIsDone();
    ShowFirstCards();

    _stars = UiManager::FindUi<ImprovementPointsUI>();
    if (!_stars)
        Tarvik::Log::TraceError(
            GameLogTag::Gameplay,
            "TasksWindow.InitWindow(): scene doesn't have UI of type ImprovementPointsUI");
}

void TasksWindow::ShowFirstCards() {
    const Ref<Engine::ScrollView> list = ItemsHolder->Owner().GetAbove<Engine::ScrollView>();
    const auto isPossible = [](const Ref<TaskItem>& item) {
        return item->PerformTaskButton->Owner().IsActiveSelf();
    };
    auto cards = ItemsHolder->TaskItems();
    std::erase_if(cards, [](const Ref<TaskItem>& item) { return !item->Owner().IsActiveSelf(); });
    if (!list || cards.empty()) return;
    Engine::Layouts::Current().Rebuild(*list->Content());
    list->SetNormalizedPosition({0, 1});
    const auto possible = std::ranges::find_if(cards, isPossible);
    if (possible == cards.end()) return;
    const Engine::Object& card = (*possible)->Owner();
    if (list->VisiblePart(card).Right() < card.LocalRect().Right()) list->ScrollTo(card.LocalRect(), card);
}

void TasksWindow::ShowWhetherAllIsDone() {
    const auto isThere = [](const Ref<TaskItem>& item) { return item->Owner().IsActiveSelf(); };
    if (!AllDone) return;
    const bool isAllDone = std::ranges::none_of(ItemsHolder->TaskItems(), isThere);
    AllDone->Owner().SetActive(isAllDone);
    if (isAllDone) AllDone->Show(Controller());
    FitToCards();
}

void TasksWindow::FitToCards() {
    const Ref<Engine::ScrollView> list = ItemsHolder->Owner().GetAbove<Engine::ScrollView>();
    if (!list || Widths.Y <= 0) return;
    const Engine::Vec2 size = Owner().Size();
    const float edges = size.X - list->Owner().Size().X;
    Owner().SetSize({std::clamp(Layout->PreferredWidth() + edges, Widths.X, Widths.Y), size.Y});
}

void TasksWindow::UpdateUiState(bool isShown) {
    BaseManagedWindow::UpdateUiState(isShown);
    const Ref<UiManager> hud = UiManager::Instance();
    if (!hud) return;
    if (!isShown) return UiExtensions::Hide(hud->GetUi<ProgressUI>());
    UiExtensions::Show(hud->GetUi<ProgressUI>());
    UiExtensions::Show(hud->GetUi<ImprovementPointsUI>());
}

void TasksWindow::StartFlyingStarAnimation(const Ref<TaskItem>& item) {
    ItemsHolder->SetButtonsInteractable(false);
    Controller()->SetCanBeHiddenByPlayer(false);
    if (!_stars) return item->ShowUICollectEffect();
    Engine::Object& stars = FlyingStars->Owner();
    stars.SetPosition(Engine::Canvas::PlaceOver(_stars->RewardTargetPosition(), _stars->Owner(), stars));
    FlyingStars->Owner().SetActive(true);
    SoundHelper::PlaySound(StarFlyingSound);
    TweenHelper::ResetSequence(_flyingSequence);
    const auto arrive = [this, item] {
        FlyingStars->Owner().SetActive(false);
        item->ShowUICollectEffect();
    };
    const Ref<Engine::Object> goal = &item->CollectEffect->Owner();
    _flyingSequence = FlyingStars->GetFlyingAnimation(goal).OnComplete({this, arrive});
}

}  // namespace Zadodir
