// Opens the windows of a room, also those that offer themselves.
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
    // `action` runs once the window is there.
    static void TryShowTasksWindow(const std::function<void()>& action);
    static void TryShowEndEpisodeWindow(RoomCompleteController& controller);
    // In the window that is open, if it is one for dialogs.
    static void TryShowDialogWindow(const std::shared_ptr<const DialogInfo>& dialog,
                                    const std::function<void()>& onFinish);
    // Where the player chooses a look; a task is done with it.
    static void TryShowImprovementWindow(const std::shared_ptr<const TaskInfo>& task);
    static bool TryShowImprovementWindow(const std::string& improvement);
    // When no other window is open. What is due was granted before, and may have been seen by then in another one.
    static void TryShowTaskRewardWindow(const std::string& localeId);
    // With `afterReward` as it is when the gift of the month has been opened.
    static void TryShowDailyRewardWindow(bool afterReward);
    // Tells that the player has seen everything, for now.
    static void TryShowEndOfContentWindow(const std::string& episodeName);

    // Nobody is asked to rate the game for now, but it would be the moment: there are no other windows, and the one
    // for it is here.
    static bool TryShowRateDialogWindow();

protected:
    void InitPopupProcessor() override;

private:
    template <class T>
    static void ShowOrEnqueueHere(WindowManager::Init<T> init);
};

}  // namespace Zadodir
