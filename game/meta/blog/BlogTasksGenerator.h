// Fills the free slots of the blog's tasks by chance, as the config's pools allow. Each is used once, so that it knows the
// game as it is now.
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
    static constexpr int32_t MaxGenerateIterations = 1000;  // of one pool

    void Generate();

private:
    using Targets = std::vector<BlogTaskTarget>;

    void Generate(const BlogTasksRoot& root, const BlogTaskList& tasks, bool isDaily);
    void Generate(const BlogTasksRoot& root, const BlogTasksPool& pool, const BlogTaskList& tasks,
                  bool isDaily);
    BlogTaskTarget DequeueRandomTaskTarget(BlogTaskType type, const BlogTaskList& tasks);

    std::map<BlogTaskType, Targets> _taskTargets;  // that are left, of the list being filled
};

}  // namespace Zadodir
