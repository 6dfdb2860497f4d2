/*
 * Lists the active daily and weekly tasks in reusable rows and keeps them in step with the tasks
 * manager. `ShowTasks` matches rows to tasks by position, adding rows when there are too few and
 * hiding the surplus. While open, the panel listens for progress and regenerated tasks, updates
 * the visible rows at an interval, and reports which tasks the player can see. `DeInit` must
 * follow `Init`, as it ends the subscriptions, the scroll listener and the interval.
 */
#include "game/meta/blog/windows/BlogTasksPanel.h"

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "game/core/basics/ObjectTools.h"
#include "game/meta/blog/BlogTasksSubManager.h"
#include "game/meta/blog/windows/BlogTaskItemView.h"
#include "game/meta/blog/windows/BlogWindow.h"
#include "game/ui/lists/ScrollAreaMask.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

void BlogTasksPanel::Describe(Engine::Fields<BlogTasksPanel>& f) {
    f.Value("DailyTasks", &BlogTasksPanel::DailyTasksContainer).Required();
    f.Value("WeeklyTasks", &BlogTasksPanel::WeeklyTasksContainer).Required();
    f.Value("TaskRow", &BlogTasksPanel::BlogTaskItemViewFab).Required();
    f.Value("List", &BlogTasksPanel::ScrollRect).Required();
}

static Ref<BlogTasksSubManager> Tasks() {
    return BlogTaskItemView::Tasks();
}

void BlogTasksPanel::Init(BlogWindow& blogWindow) {
    // Closes rows still shown from an earlier opening, so that each one starts again from its
    // task.
    DeInitTasksItems();
    CreateAndInitTasksItems();
    if (const Ref<BlogTasksSubManager> tasks = Tasks()) {
        _subscriptions.When(tasks->OnAddTaskProgress, this, &BlogTasksPanel::OnAddTaskProgress);
        _subscriptions.When(tasks->OnTasksRegenerated, this, &BlogTasksPanel::RefreshInvalidTasks);
    }
    // Needs the rows in place, since it looks at their states. The scroll listener is added
    // afterwards, so this first jump doesn't yet report tasks as seen.
    ScrollToReward();
    ShowEdgesOfList();
    ScrollRect->Changed.Add({this, &BlogTasksPanel::CheckTasksVisible});
    // The window may finish appearing after the panel is gone, so the callback tests a reference
    // instead of using `this`.
    Ref<BlogTasksPanel> self = this;
    const auto check = [self] {
        if (self) self->CheckTasksVisible();
    };
    blogWindow.Controller()->Shown().Then(check);
    _intervalAsyncUpdater.Start();
}

void BlogTasksPanel::DeInit() {
    DeInitTasksItems();
    _subscriptions.End();
    // Names the same object and method as the `Add` in `Init`, which is how the listener is found.
    ScrollRect->Changed.Remove({this, &BlogTasksPanel::CheckTasksVisible});
    _intervalAsyncUpdater.Stop();
}

// ---- Rows --------------------------------------------------------------------------------------------

void BlogTasksPanel::ForAllRows(const std::function<void(BlogTaskItemView&)>& act) {
    // Goes through a copy of the rows, because an action may lead back to `ShowTasks`, which can
    // grow the original vector. Daily rows come before weekly ones, and `ScrollToReward` relies on
    // this order for its first match.
    for (const List* list : {&_daily, &_weekly})
        for (const Ref<BlogTaskItemView>& row : std::vector(list->Rows))
            if (row && row->IsActive()) act(*row);
}

void BlogTasksPanel::DeInitTasksItems() {
    ForAllRows([](BlogTaskItemView& row) { row.DeInit(); });
}

void BlogTasksPanel::CreateAndInitTasksItems() {
    // The containers must be set before `ShowTasks`, which creates rows inside them and switches
    // them on or off.
    _daily.Container = DailyTasksContainer;
    _weekly.Container = WeeklyTasksContainer;
    // The template itself must not appear as a row.
    BlogTaskItemViewFab->Owner().SetActive(false);
    ShowTasks(true, true);
    ShowTasks(false, true);
}

void BlogTasksPanel::RefreshInvalidTasks() {
    // Passing false leaves rows alone whose task is unchanged, so a running animation or an open
    // skip choice in them isn't disturbed.
    ShowTasks(true, false);
    ShowTasks(false, false);
    ShowEdgesOfList();
}

void BlogTasksPanel::ScrollToReward() {
    ScrollRect->SetVerticalPosition(1);
    Ref<Engine::Object> earned;
    ForAllRows([&](BlogTaskItemView& row) {
        if (!earned && row.State == BlogTaskItemView::ItemState::GetReward) earned = &row.Owner();
    });
    if (!earned) return;
    // New or newly shown rows have no valid positions until the layout is rebuilt, and the
    // rectangle below would be wrong.
    Engine::Layouts::Current().Rebuild(*ScrollRect->Content());
    ScrollRect->ScrollTo(earned->LocalRect(), *earned);
}

