// The ways to the tasks window, and the card that tells of a new one.
#pragma once

#include <deque>

#include "game/core/sound/SoundId.h"
#include "game/room/RoomStarter.h"
#include "game/room/tasks/TaskItem.h"
#include "game/ui/hud/BaseLayoutUI.h"

namespace Zadodir {

class AttentionMark;
struct UiShown;
struct Window_Appear;
struct Window_Hide;

class TasksButton final : public BaseLayoutElementUI {
public:
    Engine::Ref<AttentionMark> Attention;
    Engine::Ref<Engine::Object> TargetPoint;  // where new cards fly
    Engine::Ref<Engine::Object> Shine;  // round what is left to do when all levels are won; may be absent

    void Init() override;
    void UpdateAttention();
    void UpdateVisibility();

    static void Describe(Engine::Fields<TasksButton>& f);

private:
    void OnClick();
    void OnWindow(const Window_Appear& e);
    void OnWindowGone(const Window_Hide& e);

    Engine::Ref<ButtonWrapper> _button;
};

// Something in the room itself that does the same.
class TaskWindowButton final : public BaseRoomComponent {
public:
    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override {}

    static void Describe(Engine::Fields<TaskWindowButton>&) {}
};

class NewTaskCard final : public BaseUI {
public:
    Engine::Ref<ImageWrapper> Icon;
    Engine::Ref<Engine::Object> TaskAdIcon;  // instead, for the gift beside the tasks; may be absent
    std::shared_ptr<const TasksIconsHolder> TasksIcons;
    SoundId AppearSound{"Card_Turn"};

    void Init() override;
    void Show(bool force) override;
    void Hide(bool force) override;

    static void Describe(Engine::Fields<NewTaskCard>& f);

    void Destroyed() override;

private:
    void OnTaskCompleted();
    void OnUiShown(const UiShown& e);
    void OnWindow(const Window_Appear& e);
    void OnGiftChanged();
    bool HasNews() const;
    void Reset();
    void ShowNext();
    static Engine::Ref<TasksButton> Goal();

    std::deque<TaskManager::Info> _tasks;
    Engine::Sequence _flight;
};

}  // namespace Zadodir
