// Finds the possible targets of new tasks: restaurants, dishes, guests and events that the player can reach
// now, except those of the latest and the active tasks.
#pragma once

#include <vector>

#include "game/meta/blog/BlogTypes.h"

namespace Zadodir {

struct BlogTaskList;
struct BlogTaskTarget;

std::vector<BlogTaskTarget> GetBlogTaskTargets(BlogTaskType type, const BlogTaskList& tasks);

}  // namespace Zadodir
