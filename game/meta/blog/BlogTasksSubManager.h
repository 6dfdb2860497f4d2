// Runs the blog's tasks in a scene: counts their progress, grants their rewards, and replaces them.
#pragma once

#include <map>

#include "framework/app/AsyncUpdater.h"
#include "framework/bundles/SharedAsset.h"
#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/blog/BlogTasksSpriteSetup.h"
#include "game/meta/blog/IBlogTaskViewProvider.h"

namespace Zadodir {

class BlogTaskHandlers;
class RewardItem;

class BlogTasksSubManager final : public BaseSubManager {
public:
    using Task = BlogController::Task;
    using Tasks = BlogController::Tasks;
    using SpriteSetup = std::shared_ptr<const BlogTasksSpriteSetup>;

    Tarvik::EventBus<const BlogTaskAddProgressInfo&> OnAddTaskProgress;
    Tarvik::EventBus<> OnTasksRegenerated;

    BlogTasksSubManager();
    ~BlogTasksSubManager() override;
    void Init(bool tryGenerateTasks);
    void DeInit() override;

    // ---- The tasks -----------------------------------------------------------------------------------
    const Tasks& ActiveDailyTasks() const;  // null in a free slot
    const Tasks& ActiveWeeklyTasks() const;
    bool IsAttention() const;  // true while the reward of a task can be collected
    void AddTaskProgress(BlogTaskType taskType, const BlogTaskTarget& target, int32_t progress);
    void OnBlogTaskVisible(const Task& taskItem);
    void RegenerateTasks();

    // ---- Rewards
    // If `doubleRewardByAds` is set, the advert must have been watched before. `completeTaskAction` runs when
    // the reward was granted.
    void CollectDailyTaskReward(const Task& taskItem, bool doubleRewardByAds,
                                const Engine::Callback<>& completeTaskAction);
    void CollectWeeklyTaskReward(const Task& taskItem, bool doubleRewardByAds,
                                 const Engine::Callback<>& completeTaskAction);

    // ---- Replacing tasks, and skipping the wait for the next -------------------------------------------
    bool CanTaskRefresh(const Task& taskItem) const;
    Tarvik::TimeDelta GetActiveTaskRemainingCooldown(const Task& taskItem) const;
    bool CanSkipCooldownByAds(bool isDailyTask) const;
    int32_t GetTaskCooldownSkipPrice(bool isDailyTask) const;
    // Costs hard currency if `byHard` is set. Otherwise an advert must have been watched before.
    void SkipTask(const Task& taskItem, bool isCooldownSkip, bool byHard, bool isDailyTask);
    void SkipDailyTaskCooldown(const Task& taskItem, bool byHard) { SkipTask(taskItem, true, byHard, true); }
    void SkipWeeklyTaskCooldown(const Task& taskItem, bool byHard) {
        SkipTask(taskItem, true, byHard, false);
    }
    void RefreshDailyTask(const Task& taskItem, bool byHard) { SkipTask(taskItem, false, byHard, true); }
    void RefreshWeeklyTask(const Task& taskItem, bool byHard) { SkipTask(taskItem, false, byHard, false); }

    // ---- The restaurants of tasks --------------------------------------------------------------------
    static std::string Restaurant();
    bool IsOtherRestaurant(const BlogTaskTarget& blogTaskTarget) const;
    bool CanLoadEpisodeForTaskTarget(const BlogTaskTarget& blogTaskTarget) const;
    bool CanGoToOtherRestaurant(const BlogTaskTarget& blogTaskTarget) const;
    bool TryLoadEpisodeForTaskTarget(const BlogTaskTarget& blogTaskTarget);

    // ---- Pictures ------------------------------------------------------------------------------------
    void ApplyView(BlogTaskItemView& view, BlogTaskType taskType);
    Engine::Promise<SpriteSetup> GetOrLoadSpriteSetup();  // resolves with null if it can't be loaded
    void PrepareDishSprites();
    void RemoveOldDishSprites();

    // ---- For the debug panel -------------------------------------------------------------------------
    void Cheat_RegenerateAllTasks();
    void Cheat_ResetTasksProgress();

private:
    static BlogController& Saved();
    void OnAvailabilityChanged(bool isAvailable);
    void CheckActiveTasksCooldown();
    // Frees the task's slot if its cooldown or the event that it asks for is over, and returns true if so.
    bool CheckTaskCooldown(const Task& taskItem, bool isDailyTask);
    void CollectTaskReward(const Task& taskItem, bool doubleRewardByAds, bool isDailyTask,
                           const Engine::Callback<>& completeTaskAction);
    void Grant(const std::shared_ptr<RewardItem>& reward, const Task& taskItem, bool isDoubled,
               bool isDailyTask, const Engine::Callback<>& completeTaskAction);
    void Replace(const Task& taskItem, bool isCooldownSkip, int32_t price, bool isDailyTask);
    bool TrySpendHardCurrency(int32_t price);

    std::unique_ptr<IBlogTaskViewProvider> _defaultViewProvider;
    std::map<BlogTaskType, std::unique_ptr<IBlogTaskViewProvider>> _customViewProviders;
    std::unique_ptr<BlogTaskHandlers> _blogTaskHandlers;
    Tarvik::IntervalAsyncUpdater _cooldownChecker;
    Tarvik::SharedAsset<BlogTasksSpriteSetup> _spriteSetupBundle{"blog", "BlogTasksSpriteSetup"};
    SpriteSetup _blogTasksSpriteSetup;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
