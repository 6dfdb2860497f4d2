// The blog: experience takes the player through its levels to rewards, and there are daily and weekly tasks.
#pragma once

#include "game/core/state/BaseManager.h"

namespace Zadodir {

class BlogController;
class BlogProgressSubManager;
class BlogTasksSubManager;

class BlogManager final : public SceneManager<BlogManager> {
public:
    BlogManager();
    void Init(bool tryGenerateTasks);

    Engine::Ref<BlogProgressSubManager> ProgressManager() const;
    Engine::Ref<BlogTasksSubManager> TasksManager() const;
    static Zadodir::BlogController& BlogController();

    bool IsAvailable() const;
    int32_t CompletedDailyTasks() const;
    int32_t CompletedWeeklyTasks() const;
    static void ShowBlogWindow();
};

}  // namespace Zadodir
