// The tasks window: cards with the room's next tasks, or a card that says that all are done.
#pragma once

#include "game/room/tasks/TaskItem.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class LayoutGroup;
}

namespace Zadodir {

class FlyingRewardBehaviour;
class ImprovementPointsUI;
class TaskAdItem;
class TextWrapper;
class ButtonWrapper;

class TaskItemsHolder final : public Engine::Component {
public:
    std::shared_ptr<const TasksIconsHolder> TasksIcons;
    Engine::Ref<Zadodir::TaskAdItem> TaskAdItem;

    std::vector<Engine::Ref<TaskItem>> TaskItems() const;
    void Setup(const TaskManager::Infos& tasks, float layoutSpacing,
               Engine::Ref<WindowController> controller);
    void SetupCallbacks(const TaskItem::PerformTask& performTaskAction,
                        const std::function<void()>& onLastTaskHidden);
    void SetButtonsInteractable(bool interactable);
    void DeInit();

    static void Describe(Engine::Fields<TaskItemsHolder>& f);
};

class AllTasksDoneCard final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> Words;
    Engine::Ref<ButtonWrapper> WayOn;

    void Show(const Engine::Ref<WindowController>& window);

    static void Describe(Engine::Fields<AllTasksDoneCard>& f);
};

class TasksWindow final : public BaseManagedWindow {
public:
    Engine::Ref<TaskItemsHolder> ItemsHolder;
    Engine::Ref<FlyingRewardBehaviour> FlyingStars;
    SoundId StarFlyingSound{"Flying_Reward"};
    Engine::Ref<Engine::LayoutGroup> Layout;
    Engine::Ref<AllTasksDoneCard> AllDone;
    // The window's minimum and maximum width. Between these it is as wide as its cards need.
    Engine::Vec2 Widths;

    void UpdateUiState(bool isShown) override;
    void InitWindow() override;
    void DeInitWindow() override { ItemsHolder->DeInit(); }

    static void Describe(Engine::Fields<TasksWindow>& f);

private:
    void FitToCards();
    // Scrolls to the start, and on to the first affordable card if it isn't fully visible.
    void ShowFirstCards();
    void ShowWhetherAllIsDone();
    void StartFlyingStarAnimation(const Engine::Ref<TaskItem>& item);

    Engine::OwnedSequence _flyingSequence;
    Engine::Ref<ImprovementPointsUI> _stars;
};

}  // namespace Zadodir
