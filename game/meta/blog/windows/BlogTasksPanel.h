// The daily and the weekly tasks in the blog's window, each in a row.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/GameComponent.h"
#include "game/meta/blog/BlogController.h"

namespace Engine {
class ScrollView;
}

namespace Zadodir {

class BlogTaskItemView;
class BlogWindow;

class BlogTasksPanel final : public GameComponent {
public:
    Engine::Ref<Engine::Object> DailyTasksContainer, WeeklyTasksContainer;
    Engine::Ref<BlogTaskItemView> BlogTaskItemViewFab;  // the template of a row
    Engine::Ref<Engine::ScrollView> ScrollRect;

    void Init(BlogWindow& blogWindow);
    void DeInit();

    static void Describe(Engine::Fields<BlogTasksPanel>& f);

private:
    // Each row belongs to a slot for a task, and is hidden while the slot is free.
    struct List {
        Engine::Ref<Engine::Object> Container;
        std::vector<Engine::Ref<BlogTaskItemView>> Rows;
    };

    List& ListOf(bool isDailyTask) { return isDailyTask ? _daily : _weekly; }
    void ForAllRows(const std::function<void(BlogTaskItemView&)>& act);  // skips hidden rows
    void CreateAndInitTasksItems();
    void DeInitTasksItems();
    void ShowTasks(bool isDailyTask, bool isOpening);
    void ScrollToReward();  // to the first task whose reward can be collected, or else to the top
    void ShowEdgesOfList();
    Engine::Ref<BlogTaskItemView> CreateTaskItemView(bool isDailyTask);
    void CheckTasksVisible();
    void OnAddTaskProgress(const BlogTaskAddProgressInfo& taskInfo);
    void RefreshInvalidTasks();
    void OnIntervalUpdate();

    List _daily, _weekly;
    Tarvik::IntervalAsyncUpdater _intervalAsyncUpdater{{this, &BlogTasksPanel::OnIntervalUpdate}, 1};
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
