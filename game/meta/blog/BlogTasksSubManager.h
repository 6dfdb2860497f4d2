// The blog's tasks in a scene: they get on with what the player does, pay, make room for new ones, and can be replaced.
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
    Tarvik::EventBus<> OnTasksRegenerated;  // free slots were filled, as far as there is something to do

    BlogTasksSubManager();
    ~BlogTasksSubManager() override;
    void Init(bool tryGenerateTasks);
    void DeInit() override;

    // ---- Which there are -----------------------------------------------------------------------------
    const Tasks& ActiveDailyTasks() const;  // none in a free slot
    const Tasks& ActiveWeeklyTasks() const;
    bool IsAttention() const;  // one is done, and the player has not seen it
    void AddTaskProgress(BlogTaskType taskType, const BlogTaskTarget& target, int32_t progress);
    void OnBlogTaskVisible(const Task& taskItem);
    void RegenerateTasks();

    // ---- Their rewards. An advert was watched before; the action follows when all is granted. ---------
    void CollectDailyTaskReward(const Task& taskItem, bool doubleRewardByAds,
                                const Engine::Callback<>& completeTaskAction);
    void CollectWeeklyTaskReward(const Task& taskItem, bool doubleRewardByAds,
                                 const Engine::Callback<>& completeTaskAction);

    // ---- Another one in its place, or the next one now -------------------------------------------------
    bool CanTaskRefresh(const Task& taskItem) const;
    Tarvik::TimeDelta GetActiveTaskRemainingCooldown(const Task& taskItem) const;
    bool CanSkipCooldownByAds(bool isDailyTask) const;
    int32_t GetTaskCooldownSkipPrice(bool isDailyTask) const;
    // For hard currency, or after an advert.
    void SkipTask(const Task& taskItem, bool isCooldownSkip, bool byHard, bool isDailyTask);
    void SkipDailyTaskCooldown(const Task& taskItem, bool byHard) { SkipTask(taskItem, true, byHard, true); }
    void SkipWeeklyTaskCooldown(const Task& taskItem, bool byHard) {
        SkipTask(taskItem, true, byHard, false);
    }
    void RefreshDailyTask(const Task& taskItem, bool byHard) { SkipTask(taskItem, false, byHard, true); }
    void RefreshWeeklyTask(const Task& taskItem, bool byHard) { SkipTask(taskItem, false, byHard, false); }

    // ---- Where they are to be done -------------------------------------------------------------------
    static std::string Restaurant();  // of the present scene
    bool IsOtherRestaurant(const BlogTaskTarget& blogTaskTarget) const;
    bool CanLoadEpisodeForTaskTarget(const BlogTaskTarget& blogTaskTarget) const;
    bool CanGoToOtherRestaurant(const BlogTaskTarget& blogTaskTarget) const;
    bool TryLoadEpisodeForTaskTarget(const BlogTaskTarget& blogTaskTarget);

    // ---- How they look -------------------------------------------------------------------------------
    void ApplyView(BlogTaskItemView& view, BlogTaskType taskType);
    Engine::Promise<SpriteSetup> GetOrLoadSpriteSetup();  // none where it can't be had
    void PrepareDishSprites();
    void RemoveOldDishSprites();

    // ---- For the debug panel -------------------------------------------------------------------------
    void Cheat_RegenerateAllTasks();
    void Cheat_ResetTasksProgress();

private:
    static BlogController& Saved();
    void OnAvailabilityChanged(bool isAvailable);
    void CheckActiveTasksCooldown();
    bool CheckTaskCooldown(const Task& taskItem, bool isDailyTask);  // true: its slot is free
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
