#include "game/meta/blog/BlogTasksSubManager.h"

#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/bundles/BundleController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/blog/BlogTaskHandlers.h"
#include "game/meta/blog/BlogTaskTargets.h"
#include "game/meta/blog/BlogTasksGenerator.h"
#include "game/meta/blog/DishSpriteCreator.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Engine::Promise;
using Tarvik::Contains;
using Tarvik::EventManager;
using Tarvik::Log;
using Tarvik::TimeDelta;
using Task = BlogTasksSubManager::Task;
using Tasks = BlogTasksSubManager::Tasks;
using SpriteSetup = BlogTasksSubManager::SpriteSetup;

static const char* KindOf(bool isDailyTask) {
    return isDailyTask ? "daily" : "weekly";
}

BlogController& BlogTasksSubManager::Saved() {
    return GameState::Instance().Get<BlogController>();
}

BlogTasksSubManager::BlogTasksSubManager()
    : _defaultViewProvider(MakeBlogTaskViewProvider(BlogTaskType::Unknown)),
      _blogTaskHandlers(std::make_unique<BlogTaskHandlers>(*this)),
      _cooldownChecker({this, &BlogTasksSubManager::CheckActiveTasksCooldown}, 1) {
    using enum BlogTaskType;
    for (const BlogTaskType type :
         {ServeCustomersInEpisode, ServeConcreteCustomerInEpisode, ServeConcreteDish, PlayEvent})
        _customViewProviders[type] = MakeBlogTaskViewProvider(type);
    if (GameState::Instance().Get<BundleController>().HasBundle("blog")) GetOrLoadSpriteSetup();
}
BlogTasksSubManager::~BlogTasksSubManager() = default;

void BlogTasksSubManager::Init(bool tryGenerateTasks) {
    if (tryGenerateTasks) BlogTasksGenerator().Generate();
    _blogTaskHandlers->Init();
    PrepareDishSprites();
    OnAvailabilityChanged(Saved().IsAvailable());
    _subscriptions.When(Saved().OnAvailabilityChanged, this, &BlogTasksSubManager::OnAvailabilityChanged);
}

void BlogTasksSubManager::DeInit() {
    if (!GameState::HasInstance()) return;  // the game is being closed
    RemoveOldDishSprites();
}

void BlogTasksSubManager::OnAvailabilityChanged(bool isAvailable) {
    if (!isAvailable)
        _cooldownChecker.Stop();
    else if (!_cooldownChecker.IsActive())
        _cooldownChecker.Start();
}

// ---- Tasks -------------------------------------------------------------------------------------------

const Tasks& BlogTasksSubManager::ActiveDailyTasks() const {
    return Saved().ActiveDailyTasks();
}
const Tasks& BlogTasksSubManager::ActiveWeeklyTasks() const {
    return Saved().ActiveWeeklyTasks();
}

bool BlogTasksSubManager::IsAttention() const {
    const auto waits = [](const Task& task) { return task && task->IsRewardDue(); };
    return std::ranges::any_of(ActiveDailyTasks(), waits) || std::ranges::any_of(ActiveWeeklyTasks(), waits);
}

void BlogTasksSubManager::AddTaskProgress(BlogTaskType taskType, const BlogTaskTarget& target,
                                          int32_t progress) {
    if (Saved().TryAddTaskProgress(taskType, target, progress)) OnAddTaskProgress.Fire({taskType, target});
}

void BlogTasksSubManager::OnBlogTaskVisible(const Task& taskItem) {
    if (taskItem) Saved().OnBlogTaskVisible(*taskItem);
}

void BlogTasksSubManager::RegenerateTasks() {
    BlogTasksGenerator().Generate();
    OnTasksRegenerated.Fire();
}

// Frees at most one slot whose cooldown is over, then tries to fill the free slots.
void BlogTasksSubManager::CheckActiveTasksCooldown() {
    bool isAnyFree = false;
    for (const bool isDailyTask : {true, false})
        for (const Task& task : Tasks(isDailyTask ? ActiveDailyTasks() : ActiveWeeklyTasks())) {
            if (task && CheckTaskCooldown(task, isDailyTask)) return RegenerateTasks();
            isAnyFree = isAnyFree || !task;
        }
    if (isAnyFree) RegenerateTasks();
}

