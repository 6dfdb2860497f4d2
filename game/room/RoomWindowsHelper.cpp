#include "game/room/RoomWindowsHelper.h"

#include "game/core/state/GameState.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/meta/account/RateDialog.h"
#include "game/meta/daily/DailyRewardWindow.h"
#include "game/meta/episodes/EndOfContentWindow.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/room/RoomPopupProcessor.h"
#include "game/room/dialogs/DialogWindow.h"
#include "game/room/ending/EndEpisodeWindow.h"
#include "game/room/improvements/ImprovementWindow.h"
#include "game/room/tasks/TaskCompleteActionsManager.h"
#include "game/room/tasks/TaskRewardWindow.h"
#include "game/room/tasks/TasksWindow.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

// `init` isn't called if the player has left the room meanwhile.
template <class T>
void RoomWindowsHelper::ShowOrEnqueueHere(WindowManager::Init<T> init) {
    const auto room = RoomWindowsHelper::Instance();
    if (!room) return;
    ShowOrEnqueueSingleWindow<T>([room, init](T& window) {
        if (room) init(window);
    });
}

void RoomWindowsHelper::TryShowStartLevelWindow() {
    ShowOrEnqueueHere<StartLevelWindow>([](StartLevelWindow& window) {
        window.SetupFromRoom();
        window.Controller()->Show();
    });
}

bool RoomWindowsHelper::TryShowRateDialogWindow() {
    return !HasAnyWindows() && IsWindowDownloaded<RateWindow>();
}

void RoomWindowsHelper::TryShowTasksWindow(const std::function<void()>& action) {
    ShowOrEnqueueHere<TasksWindow>([=](TasksWindow& window) {
        window.Init();
        if (action) action();
    });
}

void RoomWindowsHelper::TryShowEndEpisodeWindow(RoomCompleteController& controller) {
    const Engine::Ref<RoomCompleteController> room = &controller;
    ShowOrEnqueueHere<EndEpisodeWindow>([room](EndEpisodeWindow& window) {
        window.Init();
        window.Setup(*room);
    });
}

void RoomWindowsHelper::TryShowDialogWindow(const std::shared_ptr<const DialogInfo>& dialog,
                                            const std::function<void()>& onFinish) {
    const Engine::Ref<WindowController> top = WindowManager::Current().CurrentWindow();
    if (const Engine::Ref<DialogWindow> open = top ? top->Get<DialogWindow>() : nullptr)
        return open->SetupDialog(dialog, onFinish, false);
    ShowOrEnqueueHere<DialogWindow>([=](DialogWindow& window) {
        window.Init();
        window.Setup(dialog, onFinish);
    });
}

void RoomWindowsHelper::TryShowImprovementWindow(const std::shared_ptr<const TaskInfo>& task) {
    ShowOrEnqueueHere<ImprovementWindow>([=](ImprovementWindow& window) {
        window.Init();
        window.Setup(task);
    });
}

bool RoomWindowsHelper::TryShowImprovementWindow(const std::string& improvement) {
    if (WindowManager::Current().HasActiveWindow<ImprovementWindow>()) return false;
    ShowOrEnqueueHere<ImprovementWindow>([=](ImprovementWindow& window) {
        window.Init();
        window.Setup(improvement);
    });
    return true;
}

void RoomWindowsHelper::TryShowTaskRewardWindow(const std::string& localeId) {
    const auto room = RoomWindowsHelper::Instance();
    WindowManager::Current().EnqueueCallback([=] {
        // If the player has left the room, the rewards stay due.
        if (!room || !GameState::Instance().Get<RewardsController>().HasUncollectedRewards(false)) return;
        ShowWindow<TaskRewardWindow>([=](TaskRewardWindow& window) {
            window.Init();
            window.Setup(localeId, GiftBoxType::Small);
            window.Controller()->Show();
        });
    });
}

void RoomWindowsHelper::TryShowDailyRewardWindow(bool afterReward) {
    ShowOrEnqueueHere<DailyRewardWindow>([=](DailyRewardWindow& window) {
        window.Init();
        window.Setup(afterReward);
        window.Controller()->Show();
    });
}

void RoomWindowsHelper::TryShowEndOfContentWindow(const std::string& episodeName) {
    ShowOrEnqueueHere<EndOfContentWindow>([=](EndOfContentWindow& window) {
        window.Setup(episodeName);
        window.Controller()->Show();
    });
}

void RoomWindowsHelper::InitPopupProcessor() {
    UseProcessor(std::make_unique<RoomPopupProcessor>());
}

}  // namespace Zadodir
