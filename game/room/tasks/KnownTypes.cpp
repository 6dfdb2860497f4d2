// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/room/BranchingReminder.h"
#include "game/room/tasks/ImprovementPointsUI.h"
#include "game/room/tasks/ProgressUI.h"
#include "game/room/tasks/TaskAdItem.h"
#include "game/room/tasks/TaskCompleteActionsManager.h"
#include "game/room/tasks/TaskRewardWindow.h"
#include "game/room/tasks/TasksButton.h"
#include "game/room/tasks/TasksWindow.h"

namespace Zadodir {

void RegisterRoomTasksTypes() {
    ADD_TYPES(BranchingReminder, DialogIconsView, ImprovementPointsUI, NewTaskCard, ProgressUI,
              RoomCompleteController, TaskAdItem, TaskItem, TaskItemsHolder, AllTasksDoneCard, TaskRewardView,
              TaskRewardWindow, TaskRewardsView, TaskWindowButton, TasksButton, TasksIconsHolder,
              TasksWindow);
}

}  // namespace Zadodir
