// The buttons that open the tasks window, and the card that announces a new task.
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
    Engine::Ref<Engine::Object> TargetPoint;  // where the card of a new task flies to
    // A shine around the button, shown when all normal levels are won and the stars suffice for a task; may
    // be absent.
    Engine::Ref<Engine::Object> Shine;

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

// An object of the room that opens the tasks window when it is tapped.
class TaskWindowButton final : public BaseRoomComponent {
public:
    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override {}

    static void Describe(Engine::Fields<TaskWindowButton>&) {}
};

class NewTaskCard final : public BaseUI {
public:
    Engine::Ref<ImageWrapper> Icon;
    // Replaces `Icon` to announce the gift for an advert; may be absent.
    Engine::Ref<Engine::Object> TaskAdIcon;
    std::shared_ptr<const TasksIconsHolder> TasksIcons;
    SoundId AppearSound{"Card_Turn"};

    void Init() override;
    void Show(bool force) override;
    void Hide(bool force) override;

    static void Describe(Engine::Fields<NewTaskCard>& f);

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
    Engine::OwnedSequence _flight;
};

}  // namespace Zadodir
