// What can be done in the room next. Stars fly from their counter to the card that the player taps.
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

// Fills the list beside it.
class TaskItemsHolder final : public Engine::Component {
public:
    std::shared_ptr<const TasksIconsHolder> TasksIcons;
    Engine::Ref<Zadodir::TaskAdItem> TaskAdItem;  // may be absent

    std::vector<Engine::Ref<TaskItem>> TaskItems() const;
    void Setup(const TaskManager::Infos& tasks, float layoutSpacing,
               Engine::Ref<WindowController> controller);
    void SetupCallbacks(const TaskItem::PerformTask& performTaskAction,
                        const std::function<void()>& onLastTaskHidden);
    void SetButtonsInteractable(bool interactable);
    void DeInit();

    static void Describe(Engine::Fields<TaskItemsHolder>& f);
};

// Instead of tasks, when all are done: where the player is needed now.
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
    Engine::Ref<AllTasksDoneCard> AllDone;  // may be absent
    Engine::Vec2 Widths;                    // the least and the most; in between it fits its cards

    void UpdateUiState(bool isShown) override;
    void InitWindow() override;
    void DeInitWindow() override { ItemsHolder->DeInit(); }

    static void Describe(Engine::Fields<TasksWindow>& f);

private:
    void FitToCards();
    void ShowFirstCards();  // or further ones, when only they can be paid
    void ShowWhetherAllIsDone();
    void StartFlyingStarAnimation(const Engine::Ref<TaskItem>& item);

    Engine::Sequence _flyingSequence;
    Engine::Ref<ImprovementPointsUI> _stars;
};

}  // namespace Zadodir
