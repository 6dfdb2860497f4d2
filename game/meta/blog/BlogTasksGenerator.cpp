#include "game/meta/blog/BlogTasksGenerator.h"

#include "framework/utils/WeightedDraw.h"
#include "game/core/state/GameState.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/blog/BlogTaskTargets.h"

namespace Zadodir {

using Tarvik::Log;

void BlogTasksGenerator::Generate() {
    const BlogController& blog = GameState::Instance().Get<BlogController>();
    Generate(blog.DailyTasksRoot(), blog.DailyTasks(), true);
    Generate(blog.WeeklyTasksRoot(), blog.WeeklyTasks(), false);
}

void BlogTasksGenerator::Generate(const BlogTasksRoot& root, const BlogTaskList& tasks, bool isDaily) {
    _taskTargets.clear();
    for (const BlogTasksPool& pool : root.BlogTaskPools) Generate(root, pool, tasks, isDaily);
}

static int32_t Count(const BlogTaskList& tasks, const auto& fits) {
    return static_cast<int32_t>(
        std::ranges::count_if(tasks.Active, [&](const auto& task) { return task && fits(*task); }));
}

// If no reward is left to draw, returns the pool's `BlogXp` reward, even beyond `RewardCopiesCount`.
static const WeightedRewardItemInfo* DrawReward(const BlogTasksPool& pool, const BlogTaskList& tasks,
                                                std::vector<WeightedRewardItemInfo>& rewards) {
    std::erase_if(rewards, [&](const WeightedRewardItemInfo& reward) {
        return Count(tasks, [&](const ActiveBlogTaskItem& task) {
                   return task.PoolIndex == pool.Index && task.RewardItemInfo.Type == reward.Type;
               }) >= pool.RewardCopiesCount;
    });
    if (const auto* drawn = Tarvik::DrawByWeight(rewards, &WeightedRewardItemInfo::Weight)) return drawn;
    const auto xp = std::ranges::find(pool.Rewards, RewardItemType::BlogXp, &WeightedRewardItemInfo::Type);
    return xp == pool.Rewards.end() ? nullptr : &*xp;
}

void BlogTasksGenerator::Generate(const BlogTasksRoot& root, const BlogTasksPool& pool,
                                  const BlogTaskList& tasks, bool isDaily) {
    std::vector<BlogTaskInfo> candidates = pool.Tasks;
    std::vector<WeightedRewardItemInfo> rewards = pool.Rewards;
    for (int32_t pass = 1; !candidates.empty(); ++pass) {
        if (pass == MaxGenerateIterations)
            return Log::TraceError(GameLogTag::Blog,
                                   "BlogTasksGenerator.Generate: The number of iterations has exceeded.");
        if (Count(tasks, [](const auto&) { return true; }) >= root.TasksCount) return;
        const auto isOfPool = [&](const ActiveBlogTaskItem& task) { return task.PoolIndex == pool.Index; };
        const bool isPoolFull = Count(tasks, isOfPool) >= pool.TasksCount;
        std::erase_if(candidates, [&](const BlogTaskInfo& kind) {
            const auto isSame = [&](const ActiveBlogTaskItem& task) {
                return task.TaskType == kind.TaskType;
            };
            const auto isSameOfPool = [&](const auto& task) { return isSame(task) && isOfPool(task); };
            return isPoolFull || Count(tasks, isSame) >= root.TaskCopiesCount ||
                   Count(tasks, isSameOfPool) >= pool.TaskCopiesCount;
        });
        const BlogTaskInfo* kind = Tarvik::DrawByWeight(candidates, &BlogTaskInfo::Weight);
        if (!kind) continue;
        const auto drop = [&] { candidates.erase(candidates.begin() + (kind - candidates.data())); };

        const BlogTaskTarget target = DequeueRandomTaskTarget(kind->TaskType, tasks);
        if (!target.IsValid()) {
            drop();
            continue;
        }
        const auto item = std::make_shared<ActiveBlogTaskItem>(*kind, pool, target);
        const WeightedRewardItemInfo* reward = DrawReward(pool, tasks, rewards);
        if (!reward) {
            Log::TraceErrorFormat(
                GameLogTag::Blog,
                "BlogTasksGenerator.Generate: rewardItemInfo not found for task '{0}' in pool '{1}'",
                kind->TaskType, pool.Index);
            drop();
            continue;
        }
        item->RewardItemInfo = *reward;
        if (!item->IsValid() || tasks.IsActiveTaskExists(*item)) continue;
        BlogController& blog = GameState::Instance().Get<BlogController>();
        if (isDaily)
            blog.AddActiveDailyTask(item);
        else
            blog.AddActiveWeeklyTask(item);
    }
}

// Takes a random target off `_taskTargets` for `type`. The result is invalid if none is left.
BlogTaskTarget BlogTasksGenerator::DequeueRandomTaskTarget(BlogTaskType type, const BlogTaskList& tasks) {
    if (!_taskTargets.contains(type)) _taskTargets[type] = GetBlogTaskTargets(type, tasks);
    Targets& left = _taskTargets[type];
    if (left.empty()) return {};
    const int32_t place = Engine::Random::Current().Int(0, static_cast<int32_t>(left.size()));
    BlogTaskTarget target = std::move(left[static_cast<size_t>(place)]);
    left.erase(left.begin() + place);
    return target;
}

}  // namespace Zadodir