void BlogTasksPanel::ShowEdgesOfList() {
    if (const Ref<ScrollAreaMask> edges = Get<ScrollAreaMask>()) edges->Init();
}

// For example, with three rows and two tasks the third row is hidden but kept for later. With no
// tasks, or no manager, each row and the container itself are hidden.
void BlogTasksPanel::ShowTasks(bool isDailyTask, bool isOpening) {
    const Ref<BlogTasksSubManager> manager = Tasks();
    List& list = ListOf(isDailyTask);
    const BlogController::Tasks tasks = !manager      ? BlogController::Tasks()
                                        : isDailyTask ? manager->ActiveDailyTasks()
                                                      : manager->ActiveWeeklyTasks();
    while (list.Rows.size() < tasks.size()) list.Rows.push_back(CreateTaskItemView(isDailyTask));
    bool hasAny = false;
    for (size_t i = 0; i < list.Rows.size(); ++i) {
        BlogTaskItemView& row = *list.Rows[i];
        const BlogTaskItemView::Task task = i < tasks.size() ? tasks[i] : nullptr;
        const bool wasSeen = row.IsActive();
        hasAny = hasAny || task;
        if (!task) {
            // A row that is already hidden isn't closed a second time.
            if (wasSeen) row.DeInit();
        } else if (isOpening || !wasSeen || row.TaskItem != task) {
            // The order is fixed: `Init` shows the task stored here and compares it with the one
            // before.
            row.SetupTaskItem(task);
            row.Init(true);
        }
    }
    list.Container->SetActive(hasAny);
}

Ref<BlogTaskItemView> BlogTasksPanel::CreateTaskItemView(bool isDailyTask) {
    // The manager is looked up when the action runs, not when the row is created, so the row holds
    // no reference to it. `SkipTask` takes the reverse of `byAds`: a skip by advert passes false.
    const auto skip = [isDailyTask](const BlogTaskItemView::Task& task, bool isCooldownSkip, bool byAds) {
        if (const auto tasks = Tasks()) tasks->SkipTask(task, isCooldownSkip, !byAds, isDailyTask);
    };
    const auto collect = [isDailyTask](const BlogTaskItemView::Task& task, bool doubleRewardByAds,
                                       const Engine::Callback<>& onComplete) {
        const auto tasks = Tasks();
        if (!tasks) return;
        isDailyTask ? tasks->CollectDailyTaskReward(task, doubleRewardByAds, onComplete)
                    : tasks->CollectWeeklyTaskReward(task, doubleRewardByAds, onComplete);
    };
    BlogTaskItemView& row = CreateInstance(*BlogTaskItemViewFab, ListOf(isDailyTask).Container);
    // Stores the callbacks and connects the buttons before the row gets its first task.
    row.Setup(isDailyTask, skip, collect);
    return &row;
}

// ---- Events ------------------------------------------------------------------------------------------

void BlogTasksPanel::OnAddTaskProgress(const BlogTaskAddProgressInfo& taskInfo) {
    ForAllRows([&](BlogTaskItemView& row) {
        // Progress for `AnyTarget` touches each visible row of that task type, while other
        // progress needs the same target. A daily and a weekly row can both match.
        const bool isAbout =
            row.TaskItem && row.TaskItem->TaskType == taskInfo.TaskType &&
            (row.TaskItem->Target == taskInfo.Target || taskInfo.Target == BlogTaskTarget::AnyTarget());
        if (isAbout) row.Init(true);
    });
}

void BlogTasksPanel::OnIntervalUpdate() {
    ForAllRows([](BlogTaskItemView& row) {
        // `OnUpdate` reads the task without testing it.
        if (row.TaskItem) row.OnUpdate();
    });
    CheckTasksVisible();  // tasks may also be completed while the panel is open
}

// A row counts as seen if the middle of its lower edge is visible.
void BlogTasksPanel::CheckTasksVisible() {
    const Ref<BlogTasksSubManager> tasks = Tasks();
    if (!tasks || !Owner().IsActive()) return;
    ForAllRows([&](BlogTaskItemView& row) {
        const Engine::Rect all = row.Owner().LocalRect();
        // A row with its upper half scrolled out of view counts as seen, but one with its lower
        // half cut off doesn't. A visible task is reported again at each check, not just the first
        // time.
        const bool isSeen = ScrollRect->VisiblePart(row.Owner()).Contains({all.Center().X, all.Bottom()});
        if (isSeen && row.TaskItem) tasks->OnBlogTaskVisible(row.TaskItem);
    });
}

}  // namespace Zadodir