bool BlogTasksSubManager::CheckTaskCooldown(const Task& taskItem, bool isDailyTask) {
    const auto complete =
        isDailyTask ? &BlogController::CompleteDailyTask : &BlogController::CompleteWeeklyTask;
    if (!taskItem->CooldownStarted) {
        const bool isLost = taskItem->TaskType == BlogTaskType::PlayEvent &&
                            taskItem->Progress < taskItem->MaxProgress &&
                            IsBlogTaskEventOver(taskItem->Target);
        if (!isLost) return false;
        taskItem->IsSkipped = true;
        (Saved().*complete)(taskItem, BlogTaskCooldownSkipReason::TaskRefreshed, 0);
        return true;
    }
    const TimeDelta remaining = GetActiveTaskRemainingCooldown(taskItem);
    if (!remaining.IsZero()) {
        EventManager::Fire(BlogTask_CooldownTick{taskItem, remaining});
        return false;
    }
    (Saved().*complete)(taskItem, BlogTaskCooldownSkipReason::NotSkipped, 0);
    return true;
}

// ---- Rewards -----------------------------------------------------------------------------------------

void BlogTasksSubManager::CollectDailyTaskReward(const Task& taskItem, bool doubleRewardByAds,
                                                 const Engine::Callback<>& completeTaskAction) {
    CollectTaskReward(taskItem, doubleRewardByAds, true, completeTaskAction);
}
void BlogTasksSubManager::CollectWeeklyTaskReward(const Task& taskItem, bool doubleRewardByAds,
                                                  const Engine::Callback<>& completeTaskAction) {
    CollectTaskReward(taskItem, doubleRewardByAds, false, completeTaskAction);
}

void BlogTasksSubManager::CollectTaskReward(const Task& taskItem, bool doubleRewardByAds, bool isDailyTask,
                                            const Engine::Callback<>& completeTaskAction) {
    if (!taskItem) return;
    const auto reward = RewardsController::ConvertRewardInfoToRewardItem(taskItem->RewardItemInfo);
    if (!doubleRewardByAds) return Grant(reward, taskItem, false, isDailyTask, completeTaskAction);
    if (reward) reward->OverrideValue(reward->Value() * 2);
    const auto adverts = AdvertisementManager::Instance();
    if (!adverts) return;
    const auto grant = [=, this](bool isWatched) {
        if (isWatched) Grant(reward, taskItem, true, isDailyTask, completeTaskAction);
    };
    adverts->TryShowAd(AdPlacementType::BlogTaskGetX2Reward, {this, grant});
}

void BlogTasksSubManager::Grant(const std::shared_ptr<RewardItem>& reward, const Task& taskItem,
                                bool isDoubled, bool isDailyTask,
                                const Engine::Callback<>& completeTaskAction) {
    // Keeps the reward from being granted twice.
    if (taskItem->CooldownStarted) return;
    {
        const UnsaveGroup together;
        if (reward) GameState::Instance().Get<RewardsController>().ReceiveRewards({reward});
        taskItem->IsSkipped = false;
        if (isDailyTask)
            Saved().StartDailyTaskCooldown(taskItem);
        else
            Saved().StartWeeklyTaskCooldown(taskItem);
    }
    CommonWindowsHelper::TryShowCommonRewardWindow();
    completeTaskAction();
    AnalyticsEvent event{"blog_task_complete",
                         {{"kind", KindOf(isDailyTask)},
                          {"type", Engine::EnumName(taskItem->TaskType)},
                          {"pool_number", taskItem->PoolIndex},
                          {"ad_watched", isDoubled}},
                         {}};
    if (reward) event.Rewards.push_back(reward->ItemInfo());
    EventManager::Fire(event);
}

// ---- Replacing tasks, and skipping the wait for the next ---------------------------------------------

bool BlogTasksSubManager::CanTaskRefresh(const Task& taskItem) const {
    const TimeController& time = GameState::Instance().Get<TimeController>();
    if (!taskItem || !time.IsAvailable()) return false;
    if (!taskItem->RefreshByAds && taskItem->RefreshPrice <= 0) return false;
    return time.InterpolatedTime() >= taskItem->TimeOfCreation + taskItem->RefreshTime.Span;
}
TimeDelta BlogTasksSubManager::GetActiveTaskRemainingCooldown(const Task& taskItem) const {
    return taskItem ? Saved().GetActiveTaskRemainingTime(*taskItem) : TimeDelta();
}
bool BlogTasksSubManager::CanSkipCooldownByAds(bool isDailyTask) const {
    return Saved().CanSkipCooldownByAds(isDailyTask);
}
int32_t BlogTasksSubManager::GetTaskCooldownSkipPrice(bool isDailyTask) const {
    return Saved().GetTaskCooldownSkipPrice(isDailyTask);
}

