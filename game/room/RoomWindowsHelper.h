// Opens the windows of a room, including those that open by themselves.
#pragma once

#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

class RoomCompleteController;
struct DialogInfo;
struct TaskInfo;

class RoomWindowsHelper final : public CommonWindowsHelper {
public:
    static Engine::Ref<RoomWindowsHelper> Instance() { return FindManager<RoomWindowsHelper>(); }

    void TryShowStartLevelWindow() override;
    static void TryShowTasksWindow(const std::function<void()>& action);
    static void TryShowEndEpisodeWindow(RoomCompleteController& controller);
    // Continues in the current window if that is a `DialogWindow`.
    static void TryShowDialogWindow(const std::shared_ptr<const DialogInfo>& dialog,
                                    const std::function<void()>& onFinish);
    // Opens the window in which the player chooses the look of an item. With a `task`, the choice completes
    // the task.
    static void TryShowImprovementWindow(const std::shared_ptr<const TaskInfo>& task);
    static bool TryShowImprovementWindow(const std::string& improvement);
    // Opens when no other window is open, if rewards are still due then.
    static void TryShowTaskRewardWindow(const std::string& localeId);
    // `afterReward` shows the window as it is after a monthly reward was opened.
    static void TryShowDailyRewardWindow(bool afterReward);
    static void TryShowEndOfContentWindow(const std::string& episodeName);

    // Only tells whether the rating window could open now.
    static bool TryShowRateDialogWindow();

protected:
    void InitPopupProcessor() override;

private:
    template <class T>
    static void ShowOrEnqueueHere(WindowManager::Init<T> init);
};

}  // namespace Zadodir
