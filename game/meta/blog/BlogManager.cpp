#include "game/meta/blog/BlogManager.h"

#include "game/core/state/GameState.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/blog/BlogTasksSubManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

BlogManager::BlogManager() {
    AddSubManager(std::make_unique<BlogProgressSubManager>());
    AddSubManager(std::make_unique<BlogTasksSubManager>());
}

void BlogManager::Init(bool tryGenerateTasks) {
    BlogController().UpdateAvailability();
    ProgressManager()->Init();
    TasksManager()->Init(tryGenerateTasks);
}

Engine::Ref<BlogProgressSubManager> BlogManager::ProgressManager() const {
    return TryGetSubManager<BlogProgressSubManager>(true);
}
Engine::Ref<BlogTasksSubManager> BlogManager::TasksManager() const {
    return TryGetSubManager<BlogTasksSubManager>(true);
}
BlogController& BlogManager::BlogController() {
    return GameState::Instance().Get<Zadodir::BlogController>();
}

bool BlogManager::IsAvailable() const {
    return BlogController().IsAvailable();
}
int32_t BlogManager::CompletedDailyTasks() const {
    return BlogController().CompletedDailiesAmount();
}
int32_t BlogManager::CompletedWeeklyTasks() const {
    return BlogController().CompletedWeekliesAmount();
}

void BlogManager::ShowBlogWindow() {
    CommonWindowsHelper::TryShowBlogWindow();
}

}  // namespace Zadodir
