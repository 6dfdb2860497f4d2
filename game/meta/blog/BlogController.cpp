#include "game/meta/blog/BlogController.h"

#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/UpgradeEvents.h"

namespace Zadodir {

using Tarvik::EventManager;
using Tarvik::Log;
using Tasks = BlogController::Tasks;
using CompletedTasks = BlogController::CompletedTasks;

void BlogControllerState::Describe(Engine::Fields<BlogControllerState>& f) {
    using State = BlogControllerState;
    f.Base<BaseState>();
    f.Value("IsAvailable", &State::IsAvailable);
    f.Value("PreviousLevelId", &State::PreviousLevelId);
    f.Value("CurrentLevelId", &State::CurrentLevelId);
    f.Value("PreviousRemainingBlogXp", &State::PreviousRemainingBlogXp);
    f.Value("RemainingBlogXp", &State::RemainingBlogXp);
    f.Value("ConvertSoftToBlogXpShown", &State::ConvertSoftToBlogXpShown);
    f.Value("ActiveDailyTasks", &State::ActiveDailyTasks);
    f.Value("ActiveWeeklyTasks", &State::ActiveWeeklyTasks);
    f.Value("CompletedDailyTasks", &State::CompletedDailyTasks);
    f.Value("CompletedWeeklyTasks", &State::CompletedWeeklyTasks);
}

void BlogController::TryRefreshConfig() {
    if (!Tarvik::IConfigsLoader::Exists()) return;
    if (auto latest = Tarvik::IConfigsLoader::Current().GetLatest<BlogConfig>()) _config = latest;
}

Engine::DateTime BlogController::CurrentTime() const {
    return Owner().Get<TimeController>().InterpolatedTime();
}

void BlogController::UpdateAvailability() {
    const bool available = Owner().Get<ProgressController>().FinishedLevelsCount() >= _config->MinLevel &&
                           Owner().Get<DefsController>().FeaturesInfo().Blog;
    if (std::exchange(State->IsAvailable, available) == available) return;
    Owner().Save(true);
    OnAvailabilityChanged.Fire(available);
}

// ---- Progress ----------------------------------------------------------------------------------------

float BlogController::MaxProgressFullPercent() const {
    return static_cast<float>(_config->Levels.size()) * BlogLevelId::MaxPercent;
}

void BlogController::SetProgress(BlogLevelId levelId) {
    const BlogLevelId reached(std::clamp(levelId.FullPercent, 0.0f, MaxProgressFullPercent()));
    if (reached == State->CurrentLevelId) return;
    State->CurrentLevelId = reached;
    Owner().Save(true);
    EventManager::Fire(BlogProgressChanged{});
}

void BlogController::AddRemainingBlogXp(float xp) {
    const float remaining = std::max(State->RemainingBlogXp + xp, 0.0f);
    if (remaining == State->RemainingBlogXp) return;
    State->RemainingBlogXp = remaining;
    Owner().Save(true);
    EventManager::Fire(BlogProgressChanged{});
}

void BlogController::ClearRemainingBlogXp() {
    if (State->RemainingBlogXp <= 0) return;
    State->RemainingBlogXp = 0;
    Owner().Save(true);
}

void BlogController::OnBlogProgressShown() {
    State->PreviousLevelId = State->CurrentLevelId;
    State->PreviousRemainingBlogXp = State->RemainingBlogXp;
    Owner().Save(false);
}

void BlogController::OnBlogEndEpisodeWindowShown() {
    if (!std::exchange(State->ConvertSoftToBlogXpShown, true)) Owner().Save(false);
}

// ---- Config ------------------------------------------------------------------------------------------

BlogController::Shared<BlogLevelInfo> BlogController::GetBlogLevelInfo(int32_t levelIndex) const {
    if (levelIndex < 0 || levelIndex >= std::ssize(_config->Levels)) return nullptr;
    return {_config, &_config->Levels[static_cast<size_t>(levelIndex)]};
}
BlogController::Shared<BlogLevelInfo> BlogController::LastBlogLevelInfo() const {
    return GetBlogLevelInfo(static_cast<int32_t>(_config->Levels.size()) - 1);
}

BlogController::Shared<BlogSubLevelInfo> BlogController::GetNearestBlogSubLevelInfo() const {
    const Shared<BlogLevelInfo> level = GetBlogLevelInfo(State->CurrentLevelId.LevelIndex());
    if (!level) return nullptr;
    for (const BlogSubLevelInfo& point : level->SubLevels)
        if (point.Percent >= State->CurrentLevelId.Percent()) return {level, &point};
    return nullptr;
}

std::vector<RewardItemInfo> BlogController::GetRewardsForPlace(BlogRewardPlaceType placeType) const {
    if (placeType == BlogRewardPlaceType::Unknown || !State->IsAvailable) return {};
    const auto place = std::ranges::find(_config->BlogRewardPlaces, placeType, &BlogRewardPlace::Type);
    return place == _config->BlogRewardPlaces.end() ? std::vector<RewardItemInfo>() : place->Rewards;
}

void BlogController::AddRewardsForPlace(BlogRewardPlaceType placeType,
                                        std::vector<RewardItemInfo>& rewards) const {
    for (const RewardItemInfo& more : GetRewardsForPlace(placeType))
        if (std::ranges::none_of(rewards, [&](const RewardItemInfo& own) { return own.IsEqualType(more); }))
            rewards.push_back(more);
}

BlogController::Shared<BlogDishNameInfo> BlogController::GetDishNameLocaleId(const std::string& restaurant,
                                                                             const std::string& alias) const {
    for (const BlogDishNameInfo& dish : _config->DishNames)
        if (dish.Restaurant == restaurant && alias.starts_with(dish.Alias)) return {_config, &dish};
    return nullptr;
}

// ---- Tasks -------------------------------------------------------------------------------------------

bool BlogTaskList::IsActiveTaskExists(const BlogTaskItem& taskItem) const {
    return std::ranges::any_of(Active, [&](const auto& task) { return task && *task == taskItem; });
}
bool BlogTaskList::IsActiveTaskExists(BlogTaskType type, const BlogTaskTarget& target) const {
    return std::ranges::any_of(
        Active, [&](const auto& task) { return task && task->TaskType == type && task->Target == target; });
}

template <class Value>
static const BlogTaskItem* Latest(const CompletedTasks& tasks, Value BlogTaskItem::*field,
                                  const Value& value) {
    for (size_t i = tasks.size(); i-- > 0;)
        if (tasks[i].*field == value) return &tasks[i];
    return nullptr;
}
const BlogTaskItem* BlogTaskList::GetLastCompletedTask(BlogTaskType type) const {
    return Latest(Completed, &BlogTaskItem::TaskType, type);
}
const BlogTaskItem* BlogTaskList::GetLastCompletedTask(const BlogTaskTarget& target) const {
    return Latest(Completed, &BlogTaskItem::Target, target);
}

int32_t BlogTaskList::GetTasksCompletedCount() const {
    const auto collected =
        std::ranges::count_if(Active, [](const auto& task) { return task && task->CooldownStarted; });
    return static_cast<int32_t>(collected + std::ranges::count(Completed, false, &BlogTaskItem::IsSkipped));
}

// ---- Course of a task --------------------------------------------------------------------------------

void BlogController::AddActiveTask(const Task& newTaskItem, Tasks& tasks) {
    if (!newTaskItem)
        return Log::TraceError(GameLogTag::State, "BlogController.AddActiveTask: newTaskItem is null");
    if (!newTaskItem->IsValid())
        return Log::TraceErrorFormat(GameLogTag::State,
                                     "BlogController.AddActiveTask: newTaskItem '{0}' is not valid",
                                     newTaskItem->TaskType);
    newTaskItem->TimeOfCreation = CurrentTime();
    const auto free = std::ranges::find(tasks, nullptr);
    if (free == tasks.end())
        tasks.push_back(newTaskItem);
    else
        *free = newTaskItem;
    Owner().Save(false);
}

static bool Advance(const Tasks& tasks, BlogTaskType type, const BlogTaskTarget& target, int32_t progress) {
    if (!target.IsValid()) return false;
    bool isFound = false;
    for (const auto& task : tasks) {
        if (!task || task->TaskType != type || !(task->Target == target)) continue;
        isFound = true;
        const auto sum = std::clamp<int64_t>(int64_t{task->Progress} + progress, 0, task->MaxProgress);
        const int32_t before = std::exchange(task->Progress, static_cast<int32_t>(sum));
        if (task->Progress != before && task->Progress >= task->MaxProgress) task->Attention = true;
    }
    return isFound;
}

bool BlogController::TryAddTaskProgress(BlogTaskType taskType, const BlogTaskTarget& target,
                                        int32_t progress) {
    if (!State->IsAvailable) return false;
    const bool daily = Advance(State->ActiveDailyTasks, taskType, target, progress);
    const bool weekly = Advance(State->ActiveWeeklyTasks, taskType, target, progress);
    if (!daily && !weekly) return false;
    Owner().Save(false);
    return true;
}

void BlogController::StartCooldown(const Task& taskItem, const BlogTasksRoot& root) {
    taskItem->StartNextTaskCooldown(CurrentTime(), root.NextTaskCooldown);
    Owner().Save(true);
    EventManager::Fire(BlogTask_Completed{});
}

Tarvik::TimeDelta BlogController::GetActiveTaskRemainingTime(const ActiveBlogTaskItem& taskItem) const {
    if (!taskItem.CooldownStarted) return {};
    return Tarvik::TimeDelta::FromSpan(std::max<int64_t>(taskItem.NextTaskCooldownEnd - CurrentTime(), 0));
}

void BlogController::CompleteDailyTask(const Task& taskItem, BlogTaskCooldownSkipReason skipReason,
                                       int32_t hardSpent) {
    Complete(taskItem, State->ActiveDailyTasks, State->CompletedDailyTasks, skipReason, hardSpent);
}
void BlogController::CompleteWeeklyTask(const Task& taskItem, BlogTaskCooldownSkipReason skipReason,
                                        int32_t hardSpent) {
    Complete(taskItem, State->ActiveWeeklyTasks, State->CompletedWeeklyTasks, skipReason, hardSpent);
}
void BlogController::Complete(const Task& taskItem, Tasks& active, CompletedTasks& completed,
                              BlogTaskCooldownSkipReason skipReason, int32_t hardSpent) {
    const Task leaving = taskItem;  // a copy, since `taskItem` may refer to the slot that is cleared
    for (Task& task : active)
        if (task && *task == *leaving) task = nullptr;
    completed.push_back(leaving->Clone());
    Owner().Save(true);
    if (skipReason == BlogTaskCooldownSkipReason::TaskRefreshed) return;
    EventManager::Fire(
        BlogTask_CooldownEnded{skipReason != BlogTaskCooldownSkipReason::NotSkipped, hardSpent});
}

void BlogController::OnBlogTaskVisible(ActiveBlogTaskItem& blogTaskItem) {
    if (std::exchange(blogTaskItem.Attention, false)) Owner().Save(false);
}

// ---- For the debug panel -----------------------------------------------------------------------------

void BlogController::ResetBlogProgress() {
    State->PreviousLevelId = State->CurrentLevelId = BlogLevelId();
    State->RemainingBlogXp = 0;
    Owner().Save(true);
}
void BlogController::ClearActiveTasks() {
    State->ActiveDailyTasks.clear();
    State->ActiveWeeklyTasks.clear();
    Owner().Save(true);
}
void BlogController::ClearCompletedTasks() {
    State->CompletedDailyTasks.clear();
    State->CompletedWeeklyTasks.clear();
    Owner().Save(true);
}
void BlogController::ResetTasksProgress() {
    for (const Tasks* tasks : {&State->ActiveDailyTasks, &State->ActiveWeeklyTasks})
        for (const Task& task : *tasks)
            if (task) task->Progress = 0;
    Owner().Save(true);
}

}  // namespace Zadodir