void BlogTasksSubManager::SkipTask(const Task& taskItem, bool isCooldownSkip, bool byHard, bool isDailyTask) {
    if (!taskItem) return;
    const auto refuse = [&](const char* setting, const char* value) {
        Log::TraceErrorFormat(GameLogTag::Blog, "BlogTasksSubManager.SkipTask: {0} for task '{1}' == {2}",
                              setting, taskItem->TaskType, value);
    };
    if (byHard) {
        const int32_t price = isCooldownSkip ? GetTaskCooldownSkipPrice(isDailyTask) : taskItem->RefreshPrice;
        if (price < 1) return refuse(isCooldownSkip ? "CooldownSkipPrice" : "RefreshPrice", "0");
        return Replace(taskItem, isCooldownSkip, price, isDailyTask);
    }
    const auto adverts = AdvertisementManager::Instance();
    if (!adverts) return;
    if (!(isCooldownSkip ? CanSkipCooldownByAds(isDailyTask) : taskItem->RefreshByAds))
        return refuse(isCooldownSkip ? "SkipByAds" : "RefreshByAds", "false");
    const auto replace = [=, this](bool isWatched) {
        if (isWatched) Replace(taskItem, isCooldownSkip, 0, isDailyTask);
    };
    adverts->TryShowAd(isCooldownSkip ? AdPlacementType::BlogTaskCooldownSkip : AdPlacementType::BlogTaskSkip,
                       {this, replace});
}

// A price of 0 means that the player has watched an advert.
void BlogTasksSubManager::Replace(const Task& taskItem, bool isCooldownSkip, int32_t price,
                                  bool isDailyTask) {
    const Task leaving = taskItem;  // a copy, since `taskItem` may refer to the slot that is cleared
    if (!Contains(isDailyTask ? ActiveDailyTasks() : ActiveWeeklyTasks(), leaving)) return;
    {
        const UnsaveGroup together;
        if (price > 0 && !TrySpendHardCurrency(price)) return;
        leaving->IsSkipped = true;
        const auto complete =
            isDailyTask ? &BlogController::CompleteDailyTask : &BlogController::CompleteWeeklyTask;
        (Saved().*complete)(leaving, BlogTaskCooldownSkipReason::TaskRefreshed, 0);
    }
    RegenerateTasks();
    EventManager::Fire(AnalyticsEvent{isCooldownSkip ? "blog_task_cooldown_skip" : "blog_task_skip",
                                      {{"kind", KindOf(isDailyTask)},
                                       {"type", Engine::EnumName(leaving->TaskType)},
                                       {"pool_number", leaving->PoolIndex},
                                       {"ad_watched", price == 0},
                                       {"price", price}},
                                      {}});
}

bool BlogTasksSubManager::TrySpendHardCurrency(int32_t price) {
    const auto wallet = CurrencyManager::Instance();
    if (!wallet) return false;
    int32_t missing = 0;
    if (wallet->TrySpendCurrency(CurrencyType::Hard, price, missing, "blog")) return true;
    wallet->ShowCurrencyStoreWindow(CurrencyType::Hard, missing);
    return false;
}

// ---- The restaurants of tasks ------------------------------------------------------------------------

static constexpr const char* StrikeEvent = "event_strike";

