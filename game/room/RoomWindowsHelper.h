// Opens the windows of a room, also those that offer themselves.
#pragma once

#include "game/core/state/GameState.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/meta/daily/DailyRewardWindow.h"
#include "game/meta/episodes/EndOfContentWindow.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/room/dialogs/DialogWindow.h"
#include "game/room/ending/EndEpisodeWindow.h"
#include "game/room/improvements/ImprovementWindow.h"
#include "game/room/tasks/TaskCompleteActionsManager.h"
#include "game/room/tasks/TaskRewardWindow.h"
#include "game/room/tasks/TasksWindow.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

class RoomWindowsHelper final : public CommonWindowsHelper {
public:
    void TryShowStartLevelWindow() override {
        ShowOrEnqueueSingleWindow<StartLevelWindow>([](StartLevelWindow& window) {
            window.SetupFromRoom();
            window.Controller()->Show();
        });
    }

    // `action` runs once the window is there.
    void TryShowTasksWindow(const std::function<void()>& action) {
        ShowOrEnqueueSingleWindow<TasksWindow>([=](TasksWindow& window) {
            window.Init();
            if (action) action();
        });
    }
    void TryShowEndEpisodeWindow(RoomCompleteController& controller) {
        const Engine::Ref<RoomCompleteController> room = &controller;
        ShowOrEnqueueSingleWindow<EndEpisodeWindow>([room](EndEpisodeWindow& window) {
            window.Init();
            window.Setup(*room);
        });
    }
    // In the window that is open, if it is one for dialogs.
    void TryShowDialogWindow(const DialogWindow::Info& dialog, const DialogWindow::OnFinish& onFinish) {
        const Engine::Ref<WindowController> top = WindowManager::Current().CurrentWindow();
        if (const Engine::Ref<DialogWindow> open = top ? top->Get<DialogWindow>() : nullptr)
            return open->SetupDialog(dialog, onFinish, false);
        ShowOrEnqueueSingleWindow<DialogWindow>([=](DialogWindow& window) {
            window.Init();
            window.Setup(dialog, onFinish);
        });
    }
    // Where the player chooses a look; a task is done with it.
    void TryShowImprovementWindow(const std::shared_ptr<const TaskInfo>& task) {
        ShowOrEnqueueSingleWindow<ImprovementWindow>([=](ImprovementWindow& window) {
            window.Init();
            window.Setup(task);
        });
    }
    bool TryShowImprovementWindow(const std::string& improvement) {
        if (WindowManager::Current().HasActiveWindow<ImprovementWindow>()) return false;
        ShowOrEnqueueSingleWindow<ImprovementWindow>([=](ImprovementWindow& window) {
            window.Init();
            window.Setup(improvement);
        });
        return true;
    }
    // When no other window is open. What is due was granted before, and may have been seen by then in another one.
    void TryShowTaskRewardWindow(const std::string& localeId, const std::function<void()>& onHidden) {
        const Engine::Ref<RoomWindowsHelper> self = this;
        WindowManager::Current().EnqueueCallback([=] {
            if (!self) return;  // the player has left; the next window with rewards shows it
            if (GameState::Instance().RewardsController().HasUncollectedRewards(false))
                self->ShowTaskRewardWindow(localeId, onHidden);
            else if (onHidden)
                onHidden();
        });
    }
    // With `afterReward` as it is when the gift of the month has been opened.
    void TryShowDailyRewardWindow(bool afterReward) {
        ShowOrEnqueueSingleWindow<DailyRewardWindow>([=](DailyRewardWindow& window) {
            window.Init();
            window.Setup(afterReward);
            window.Controller()->Show();
        });
    }
    // Tells that the player has seen everything, for now.
    void TryShowEndOfContentWindow(const std::string& episodeName) {
        ShowOrEnqueueSingleWindow<EndOfContentWindow>([=](EndOfContentWindow& window) {
            window.Setup(episodeName);
            window.Controller()->Show();
        });
    }

    // Nobody is asked to rate the game: false.
    static bool TryShowRateDialogWindow() { return false; }

protected:
    void InitPopupProcessor() override { UseProcessor(std::make_unique<RoomPopupProcessor>()); }

private:
    void ShowTaskRewardWindow(const std::string& localeId, const std::function<void()>& onHidden) {
        ShowWindow<TaskRewardWindow>([=](TaskRewardWindow& window) {
            window.Init();
            window.Setup(localeId, GiftBoxType::Small);
            window.Controller()->Show();
            if (onHidden) window.Controller()->Hidden().Then(onHidden);
        });
    }
};

}  // namespace Zadodir
