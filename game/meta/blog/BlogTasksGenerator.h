// Fills the free slots for daily and weekly tasks with random tasks from the pools of `BlogConfig`.
#pragma once

#include <map>
#include <vector>

#include "game/meta/blog/BlogTypes.h"

namespace Zadodir {

struct BlogTaskList;
struct BlogTasksPool;
struct BlogTasksRoot;
struct BlogTaskTarget;

class BlogTasksGenerator {
public:
    static constexpr int32_t MaxGenerateIterations = 1000;  // for each pool

    void Generate();

private:
    using Targets = std::vector<BlogTaskTarget>;

    void Generate(const BlogTasksRoot& root, const BlogTaskList& tasks, bool isDaily);
    void Generate(const BlogTasksRoot& root, const BlogTasksPool& pool, const BlogTaskList& tasks,
                  bool isDaily);
    BlogTaskTarget DequeueRandomTaskTarget(BlogTaskType type, const BlogTaskList& tasks);

    std::map<BlogTaskType, Targets> _taskTargets;  // the targets that weren't drawn yet
};

}  // namespace Zadodir