std::string BlogTasksSubManager::Restaurant() {
    return GameState::Instance().Get<SceneController>().GetCurrentScene().GetRestaurantName();
}
bool BlogTasksSubManager::IsOtherRestaurant(const BlogTaskTarget& blogTaskTarget) const {
    return !blogTaskTarget.IsEpisodeEmpty() && blogTaskTarget.Episode != Restaurant();
}
bool BlogTasksSubManager::CanLoadEpisodeForTaskTarget(const BlogTaskTarget& blogTaskTarget) const {
    if (!blogTaskTarget.IsValid() || !IsOtherRestaurant(blogTaskTarget)) return false;
    if (blogTaskTarget.Episode != StrikeEvent) return true;
    const auto strike = StrikeEventManager::Instance();
    return strike && strike->CanOpenEventScene();
}
bool BlogTasksSubManager::CanGoToOtherRestaurant(const BlogTaskTarget& blogTaskTarget) const {
    return CanLoadEpisodeForTaskTarget(blogTaskTarget);
}
bool BlogTasksSubManager::TryLoadEpisodeForTaskTarget(const BlogTaskTarget& blogTaskTarget) {
    if (!CanLoadEpisodeForTaskTarget(blogTaskTarget)) return false;
    if (blogTaskTarget.Episode == StrikeEvent) return StrikeEventManager::Instance()->TryOpenEventScene();
    const auto episodes = EpisodesManager::Instance();
    if (episodes) episodes->StartEpisode(blogTaskTarget.Episode);
    return episodes.IsAlive();
}

// ---- Pictures ----------------------------------------------------------------------------------------

void BlogTasksSubManager::ApplyView(BlogTaskItemView& view, BlogTaskType taskType) {
    const auto custom = _customViewProviders.find(taskType);
    IBlogTaskViewProvider* provider =
        custom != _customViewProviders.end() ? custom->second.get() : _defaultViewProvider.get();
    if (provider) provider->Apply(view);
}

Promise<SpriteSetup> BlogTasksSubManager::GetOrLoadSpriteSetup() {
    if (_blogTasksSpriteSetup) return Promise<SpriteSetup>::Resolved(_blogTasksSpriteSetup);
    Promise<SpriteSetup> answer;
    const Engine::Ref<BlogTasksSubManager> self = this;
    const auto keep = [self, answer](const SpriteSetup& setup) {
        if (!setup)
            Log::TraceError(GameLogTag::Blog,
                            "BlogTasksSubManager.GetOrLoadSpriteSetup: BlogTasksSpriteSetup is null");
        if (self) self->_blogTasksSpriteSetup = setup;
        answer.Resolve(setup);
    };
    const auto giveUp = [answer](const std::exception& failure) {
        Log::TraceErrorFormat(GameLogTag::Blog, "BlogTasksSubManager.GetOrLoadSpriteSetup: Error: {0}",
                              failure.what());
        answer.Resolve(nullptr);
    };
    _spriteSetupBundle.Load().Then(keep).Catch(giveUp);
    return answer;
}

void BlogTasksSubManager::PrepareDishSprites() {
    std::vector<BlogTaskTarget> prepared;
    for (const Tasks* tasks : {&ActiveDailyTasks(), &ActiveWeeklyTasks()})
        for (const Task& task : *tasks) {
            if (!task || task->TaskType != BlogTaskType::ServeConcreteDish) continue;
            const BlogTaskTarget& dish = task->Target;
            const auto name = Saved().GetDishNameLocaleId(dish.Episode, dish.TargetItem);
            if (!name || Contains(prepared, dish)) continue;
            prepared.push_back(dish);
            DishSpriteCreator::Instance().GetOrCreateDishSprite(dish.Episode, name->AliasToShow);
        }
}

void BlogTasksSubManager::RemoveOldDishSprites() {
    const auto pictures = DishSpriteCreator::SafeInstance();
    if (!pictures) return;
    for (const BlogTaskList& tasks : {Saved().DailyTasks(), Saved().WeeklyTasks()})
        for (const BlogTaskItem& old : tasks.Completed) {
            const auto isStillShown = [&](const Task& task) { return task && task->Target == old.Target; };
            if (std::ranges::any_of(tasks.Active, isStillShown)) continue;
            const auto name = Saved().GetDishNameLocaleId(old.Target.Episode, old.Target.TargetItem);
            if (name) pictures->RemoveDishSprite(old.Target.Episode, name->AliasToShow);
        }
}

// ---- For the debug panel -----------------------------------------------------------------------------

void BlogTasksSubManager::Cheat_RegenerateAllTasks() {
    Saved().ClearActiveTasks();
    RegenerateTasks();
}
void BlogTasksSubManager::Cheat_ResetTasksProgress() {
    Saved().ClearCompletedTasks();
    Saved().ResetTasksProgress();
}

}  // namespace Zadodir
